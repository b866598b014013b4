#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

#include "core/NoneError.h"
#include "core/SideBySide.h"

namespace rovane {

/// What all references to one object share; outlives the object until the last of them is gone.
struct RefCell : SideBySide {
    int references = 1;  // the object itself counts as one
    bool isAlive = true;

    /// Not inline: g++ 12 does not follow the count and warns of uses after it.
    static void Delete(RefCell* cell);
};

/// Anything that can be held through a Ref: scene objects and components.
class Referable : public SideBySide {
public:
    Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;
    virtual ~Referable();

    /// Every Ref to this reads none from now on, though the memory may stay a little longer.
    void EndReferences();

private:
    template <class T>
    friend class Ref;
    RefCell* cell;
};

/// A weak reference: reads as none once the object is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : target(object) {
        if (object) Hold(static_cast<const Referable*>(object)->cell);
    }
    Ref(const Ref& other) : target(other.target) { Hold(other.cell); }
    Ref(Ref&& other) noexcept : cell(other.cell), target(other.target) {
        other.cell = nullptr;
        other.target = nullptr;
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : target(other.cell && other.cell->isAlive ? other.target : nullptr) {
        Hold(other.cell);
    }
    ~Ref() { Release(); }
    Ref& operator=(Ref other) noexcept {
        std::swap(cell, other.cell);
        std::swap(target, other.target);
        return *this;
    }

    T* Get() const { return cell && cell->isAlive ? target : nullptr; }
    explicit operator bool() const { return cell && cell->isAlive; }
    T* operator->() const {
        if (!*this) ThrowNone(NameOfType<T>());
        return target;
    }
    T& operator*() const { return *operator->(); }

    /// Held something that has been destroyed since.
    bool IsGone() const { return cell && !cell->isAlive; }

    /// The same object, also after its end.
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return cell == other.cell;
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    const void* Identity() const { return cell; }

private:
    template <class U>
    friend class Ref;
    void Hold(RefCell* other) {
        cell = other;
        if (cell) ++cell->references;
    }
    void Release() {
        if (cell && --cell->references == 0) RefCell::Delete(cell);
    }

    RefCell* cell = nullptr;
    T* target = nullptr;
};

}  // namespace rovane

template <class T>
struct std::hash<rovane::Ref<T>> {
    std::size_t operator()(const rovane::Ref<T>& reference) const {
        return std::hash<const void*>()(reference.Identity());
    }
};
