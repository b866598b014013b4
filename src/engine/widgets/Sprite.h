#pragma once

#include "engine/resources/Asset.h"
#include "engine/widgets/Widget.h"

namespace rovane {

class Atlas;
struct Sprite2D;

/// A box in one of the theme's styles, a picture, or a picture on a box. Boxes of some styles ("sign",
/// "pill") grow with the Label on their object; "panel", "veil" and "desk" keep touches from what lies below.
class Sprite final : public Widget {
public:
    NESTED_ENUM(Fill, Horizontal, Vertical, Round)
    NESTED_ENUM(Flip, None, Horizontal, Vertical, Both)
    std::string style;       // "main", "go", "card", "sign", "pill", "well", "rarity.2", "item", ...
    Asset<Atlas> atlas;      // none: the game's own
    std::string spriteName;  // unknown or empty: no picture
    float pictureSize = 0;   // of a picture on a box; 0: what the box has room for
    float fillAmount = 1;    // the share that is drawn
    Fill fill = Fill::Horizontal;
    Flip flip = Flip::None;
    bool isGrey = false;  // as if its control could not be used

    void MakePixelPerfect();  // takes the picture's own size
    bool IsOpaque() const;    // a box of it covers what lies below

    Vec2 GetSize() const override;
    Rect GetContentRect() const override;
    void Draw(Canvas& canvas, const WidgetState& state) const override;
    const Style* GetGround(const WidgetState& state) const override;
    const Style& GetStyle() const override;

    void OnCreate() override;
    static void Describe(Class<Sprite>& c);

private:
    const Style& GetDress(const WidgetState& state) const;
    const Sprite2D* FindPicture() const;
    float GetLead(float height) const;

    mutable const Style* known = nullptr;  // the style of this name
    mutable std::string knownName;
};

/// The game's own pictures, none before its content is there.
const Sprite2D* FindSprite(std::string_view name);

}  // namespace rovane
