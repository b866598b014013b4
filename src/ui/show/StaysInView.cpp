/*
 * Brings a sign back to its home and from there shifts it into the screen panel's inner rectangle,
 * less the borders and the taken corner. A sign on its own does this in OnLateFrame. KeepApart
 * does it for a whole list, handing the upper end of one sign on as the floor of the next, and
 * marks the frame so that OnLateFrame leaves those signs alone. Rectangles are measured in the
 * panel's space from where the object stands, so GoHome has to come before Place.
 */
#include "ui/show/StaysInView.h"

#include <algorithm>
#include <limits>

#include "core/Time.h"
#include "engine/widgets/Panel.h"

namespace rovane {

// As a floor this is below any border, so the max in Place picks the border.
constexpr float Nothing = std::numeric_limits<float>::lowest();

void StaysInView::OnCreate() {
    home = otherHome = GetObject().GetLocalPosition();
}

void StaysInView::HangAt(Vec3 place, Vec3 otherwise) {
    home = place;
    otherHome = otherwise;
}

Ref<Panel> StaysInView::GetScreen() const {
    const Ref<Object> parent = GetObject().GetParent();
    return parent ? parent->GetInParents<Panel>() : nullptr;
}

Rect StaysInView::GetRect() const {
    const Ref<Panel> screen = GetScreen();
    const Ref<Widget> frame = Widget::FrameOf(GetObject());
    return screen && frame ? frame->GetRectIn(screen->GetObject()) : Rect();
}

/// How far a length must move to lie between the borders; one that is too long begins at the lower one.
static float GetShift(float from, float to, float low, float high) {
    // Between 0 and 100, a length from 90 to 120 moves by -20 and one from -10 to 20 by 10. One
    // from 10 to 160 doesn't fit and moves by -10, to begin at 0.
    return std::max(low - from, std::min(0.0f, high - to));
}

void StaysInView::GoHome() {
    const Ref<Panel> screen = GetScreen();
    GetObject().SetLocalPosition(home);
    if (screen && GetRect().y < screen->GetInnerRect().y + lowerLeft.y)
        GetObject().SetLocalPosition(otherHome);
}

/// Between what lies below it and the room that is needed above it. Its own upper end.
float StaysInView::Place(float floor, float above) {
    const Ref<Panel> screen = GetScreen();
    if (!screen) return floor;
    const Rect room = screen->GetInnerRect(), own = GetRect();
    floor = std::max(floor, room.y + lowerLeft.y);
    Vec3 shift(GetShift(own.x, own.XMax(), room.x + lowerLeft.x, room.XMax() - upperRight.x),
               GetShift(own.y, own.YMax(), floor, room.YMax() - upperRight.y - above), 0);
    // Out of the taken corner by the shorter way.
    const float right = room.x + takenCorner.x - own.x - shift.x;
    // How far the sign, already shifted, reaches into the corner from above; both this and `right`
    // must be positive for an overlap. With 50 to the right and 80 down it goes right. It also
    // goes right when the way down would end below the floor.
    const float down = own.YMax() + shift.y - room.YMax() + takenCorner.y;
    if (right > 0 && down > 0 && (right < down || own.y + shift.y - down < floor))
        shift.x += right;
    else if (right > 0 && down > 0)
        shift.y -= down;
    Object& object = GetObject();
    const Object& space = screen->GetObject();
    // The shift is in the panel's space. Subtracting the panel's transformed origin leaves only
    // the direction and length in the world.
    object.SetPosition(object.GetPosition() + space.ToWorld(shift) - space.ToWorld(Vec3(0)));
    return own.YMax() + shift.y;
}

void StaysInView::KeepApart(const List<Ref<StaysInView>>& signs) {
    constexpr float Gap = 8;
    // The first pass adds up the heights and gaps, the second takes each sign's own share off
    // before placing it. Three signs of height 40 make 144, so 96, 48 and 0 stay free above them,
    // and the lower ones leave room for those to come.
    float above = 0;
    for (const Ref<StaysInView>& sign : signs) {
        sign->GoHome();
        above += sign->GetRect().height + Gap;
    }
    float floor = Nothing;
    for (const Ref<StaysInView>& sign : signs) {
        above -= sign->GetRect().height + Gap;
        floor = sign->Place(floor, above) + Gap;
        sign->placedIn = Time::Frame();
    }
}

void StaysInView::OnLateFrame() {
    if (placedIn == Time::Frame()) return;
    GoHome();
    Place(Nothing, 0);
}

void StaysInView::Describe(Class<StaysInView>& c) {
    FIELD(lowerLeft);
    FIELD(upperRight);
    FIELD(takenCorner);
}
COMPONENT(StaysInView);

}  // namespace rovane
