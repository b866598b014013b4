#pragma once

#include "battle/control/FormationSlot.h"
#include "battle/vehicles/VehicleMoveState.h"
#include "core/Pools.h"
#include "engine/navigation/Nav.h"
#include "engine/scene/Object.h"

namespace rovane {

class NavAgent;
class NavObstacle;
class VehiclePreview;
class VehiclePreviewPos;
class VehicleUnit;

/// Drives a vehicle. A parked one stands on the middle of its cell and is an obstacle to all others. An order
/// takes the obstacle away, waits until the ground below is free again, finds the way, calls the crew back,
/// drives, and parks. Long vehicles are pulled by their front like a trailer.
class VehicleControl final : public Component {
public:
    // From the template or scene.
    Ref<VehiclePreviewPos> myPreview;  // where it is going; made when the battle begins
    List<Ref<NavAgent>> listTailNavmeshs = List<Ref<NavAgent>>::Empty();  // only long vehicles have them
    Ref<Object> VehicleSelectPlane;                                       // shown while it is selected
    VehicleMoveState mState = VehicleMoveState::STOP;

    float RepairTime = 0;
    bool IsLocked = false;  // by the mission
    Ref<NavObstacle> obstacle;

    // --- Orders: VehicleOrders.cpp. A dead, empty, repairing or locked vehicle ignores the first two.
    void TryMoveTo(Vec3 target);
    /// A facing of zero: the way it arrives. The marker shows where it will park.
    void TryMoveToFacing(Vec3 target, Vec3 facing, bool showMarker);
    void MoveToPosition(Vec3 point);  // at once, whoever is aboard
    void SetState(VehicleMoveState state);
    void ParkAgain();  // when the order for which it took its obstacle away came to nothing
    /// Mode 1 holds it for so long, any other lets it go. From here on in VehicleControl.cpp again.
    void SetRepair(int mode, float seconds);
    void Lock();
    void Unlock();
    void Select();
    void Deselect();

    // --- State
    VehicleMoveState GetState() const { return mState; }
    bool RefusesOrders() const;
    bool IsUnderway() const {
        return mState == VehicleMoveState::WAIT_SOLIDERS || mState == VehicleMoveState::FORWARD;
    }
    bool IsPreparing() const;        // under orders, and looks for its way or waits for its crew
    bool StandsOn(Vec3 cell) const;  // also while it slides or turns into its place, or waits for its crew
    bool HasSettled() const;         // parked or held, and slides and turns no more
    Ref<VehicleUnit> GetVehicleUnit() const { return vehicle; }
    float GetMoveDistance() const { return moveDistance; }
    bool GetSoldiersReady() const { return soldiersReady; }
    void SetSoldiersReady(bool ready) { soldiersReady = ready; }
    bool IsOnNavMesh() const { return isOnNavMesh; }
    Vec3 GetTailEnd() const;
    Vec3 GetTargetPosition() const { return targetPosition; }
    Vec3 GetFacingDirection() const { return facingDirection; }
    void SetFacingDirection(Vec3 facing);  // of its parked self
    /// What it will cover where it parks. `Spacing` is in cells here, not in metres.
    const FormationSlot& GetTargetSlot() const { return targetSlot; }
    Nav::Filter GetNavFilter() const;
    /// So far that whoever has tapped there would think the order was lost.
    static bool IsFarFrom(Vec3 end, Vec3 target) { return Distance(end, target) > 6; }
    static float SnapAngleToQuarter(float degrees);

    // --- Whether it has room somewhere: VehicleRoom.cpp
    PooledList<Ref<VehicleUnit>> FindOthers() const;  // that one can run into
    bool IsCellOccupied(Vec3 point) const;            // another vehicle stands there or is on its way
    /// Another one is parked in line with this cell, so near that both would stand in each other.
    bool IsCellCrowded(Vec3 point) const;
    bool OverlapsOtherVehicle() const { return OverlapsOtherVehicle(targetSlot); }
    bool OverlapsOtherVehicle(const FormationSlot& slot) const;
    Rect GetGround(const FormationSlot& slot) const;      // that its body covers there, in metres
    bool StandsInScenery(Vec3 place, Vec3 facing) const;  // its body would
    bool FitsCell(Vec3 cell) const;                       // between the scenery, one way or the other
    /// Whoever is sent before a fence does not make room by going behind it.
    bool IsBehindScenery(Vec3 place, Vec3 wanted) const;

    void OnCreate() override;
    void OnStart() override { Run(StartRoutine()); }
    void OnFrame() override;
    static void Describe(Class<VehicleControl>& c);

private:
    Routine StartRoutine();

    bool IsParked() const {
        return mState == VehicleMoveState::STOP || mState == VehicleMoveState::PVP_HOLDING;
    }
    void SettleAtRest();
    bool IsOnCell() const;
    bool HasTurned() const;
    float GetRestYaw() const;
    void TurnToRestFacing();
    bool IsAxisAligned() const;
    void EnableObstacle();
    void DisableObstacle();
    void SetAgentsEnabled(bool isEnabled);
    void UpdateWaitSoldiers();
    void UpdateForward(float seconds);
    bool FollowWithTail();
    void UpdateRepair(float seconds);

    // Orders: VehicleOrders.cpp
    Routine MoveRoutine(Vec3 target, bool showMarker);
    Vec3 FindStart(bool wasCovered) const;
    void TakeTarget(Vec3 target);
    void ShowTarget(bool showMarker);
    void FacingFromPath();
    void TurnAside(Vec3 target);
    void CreatePreviewPos(Vec3 point);
    Ref<VehiclePreview> CreatePreview(Vec3 position, Vec3 facing) const;

    // Beside others: VehicleTraffic.cpp, and the last one VehicleRoom.cpp
    void KeepApart(float seconds);
    float GetFreeSide() const;
    bool HasRoomAt(Vec3 place, Vec3 facing) const;

    Ref<VehicleUnit> vehicle;
    Ref<NavAgent> agent;
    float moveDistance = 0;  // from its front axle to its end; 0 for short vehicles
    bool soldiersReady = false;
    FormationSlot targetSlot;
    Nav::Path navPath;
    RoutineRef moveRoutine;
    float stuckTimer = 0;
    float lastWay = 0, leastWay = 0;  // to where it drives: in the last frame, and at its shortest
    float sinceNearer = 0;            // how long it has come no nearer
    float sinceTurn = 0;              // how long it has had to turn round
    bool isOnNavMesh = true;          // its cell, when nothing stands there
    bool pathWasPending = false;
    Vec3 restFacing{0}, targetPosition{0}, facingDirection{0}, wayTo{0};
};

}  // namespace rovane
