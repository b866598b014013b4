/*
 * Translates between bytes and Base64 by gathering bits in an integer, 3 bytes against 4 letters
 * at a time. Both directions use the same alphabet, which Decode turns into a lookup table at
 * compile time.
 */
#include "core/bytes/Base64.h"

#include <array>
#include <cstdint>

namespace rovane::Base64 {

constexpr std::string_view Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::size_t count = bytes.size() - i < 3 ? bytes.size() - i : 3;
        std::uint32_t bits = 0;
        for (std::size_t j = 0; j < 3; ++j) bits = bits << 8 | (j < count ? std::uint8_t(bytes[i + j]) : 0);
        // A group of count bytes fills count + 1 letters, and "=" takes the rest: the single byte
        // "A" (65) gives the values 16 and 16, so "QQ==".
        for (std::size_t j = 0; j < 4; ++j) text += j <= count ? Letters[bits >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

// Decode refuses the result when it contains "-" or "_" or has lost padding.
std::string EncodeForNames(std::string_view bytes) {
    std::string text = Encode(bytes);
    while (text.ends_with('=')) text.pop_back();
    for (char& letter : text) letter = letter == '+' ? '-' : letter == '/' ? '_' : letter;
    return text;
}

std::optional<std::string> Decode(std::string_view text) {
    static constexpr std::array<std::int8_t, 256> values = [] {
        std::array<std::int8_t, 256> made{};
        // -1 marks what is no letter, -2 a blank to skip.
        made.fill(-1);
        for (std::size_t i = 0; i < Letters.size(); ++i) made[std::uint8_t(Letters[i])] = std::int8_t(i);
        for (char blank : {' ', '\t', '\r', '\n'}) made[std::uint8_t(blank)] = -2;
        return made;
    }();

    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t bits = 0;
    int letters = 0, padding = 0;
    for (const char letter : text) {
        const int value = values[std::uint8_t(letter)];
        if (value == -2) continue;
        if (letter == '=') {
            ++padding;
            continue;
        }
        // Once padding has begun, only more "=" or blanks may follow.
        if (value < 0 || padding > 0) return {};
        // Older bits drop out at the top; only the newest 24 are read for a full group.
        bits = bits << 6 | std::uint32_t(value);
        if (++letters % 4 == 0)
            for (int shift = 16; shift >= 0; shift -= 8) bytes += char(bits >> shift);
    }
    const int left = letters % 4;
    // One spare letter holds 6 bits, too few for a byte. Two need "==", three need "=", and full
    // groups need none.
    if (left == 1 || padding != (4 - left) % 4) return {};
    // Two letters hold 12 bits, of which the last 4 are filling; three hold 18 with 2 of filling.
    // "QQ==" gives 16 * 64 + 16 = 1040, and 1040 >> 4 is 65 again.
    if (left >= 2) bytes += char(bits >> (left == 2 ? 4 : 10));
    if (left == 3) bytes += char(bits >> 2);
    return bytes;
}

}  // namespace rovane::Base64
