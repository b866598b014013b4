/*
 * Keeps the address as the whole content of one file, and calls it current only while its folder
 * is taken.
 */
#include "service/ServiceAddress.h"

#include <stdexcept>

#include "core/FileTools.h"
#include "core/ProgramFolders.h"

namespace rovane {

constexpr const char* file = "/address";

std::string ReadServiceAddress(const std::string& folder) {
    return ReadFile(folder + file).value_or("");
}

std::string FindService(const std::string& folder) {
    return IsFolderTaken(folder) ? ReadServiceAddress(folder) : "";
}

void WriteServiceAddress(const std::string& folder, const std::string& address) {
    // An unchanged address is not written again; an empty one without a file counts as unchanged.
    if (ReadServiceAddress(folder) != address && !ReplaceFile(folder + file, address))
        throw std::runtime_error("Nothing can be kept in " + folder);
}

}  // namespace rovane
