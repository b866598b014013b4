#pragma once

#include <vector>

#include "engine/resources/Asset.h"

namespace rovane {

/// The text of a scene: {"scene": name, "objects": [...]}.
class SceneFile {
public:
    std::string path;
    std::string text;
    const Pack* pack = nullptr;

    static constexpr const char* folders[] = {"scenes"};
    static Shared<SceneFile> ReadAsset(const AssetFile& file);
};

/// The objects of a scene, built in or from an open pack, as dormant roots. False, and logged, when it is
/// missing or broken.
bool ReadScene(const std::string& name, std::vector<Ref<Object>>& roots);

}  // namespace rovane
