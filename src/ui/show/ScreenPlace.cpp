/*
 * Converts places between the cameras of different layers and corrects a widget's position by what
 * it finds. PutOver goes from the target's world position to the screen, clamps there, and goes on
 * into the world of the widget's camera. KeepInside works in the canvas's space instead and moves
 * an object by the smallest shift that brings its widget within the margin.
 */
#include "ui/show/ScreenPlace.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/UiRoot.h"

namespace rovane {

// The middle of a widget's rectangle can differ from its object's position, so that is used only
// when there is no frame.
static Vec3 GetMiddle(const Object& target) {
    const Ref<Widget> frame = Widget::FrameOf(target);
    return frame ? target.ToWorld(Vec3(frame->GetRect().Center(), 0)) : target.GetPosition();
}

void ScreenPlace::PutOver(Object& widget, const Object& target) {
    Ref<Camera> from = Camera::ForLayer(target.GetLayer());
    if (!from) from = Camera::Main();
    const Ref<Camera> to = Camera::ForLayer(widget.GetLayer());
    // Without a camera on either side the widget stays where it was.
    if (!from || !to) return;
    const Vec3 seen = from->ToScreen(GetMiddle(target));
    constexpr float Border = 0.02f;  // of the screen
    const Vec2 all = Screen::GetSize();
    const auto keep = [](float place, float size) {
        // On a screen 1000 wide the place is held between 20 and 980, so a target seen at -300
        // puts the widget at 20.
        return std::clamp(place, size * Border, size * (1 - Border));
    };
    widget.SetPosition(to->FromScreen({keep(seen.x, all.x), keep(seen.y, all.y), 0}));
    const Vec3 place = widget.GetLocalPosition();
    widget.SetLocalPosition({place.x, place.y, 0});
}

void ScreenPlace::KeepInside(Object& object, const Widget& widget) {
    constexpr float Margin = 24;
    const Ref<UiRoot> canvas = object.GetInParents<UiRoot>();
    if (!canvas) return;
    const Rect all = canvas->GetRect(), taken = widget.GetRectIn(canvas->GetObject());
    const auto shift = [](float low, float size, float from, float room) {
        const float least = from + Margin;
        // In a room from 0 to 1000, a widget 200 wide may begin between 24 and 776; one that
        // begins at 900 moves by -124. The inner max keeps the bounds in order when the widget is
        // too large: it then begins at the lower margin.
        return std::clamp(low, least, std::max(least, from + room - Margin - size)) - low;
    };
    object.SetLocalPosition(object.GetLocalPosition() + Vec3(shift(taken.x, taken.width, all.x, all.width),
                                                             shift(taken.y, taken.height, all.y, all.height),
                                                             0));
}

}  // namespace rovane
