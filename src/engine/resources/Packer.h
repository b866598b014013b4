#pragma once

#include <string>
#include <vector>

namespace rovane {

struct PackedFile {
    std::string name;
    std::string bytes;
};

/// The bytes of a pack. The same files always give the same bytes: a pack that did not change keeps its hash,
/// and nobody downloads it again. Throws std::runtime_error.
std::string MakePack(const std::vector<PackedFile>& files);

/// Writes all packs of a content folder as `packs.json` there plans them: those of the server "packaged" into
/// OUT/packaged, which comes with the program; those of any other into OUT/SERVER/Android, as it is asked for
/// them, with their checksums and the server's manifest. Answers the number of packs; throws
/// std::runtime_error.
int WritePacks(const std::string& content, const std::string& out);

/// The first content file that is newer than its pack in OUT; empty when there is none.
std::string FindUnpacked(const std::string& content, const std::string& out);

}  // namespace rovane
