/*
 * Reads whole files, appends to them and replaces them by way of a second file. ReplaceFile writes
 * beside the target, WriteAll brings the content to the disk, and only then does a rename put it
 * in the old one's place.
 */
#include "core/FileTools.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <sstream>

namespace rovane {

std::optional<std::string> ReadFile(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream content;
    // An empty file makes the insertion fail too, since no character is put in, so being at the
    // end also counts as success.
    if (!stream || !(content << stream.rdbuf() || stream.peek() == EOF)) return {};
    return std::move(content).str();
}

static bool WriteAll(int target, std::string_view content) {
    while (!content.empty()) {
        // One call may take only a part of the content; the loop goes on with the rest.
        const ssize_t written = write(target, content.data(), content.size());
        if (written <= 0) return false;
        content.remove_prefix(std::size_t(written));
    }
    return fsync(target) == 0;  // or the new name could reach the disk before the content
}

bool AppendToFile(const std::string& file, std::string_view text) {
    const int target = open(file.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    if (target < 0) return false;
    fchmod(target, 0600);  // it may come from a time when everybody could read it
    // A text that is written only in part gives false.
    const bool isWritten = write(target, text.data(), text.size()) == ssize_t(text.size());
    return close(target) == 0 && isWritten;
}

bool ReplaceFile(const std::string& file, std::string_view content, Readers readers) {
    const std::string beside = file + ".new";
    const int target =
        open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, readers == Readers::All ? 0644 : 0600);
    if (target < 0) return false;
    const bool isWritten = WriteAll(target, content);
    const bool isClosed = close(target) == 0;
    if (isWritten && isClosed && std::rename(beside.c_str(), file.c_str()) == 0) return true;
    std::remove(beside.c_str());
    return false;
}

}  // namespace rovane
