#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

#include "core/NoneError.h"

namespace rovane {

template <class R>
class Shared;

/// Counts who shares a value. The game has one thread, so a plain number serves.
struct SharedBlock {
    virtual ~SharedBlock() = default;
    int holders = 1;
};

/// Base of what hands out a Shared to itself: a request under way lives on though nobody holds it.
class SelfShared {
protected:
    SelfShared() = default;
    ~SelfShared() = default;
    /// None for a value that `New` did not make.
    template <class R>
    Shared<R> Self(R* value) const;

private:
    template <class R>
    friend struct SharedValue;
    SharedBlock* block = nullptr;
};

template <class R>
struct SharedValue final : SharedBlock {
    template <class... A>
    explicit SharedValue(A&&... arguments) : value(Made(std::forward<A>(arguments)...)) {
        if constexpr (std::is_base_of_v<SelfShared, R>) value.SelfShared::block = this;
    }
    R value;

private:
    template <class... A>
    static R Made(A&&... arguments) {
        if constexpr (std::is_aggregate_v<R>)  // which not every compiler fills from round brackets
            return R{std::forward<A>(arguments)...};
        else
            return R(std::forward<A>(arguments)...);
    }
};

/// A record held together with others, or none. Copying shares it.
template <class R>
class Shared {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    Shared(const Shared& other) : block(other.block), value(other.value) {
        if (block) ++block->holders;
    }
    Shared(Shared&& other) noexcept : block(other.block), value(other.value) {
        other.block = nullptr;
        other.value = nullptr;
    }
    template <class U>
        requires std::is_convertible_v<U*, R*>
    Shared(const Shared<U>& other) : block(other.block), value(other.value) {
        if (block) ++block->holders;
    }
    ~Shared() {
        if (block && --block->holders == 0) delete block;
    }
    Shared& operator=(Shared other) noexcept {
        std::swap(block, other.block);
        std::swap(value, other.value);
        return *this;
    }

    R* Get() const { return value; }
    explicit operator bool() const { return value; }
    R* operator->() const {
        if (!value) ThrowNone(NameOfType<R>());
        return value;
    }
    R& operator*() const { return *operator->(); }

    /// The same record, not an equal one.
    bool operator==(const Shared& other) const { return value == other.value; }
    bool operator==(std::nullptr_t) const { return !value; }

    template <class... A>
    static Shared Make(A&&... arguments) {
        auto* made = new SharedValue<R>(std::forward<A>(arguments)...);
        Shared result;
        result.block = made;
        result.value = &made->value;
        return result;
    }

private:
    template <class U>
    friend class Shared;
    friend class SelfShared;
    SharedBlock* block = nullptr;
    R* value = nullptr;
};

template <class R>
Shared<R> SelfShared::Self(R* value) const {
    Shared<R> result;
    if (!block) return result;
    ++block->holders;
    result.block = block;
    result.value = value;
    return result;
}

template <class R, class... A>
Shared<R> New(A&&... arguments) {
    return Shared<R>::Make(std::forward<A>(arguments)...);
}

}  // namespace rovane
