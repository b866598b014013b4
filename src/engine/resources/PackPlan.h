#pragma once

#include <string>
#include <vector>

namespace rovane {

class ContentFiles;

/// Which content file goes where: `content/packs.json` names servers, their packs, and the files of each:
///
///     {"built in": ["scenes/loading.json"],
///      "rovane_pub": {"bundle_zombie": ["models/zombies/", "templates/Zombie/"], "scenes/*":
///      ["scenes/*.json"]}}
///
/// A pattern is a file, a folder with its "/", or has one "*"; the first that fits takes the file. A "*" in
/// the pack's name makes a pack for each file, in lower case. What nobody takes is built in, too.
struct PackPlan {
    struct Pack {
        std::string server;
        std::string name;
        std::vector<std::string> files;
    };
    std::vector<std::string> builtIn;
    std::vector<Pack> packs;

    /// Without a `packs.json` all is built in. Throws Json::Error when that file is broken.
    explicit PackPlan(const ContentFiles& files);
};

}  // namespace rovane
