#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Keeps its widget over a 3D object, and as large as that object looks from the camera's height.
class GUIFollow3D final : public Component {
public:
    Ref<Object> FollowObj;         // for templates; in code SetTarget
    Ref<Camera> Cam3D;             // draws the object; both are found by layer unless set
    Ref<Camera> Cam2D;             // draws the widget
    Vec3 LocalPosOffset{0, 0, 0};  // in the object's space

    void SetTarget(const Ref<Object>& target, Vec3 offset = Vec3(0));
    /// The camera's height at which the widget has its own size; 0: it always has.
    void SetScaleHeight(float height);

    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(Class<GUIFollow3D>& c);

private:
    void ScaleWithHeight();

    float scaleHeight = -1;
};

}  // namespace rovane
