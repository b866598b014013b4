#pragma once

#include "engine/camera/CameraControl.h"

namespace rovane {

/// Keeps a target in the middle of the view, or the view ahead of it, from the height and angle that the
/// camera has.
class FollowCamera final : public CameraControl {
public:
    Ref<Object> target;
    Vec3 ahead{0};            // from the target to the middle of the view
    float followTime = 0.3f;  // seconds behind

    void OnCameraStep() override;
    static void Describe(Class<FollowCamera>& c);

private:
    Vec3 velocity{0};
};

}  // namespace rovane
