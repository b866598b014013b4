#include "engine/widgets/HoleMask.h"

#include <algorithm>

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
    const float left = std::clamp(centre.x - halfSize.x, all.x, all.XMax());
    const float right = std::clamp(centre.x + halfSize.x, left, all.XMax());
    const float bottom = std::clamp(centre.y - halfSize.y, all.y, all.YMax());
    const float top = std::clamp(centre.y + halfSize.y, bottom, all.YMax());

    const auto fill = [&](float x, float y, float xMax, float yMax) {
        if (xMax > x && yMax > y)
            canvas.DrawRect({(x + xMax) / 2, (y + yMax) / 2}, {xMax - x, yMax - y}, dim);
    };
    fill(all.x, all.y, left, all.YMax());
    fill(right, all.y, all.XMax(), all.YMax());
    fill(left, all.y, right, bottom);
    fill(left, top, right, all.YMax());
    if (right <= left || top <= bottom) return;
    const Vec2 corners[] = {{left, bottom}, {left, top}, {right, top}, {right, bottom}, {left, bottom}};
    const Color amber = Theme::GetColor("amber");
    for (int i = 0; i < 4; ++i)
        canvas.DrawLine(corners[i], corners[i + 1], Theme::GetNumber("edge.width"), amber);
}

void HoleMask::Describe(Class<HoleMask>& c) {
    c.Base<Widget>();
    FIELD(centre);
    FIELD(halfSize);
}
COMPONENT(HoleMask);

}  // namespace rovane
