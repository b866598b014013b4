#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace rovane {

std::optional<std::string> ReadFile(const std::string& file);

/// Who can read a file that is made here. What a player saves is his alone.
enum class Readers { Owner, All };

/// Writes the whole file or leaves the old one: whoever is killed or runs out of space never leaves half of
/// it. False: the old one stands.
bool ReplaceFile(const std::string& file, std::string_view content, Readers readers = Readers::Owner);

/// For its owner alone.
bool AppendToFile(const std::string& file, std::string_view text);

}  // namespace rovane
