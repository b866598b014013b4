#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/render/BoxStyle.h"
#include "engine/resources/Asset.h"

namespace rovane {

/// What a sprite name stands for: a box, a picture on it, or both.
struct Sprite2D {
    enum class Kind { Nothing, Glyph, Model, Picture };

    std::string name;
    Vec2 size{0};       // its own, in canvas units
    std::string plate;  // a box of the theme beneath the picture; alone it fills the whole widget

    Kind kind = Kind::Nothing;
    std::string source;  // the letter of the emoji font, the model or the texture
    std::string badge;   // a small second picture, or digits, in the lower right corner
    Color tint;
    float zoom = 1;  // of the picture on its plate
    float turn = 0;  // degrees, to the left
};

/// Sprites by name. Their pictures are drawn when first asked for.
class Atlas {
public:
    const Sprite2D* Find(std::string_view name) const;  // none: draws nothing. Valid as long as the atlas
    bool Has(std::string_view name) const { return Find(name); }
    const std::vector<Sprite2D>& GetSprites() const { return sprites; }

    static constexpr const char* folders[] = {"atlases"};
    static Shared<Atlas> ReadAsset(const AssetFile& file);

private:
    std::vector<Sprite2D> sprites;  // by name
};

}  // namespace rovane
