/*
 * Finds the line of a path by parsing the text and rebuilding the path of each key and array entry
 * as it is heard. Each open object or array has a Level; a value takes its path from the innermost
 * one. The position of the latest match is kept, and the line breaks before it are counted at the
 * end.
 */
#include "core/JsonPlace.h"

#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <string>
#include <vector>

namespace rovane {

namespace {

/// Hears a text from its start and notes where the steps of the wanted path stand.
class Follower : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Follower> {
public:
    Follower(std::string_view wanted, const rapidjson::MemoryStream& stream)
        : wanted(wanted), stream(stream) {}

    std::size_t found = 0;

    bool Key(const char* text, rapidjson::SizeType length, bool) {
        Level& level = levels.back();
        level.member = level.path + (level.path.empty() ? "" : ".") + std::string(text, length);
        return Note(level.member);
    }
    // Hears the plain values. The path itself is dropped; the call is for its side effect, which
    // moves an array on to its next entry.
    bool Default() { return GetPath(), true; }
    bool StartObject() { return Enter(-1); }
    bool StartArray() { return Enter(0); }
    bool EndObject(rapidjson::SizeType) { return levels.pop_back(), true; }
    bool EndArray(rapidjson::SizeType) { return levels.pop_back(), true; }

private:
    struct Level {
        std::string path, member;
        int index;  // of an array's next entry
    };

    bool Enter(int index) {
        levels.push_back({GetPath(), "", index});
        return true;
    }
    /// Of the value that begins.
    std::string GetPath() {
        if (levels.empty()) return "";
        Level& level = levels.back();
        // A member was noted at its key already, so only array entries are noted below.
        if (level.index < 0) return level.member;
        const std::string path = level.path + "[" + std::to_string(level.index++) + "]";
        Note(path);
        return path;
    }
    bool Note(std::string_view path) {
        // A step counts only when the wanted path ends there or goes on with a new step: for
        // "Chapter10" the key "Chapter1" leaves "0" and is no match. "no" stands for a path that
        // is no beginning at all.
        const std::string_view rest = wanted.starts_with(path) ? wanted.substr(path.size()) : "no";
        if (rest.empty() || rest.front() == '.' || rest.front() == '[') found = stream.Tell();
        return true;
    }

    std::string_view wanted;
    const rapidjson::MemoryStream& stream;
    std::vector<Level> levels;
};

}  // namespace

int FindJsonLine(std::string_view text, std::string_view path) {
    rapidjson::MemoryStream stream(text.data(), text.size());
    Follower follower(path, stream);
    // The result is not looked at: in a broken text the steps heard before the fault still count.
    rapidjson::Reader().Parse<rapidjson::kParseIterativeFlag>(stream, follower);
    // 0 can mean nothing found, since a key or entry comes after at least one bracket.
    if (follower.found == 0) return 0;
    return int(std::count(text.begin(), text.begin() + std::ptrdiff_t(follower.found), '\n')) + 1;
}

}  // namespace rovane
