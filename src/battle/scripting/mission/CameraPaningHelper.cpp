#include "battle/scripting/mission/CameraPaningHelper.h"

#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/mission/DisableUserControlHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Log.h"
#include "core/Time.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "ui/tools/ScreenPointHelper.h"

namespace rovane {

void CameraPaningHelper::StartMoveCamera() {
    if (!Cam) Cam = GameManager::GetView();
    if (!Cam) return;
    if (!LockInputMovingCam && (IsLedByOthers() || IsForNobody())) return;
    panning = true;
    targetIndex = -1;
    if (LockInputMovingCam) DisableUserControlHelper::SetLocked(Cam, true);
    Cam->onReachDesiredPosition.Set(this, [this] { OnTargetReached(); });
    NextTarget();
}

/// By a scene, which gives back the controls, or by the player, who is still looking round.
bool CameraPaningHelper::IsLedByOthers() const {
    return Cam->IsLockDragging || Cam->IsLedByPlayer();
}

/// What lies ahead is for who drives there: whoever stands where a way opens would lose sight of his fight,
/// and whoever crosses a road of where he goes.
bool CameraPaningHelper::IsForNobody() const {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (!units) return false;
    bool hasColumn = false;
    for (const Ref<VehicleUnit>& vehicle : units->GetVehicles()) {
        if (!vehicle || !Column::IsPlayerVehicle(*vehicle) || !vehicle->vehicleControl) continue;
        const VehicleControl& control = *vehicle->vehicleControl;
        if (control.IsUnderway() && !IsAwaited(control)) return false;
        hasColumn = true;
    }
    return hasColumn;
}

/// He sees where it drives to: it goes another way than this one leads, or he has turned there before it.
bool CameraPaningHelper::IsAwaited(const VehicleControl& control) const {
    constexpr float Aside = 60;
    const Camera& eye = *Cam->GetCamera();
    const Vec3 place = control.GetObject().GetPosition(), goal = control.GetTargetPosition();
    return ScreenPointHelper::IsInView(eye, goal) && (Angle(GetObject().GetForward(), goal - place) > Aside ||
                                                      !ScreenPointHelper::IsInView(eye, place));
}

void CameraPaningHelper::NextTarget() {
    ++targetIndex;
    if (!IsOnTheWay()) {
        if (LockInputMovingCam) DisableUserControlHelper::SetLocked(Cam, false);
        return;
    }
    const CameraTargetInfo& next = *ListTargets[targetIndex];
    if (!next.Target) {
        Log::Error("No set target for Camera");
        return OnTargetReached();
    }
    moving = true;
    // Beyond the margin it would spring back as soon as it has arrived.
    const Vec3 view =
        Cam->GetClampToBoundaries(Cam->GetCameraPosFocusOnTarget(next.Target->GetPosition()), true);
    const float seconds = next.TimeTraversal > 0 ? next.TimeTraversal : 2;
    if (LockInputMovingCam)
        Cam->SetDesiredPosition(view, seconds);
    else
        Cam->ShowPlace(view, seconds);
}

void CameraPaningHelper::OnTargetReached() {
    moving = false;
    if (IsOnTheWay()) dwellLeft = ListTargets[targetIndex]->DelayTimeOnReach;
}

void CameraPaningHelper::OnFrame() {
    if (!panning || !IsOnTheWay()) return;
    if (moving && !LockInputMovingCam && Cam && !Cam->IsAutoPanCamera()) panning = false;  // led elsewhere
    if (moving) return;
    dwellLeft -= Time::Delta();
    if (dwellLeft <= 0) NextTarget();
}

void CameraPaningHelper::CameraTargetInfo::Describe(Class<CameraTargetInfo>& c) {
    FIELD(Target).Needed();
    FIELD(TimeTraversal);
    FIELD(DelayTimeOnReach);
}

void CameraPaningHelper::Describe(Class<CameraPaningHelper>& c) {
    FIELD(Cam);
    FIELD(LockInputMovingCam);
    FIELD(ListTargets).Needed();
    METHOD(StartMoveCamera);
}
COMPONENT(CameraPaningHelper);

}  // namespace rovane
