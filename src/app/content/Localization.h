#pragma once

#include <string>

namespace rovane {

class Pack;

/// Which texts are read from where. One language is built in; of the others only what is said before their
/// packs are here.
namespace Localization {

inline constexpr const char* BuiltIn = "English";

/// Which one a device's code means: "vi". Empty for the built-in one, and for all that the game cannot speak.
std::string FindLanguage(const std::string& code);

void LoadLocalization(const std::string& language);
/// The rest of another language. Throws Json::Error when it is broken.
void LoadFrom(const Pack& pack);

}  // namespace Localization

}  // namespace rovane
