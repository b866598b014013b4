#pragma once

#include <array>
#include <cstdint>
#include <mutex>
#include <stdexcept>

#include "core/List.h"

/// What every frame needs for a moment is kept and given out again in place of new memory. One pool for each
/// element type, for the whole run.
namespace rovane {

template <class T>
class ListPool {
public:
    static constexpr int MaxCapacitySearch = 8;

    static List<T> Get() {
        const std::lock_guard guard(lock);
        return freeLists.empty() ? List<T>::Empty() : Take(freeLists.size() - 1);
    }

    /// Has room for so many entries. Looks at the last few lists alone and lets the largest grow otherwise.
    static List<T> Get(int capacity) {
        const std::lock_guard guard(lock);
        return GetLocked(capacity);
    }

    /// The caller does not touch the list afterwards.
    static void Release(List<T> list) {
        if (!list) return;
        list.Clear();
        const std::lock_guard guard(lock);
        freeLists.push_back(std::move(list));
    }

    static void Prewarm(int count, int capacity) {
        const std::lock_guard guard(lock);
        std::vector<List<T>> made;
        for (int i = 0; i < count; ++i) made.push_back(GetLocked(capacity));
        for (List<T>& list : made) freeLists.push_back(std::move(list));
    }

    static void Clear() {
        const std::lock_guard guard(lock);
        freeLists.clear();
    }

    static int Count() {
        const std::lock_guard guard(lock);
        return int(freeLists.size());
    }

private:
    static List<T> GetLocked(int capacity) {
        const std::size_t wanted = capacity > 0 ? std::size_t(capacity) : 0;
        if (freeLists.empty()) {
            List<T> made = List<T>::Empty();
            made.Items().reserve(wanted);
            return made;
        }
        std::size_t largest = freeLists.size() - 1;
        for (int i = 0; i < MaxCapacitySearch && i < int(freeLists.size()); ++i) {
            const std::size_t place = freeLists.size() - 1 - std::size_t(i);
            const std::size_t has = freeLists[place].Items().capacity();
            if (has >= wanted) return Take(place, true);
            if (has > freeLists[largest].Items().capacity()) largest = place;
        }
        List<T> grown = Take(largest);
        grown.Items().reserve(wanted);
        return grown;
    }

    /// The last list moves into the gap, unless the others must keep their order.
    static List<T> Take(std::size_t place, bool keepsOrder = false) {
        List<T> taken = std::move(freeLists[place]);
        if (keepsOrder) {
            freeLists.erase(freeLists.begin() + std::ptrdiff_t(place));
        } else {
            if (place + 1 < freeLists.size()) freeLists[place] = std::move(freeLists.back());
            freeLists.pop_back();
        }
        return taken;
    }

    inline static std::vector<List<T>> freeLists;
    inline static std::mutex lock;
};

/// A list from the pool, or none. It goes back when its holder does.
template <class T>
class PooledList : public List<T> {
public:
    PooledList() = default;
    explicit PooledList(int capacity) : List<T>(ListPool<T>::Get(capacity)) {}
    PooledList(PooledList&&) noexcept = default;
    PooledList& operator=(PooledList&& other) noexcept {
        std::swap<List<T>>(*this, other);
        return *this;
    }
    ~PooledList() { ListPool<T>::Release(*this); }
};

/// Arrays whose length is a power of two, with whatever they held when they came back.
template <class T>
class ArrayPool {
public:
    static std::vector<T> Get(int minimumLength) {
        std::size_t bucket = 0;
        while ((std::int64_t(1) << bucket) < minimumLength) ++bucket;
        if (bucket >= buckets.size() - 1) throw std::invalid_argument("Too high minimum length");
        {
            const std::lock_guard guard(lock);
            auto& free = buckets[bucket];
            if (!free.empty()) {
                std::vector<T> array = std::move(free.back());
                free.pop_back();
                return array;
            }
        }
        return std::vector<T>(std::size_t(1) << bucket);
    }

    /// Leaves the caller's variable empty.
    static void Release(std::vector<T>& array) {
        std::size_t bucket = 0;
        while ((std::size_t(1) << bucket) < array.size()) ++bucket;
        if ((std::size_t(1) << bucket) != array.size() || bucket >= buckets.size())
            throw std::invalid_argument("Array length is not a power of 2");
        const std::lock_guard guard(lock);
        buckets[bucket].push_back(std::move(array));
        array.clear();
    }

private:
    inline static std::array<std::vector<std::vector<T>>, 31> buckets;
    inline static std::mutex lock;
};

class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnReturnToPool() = 0;  // clears itself for reuse
};

/// For the main thread alone.
template <class T>
    requires std::is_base_of_v<IPoolable, T>
class ObjectPool {
public:
    static Shared<T> Get() {
        if (freeObjects.empty()) return New<T>();
        Shared<T> taken = std::move(freeObjects.back());
        freeObjects.pop_back();
        return taken;
    }

    static void Release(const Shared<T>& object) {
        for (const Shared<T>& free : freeObjects)
            if (free == object)
                throw std::logic_error(
                    "The object is released even though it is in the pool. Are you releasing it twice?");
        object->OnReturnToPool();
        freeObjects.push_back(object);
    }

    static void Prewarm(int count) {
        std::vector<Shared<T>> made;
        for (int i = 0; i < count; ++i) made.push_back(Get());
        for (const Shared<T>& object : made) Release(object);
    }

    static void Clear() { freeObjects.clear(); }
    static int Count() { return int(freeObjects.size()); }

private:
    inline static std::vector<Shared<T>> freeObjects;
};

/// An object from its pool, or none. It goes back when its holder does.
template <class T>
class Pooled {
public:
    Pooled() = default;
    Pooled(std::nullptr_t) {}
    Pooled(Pooled&&) noexcept = default;
    Pooled& operator=(Pooled&& other) noexcept {
        std::swap(object, other.object);
        return *this;
    }
    ~Pooled() {
        if (object) ObjectPool<T>::Release(object);
    }
    static Pooled Get() {
        Pooled taken;
        taken.object = ObjectPool<T>::Get();
        return taken;
    }

    explicit operator bool() const { return bool(object); }
    T* operator->() const { return object.operator->(); }
    T& operator*() const { return *object; }

private:
    Shared<T> object;
};

}  // namespace rovane
