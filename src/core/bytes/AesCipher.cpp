/*
 * Encrypts and decrypts whole texts with OpenSSL and carries the binary result as Base64. Every
 * way to build a cipher ends in Configure, which admits only a key and a start value of 16 bytes,
 * so Transform can hand both to OpenSSL without their lengths. Transform reports failure as none;
 * Encrypt turns that into an exception, Decrypt into the unchanged input.
 */
#include "core/bytes/AesCipher.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

#include "core/bytes/Base64.h"
#include "core/bytes/Digests.h"
#include "core/bytes/SharedSecrets.h"

namespace rovane {

constexpr std::size_t KeySize = 16;

AesCipher::AesCipher() {
    // FromHex gives "" for broken digits, so a bad key fails the length test in Configure.
    const std::string key = FromHex(SharedSecrets::Get().payloadKey);
    Configure(key, key);
}

AesCipher AesCipher::FromBase64(std::string_view key, std::string_view startValue) {
    // Text that is no Base64 becomes "", which makes the constructor throw as for a wrong length.
    return {Base64::Decode(key).value_or(""), Base64::Decode(startValue).value_or("")};
}

void AesCipher::Configure(std::string_view newKey, std::string_view newStartValue) {
    // Both are tested before either is stored, so a throw leaves the earlier pair in place.
    if (newKey.size() != KeySize || newStartValue.size() != KeySize)
        throw std::invalid_argument("the cipher needs a key and a start value of 16 bytes each");
    key = newKey;
    startValue = newStartValue;
}

/// All of `input` as one message; none when the padding or the length is wrong.
static std::optional<std::string> Transform(const std::string& key, const std::string& startValue,
                                            std::string_view input, bool encrypts) {
    const auto bytes = [](std::string_view text) {
        return reinterpret_cast<const unsigned char*>(text.data());
    };
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             EVP_CIPHER_CTX_free);
    // OpenSSL counts in int, so the input and its padding together must fit one.
    if (!context || input.size() > INT32_MAX - KeySize) return {};
    // Padding adds 1 to 16 bytes: 5 bytes of text become 16, and 16 become 32.
    std::string output(input.size() + KeySize, '\0');
    auto* out = reinterpret_cast<unsigned char*>(output.data());
    int length = 0, rest = 0;
    // The final step writes behind what the update wrote, and when decrypting it is the one that
    // finds wrong padding.
    if (EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, bytes(key), bytes(startValue),
                          encrypts) != 1 ||
        EVP_CipherUpdate(context.get(), out, &length, bytes(input), int(input.size())) != 1 ||
        EVP_CipherFinal_ex(context.get(), out + length, &rest) != 1)
        return {};
    output.resize(std::size_t(length) + std::size_t(rest));
    return output;
}

std::string AesCipher::Encrypt(std::string_view text) const {
    // The cipher would turn an empty text into a full block of padding.
    if (text.empty()) return {};
    const std::optional<std::string> bytes = Transform(key, startValue, text, true);
    if (!bytes) throw std::runtime_error("a text could not be encrypted");
    return Base64::Encode(*bytes);
}

std::string AesCipher::Decrypt(std::string_view text) const {
    const std::optional<std::string> bytes = Base64::Decode(text);
    // Plain JSON ends here: its braces are no Base64 letters.
    if (!bytes || bytes->empty()) return std::string(text);
    return Transform(key, startValue, *bytes, false).value_or(std::string(text));
}

}  // namespace rovane
