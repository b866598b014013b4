#pragma once

#include <memory>
#include <span>

#include "core/Class.h"
#include "core/Ref.h"

namespace rovane {

/// A value that data hands to a method, or a field that is read when the call is made.
struct CallArgument {
    Value value;
    Ref<Referable> source;             // with `field`: an object or component
    const FieldInfo* field = nullptr;  // none: `value` holds
};

/// A described method of an object or component, as data binds it.
struct BoundCall {
    Ref<Referable> target;
    const MethodInfo* method = nullptr;
    std::vector<CallArgument> arguments;
    bool takesEventValues =
        true;           // without `args`: as many of the event's values as the method has parameters
    bool once = false;  // leaves the list after it ran
};

/// Whether a value of one type serves where another is wanted: the same type, an int as a float, an object
/// as its component, a component as its object or as a sibling.
bool CanServeAs(const Type& from, const Type& to);

/// What one firing hands over.
struct EventValues {
    void* const* places;
    const Type* const* types;  // none: data cannot take this one
    int count;
};

/// The list behind an event, without its types. An event assigned to another shares it.
class EventBase {
public:
    EventBase() = default;
    EventBase(const EventBase& other);
    EventBase& operator=(const EventBase& other);

    int Count() const;
    void Clear();
    void RemoveAt(int index);
    /// Takes out what this owner has added.
    void Remove(const Ref<Referable>& owner);

    // For files and copies of objects.
    void AddCall(BoundCall call);
    std::vector<BoundCall> GetCalls() const;  // those bound by data

protected:
    struct Listener {
        virtual ~Listener() = default;
        virtual void Call(void* const* values) = 0;
    };
    void AddListener(const Ref<Referable>& owner, std::unique_ptr<Listener> listener);
    void FireAll(const EventValues& values);
    void FireOne(int index, const EventValues& values);
    EventBase CopyList() const;

private:
    struct Entry;
    struct Entries;
    const Shared<Entries>& Share() const;
    static void FireEntry(const Shared<Entry>& entry, const EventValues& values);

    mutable Shared<Entries> entries;
};

template <class T>
const Type* TypeOrNone() {
    if constexpr (Describable<T>)
        return &TypeFor<T>::Get();
    else
        return nullptr;
}

/// Calls whoever has added itself, in order. `Event<Ref<Object>>` hands an object over.
template <class... A>
class Event final : public EventBase {
public:
    Event() = default;

    void Fire(A... values) {
        void* const places[] = {&values..., nullptr};
        FireAll({places, Types().data(), int(sizeof...(A))});
    }
    /// Only the entry at this place; removes nothing.
    void FireOne(int index, A... values) {
        void* const places[] = {&values..., nullptr};
        EventBase::FireOne(index, EventValues{places, Types().data(), int(sizeof...(A))});
    }

    /// `function` takes the event's values or nothing; it is called as long as `owner` lives.
    template <class F>
    void Add(const Ref<Referable>& owner, F function) {
        AddListener(owner, std::make_unique<Function<F>>(std::move(function)));
    }
    /// In place of all others.
    template <class F>
    void Set(const Ref<Referable>& owner, F function) {
        Clear();
        Add(owner, std::move(function));
    }
    Event Copy() const { return Event(CopyList()); }

    static std::span<const Type* const> Types() {
        static const Type* const types[] = {TypeOrNone<A>()..., nullptr};
        return {types, sizeof...(A)};
    }

private:
    explicit Event(EventBase list) : EventBase(std::move(list)) {}

    template <class F>
    struct Function final : Listener {
        explicit Function(F function) : function(std::move(function)) {}
        void Call(void* const* values) override { CallWith(values, std::index_sequence_for<A...>()); }
        template <std::size_t... I>
        void CallWith([[maybe_unused]] void* const* values, std::index_sequence<I...>) {
            if constexpr (std::is_invocable_v<F&, A...>)
                function(*static_cast<A*>(values[I])...);
            else
                function();
        }
        F function;
    };
};

/// An event that hands nothing over.
using EventList = Event<>;

/// What `Type::custom` of an event points to.
struct EventKind {
    std::span<const Type* const> values;  // those that it hands over; none for what data cannot take
};

template <class... A>
struct TypeFor<Event<A...>> {
    static const Type& Get() {
        static const EventKind kind{Event<A...>::Types()};
        static const Type type = [] {
            Type made = PlainType<Event<A...>>(Type::Kind::Event);  // an EventBase, too
            made.custom = &kind;
            return made;
        }();
        return type;
    }
};

}  // namespace rovane
