#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Keeps its widget over a 3D object.
class FollowTarget final : public Component {
public:
    Ref<Object> target;      // for templates; in code SetTarget
    Vec3 offset{0, 0, 0};    // in the target's space
    Vec2 aside{0, 0};        // in canvas units
    Ref<Camera> gameCamera;  // both are found by layer as soon as the target is set
    Ref<Camera> uiCamera;

    void SetTarget(Ref<Object> target);

    void OnEnable() override;
    void OnLateFrame() override;

    static void Describe(Class<FollowTarget>& c);

private:
    void FindCameras();
    void Place();
};

}  // namespace rovane
