#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/resources/Asset.h"

namespace rovane {

/// What a sprite name stands for: a box, a picture on it, or both.
struct Sprite2D {
    enum class Kind { Nothing, Glyph, Model, Texture, Mark, Text };

    int id = 0;  // no other sprite ever has it
    std::string name;
    Vec2 size{128, 128};  // its own, in canvas units
    std::string plate;    // a box of the theme beneath the picture; alone it fills the whole widget

    Kind kind = Kind::Nothing;
    std::string
        source;  // the letter of the emoji font, the model, the texture, or "tick", "cross", "left" ...
    std::string badge;  // digits, small in the lower right corner, or another letter in the upper one
    Color tint;
    float zoom = 1;      // of the picture on its plate
    float turn = 0;      // degrees, to the left
    Dict<Color> colors;  // of a model, in place of its own
    float from = 0;      // the share of a model's height that is left out below: portraits
};

/// Sprites by name, from a table under content/atlases:
///
///     { "icon_TANKIER_2": {"glyph": "❤", "badge": "2"}, "Sedan_B1": {"model": "Sedan_B1"},
///       "scout_side": {"glyph": "📍", "plate": "side"}, "bgr_rank_3": {"box": "rarity.2"} }
///
/// Their pictures are drawn when they are first needed.
class Atlas {
public:
    const Sprite2D* Find(std::string_view name) const;  // none: draws nothing. Valid as long as the atlas
    bool Has(std::string_view name) const { return Find(name); }
    const std::vector<Sprite2D>& GetSprites() const { return sprites; }  // by name

    /// "GUI/Atlas/GUIAtlas": what widgets take that name no other.
    static Shared<Atlas> GetDefault();

    static constexpr const char* folders[] = {"atlases"};
    static Shared<Atlas> ReadAsset(const AssetFile& file);

private:
    std::vector<Sprite2D> sprites;
};

}  // namespace rovane
