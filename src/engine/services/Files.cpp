/*
 * Decides where the game's data lies and does the plain file work for it. If no folder has been
 * set, the first question for one makes a temporary folder, whose name is kept for later calls.
 * File errors come back as false or none, or are ignored; failing to make the temporary folder
 * throws.
 */
#include "engine/services/Files.h"

#include <stdlib.h>

#include <filesystem>
#include <stdexcept>

#include "core/FileTools.h"
#include "core/Host.h"
#include "core/ProgramFolders.h"
#include "engine/services/Folders.h"

namespace rovane {

Folders::~Folders() {
    std::error_code ignored;
    if (isPassing) std::filesystem::remove_all(data, ignored);
}

const std::string& Folders::GetData() {
    if (!data.empty()) return data;
    std::string name = (std::filesystem::temp_directory_path() / "rovane.XXXXXX").string();
    // mkdtemp writes the unique letters over the six X in place, so afterwards name holds the real
    // path.
    if (!mkdtemp(name.data())) throw std::runtime_error("cannot make a folder for data below " + name);
    isPassing = true;
    return data = name;
}

void Folders::SetData(const std::string& folder) {
    MakeFolder(folder);
    data = folder;
}

std::string Folders::GetPackaged() const {
    return BesideProgram("packs/packaged");
}

namespace Files {

std::string GetDataFolder() {
    return Single<Folders>().GetData();
}

std::string GetPackagedFolder() {
    return Single<Folders>().GetPackaged();
}

bool Exists(const std::string& path) {
    std::error_code error;
    return std::filesystem::exists(path, error);
}

std::optional<std::string> ReadText(const std::string& path) {
    return ReadFile(path);
}

bool Write(const std::string& path, std::string_view bytes) {
    std::error_code error;
    // The error is not looked at: without the folder ReplaceFile cannot succeed, and its result is
    // what counts.
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    return ReplaceFile(path, bytes);
}

void Delete(const std::string& path) {
    std::error_code error;
    std::filesystem::remove(path, error);
}

}  // namespace Files

}  // namespace rovane
