#include "ui/show/StaysInView.h"

#include <algorithm>

#include "engine/widgets/Panel.h"

namespace rovane {

void StaysInView::OnCreate() {
    home = GetObject().GetLocalPosition();
}

/// How far a length must move to lie between the borders; one that is too long begins at the lower one.
static float GetShift(float from, float to, float low, float high) {
    return std::max(low - from, std::min(0.0f, high - to));
}

void StaysInView::OnLateFrame() {
    Object& object = GetObject();
    object.SetLocalPosition(home);
    const Ref<Object> parent = object.GetParent();
    const Ref<Panel> screen = parent ? parent->GetInParents<Panel>() : nullptr;
    const Ref<Widget> frame = Widget::FrameOf(object);
    if (!screen || !frame) return;
    const Rect room = screen->GetInnerRect(), own = frame->GetRectIn(screen->GetObject());
    Vec3 shift(GetShift(own.x, own.XMax(), room.x + lowerLeft.x, room.XMax() - upperRight.x),
               GetShift(own.y, own.YMax(), room.y + lowerLeft.y, room.YMax() - upperRight.y), 0);
    // Out of the taken corner by the shorter way.
    const float right = room.x + takenCorner.x - own.x - shift.x;
    const float down = own.YMax() + shift.y - room.YMax() + takenCorner.y;
    if (right > 0 && down > 0 && right < down)
        shift.x += right;
    else if (right > 0 && down > 0)
        shift.y -= down;
    const Object& space = screen->GetObject();
    object.SetPosition(object.GetPosition() + space.ToWorld(shift) - space.ToWorld(Vec3(0)));
}

void StaysInView::Describe(Class<StaysInView>& c) {
    FIELD(lowerLeft);
    FIELD(upperRight);
    FIELD(takenCorner);
}
COMPONENT(StaysInView);

}  // namespace rovane
