#pragma once

#include <concepts>
#include <cstdint>
#include <new>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/DateTime.h"
#include "core/Dict.h"
#include "core/Enum.h"
#include "core/List.h"
#include "core/Ref.h"
#include "core/Vec.h"

namespace rovane {

class ClassInfo;
template <class T>
class Class;
template <class T>
const ClassInfo& ClassOf();

/// What one C++ type can do without its template: plain code reads, writes, copies and calls through it.
struct Type {
    enum class Kind : unsigned char {
        Bool,
        Int,
        Long,
        Float,
        Double,
        Text,
        Enum,
        Date,
        Vec2,
        Vec3,
        Quat,
        Color,
        Record,     // a struct by value: `record`
        Shared,     // a record or none: `record`, `get`, `make`
        List,       // `item`, `count`, `at`, `add`
        Dict,       // `item`, `count`, `at`, `keyAt`, `addKey`
        Reference,  // to an object or component: `record`, `getReference`, `setReference`
        Event,      // a list of calls: `custom` knows the values that it hands over
        Asset,      // from a content file: `custom` says how it is read
        Custom      // `custom` tells the engine what it is
    };
    Kind kind;
    std::string_view name;
    int size;

    void (*construct)(void* place);
    void (*destroy)(void* value);
    void (*assign)(void* to, const void* from);

    const EnumInfo& (*enumeration)() = nullptr;
    const ClassInfo& (*record)() = nullptr;

    // Shared, List, Dict. A list that is none has no entries; `clear` makes it none, or empty.
    const Type& (*item)() = nullptr;
    bool (*isNone)(const void* value) = nullptr;
    void (*clear)(void* value, bool toNone) = nullptr;
    int (*count)(const void* value) = nullptr;
    void* (*at)(const void* value, int index) = nullptr;
    void* (*add)(void* list) = nullptr;  // a new entry with its initial value
    std::string_view (*keyAt)(const void* dict, int index) = nullptr;
    void* (*addKey)(void* dict, std::string_view key) = nullptr;  // none when the key is there already
    void* (*get)(const void* shared) = nullptr;
    void* (*make)(void* shared) = nullptr;

    Referable* (*getReference)(const void* value) = nullptr;
    bool (*setReference)(void* value, Referable* target) = nullptr;  // false: it is of another class

    const void* custom = nullptr;
};

template <class T>
concept Described = requires(Class<T>& c) { T::Describe(c); };

template <class T>
Type PlainType(Type::Kind kind) {
    Type type{};
    type.kind = kind;
    type.name = NameOfType<T>();
    type.size = int(sizeof(T));
    type.construct = [](void* place) { new (place) T(); };
    type.destroy = [](void* value) { static_cast<T*>(value)->~T(); };
    type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return type;
}

/// `TypeFor<T>::Get()` gives the Type of T; it exists for everything that a field can be. Types are compared
/// by address, so each has one: with g++ 12 two specialisations that differ only in their constraint would
/// give the second an address of its own in every file. Hence one for each form, and `if constexpr` inside.
template <class T>
struct TypeFor {
    static const Type& Get()
        requires std::is_enum_v<T> || Described<T>
    {
        static const Type type = [] {
            Type made = PlainType<T>(std::is_enum_v<T> ? Type::Kind::Enum : Type::Kind::Record);
            if constexpr (std::is_enum_v<T>) {
                static_assert(sizeof(T) == sizeof(int));
                made.enumeration = &EnumOf<T>;
            } else {
                made.record = &ClassOf<T>;
            }
            return made;
        }();
        return type;
    }
};

template <class T>
concept Describable = requires { TypeFor<T>::Get(); };

#define ROVANE_PLAIN_TYPE(T)      \
    template <>                   \
    struct TypeFor<T> {           \
        static const Type& Get(); \
    };
ROVANE_PLAIN_TYPE(bool)
ROVANE_PLAIN_TYPE(int)
ROVANE_PLAIN_TYPE(std::int64_t)
ROVANE_PLAIN_TYPE(float)
ROVANE_PLAIN_TYPE(double)
ROVANE_PLAIN_TYPE(std::string)
ROVANE_PLAIN_TYPE(DateTime)
ROVANE_PLAIN_TYPE(Vec2)
ROVANE_PLAIN_TYPE(Vec3)
ROVANE_PLAIN_TYPE(Quat)
ROVANE_PLAIN_TYPE(Color)
#undef ROVANE_PLAIN_TYPE

/// Has files that it is read from: the engine defines how.
template <class T>
concept ReadFromFiles = requires { T::folders; };
template <class T>
const Type& AssetTypeOf();

template <class R>
struct TypeFor<Shared<R>> {
    static const Type& Get()
        requires ReadFromFiles<R>
    {
        return AssetTypeOf<R>();
    }
    static const Type& Get()
        requires Described<R>
    {
        static const Type type = [] {
            Type made = PlainType<Shared<R>>(Type::Kind::Shared);
            made.record = &ClassOf<R>;
            made.isNone = [](const void* value) { return !*static_cast<const Shared<R>*>(value); };
            made.clear = [](void* value, bool) { *static_cast<Shared<R>*>(value) = nullptr; };
            made.get = [](const void* value) -> void* { return static_cast<const Shared<R>*>(value)->Get(); };
            made.make = [](void* value) -> void* {
                auto& shared = *static_cast<Shared<R>*>(value);
                shared = New<R>();
                return shared.Get();
            };
            return made;
        }();
        return type;
    }
};

template <class T>
struct TypeFor<List<T>> {
    static const Type& Get()
        requires Describable<T>
    {
        static const Type type = [] {
            Type made = PlainType<List<T>>(Type::Kind::List);
            made.item = &TypeFor<T>::Get;
            made.isNone = [](const void* value) { return !*static_cast<const List<T>*>(value); };
            made.clear = [](void* value, bool toNone) {
                *static_cast<List<T>*>(value) = toNone ? List<T>() : List<T>::Empty();
            };
            made.count = [](const void* value) { return static_cast<const List<T>*>(value)->Count(); };
            made.at = [](const void* value, int index) -> void* {
                return const_cast<T*>(&(*static_cast<const List<T>*>(value))[index]);
            };
            made.add = [](void* value) -> void* {
                auto& list = *static_cast<List<T>*>(value);
                list.Add(T());
                return &list.Last();
            };
            return made;
        }();
        return type;
    }
};

template <class T>
struct TypeFor<Dict<T>> {
    static const Type& Get()
        requires Describable<T>
    {
        static const Type type = [] {
            Type made = PlainType<Dict<T>>(Type::Kind::Dict);
            made.item = &TypeFor<T>::Get;
            made.isNone = [](const void* value) { return !*static_cast<const Dict<T>*>(value); };
            made.clear = [](void* value, bool toNone) {
                *static_cast<Dict<T>*>(value) = toNone ? Dict<T>() : Dict<T>::Empty();
            };
            made.count = [](const void* value) { return static_cast<const Dict<T>*>(value)->Count(); };
            made.at = [](const void* value, int index) -> void* {
                return const_cast<T*>(&static_cast<const Dict<T>*>(value)->At(index).value);
            };
            made.keyAt = [](const void* value, int index) -> std::string_view {
                return static_cast<const Dict<T>*>(value)->At(index).key;
            };
            made.addKey = [](void* value, std::string_view key) -> void* {
                auto& dict = *static_cast<Dict<T>*>(value);
                if (dict.Has(key)) return nullptr;
                dict.Set(std::string(key), T());
                return &dict[key];
            };
            return made;
        }();
        return type;
    }
};

template <class T>
struct TypeFor<Ref<T>> {
    static const Type& Get() {
        static const Type type = [] {
            Type made = PlainType<Ref<T>>(Type::Kind::Reference);
            made.name = NameOfType<T>();
            if constexpr (Described<T>) made.record = &ClassOf<T>;
            made.getReference = [](const void* value) -> Referable* {
                return static_cast<const Ref<T>*>(value)->Get();
            };
            made.setReference = [](void* value, Referable* target) {
                T* wanted = dynamic_cast<T*>(target);
                *static_cast<Ref<T>*>(value) = wanted;
                return wanted || !target;
            };
            return made;
        }();
        return type;
    }
};

/// A value of any described type: arguments and results of calls by name.
class Value {
public:
    Value() = default;
    explicit Value(const Type& type);
    template <class T>
        requires(!std::same_as<std::decay_t<T>, Value> && Describable<std::decay_t<T>>)
    Value(const T& value) : Value(TypeFor<std::decay_t<T>>::Get()) {
        *static_cast<std::decay_t<T>*>(data) = value;
    }
    Value(const char* text) : Value(std::string(text)) {}
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(Value other) noexcept;
    ~Value();

    const Type* GetType() const { return type; }  // none: no value
    void* Data() const { return data; }
    template <class T>
    const T& As() const {
        if (type != &TypeFor<T>::Get()) ThrowNone(NameOfType<T>());
        return *static_cast<const T*>(data);
    }

private:
    const Type* type = nullptr;
    void* data = nullptr;
};

}  // namespace rovane
