/*
 * Draws a themed box, a picture, or a picture on a box, and works out how large it is. The style's
 * name leads to a shared Style, which GetDress() swaps for the moment's state; the picture comes
 * from the sprite's atlas or the default one. Draw() paints the box first and finds the room left
 * on it for the picture. GetSize() and GetContentRect() use the plain style instead, so size and
 * text area do not change with the state.
 */
#include "engine/widgets/Sprite.h"

#include <algorithm>

#include "core/Host.h"
#include "engine/render/Atlas.h"
#include "engine/render/Canvas.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Style.h"

namespace rovane {

namespace {
struct OwnAtlas {
    Asset<Atlas> atlas = Atlas::GetDefault();
};
}  // namespace

const Sprite2D* FindSprite(std::string_view name) {
    if (name.empty()) return nullptr;
    const Asset<Atlas>& atlas = Single<OwnAtlas>().atlas;
    return atlas ? atlas->Find(name) : nullptr;
}

const Sprite2D* Sprite::FindPicture() const {
    if (spriteName.empty()) return nullptr;
    return atlas ? atlas->Find(spriteName) : FindSprite(spriteName);
}

const Style& Sprite::GetStyle() const {
    // Looked up again only when the name changes. The pointer stays good because Style::Get()
    // keeps its styles in a map that does not move them.
    if (!known || knownName != style) known = &Style::Get(knownName = style);
    return *known;
}

/// The style at this moment: a chosen tab wears another one, and so does what is out of use.
const Style& Sprite::GetDress(const WidgetState& state) const {
    // The state's style replaces only a style that is there, so a bare picture gets no box from
    // it. Whether "off" applies is then asked of the style that was chosen.
    const Style& own = state.boxStyle.empty() || style.empty() ? GetStyle() : Style::Get(state.boxStyle);
    return (isGrey || state.isOff) && own.turnsOff ? Style::Get("off") : own;
}

const Style* Sprite::GetGround(const WidgetState& state) const {
    const Style& own = GetDress(state);
    return own.hasBox ? &own : state.ground;
}

// --- size

Vec2 Sprite::GetSize() const {
    Vec2 size{width, height};
    if (!IsFrame()) return Widget::GetSize();
    const Style& own = GetStyle();
    if (own.fills) {
        const Rect room = RoomAbove(GetObject());
        return {size.x > 0 ? size.x : room.width, size.y > 0 ? size.y : room.height};
    }
    // The height is settled before the width, since GetLead() below depends on it.
    if (size.y <= 0) size.y = own.size.y;
    // With a text 80 wide, a pad of 10 and a height of 40 with a leading picture, the width is at
    // least 80 + 20 + 26 = 126. A larger width given by the sprite or its style wins.
    if (own.hugs)
        if (const Ref<Label> label = GetObject().Get<Label>())
            size.x =
                std::max({size.x, own.size.x, label->GetNaturalSize().x + 2 * own.pad.x + GetLead(size.y)});
    if (size.x <= 0) size.x = own.size.x;
    if (size.x > 0 && size.y > 0) return size;
    const Sprite2D* picture = FindPicture();
    const Vec2 natural = picture ? picture->size : Vec2(0);
    // Each side is filled in by itself: a 64 by 32 picture with only a height of 50 given makes 64
    // by 50.
    return {size.x > 0 ? size.x : natural.x, size.y > 0 ? size.y : natural.y};
}

/// What a leading picture takes from the text beside it.
float Sprite::GetLead(float height) const {
    return spriteName.empty() || !GetStyle().leads ? 0 : height * 0.65f;
}

/// Without the lip of a button, and beside a leading picture.
Rect Sprite::GetContentRect() const {
    Rect rect = GetRect();
    const float lip = GetStyle().box.lip, lead = GetLead(rect.height);
    return {rect.x + lead, rect.y + lip, std::max(0.0f, rect.width - lead),
            std::max(0.0f, rect.height - lip)};
}

void Sprite::MakePixelPerfect() {
    const Sprite2D* picture = FindPicture();
    if (!picture) return;
    width = picture->size.x;
    height = picture->size.y;
}

bool Sprite::IsOpaque() const {
    // Judged by the box's top colour alone, which must be more than half opaque. A picture can
    // also cover through the style its `plate` names.
    const auto isCover = [](const Style& style) { return style.hasBox && style.box.top.a > 0.5f; };
    const Sprite2D* picture = FindPicture();
    return isCover(GetStyle()) || (picture && !picture->plate.empty() && isCover(Style::Get(picture->plate)));
}

// --- drawing

void Sprite::Draw(Canvas& canvas, const WidgetState& state) const {
    const Rect rect = GetRect();
    if (rect.width <= 0 || rect.height <= 0) return;
    const Style& dress = GetDress(state);
    const Vec2 size{rect.width, rect.height};
    Color tint = color;
    tint.r *= state.tint.r, tint.g *= state.tint.g, tint.b *= state.tint.b, tint.a *= state.tint.a;

    Rect room = rect;
    if (dress.hasBox) {
        BoxStyle box = dress.box;
        // The box sinks no deeper than its lip, and not at all without one.
        box.sink = std::clamp(state.sink * Style::PressDepth(), 0.0f, box.lip);
        canvas.DrawBox(rect.Center(), size, box, tint);
        const float border = dress.pictureInset;
        // The picture stands above the lip and goes down with the pressed box. With a height of
        // 60, a lip of 6 and an inset of 4 it has 46 of height, starting 10 above the bottom, or 6
        // when sunk by 4.
        room = {rect.x + border, rect.y + border + box.lip - box.sink, rect.width - 2 * border,
                rect.height - 2 * border - box.lip};
        if (dress.leads) {
            // A leading picture is larger than the box is high: at a height of 40 it is 50 square,
            // and stands out 9 at the left and 5 above and below.
            const float extent = rect.height * 1.25f;
            room = {rect.x + (rect.height * 0.8f - extent) / 2, rect.Center().y - extent / 2, extent, extent};
        }
    }

    const Sprite2D* picture = FindPicture();
    if (!picture || fillAmount <= 0) return;
    ImageLook look;
    const bool isOff = isGrey || state.isOff;
    // The sprite's tint goes to the box if there is one, and to the picture only when it stands
    // alone. On a box the picture keeps the default colour, except on a button out of use, where
    // it takes the text's.
    look.tint = !dress.hasBox ? tint : isOff && dress.type == "button" ? dress.text : Color();
    look.flipsX = flip == Flip::Horizontal || flip == Flip::Both;
    look.flipsY = flip == Flip::Vertical || flip == Flip::Both;
    look.isGrey = isOff;
    look.keepsShape = true;
    if (fillAmount < 1) {
        look.fill = fillAmount;
        look.direction = fill == Fill::Horizontal ? ImageLook::Fill::Horizontal
                         : fill == Fill::Vertical ? ImageLook::Fill::Vertical
                                                  : ImageLook::Fill::Round;
    }
    Vec2 extent{room.width, room.height};
    // A given size replaces the room's but keeps its centre, so the picture may reach beyond the
    // box.
    if (pictureSize > 0) extent = Vec2(pictureSize);
    canvas.DrawSprite(*picture, room.Center(), extent, look);
}

void Sprite::OnCreate() {
    if (GetStyle().blocks) HitArea::Ensure(GetObject());
}

void Sprite::Describe(Class<Sprite>& c) {
    c.Base<Widget>();
    FIELD(style);
    FIELD(atlas);
    FIELD(spriteName).Naming(Names::Sprite);
    FIELD(pictureSize);
    FIELD(fillAmount).Range(0, 1);
    FIELD(fill);
    FIELD(flip);
    FIELD(isGrey);
}
COMPONENT(Sprite);

}  // namespace rovane
