/*
 * Lays a widget over an object that another camera may draw. The object's middle goes to the
 * screen through its own layer's camera, or the main one if that layer has none, and from there
 * into the world through the widget's camera.
 */
#include "ui/tutorial/ScreenPlace.h"

#include "engine/render/Camera.h"
#include "engine/widgets/Widget.h"

namespace rovane {

static Vec3 GetMiddle(const Object& target) {
    const Ref<Widget> frame = Widget::FrameOf(target);
    // An object without a frame has no rectangle to take the centre of, so its own position
    // serves.
    return frame ? target.ToWorld(Vec3(frame->GetRect().Center(), 0)) : target.GetPosition();
}

void ScreenPlace::PutOver(Object& widget, const Object& target) {
    Ref<Camera> from = Camera::ForLayer(target.GetLayer());
    if (!from) from = Camera::Main();
    const Ref<Camera> to = Camera::ForLayer(widget.GetLayer());
    // Without a camera on either side the widget stays where it was.
    if (!from || !to) return;
    const Vec3 seen = from->ToScreen(GetMiddle(target));
    widget.SetPosition(to->FromScreen({seen.x, seen.y, 0}));
    const Vec3 place = widget.GetLocalPosition();
    widget.SetLocalPosition({place.x, place.y, 0});
}

}  // namespace rovane
