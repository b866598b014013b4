#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// The mouse wheel zooms an orthographic camera, one step a frame.
class ScrollZoomCamera final : public Component {
public:
    Ref<Camera> camera1;
    float minZoom = 0, maxZoom = 0;
    float zoomAmout = 0.05f;
    Ref<Object> topRight, bottomLeft;  // set by scenes, read by nobody

    void OnFrame() override;
    static void Describe(Class<ScrollZoomCamera>& c);
};

}  // namespace rovane
