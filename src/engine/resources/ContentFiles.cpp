/*
 * Gives folders on disk and zip archives, from a file or from memory, one common face: a sorted
 * list of names and a Read by index. The constructors fill the list once, and an index into it
 * then serves both GetPlace and Read. Find relies on the sorting, because it searches by halves.
 * What cannot be opened or read ends in a std::runtime_error whose text is meant for messages.
 */
#include "engine/resources/ContentFiles.h"

#include <zip.h>

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace rovane {

namespace {

/// No sensible content file is larger; a spoilt pack may claim any size.
constexpr std::uint64_t largestFile = 64 << 20;

// Compares plain ranges instead of asking isalnum, so the locale has no say and bytes beyond ASCII
// are refused.
bool IsPlainLetter(char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') ||
           std::string_view("_-./").find(letter) != std::string_view::npos;
}

class FolderFiles final : public ContentFiles {
public:
    explicit FolderFiles(const std::string& folder) {
        namespace fs = std::filesystem;
        // Its length, slash included, is what is cut off each path below: "content/scenes/A.json"
        // becomes "scenes/A.json".
        place = folder + "/";
        std::error_code error;
        // An error while opening the folder or stepping on ends the loop and is thrown after it,
        // so a list cut short does not pass for a whole one.
        for (fs::recursive_directory_iterator each(folder, error), end; !error && each != end;
             each.increment(error))
            if (each->is_regular_file(error)) names.push_back(each->path().string().substr(place.size()));
        if (error) throw std::runtime_error(folder + ": " + error.message());
        // Directories are walked in no particular order, and Find needs a sorted list.
        std::sort(names.begin(), names.end());
    }

    std::string Read(int index) const override {
        std::ifstream stream(GetPlace(index), std::ios::binary);
        // The iterators read the buffer beneath and leave the stream's flags alone, so a normal
        // end of file is no failure below, but a file that could not be opened is.
        std::string bytes(std::istreambuf_iterator<char>(stream), {});
        if (!stream) throw std::runtime_error("cannot be read");
        return bytes;
    }
};

class ZipFiles final : public ContentFiles {
public:
    explicit ZipFiles(const std::string& file) {
        place = std::filesystem::path(file).filename().string() + ": ";
        int error = 0;
        archive = zip_open(file.c_str(), ZIP_RDONLY, &error);
        if (!archive) {
            zip_error_t reason;
            zip_error_init_with_code(&reason, error);
            // Copied before zip_error_fini, which frees the text.
            const std::string text = zip_error_strerror(&reason);
            zip_error_fini(&reason);
            throw std::runtime_error(file + ": " + text);
        }
        TakeNames();
    }

    ZipFiles(std::string given, const std::string& name) : bytes(std::move(given)) {
        place = name + ": ";
        zip_error_t reason;
        zip_error_init(&reason);
        // The 0 tells libzip not to free the buffer. It does not copy it either, so the bytes are
        // a member and stay unchanged while the archive is open.
        zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &reason);
        if (source) archive = zip_open_from_source(source, ZIP_RDONLY, &reason);
        const std::string text = archive ? "" : zip_error_strerror(&reason);
        // The archive takes over the source only when opening succeeds; otherwise it is still ours
        // to free.
        if (!archive && source) zip_source_free(source);
        zip_error_fini(&reason);
        if (!archive) throw std::runtime_error(name + ": " + text);
        TakeNames();
    }

    // Closes without writing anything back.
    ~ZipFiles() override { zip_discard(archive); }

    std::string Read(int index) const override {
        const zip_uint64_t entry = entries[std::size_t(index)];
        zip_stat_t status;
        if (zip_stat_index(archive, entry, 0, &status) != 0 || !(status.valid & ZIP_STAT_SIZE))
            throw std::runtime_error(zip_strerror(archive));
        // Comes before the string is made, so a false claim of size costs no memory. The limit is
        // 67,108,864 bytes, and a file of exactly that size still passes.
        if (status.size > largestFile) throw std::runtime_error("larger than any content file");

        std::string read(status.size, '\0');
        zip_file_t* file = zip_fopen_index(archive, entry, 0);
        if (!file) throw std::runtime_error(zip_strerror(archive));
        // Reading on to the end makes libzip compare the checksum.
        char beyond;
        const bool isWhole = zip_fread(file, read.data(), read.size()) == zip_int64_t(read.size()) &&
                             zip_fread(file, &beyond, 1) == 0;
        // The close stands first in the condition, so the file is closed even when the reading
        // fell short.
        if (zip_fclose(file) != 0 || !isWhole) throw std::runtime_error("damaged in its pack");
        return read;
    }

private:
    void TakeNames() {
        // Name and entry number are sorted as pairs, which keeps the two lists in step. Folders
        // and names that IsSafeName refuses are left out, so an index here is not the entry's
        // number in the archive.
        std::vector<std::pair<std::string, zip_uint64_t>> found;
        for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); ++i) {
            const char* name = zip_get_name(archive, zip_uint64_t(i), 0);
            if (name && IsSafeName(name) && !std::string_view(name).ends_with('/'))
                found.emplace_back(name, zip_uint64_t(i));
        }
        std::sort(found.begin(), found.end());
        for (auto& [name, entry] : found) {
            names.push_back(std::move(name));
            entries.push_back(entry);
        }
    }

    std::string bytes;
    zip_t* archive = nullptr;
    std::vector<zip_uint64_t> entries;  // of `names`
};

}  // namespace

bool IsSafeName(std::string_view name) {
    // Two dots are refused anywhere, even in "a..b".
    return !name.empty() && name.front() != '/' && name.find("..") == name.npos &&
           std::all_of(name.begin(), name.end(), IsPlainLetter);
}

std::string_view PathOf(std::string_view file) {
    file.remove_prefix(file.find('/') + 1);
    const std::size_t dot = file.rfind('.');
    // A last dot that has a slash after it belongs to a folder: "sounds/v1.2/hit" gives
    // "v1.2/hit", and "texts/a.b.json" gives "a.b".
    return dot == file.npos || file.find('/', dot) != file.npos ? file : file.substr(0, dot);
}

int ContentFiles::Find(std::string_view name) const {
    const auto found = std::lower_bound(names.begin(), names.end(), name);
    return found != names.end() && *found == name ? int(found - names.begin()) : -1;
}

Shared<ContentFiles> ContentFiles::OfFolder(const std::string& folder) {
    return New<FolderFiles>(folder);
}
Shared<ContentFiles> ContentFiles::OfZip(const std::string& file) {
    return New<ZipFiles>(file);
}
Shared<ContentFiles> ContentFiles::OfZipBytes(std::string bytes, const std::string& name) {
    return New<ZipFiles>(std::move(bytes), name);
}

}  // namespace rovane
