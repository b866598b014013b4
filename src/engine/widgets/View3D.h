#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;
class Widget;

/// Sits on a camera and draws its picture over the widget `frame`, as `sourceCamera` sees that widget.
class View3D final : public Component {
public:
    Ref<Widget> frame;
    Ref<Camera> sourceCamera;  // none: the one that draws the frame

    void OnEnable() override;
    void OnLateFrame() override;

    static void Describe(Class<View3D>& c);
};

}  // namespace rovane
