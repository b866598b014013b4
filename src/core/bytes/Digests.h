#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace rovane {

/// Digests of texts and files, not for passwords.
namespace Md5Hasher {

std::string ComputeMd5(std::string_view text);      // 16 bytes
std::string ComputeMd5Hex(std::string_view text);   // 32 lower-case digits
std::string ComputeMd5Text(std::string_view text);  // the same
/// Proves to the web service that these four values come from the game.
std::string MakeCheckText(std::int64_t a, std::string_view s, int n, std::int64_t b);

}  // namespace Md5Hasher

std::string Sha1(std::string_view bytes);      // 20 bytes
std::string ToHex(std::string_view bytes);     // lower-case
std::string FromHex(std::string_view digits);  // "" when they are none

}  // namespace rovane
