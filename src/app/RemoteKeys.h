#pragma once

#include <string>
#include <string_view>

/// Settings that come with the remote configuration; each is empty until its makers give it a value.
namespace rovane::RemoteKeys {

inline constexpr const char* Host = "CUS_HOST";  // the web service's address
inline constexpr const char* ConfigServer = "CUS_AB_CONFIG";
inline constexpr const char* ResourceServer = "CUS_AB_RES";
inline constexpr const char* ConfigMirror = "CUS2_AB_CONFIG";  // tried when the server fails
inline constexpr const char* ResourceMirror = "CUS2_AB_RES";
inline constexpr const char* EnableSkipTutorial = "ENABLE_SKIP_TUT";  // "false" hides the button
inline constexpr const char* NoSkipTutorial = "NO_SKIP_TUT";          // steps without it, as a JSON list
/// Areas without notches by device model, as a JSON object: {"model": [x, y, width, height]}.
inline constexpr const char* Notches = "NOTCH_CFG";

inline constexpr const char* All[] = {Host,           ConfigServer,       ResourceServer, ConfigMirror,
                                      ResourceMirror, EnableSkipTutorial, NoSkipTutorial, Notches};

/// One of the server addresses, where "{0}" stands for the game's version.
std::string GetAddress(std::string_view key);

}  // namespace rovane::RemoteKeys
