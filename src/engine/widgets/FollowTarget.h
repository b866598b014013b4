#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Keeps its widget over a 3D object.
class FollowTarget final : public Component {
public:
    Ref<Object> target;
    Vec3 offset{0, 0, 0};    // in the target's space
    Ref<Camera> gameCamera;  // both are found by layer as soon as there is a target
    Ref<Camera> uiCamera;

    void OnLateFrame() override;

    static void Describe(Class<FollowTarget>& c);
};

}  // namespace rovane
