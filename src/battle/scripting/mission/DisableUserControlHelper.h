#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class TouchCamera;

/// Takes the battle out of the player's hands, and gives it back.
class DisableUserControlHelper final : public Component {
public:
    void DisableControl();
    void EnableControl();

    /// Taps on the ground, and drags and pinches of this camera.
    static void SetLocked(const Ref<TouchCamera>& camera, bool isLocked);

    static void Describe(Class<DisableUserControlHelper>& c);
};

}  // namespace rovane
