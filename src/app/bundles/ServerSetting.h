#pragma once

#include <string>

namespace rovane {

/// A server of packs.
struct ServerSetting {
    std::string ManifestFileName;  // the pack with its manifest
    std::string ServerURL;         // ends with "/"
};

}  // namespace rovane
