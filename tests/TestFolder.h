/*
 * Makes a fresh directory under the system's temporary folder and deletes it with all its contents
 * on destruction; files in it are written and read by paths relative to it.
 */
#pragma once

#include <filesystem>
#include <string>

#include "core/FileTools.h"

namespace rovane {

/// A folder of its own that is gone after the test.
class TestFolder {
public:
    TestFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "rovane.XXXXXX").string();
        // mkdtemp puts the real name in place of the six X, so it needs a buffer it may write to.
        path = mkdtemp(name.data());
    }
    // A copy would name the same folder and delete it while the other one still uses it.
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;
    ~TestFolder() { std::filesystem::remove_all(path); }

    void Write(const std::string& file, std::string_view text) const {
        const std::filesystem::path place = path + "/" + file;
        std::filesystem::create_directories(place.parent_path());
        ReplaceFile(place.string(), text);
    }
    std::string Read(const std::string& file) const { return ReadFile(path + "/" + file).value_or(""); }

    std::string path;
};

}  // namespace rovane
