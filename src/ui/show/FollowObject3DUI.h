#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Keeps its 3D object under a widget, as far from the camera as it is; or on the ground under the finger.
class FollowObject3DUI final : public Component {
public:
    Ref<Object> FollowObj;         // the widget; in code SetTarget
    Ref<Camera> Cam3D;             // draws this object; both are found by layer unless set
    Ref<Camera> Cam2D;             // draws the widget
    int LayerCastRay = -1;         // a layer whose colliders it lies on under the finger; below 0: none
    Vec3 LocalPosOffset{0, 0, 0};  // in the widget's space

    void SetTarget(const Ref<Object>& target, Vec3 offset = Vec3(0));

    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(Class<FollowObject3DUI>& c);

private:
    Vec3 FindPlace() const;
};

}  // namespace rovane
