/*
 * Keeps the bytes of a file unchanged as the asset's text.
 */
#include "engine/resources/TextAsset.h"

namespace rovane {

Shared<TextAsset> TextAsset::ReadAsset(const AssetFile& file) {
    const Shared<TextAsset> asset = New<TextAsset>();
    asset->text = file.bytes;
    return asset;
}

}  // namespace rovane
