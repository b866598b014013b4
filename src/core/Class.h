#pragma once

#include <bit>
#include <cstddef>
#include <span>

#include "core/Type.h"

namespace rovane {

/// What a text in data names, for the content checker.
enum class Names { Nothing, Sprite, Text, Sound, Template, Scene };

/// One described field.
struct FieldInfo {
    std::string name;
    const Type* type;
    std::ptrdiff_t offset;

    bool isNullWhenEmpty = false;  // an empty text is written as null
    bool isNeeded = false;         // a template must set it
    bool isReadOnly = false;       // scripts read it; data cannot set it and copies start without it
    double low = 0, high = 0;      // low < high: the values that make sense
    Names naming = Names::Nothing;

    FieldInfo& NullWhenEmpty() { return isNullWhenEmpty = true, *this; }
    FieldInfo& Needed() { return isNeeded = true, *this; }
    FieldInfo& ReadOnly() { return isReadOnly = true, *this; }
    FieldInfo& Range(double lowest, double highest) { return low = lowest, high = highest, *this; }
    FieldInfo& Naming(Names what) { return naming = what, *this; }

    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

/// One described method.
struct MethodInfo {
    std::string name;
    std::vector<const Type*> parameters;
    const Type* result;    // none: nothing that data could use
    std::ptrdiff_t shift;  // from the object to the class that declared the method
    void (*invoke)(void* object, void* const* arguments, void* result);
    const MethodInfo* helper = nullptr;           // whoever does it for this class ...
    void* (*findHelper)(void* object) = nullptr;  // ... and where he is

    /// `object` is of the class that was asked for the method; the values must have the parameters' types.
    void Run(void* object, void* const* arguments, void* result) const;
    Value Call(void* object, std::span<const Value> arguments) const;
};

/// The one list of what a class offers by name. Nothing outside it can be read, set or called.
class ClassInfo {
public:
    std::string_view Name() const { return name; }
    const std::vector<FieldInfo>& Fields() const { return fields; }  // the base's first
    const std::vector<MethodInfo>& Methods() const { return methods; }
    const FieldInfo* FindField(std::string_view name) const;
    const MethodInfo* FindMethod(std::string_view name) const;
    /// The member whose name looks most like `name`, for messages about typing errors.
    std::string Nearest(std::string_view name) const;

protected:
    explicit ClassInfo(std::string_view name) : name(name) {}
    FieldInfo& AddField(const char* name, const Type& type, std::ptrdiff_t offset);
    void AddMethod(MethodInfo method);
    void AddBase(const ClassInfo& base, std::ptrdiff_t offset);
    void AddHelper(const ClassInfo& helper, void* (*find)(void* object));

private:
    std::string_view name;
    std::vector<FieldInfo> fields;
    std::vector<MethodInfo> methods;
};

template <class M>
struct MethodShape;
template <class R, class C, class... A>
struct MethodShape<R (C::*)(A...)> {
    using Result = std::decay_t<R>;
    using Owner = C;

    template <auto M>
    static MethodInfo Make(const char* name) {
        static_assert((Describable<std::decay_t<A>> && ...),
                      "a method that data calls takes values that fields could hold");
        MethodInfo method{name, {&TypeFor<std::decay_t<A>>::Get()...}, nullptr, 0, nullptr};
        if constexpr (Describable<Result>) method.result = &TypeFor<Result>::Get();
        method.invoke = [](void* object, void* const* arguments, void* result) {
            Invoke<M>(object, arguments, result, std::index_sequence_for<A...>());
        };
        return method;
    }

private:
    template <auto M, std::size_t... I>
    static void Invoke(void* object, [[maybe_unused]] void* const* arguments, [[maybe_unused]] void* result,
                       std::index_sequence<I...>) {
        C* owner = static_cast<C*>(object);
        if constexpr (Describable<Result>)
            *static_cast<Result*>(result) = (owner->*M)(*static_cast<std::decay_t<A>*>(arguments[I])...);
        else
            (owner->*M)(*static_cast<std::decay_t<A>*>(arguments[I])...);
    }
};
template <class R, class C, class... A>
struct MethodShape<R (C::*)(A...) const> : MethodShape<R (C::*)(A...)> {};

/// Fills the list of T inside `T::Describe`.
template <class T>
class Class final : public ClassInfo {
public:
    using Owner = T;
    explicit Class(std::string_view name) : ClassInfo(name) {}

    /// Takes over what the base class offers.
    template <class B>
    void Base() {
        static_assert(std::is_base_of_v<B, T>);
        T* const somewhere = reinterpret_cast<T*>(std::size_t(1) << 20);
        AddBase(ClassOf<B>(),
                reinterpret_cast<char*>(static_cast<B*>(somewhere)) - reinterpret_cast<char*>(somewhere));
    }

    /// Data may call here what another object does for this one. `Find` leads from a T to it.
    template <auto Find>
    void Helper() {
        using H = std::remove_reference_t<decltype(Find(std::declval<T&>()))>;
        AddHelper(ClassOf<H>(), [](void* object) -> void* { return &Find(*static_cast<T*>(object)); });
    }

    template <class F, class C>
    FieldInfo& Field(const char* name, F C::* member) {
        static_assert(Describable<F>,
                      "this type cannot be a described field: it needs a Describe of its own");
        F T::* own = member;
        // The representation of a member pointer is the member's offset (Itanium C++ ABI).
        return AddField(name, TypeFor<F>::Get(), std::bit_cast<std::ptrdiff_t>(own));
    }

    template <auto M>
    void Method(const char* name) {
        using Shape = MethodShape<decltype(M)>;
        MethodInfo method = Shape::template Make<M>(name);
        T* const somewhere = reinterpret_cast<T*>(std::size_t(1) << 20);
        method.shift = reinterpret_cast<char*>(static_cast<typename Shape::Owner*>(somewhere)) -
                       reinterpret_cast<char*>(somewhere);
        AddMethod(std::move(method));
    }
};

#define FIELD(member) c.Field(#member, &std::remove_reference_t<decltype(c)>::Owner::member)
#define METHOD(member) c.Method<&std::remove_reference_t<decltype(c)>::Owner::member>(#member)

template <class T>
const ClassInfo& ClassOf() {
    static const Class<T> info = [] {
        Class<T> made(NameOfType<T>());
        T::Describe(made);
        return made;
    }();
    return info;
}

}  // namespace rovane
