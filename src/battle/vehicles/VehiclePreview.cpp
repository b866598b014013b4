/*
 * Shows the ghost for a limited time and tests whether a vehicle has room in the ghost's pose.
 * Both tests take the ghost's position as the front, derive the rear from the vehicle's length and
 * ask for a straight way between them on the mesh. They read the ghost's transform and the
 * control's target slot, so the marker must be placed and the target taken beforehand.
 */
#include "battle/vehicles/VehiclePreview.h"

#include "battle/control/NavMeshUtil.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Maths.h"
#include "core/Time.h"

namespace rovane {

namespace {

/// Where the end of a body stands whose front is at `front`: pulled towards the mesh if need be.
std::optional<Vec3> FindRear(Vec3 front, Vec3 facing, float length, Nav::Filter filter) {
    // The nearest ground gives only the direction; the length is kept. With length 4, ground found
    // 3 straight behind the front still puts the rear at 4, while ground found to one side swings
    // the body that way.
    const std::optional<Vec3> ground = Nav::FindNearest(front - facing * length, 2, filter);
    if (!ground) return std::nullopt;
    return front - Normalized(front - *ground) * length;
}

}  // namespace

void VehiclePreview::SetPreviewAlpha(float seconds) {
    timeLeft = seconds;
    GetObject().SetActive(seconds > 0);
}

void VehiclePreview::OnFrame() {
    timeLeft -= Time::Delta();
    if (timeLeft < 0) GetObject().SetActive(false);
}

bool VehiclePreview::HasRoomBehind() const {
    // Without a vehicle to measure, the answer is that there is no room.
    if (!selectedVehicle || !selectedVehicle->vehicleControl) return false;
    const VehicleControl& control = *selectedVehicle->vehicleControl;
    const Nav::Filter filter = control.GetNavFilter();
    const Vec3 front = GetObject().GetPosition();
    const std::optional<Vec3> rear =
        FindRear(front, GetObject().GetForward(), control.GetMoveDistance(), filter);
    return rear && NavMeshUtil::HasStraightPath(front, *rear, filter);
}

bool VehiclePreview::FitOnNavMesh(bool tryTurns) {
    if (!selectedVehicle || !selectedVehicle->vehicleControl) return false;
    const VehicleControl& control = *selectedVehicle->vehicleControl;
    Object& object = GetObject();
    const Vec3 front = object.GetPosition(), facing = object.GetForward();
    const float length = control.GetMoveDistance();
    // A body without length needs no ground behind it, so it turns a quarter and always fits.
    if (length <= 0) {
        object.SetRotation(object.GetRotation() * Turn(90, Vec3(0, 1, 0)));
        return true;
    }

    const Nav::Filter filter = control.GetNavFilter();
    const bool isOnMesh = bool(NavMeshUtil::SnapToNavMesh(front, filter));
    const auto fits = [&](Vec3 way) {
        const std::optional<Vec3> rear = FindRear(front, way, length, filter);
        if (!isOnMesh || !rear) return false;
        // Works on a copy: the position stays that of the order, and only the direction is tried.
        // It runs from the rear found to the front, so it can differ a little from the turn
        // itself.
        FormationSlot slot = control.GetTargetSlot();
        slot.Direction = Normalized(front - *rear);
        // Whoever turns it by hand sees what it stands in.
        if (tryTurns && control.StandsInScenery(front, slot.Direction)) return false;
        return !control.OverlapsOtherVehicle(slot) && NavMeshUtil::HasStraightPath(front, *rear, filter);
    };
    if (!tryTurns) {
        const Vec3 way = Turn(90, Vec3(0, 1, 0)) * facing;
        // Turned before the test, so the ghost shows the new way even when the result is false.
        object.LookAlong(way);
        return fits(way);
    }
    for (const float angle : {90.0f, 180.0f, 270.0f}) {
        const Vec3 way = Turn(angle, Vec3(0, 1, 0)) * facing;
        if (!fits(way)) continue;
        object.LookAlong(way);
        return true;
    }
    return false;
}

void VehiclePreview::Describe(Class<VehiclePreview>& c) {
    FIELD(PreviewBox);
    FIELD(selectedVehicle);
    METHOD(SetPreviewAlpha);
}
COMPONENT(VehiclePreview);

}  // namespace rovane
