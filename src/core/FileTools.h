#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace rovane {

std::optional<std::string> ReadFile(const std::string& file);

/// Writes the whole file or leaves the old one: whoever is killed or runs out of space never leaves half of
/// it. False: the old one stands.
bool ReplaceFile(const std::string& file, std::string_view content);

/// Both make files that only this user can read.
bool AppendToFile(const std::string& file, std::string_view text);

}  // namespace rovane
