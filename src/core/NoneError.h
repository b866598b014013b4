#pragma once

#include <stdexcept>
#include <string_view>

namespace rovane {

/// Something reached through a reference, record or list that is not there.
class NoneError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowNone(std::string_view what);
[[noreturn]] void ThrowOutside(std::string_view what, int index, int count);

/// The C++ name of T without its namespace, for messages and for names in data.
template <class T>
constexpr std::string_view NameOfType() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    for (const std::string_view space : {"rovane::", "{anonymous}::", "(anonymous namespace)::"})
        if (text.starts_with(space)) text.remove_prefix(space.size());
    return text;
}

}  // namespace rovane
