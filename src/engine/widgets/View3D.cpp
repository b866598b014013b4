/*
 * Each late frame projects the widget's corners through the camera that shows it and makes the
 * result the viewport of its own camera, whose picture then fills the widget.
 */
#include "engine/widgets/View3D.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/widgets/Widget.h"

namespace rovane {

/// Until it knows where the widget lies, it fills nothing.
void View3D::OnEnable() {
    if (const Ref<Camera> camera = GetObject().Get<Camera>()) camera->viewport = {0, 0, 0, 0};
}

void View3D::OnLateFrame() {
    const Ref<Camera> camera = GetObject().Get<Camera>();
    if (!camera || !frame) return;
    const Ref<Camera> source = sourceCamera ? sourceCamera : Camera::ForLayer(frame->GetObject().GetLayer());
    if (!source) return;
    const std::array<Vec3, 4> corners = frame->GetWorldCorners();
    // Corners 0 and 2 are bottom left and top right.
    const Vec3 low = source->ToViewport(corners[0]), high = source->ToViewport(corners[2]);
    camera->isFramed = true;
    // Raised at least to the source's depth, never lowered.
    camera->depth = std::max(camera->depth, source->depth);
    camera->viewport = {low.x, low.y, high.x - low.x, high.y - low.y};
}

void View3D::Describe(Class<View3D>& c) {
    FIELD(frame);
    FIELD(sourceCamera);
}
COMPONENT(View3D);

}  // namespace rovane
