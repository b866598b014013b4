#pragma once

#include <string>
#include <string_view>

namespace rovane {

/// Wraps the texts that game and web service exchange: AES-128-CBC, then Base64.
class AesCipher {
public:
    /// With the key of SharedSecrets, which is the start value too.
    AesCipher();
    /// 16 bytes each; throws std::invalid_argument for anything else.
    AesCipher(std::string_view key, std::string_view startValue) { Configure(key, startValue); }
    /// For a key that comes as text; the game's own does not.
    static AesCipher FromBase64(std::string_view key, std::string_view startValue);
    void Configure(std::string_view key, std::string_view startValue);

    /// The same text always gives the same result; "" gives "". Throws rather than let a plain text through.
    std::string Encrypt(std::string_view text) const;
    /// What cannot be decrypted comes back as it is: a service may answer in plain JSON, and all else does
    /// not parse.
    std::string Decrypt(std::string_view text) const;

private:
    std::string key, startValue;
};

}  // namespace rovane
