/*
 * Changes the camera's size by `zoomAmout` in a frame in which the wheel turns; only the direction
 * counts, not how far it turned.
 */
#include "engine/camera/ScrollZoomCamera.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"

namespace rovane {

void ScrollZoomCamera::OnFrame() {
    if (!camera1) return;
    const float wheel = Input::Wheel();
    // The limit is compared before the step is taken, not after.
    if (wheel > 0 && camera1->orthographicSize > minZoom) camera1->orthographicSize -= zoomAmout;
    if (wheel < 0 && camera1->orthographicSize < maxZoom) camera1->orthographicSize += zoomAmout;
}

void ScrollZoomCamera::Describe(Class<ScrollZoomCamera>& c) {
    FIELD(camera1);
    FIELD(minZoom);
    FIELD(maxZoom);
    FIELD(zoomAmout);
    FIELD(topRight);
    FIELD(bottomLeft);
}
COMPONENT(ScrollZoomCamera);

}  // namespace rovane
