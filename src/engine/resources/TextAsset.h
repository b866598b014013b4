#pragma once

#include "engine/resources/Asset.h"

namespace rovane {

/// A table, or the texts of a language.
class TextAsset {
public:
    std::string text;

    static constexpr const char* folders[] = {"tables", "texts"};
    static Shared<TextAsset> ReadAsset(const AssetFile& file);
};

}  // namespace rovane
