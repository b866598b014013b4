#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Moves a camera. Its step comes after all game code of the frame and before every OnLateFrame, so that what
/// follows the camera does not lag behind.
class CameraControl : public Component {
public:
    virtual void OnCameraStep() = 0;

    static void StepAll();
};

}  // namespace rovane
