/*
 * Finds the folders for the program's content and for what the player keeps, and makes and locks
 * such folders. The service folder lies below the player folder, and an empty path, which stands
 * for no home, is passed on as empty. A folder must exist before it is taken, because the lock
 * sits on the folder itself.
 */
#include "core/ProgramFolders.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <system_error>

namespace rovane {

std::string BesideProgram(const std::string& name) {
    std::error_code error;
    // If the link cannot be read, its path is empty and the name counts from the working folder.
    return (std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / name).string();
}

std::string FindContentFolder() {
    // Other projects have a folder of that name, too.
    return std::filesystem::exists("content/look/theme.json") ? "content" : BesideProgram("../../content");
}

std::string FindPlayerFolder() {
    const char* const data = std::getenv("XDG_DATA_HOME");
    if (data && *data) return data + std::string("/rovane");
    const char* const home = std::getenv("HOME");
    return home && *home ? home + std::string("/.local/share/rovane") : "";
}

std::string FindServiceFolder() {
    const std::string player = FindPlayerFolder();
    return player.empty() ? "" : player + "/service";
}

void MakeFolder(const std::string& folder) {
    std::error_code error;
    const bool isNew = std::filesystem::create_directories(folder, error);
    // One that he has named himself may hold other things, too.
    if (isNew || folder == FindPlayerFolder()) chmod(folder.c_str(), 0700);
    // A folder that was there already gives no error above, so write access is asked for
    // separately.
    if (!error && access(folder.c_str(), W_OK) != 0) error.assign(errno, std::generic_category());
    if (error) throw std::runtime_error("Nothing can be kept in " + folder + ": " + error.message());
}

bool TakeFolder(const std::string& folder) {
    const int taken = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (flock(taken, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;  // stays open
    close(taken);
    return false;
}

bool IsFolderTaken(const std::string& folder) {
    const int looked = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Tests by taking the lock; closing gives it back. A folder that this program took itself also
    // reads as taken, since each open has a lock of its own.
    const bool isTaken = looked >= 0 && flock(looked, LOCK_EX | LOCK_NB) != 0;
    if (looked >= 0) close(looked);
    return isTaken;
}

}  // namespace rovane
