#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/Enum.h"

namespace rovane {

/// One argument of Format, without its template.
class FormatValue {
public:
    enum class Kind { Integer, Float, Double, Text };

    FormatValue(float number) : kind(Kind::Float), number(number) {}
    FormatValue(double number) : kind(Kind::Double), number(number) {}
    FormatValue(std::string_view text) : kind(Kind::Text), text(text) {}
    FormatValue(const std::string& text) : kind(Kind::Text), text(text) {}
    FormatValue(const char* text) : kind(Kind::Text), text(text) {}
    template <class T>
        requires std::is_integral_v<T>
    FormatValue(T number) : kind(Kind::Integer), integer(number) {}
    FormatValue(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    template <class E>
        requires std::is_enum_v<E>
    FormatValue(E value) : kind(Kind::Text), name(NameOf(value)), text(name) {}
    FormatValue(const FormatValue&) = delete;

    /// False: no number can be written like this.
    bool AppendTo(std::string& out, std::string_view format) const;

private:
    Kind kind;
    std::int64_t integer = 0;
    double number = 0;
    std::string name;
    std::string_view text;
};

/// "{0}" puts in the first argument; "{0:00}" with two digits at least, "{0:F1}" with one decimal, "{0:F}"
/// with two. A missing argument or a broken brace stays as it is, since such texts come from outside too.
std::string FormatValues(std::string_view format, std::span<const FormatValue* const> values);

template <class... A>
std::string Format(std::string_view format, const A&... arguments) {
    if constexpr (sizeof...(A) == 0) {
        return FormatValues(format, {});
    } else {
        return [&](const auto&... values) {
            const FormatValue* const list[] = {&values...};
            return FormatValues(format, list);
        }(FormatValue(arguments)...);
    }
}

}  // namespace rovane
