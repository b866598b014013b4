#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace rovane {

/// Takes the first letter off a text in UTF-8; U+FFFD for a byte that belongs to none.
char32_t TakeLetter(std::string_view& text);
std::u16string ToUtf16(std::string_view text);
int Utf16Length(std::string_view text);  // so long is a text for the rules on names

/// Latin letters with all accents, Vietnamese among them; the same on every machine.
std::string ToLower(std::string_view text);
char32_t ToUpper(char32_t letter);
/// Below 0 when `a` comes first. Case decides only between texts that are equal without it; "_" comes before
/// other marks, then digits, then letters.
int CompareText(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);             // white space at both ends
std::optional<float> ParseNumber(std::string_view text);  // with "."; blanks around it do not count
std::optional<std::int64_t> ParseCount(
    std::string_view text);  // digits only, blanks around them do not count

/// A text as it may stand in an address or form.
std::string UrlEscape(std::string_view text);
std::string UrlUnescape(std::string_view text);  // a broken escape stays as it is

}  // namespace rovane
