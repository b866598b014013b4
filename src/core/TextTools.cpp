/*
 * Reads, compares and converts UTF-8 text without using the machine's locale. Letters are read
 * through TakeLetter, which cuts one code point off the front of a view, so the loops run until a
 * view is empty. Trimming, number parsing and URL escapes work on bytes instead. Broken input does
 * not stop a conversion: a bad byte becomes U+FFFD, and a failed parse returns nothing.
 */
#include "core/TextTools.h"

#include <charconv>
#include <cmath>
#include <cstdint>

#include "core/bytes/Digests.h"

namespace rovane {

// The text must not be empty, as at least one byte is removed. Of a broken sequence exactly one
// byte goes, so reading resumes at the next one.
char32_t TakeLetter(std::string_view& text) {
    const auto byte = [&](std::size_t at) {
        // Past the end reads as 0, which is no continuation byte, so a sequence cut short counts
        // as broken.
        return at < text.size() ? std::uint8_t(text[at]) : std::uint8_t(0);
    };
    const std::uint8_t first = byte(0);
    const std::size_t length = first < 0x80    ? 1
                               : first >= 0xF0 ? 4
                               : first >= 0xE0 ? 3
                               : first >= 0xC2 ? 2
                                               : 0;
    // Strips the length marks from the first byte: for E2 82 AC it leaves 2, and the loop makes
    // 0x82 and then 0x20AC.
    char32_t letter = length == 1 ? first : first & (0x7F >> length);
    bool isWhole = length > 0 && first < 0xF5;
    for (std::size_t i = 1; i < length; ++i) {
        isWhole &= (byte(i) & 0xC0) == 0x80;
        letter = letter << 6 | (byte(i) & 0x3F);
    }
    // The smallest value for each length. It refuses long forms of short letters: E0 80 80 gives
    // 0, which is below 0x800.
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    isWhole =
        isWhole && letter >= least[length] && letter <= 0x10FFFF && (letter < 0xD800 || letter > 0xDFFF);
    text.remove_prefix(isWhole ? length : 1);
    return isWhole ? letter : 0xFFFD;
}

static void Append(std::string& out, char32_t letter) {
    if (letter < 0x80) {
        out += char(letter);
    } else if (letter < 0x800) {
        out += {char(0xC0 | letter >> 6), char(0x80 | (letter & 0x3F))};
    } else if (letter < 0x10000) {
        out += {char(0xE0 | letter >> 12), char(0x80 | (letter >> 6 & 0x3F)), char(0x80 | (letter & 0x3F))};
    } else {
        out += {char(0xF0 | letter >> 18), char(0x80 | (letter >> 12 & 0x3F)),
                char(0x80 | (letter >> 6 & 0x3F)), char(0x80 | (letter & 0x3F))};
    }
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000: U+1F600 gives D83D and DE00.
        if (letter < 0x10000)
            result += char16_t(letter);
        else
            result += {char16_t(0xD7C0 + (letter >> 10)), char16_t(0xDC00 + (letter & 0x3FF))};
    }
    return result;
}

int Utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += TakeLetter(text) < 0x10000 ? 1 : 2;
    return length;
}

static char32_t ToLower(char32_t letter) {
    const auto isIn = [letter](char32_t from, char32_t to) { return letter >= from && letter <= to; };
    // 0xD7 is the multiplication sign, which stands amid the capitals.
    if (isIn('A', 'Z') || (isIn(0xC0, 0xDE) && letter != 0xD7)) return letter + 32;
    if (letter < 0x100) return letter;
    // Has to come before the ranges below, which would make 0x131 of it.
    if (letter == 0x130) return 'i';
    if (letter == 0x178) return 0xFF;
    // From here on small letters follow their capitals, which have even numbers ...
    if (isIn(0x100, 0x137) || isIn(0x14A, 0x177) || letter == 0x1A0 || isIn(0x1E00, 0x1E95) ||
        isIn(0x1EA0, 0x1EFF))
        return letter | 1;
    // ... or odd ones.
    if (isIn(0x139, 0x148) || isIn(0x179, 0x17E) || letter == 0x1AF) return letter + (letter & 1);
    return letter;
}

std::string ToLower(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    while (!text.empty()) {
        const std::uint8_t first = std::uint8_t(text.front());
        if (first < 0x80) {
            result += char(ToLower(char32_t(first)));
            text.remove_prefix(1);
        } else {
            Append(result, ToLower(TakeLetter(text)));
        }
    }
    return result;
}

char32_t ToUpper(char32_t letter) {
    // Capitals stand 32 or 1 before their small letters; the one that leads back here is it.
    for (const char32_t capital : {letter - 32, letter - 1})
        if (capital != letter && ToLower(capital) == letter) return capital;
    // The capital of 0xFF stands at neither distance, so it is named here.
    return letter == 0xFF ? 0x178 : letter;
}

/// Where a letter stands in the order of texts.
static char32_t Rank(char32_t letter) {
    if (letter == '_') return 0;
    const bool isDigit = letter >= '0' && letter <= '9',
               isLetter = letter >= 0x80 || (letter >= 'a' && letter <= 'z');
    // Marks end at 0x80, digits start at 0x230 and letters at 0x461, so the groups cannot overlap.
    return letter + (isLetter ? 0x400 : isDigit ? 0x200 : 1);
}

int CompareText(std::string_view a, std::string_view b) {
    int byCase = 0;
    while (!a.empty() && !b.empty()) {
        const char32_t fromA = TakeLetter(a), fromB = TakeLetter(b);
        if (fromA == fromB) continue;
        const char32_t rankA = Rank(ToLower(fromA)), rankB = Rank(ToLower(fromB));
        // The first difference beyond case decides at once: "Ab" comes before "ac", though the
        // small letter would win by case.
        if (rankA != rankB) return rankA < rankB ? -1 : 1;
        if (byCase == 0) byCase = fromA > fromB ? -1 : 1;  // small letters first
    }
    // The shorter text comes first before case is asked: "A" stands before "ab".
    if (a.empty() != b.empty()) return a.empty() ? -1 : 1;
    return byCase;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t from = text.find_first_not_of(blanks);
    if (from == text.npos) return {};
    return text.substr(from, text.find_last_not_of(blanks) + 1 - from);
}

std::optional<float> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    float number = 0;
    const char* end = text.data() + text.size();
    const auto [after, error] = std::from_chars(text.data(), end, number);
    // from_chars stops at the first character it cannot use, and it also reads "inf" and "nan", so
    // both the end and the value are checked.
    if (error != std::errc() || after != end || !std::isfinite(number)) return {};
    return number;
}

std::optional<std::int64_t> ParseCount(std::string_view text) {
    text = Trim(text);
    std::int64_t count = 0;
    const char* end = text.data() + text.size();
    const auto [after, error] = std::from_chars(text.data(), end, count);
    // "-0" would pass as 0 otherwise. A plus sign or a number beyond 64 bits already fails in
    // from_chars.
    if (error != std::errc() || after != end || text.starts_with('-')) return {};
    return count;
}

// Works byte by byte, so é becomes %C3%A9. The cast keeps the index from going negative where char
// is signed.
std::string UrlEscape(std::string_view text) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    result.reserve(text.size());
    for (const char byte : text) {
        const bool isPlain = (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z') ||
                             (byte >= '0' && byte <= '9') || byte == '-' || byte == '_' || byte == '.' ||
                             byte == '~';
        if (isPlain)
            result += byte;
        else
            result += {'%', digits[std::uint8_t(byte) >> 4], digits[byte & 15]};
    }
    return result;
}

std::string UrlUnescape(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    while (!text.empty()) {
        // Of a broken escape only the percent sign is taken, and what follows is read anew. A plus
        // sign stays a plus sign.
        const std::string byte = text.front() == '%' ? FromHex(text.substr(1, 2)) : "";
        result += byte.empty() ? text.front() : byte.front();
        text.remove_prefix(byte.empty() ? 1 : 3);
    }
    return result;
}

}  // namespace rovane
