#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Shared.h"

namespace rovane {

/// Letters, digits, "_", "-", "." and "/", relative and without "..": what a name that comes from outside may
/// hold.
bool IsSafeName(std::string_view name);

/// How a file is named by others: "GUI/Start" for "templates/GUI/Start.json".
std::string_view PathOf(std::string_view file);

/// The files of one pack, or of a folder: "templates/GUI/Start.json". Read when asked for.
class ContentFiles {
public:
    virtual ~ContentFiles() = default;
    const std::vector<std::string>& GetNames() const { return names; }  // sorted
    int Find(std::string_view name) const;                              // -1: no such file
    /// Throws std::runtime_error.
    virtual std::string Read(int index) const = 0;
    /// Where a file is, for messages.
    std::string GetPlace(int index) const { return place + names[std::size_t(index)]; }

    /// Throw std::runtime_error when there is nothing to read from.
    static Shared<ContentFiles> OfFolder(const std::string& folder);
    static Shared<ContentFiles> OfZip(const std::string& file);
    static Shared<ContentFiles> OfZipBytes(std::string bytes, const std::string& name);

protected:
    std::string place;
    std::vector<std::string> names;
};

}  // namespace rovane
