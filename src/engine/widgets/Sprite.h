#pragma once

#include "engine/resources/Asset.h"
#include "engine/widgets/Widget.h"

namespace rovane {

class Atlas;

/// A box in one of the theme's styles, a picture, or a picture on a box.
class Sprite final : public Widget {
public:
    NESTED_ENUM(Flip, None, Horizontal, Vertical, Both)
    std::string style;       // "main", "go", "card", "sign", "pill", "well", "rarity.2", ...; see Style.h
    Asset<Atlas> atlas;      // none: the game's own
    std::string spriteName;  // unknown or empty: no picture
    float fillAmount = 1;    // the share that is drawn, from the left
    Flip flip = Flip::None;

    void MakePixelPerfect();  // takes the picture's own size
    Vec2 GetSize() const override;

    static void Describe(Class<Sprite>& c);
};

}  // namespace rovane
