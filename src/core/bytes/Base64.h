#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace rovane::Base64 {

std::string Encode(std::string_view bytes);
/// None when the text is no Base64. Blanks and line ends between the letters do not count.
std::optional<std::string> Decode(std::string_view text);
/// Fit for names of files and for addresses: "-" and "_" in place of "+" and "/", no padding.
std::string EncodeForNames(std::string_view bytes);

}  // namespace rovane::Base64
