#pragma once

#include <cstdint>
#include <string>

namespace rovane {

template <class T>
class Class;

/// What the game and its web service must agree on. The values here serve development: a real service gets
/// its own from a JSON file with these members, which the environment variable ROVANE_SECRETS names.
struct SharedSecrets {
    std::string payloadKey = "3f0c92d15e8a47b6a1d4e7290b5c68f3";  // 16 bytes, of the cipher
    std::string checkLetters = "hmtqz";                           // five, of Md5Hasher::MakeCheckText
    std::int64_t checkAddend = 4217;
    std::string battleSeparator = "|";  // one character, of the signature of a battle

    /// Those of the current Host. Throws when the file is missing or wrong: nothing may be sent with the
    /// development values in their place.
    static const SharedSecrets& Get();
    static void Describe(Class<SharedSecrets>& c);
};

}  // namespace rovane
