#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace rovane {

/// The members of an enumeration: their names are data as well as their numbers.
class EnumInfo {
public:
    struct Member {
        std::string name;
        int value;
    };
    /// `members` is the text between the braces: "A, B = 5, C".
    EnumInfo(std::string_view name, std::string_view members);

    std::string NameOf(int value) const;  // the digits when no member has it
    std::optional<int> Find(std::string_view name) const;
    const std::vector<Member>& Members() const { return members; }
    const std::string& Name() const { return name; }

private:
    std::string name;
    std::vector<Member> members;
};

#define ENUM(E, ...)                                            \
    enum class E { __VA_ARGS__ };                               \
    inline const ::rovane::EnumInfo& DescribeEnum(E) {          \
        static const ::rovane::EnumInfo info(#E, #__VA_ARGS__); \
        return info;                                            \
    }

/// The same inside a class.
#define NESTED_ENUM(E, ...)                                     \
    enum class E { __VA_ARGS__ };                               \
    friend const ::rovane::EnumInfo& DescribeEnum(E) {          \
        static const ::rovane::EnumInfo info(#E, #__VA_ARGS__); \
        return info;                                            \
    }

template <class E>
const EnumInfo& EnumOf() {
    return DescribeEnum(E());
}

template <class E>
    requires std::is_enum_v<E>
std::string NameOf(E value) {
    return EnumOf<E>().NameOf(int(value));
}

template <class E>
std::optional<E> FromName(std::string_view name) {
    const std::optional<int> value = EnumOf<E>().Find(name);
    return value ? std::optional<E>(E(*value)) : std::nullopt;
}

template <class E>
std::vector<E> ValuesOf() {
    std::vector<E> values;
    for (const EnumInfo::Member& member : EnumOf<E>().Members()) values.push_back(E(member.value));
    return values;
}

}  // namespace rovane
