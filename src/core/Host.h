#pragma once

#include "core/Class.h"
#include "core/Log.h"

namespace rovane {

struct HostParts;

/// One side of the program: the game, the local service, a test. Everything that outlives a call hangs on
/// it: clock, random numbers, texts, saved values, log and the `Single` objects. So several sides live in one
/// process without knowing of each other. The functions of Clock.h, Random.h, Texts.h, Saved.h and Time.h
/// act on the current one, which a HostScope installs.
class Host {
public:
    explicit Host(Log::Listener* listener = nullptr);  // none: the log goes to stderr
    Host(const Host&) = delete;
    Host& operator=(const Host&) = delete;
    ~Host();  // ends the Singles, the last made first; it is the current Host meanwhile

    static bool HasCurrent() { return current; }
    static Host& Current() {
        if (!current) ThrowNoHost();
        return *current;
    }

    Log::Listener* GetLogListener() const { return listener; }
    HostParts& Parts() { return *parts; }  // for core itself

    /// A described Single by its class name, for scripts; no object when it has not been made yet.
    struct Found {
        void* object = nullptr;
        const ClassInfo* info = nullptr;
    };
    Found FindSingle(std::string_view className) const;

private:
    template <class T>
    friend T& Single();
    friend class HostScope;

    struct SingleEntry {
        int place;
        void* object;
        void (*destroy)(void*);
        const ClassInfo& (*info)();
    };
    [[noreturn]] static void ThrowNoHost();
    static int NewPlace();
    void AddSingle(const SingleEntry& entry);

    inline static Host* current = nullptr;
    Log::Listener* listener;
    HostParts* parts;
    std::vector<void*> singles;      // by place
    std::vector<SingleEntry> order;  // in which they were finished
};

/// Makes a Host the current one for as long as this lives.
class HostScope {
public:
    explicit HostScope(Host& host) : before(Host::current) { Host::current = &host; }
    HostScope(const HostScope&) = delete;
    HostScope& operator=(const HostScope&) = delete;
    ~HostScope() { Host::current = before; }

private:
    Host* before;
};

/// The one T of the current Host: made on first use, gone with the Host.
template <class T>
T& Single() {
    static const int place = Host::NewPlace();
    Host& host = Host::Current();
    if (place < int(host.singles.size()) && host.singles[std::size_t(place)])
        return *static_cast<T*>(host.singles[std::size_t(place)]);
    T* made = new T;
    const ClassInfo& (*info)() = nullptr;
    if constexpr (Described<T>) info = &ClassOf<T>;
    host.AddSingle({place, made, [](void* object) { delete static_cast<T*>(object); }, info});
    return *made;
}

}  // namespace rovane
