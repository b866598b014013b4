#include "core/ProgramFolders.h"

#include <cstdlib>
#include <filesystem>

namespace rovane {

std::string BesideProgram(const std::string& name) {
    std::error_code error;
    return (std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / name).string();
}

std::string FindContentFolder() {
    return std::filesystem::is_directory("content") ? "content" : BesideProgram("../../content");
}

std::string FindPlayerFolder() {
    const char* const data = std::getenv("XDG_DATA_HOME");
    if (data && *data) return data + std::string("/rovane");
    const char* const home = std::getenv("HOME");
    return home && *home ? home + std::string("/.local/share/rovane") : "";
}

}  // namespace rovane
