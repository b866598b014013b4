#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class TouchCamera;
class VehicleControl;

/// Flies the battle's camera from place to place. One that is switched off on the way leaves the player's
/// controls locked: the scene unlocks them.
class CameraPaningHelper final : public Component {
public:
    struct CameraTargetInfo {
        Ref<Object> Target;
        float TimeTraversal = 0;  // on the way there; 2 seconds below this
        float DelayTimeOnReach = 0;

        static void Describe(Class<CameraTargetInfo>& c);
    };

    Ref<TouchCamera> Cam;  // none: the battle's
    bool LockInputMovingCam = true;
    List<Shared<CameraTargetInfo>> ListTargets = List<Shared<CameraTargetInfo>>::Empty();

    void StartMoveCamera();

    void OnEnable() override { panning = false; }
    void OnDisable() override { panning = false; }
    void OnFrame() override;
    static void Describe(Class<CameraPaningHelper>& c);

private:
    bool IsLedByOthers() const;
    bool IsForNobody() const;
    bool IsAwaited(const VehicleControl& control) const;
    bool IsOnTheWay() const { return targetIndex >= 0 && targetIndex < ListTargets.Count(); }
    void NextTarget();
    void OnTargetReached();

    int targetIndex = -1;
    bool panning = false;
    bool moving = false;
    float dwellLeft = 0;
};

}  // namespace rovane
