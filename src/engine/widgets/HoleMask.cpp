/*
 * Darkens a rectangle except for one rounded hole, by drawing the hole as a clear box whose border
 * is wide enough to cover the rest.
 */
#include "engine/widgets/HoleMask.h"

#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"

namespace rovane {

Vec2 HoleMask::GetSize() const {
    const Rect room = RoomAbove(GetObject());
    return {width > 0 ? width : room.width, height > 0 ? height : room.height};
}

void HoleMask::Draw(Canvas& canvas, const WidgetState&) const {
    const Rect all = GetRect();
    Color dim = Theme::GetColor("veil");
    dim = {dim.r * color.r, dim.g * color.g, dim.b * color.b, dim.a * color.a};
    // All around the hole is its own border, so there are no seams.
    constexpr float Far = 4000;
    // The negative inset puts the ring outside the hole's edge, and the clip cuts off what reaches
    // past the rectangle. Far must exceed the distance from the hole to the farthest edge, or a
    // strip there stays bright.
    BoxStyle hole;
    hole.radius = Theme::GetNumber("radius.button");
    hole.top = hole.bottom = Color{0, 0, 0, 0};
    hole.ring = dim;
    hole.ringWidth = Far;
    hole.ringInset = -Far;
    canvas.PushClip(all.Center(), {all.width, all.height});
    canvas.DrawBox(centre, halfSize * 2.0f, hole);
    canvas.PopClip();
    if (!isFramed || halfSize.x <= 0 || halfSize.y <= 0) return;
    hole.ring = Theme::GetColor("amber");
    hole.ringWidth = Theme::GetNumber("edge.width");
    hole.ringInset = -hole.ringWidth;
    canvas.DrawBox(centre, halfSize * 2.0f, hole);
}

void HoleMask::Describe(Class<HoleMask>& c) {
    c.Base<Widget>();
    FIELD(isFramed);
    FIELD(centre);
    FIELD(halfSize);
}
COMPONENT(HoleMask);

}  // namespace rovane
