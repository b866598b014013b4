/*
 * Computes MD5 and SHA-1 through one OpenSSL helper and converts bytes to hex digits and back. The
 * digests come out as raw bytes; the Hex and Text forms pass them through ToHex. MakeCheckText
 * builds one text from its arguments and the shared secrets and returns its MD5 in hex.
 */
#include "core/bytes/Digests.h"

#include <openssl/evp.h>

#include <stdexcept>

#include "core/bytes/SharedSecrets.h"

namespace rovane {

static std::string Digest(const EVP_MD* method, std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (EVP_Digest(bytes.data(), bytes.size(), digest, &length, method, nullptr) != 1)
        throw std::runtime_error("this machine's OpenSSL refuses a digest");
    // The explicit length keeps zero bytes inside the digest.
    return {reinterpret_cast<const char*>(digest), length};
}

std::string Sha1(std::string_view bytes) {
    return Digest(EVP_sha1(), bytes);
}

std::string ToHex(std::string_view bytes) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const char byte : bytes) {
        // char may be signed, and without the cast a byte from 128 up would give a negative index.
        text += digits[std::uint8_t(byte) >> 4];
        text += digits[byte & 15];
    }
    return text;
}

std::string FromHex(std::string_view digits) {
    const auto valueOf = [](char digit) {
        if (digit >= '0' && digit <= '9') return digit - '0';
        // Sets the bit that turns "A" to "F" into lower case, so both cases are read.
        digit |= 0x20;
        return digit >= 'a' && digit <= 'f' ? digit - 'a' + 10 : -1;
    };
    // An odd count or one wrong digit gives "" for the whole input, never a part of it. "4a" gives
    // 4 * 16 + 10 = 74.
    if (digits.size() % 2) return {};
    std::string bytes;
    for (std::size_t i = 0; i < digits.size(); i += 2) {
        const int high = valueOf(digits[i]), low = valueOf(digits[i + 1]);
        if (high < 0 || low < 0) return {};
        bytes += char(high << 4 | low);
    }
    return bytes;
}

namespace Md5Hasher {

std::string ComputeMd5(std::string_view text) {
    return Digest(EVP_md5(), text);
}
std::string ComputeMd5Hex(std::string_view text) {
    return ToHex(ComputeMd5(text));
}
std::string ComputeMd5Text(std::string_view text) {
    return ComputeMd5Hex(text);
}

std::string MakeCheckText(std::int64_t a, std::string_view s, int n, std::int64_t b) {
    const SharedSecrets& secrets = SharedSecrets::Get();
    const std::string& letters = secrets.checkLetters;
    // Unsigned addition wraps on overflow, where signed addition would be undefined.
    const auto sum = std::int64_t(std::uint64_t(a) + std::uint64_t(secrets.checkAddend));  // may turn over
    // The order is part of the result. With letters "abcde", an addend of 10, a = 5, s = "x", n =
    // 2 and b = 7 the digested text is "a2b7c15xde".
    return ComputeMd5Text(letters[0] + std::to_string(n) + letters[1] + std::to_string(b) + letters[2] +
                          std::to_string(sum) + std::string(s) + letters.substr(3));
}

}  // namespace Md5Hasher

}  // namespace rovane
