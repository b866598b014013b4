/*
 * Gives each camera control that Scenes finds its step, every one in a Guarded call.
 */
#include "engine/camera/CameraControl.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"

namespace rovane {

void CameraControl::StepAll() {
    for (const Ref<CameraControl>& control : Scenes::FindAll<CameraControl>())
        Guarded(*control, "OnCameraStep", [&] { control->OnCameraStep(); });
}

}  // namespace rovane
