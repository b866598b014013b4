#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The few files that the game keeps itself. Paths are whole: `Files::GetDataFolder() + "/host.url"`.
namespace rovane::Files {

std::string GetDataFolder();      // for what must survive the end of the program
std::string GetPackagedFolder();  // the packs that came with the program, read only
bool Exists(const std::string& path);
std::optional<std::string> ReadText(const std::string& path);  // none when it cannot be read
/// Replaces the file whole, or leaves it as it was and says false. Makes missing folders.
bool Write(const std::string& path, std::string_view bytes);
void Delete(const std::string& path);

}  // namespace rovane::Files
