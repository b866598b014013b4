/*
 * Runs a vehicle as a machine of states: OnFrame does the work of the current one, and SetState
 * what entering one needs. Parked, it blocks the ground with its obstacle, settles on a grid cell,
 * turns to a quarter and lets out its crew. To leave, the obstacle goes first, the crew is called
 * in, and only then do the agents take over. UpdateForward ends the drive on arrival or when it
 * gets no further. Obstacle and agents take turns on the same ground, so their order matters
 * throughout.
 */
#include "battle/vehicles/VehicleControl.h"

#include <algorithm>
#include <cmath>

#include "app/SoundManager.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/ListRandom.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleEffect.h"
#include "battle/vehicles/VehiclePreviewPos.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Numbers.h"
#include "core/Time.h"
#include "core/geometry/MathUtils.h"
#include "engine/audio/AudioSource.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"

namespace rovane {

namespace {

constexpr float LockedRepairTime = 10'000;
constexpr float SettlePace = 4;      // share of the way to its rest, a second
constexpr float LongBodyTurns = 90;  // degrees a second at most: others get out of its way

// The short way round: 359 and 1 are 2 degrees apart, not 358.
float DegreesBetween(float a, float b) {
    return std::abs(std::remainder(a - b, 360.0f));
}

}  // namespace

void VehicleControl::OnCreate() {
    if (VehicleSelectPlane) VehicleSelectPlane->SetActive(false);
    vehicle = GetObject().Get<VehicleUnit>();
    agent = GetObject().Get<NavAgent>();
    if (!obstacle) obstacle = GetObject().Get<NavObstacle>();
    const int index = vehicle ? vehicle->VIndex : -1;
    if (agent) {
        agent->priority = index + 1;
        // A long body does not turn about its front: FollowWithTail pulls it.
        agent->movesObject = agent->turnsObject = listTailNavmeshs.IsEmpty();
    }
    static int trains = 0;
    // Front and tails of one long body share a number that no other long body has.
    if (agent && !listTailNavmeshs.IsEmpty()) agent->train = ++trains;
    for (const Ref<NavAgent>& tail : listTailNavmeshs) {
        if (agent) tail->train = agent->train;
        tail->movesObject = tail->turnsObject = false;
        tail->priority = index + 5;
        // The farthest tail gives the length of the body, which FollowWithTail keeps while
        // driving.
        moveDistance =
            std::max(moveDistance, Distance(GetObject().GetPosition(), tail->GetObject().GetPosition()));
    }
}

Routine VehicleControl::StartRoutine() {
    // Position and facing are taken only once the battle runs and the vehicle has its
    // configuration.
    co_await Until([this] {
        const Ref<GameManager> battle = GameManager::Instance();
        return battle && battle->IsPlaying() && vehicle && vehicle->GetVehicleCfg();
    });
    const Vec3 position = GetObject().GetPosition();
    targetSlot.VehicleKey = vehicle->ID;
    targetSlot.Position = GridSnapHelper::ToCell(position);  // also of one that never parks by itself
    targetSlot.Direction = GridSnapHelper::GetFacing(GetObject().GetForward());
    targetSlot.Spacing = moveDistance / GridSnapHelper::GridSize;
    if (!myPreview) {
        CreatePreviewPos(position);
        // The preview exists from now on but stays invisible.
        if (myPreview) myPreview->SetPreviewAlpha(0);
    }
    // A repair or hold that began during the wait is not overwritten.
    if (mState != VehicleMoveState::REPAIR && mState != VehicleMoveState::PVP_HOLDING)
        SetState(VehicleMoveState::STOP);
}

void VehicleControl::OnFrame() {
    if (!vehicle || vehicle->IsDead()) return;
    const float seconds = Time::Delta();
    switch (mState) {
        case VehicleMoveState::STOP: vehicle->CheckHoldingBlock(); return SettleAtRest();
        case VehicleMoveState::FORWARD: return UpdateForward(seconds);
        case VehicleMoveState::WAIT_SOLIDERS: return UpdateWaitSoldiers();
        case VehicleMoveState::WAIT_SOLIDERS_SWITCH_LAYOUT:
            // Once the crew is in, it parks again, and SettleAtRest lets them out at the places of
            // the new layout.
            if (vehicle->RecallSoldiers()) SetState(VehicleMoveState::STOP);
            return;
        case VehicleMoveState::REPAIR: return UpdateRepair(seconds);
        case VehicleMoveState::PVP_HOLDING: return SettleAtRest();
    }
}

void VehicleControl::SetState(VehicleMoveState state) {
    // Every way of ending a drive passes here, so a locked vehicle cannot come to rest in STOP.
    if (IsLocked && state == VehicleMoveState::STOP) state = VehicleMoveState::REPAIR;
    mState = state;
    const Ref<VehicleEffect> effects = vehicle ? vehicle->vehicleVisualEffect : nullptr;
    switch (state) {
        case VehicleMoveState::FORWARD:
            if (effects) effects->ShowStoppingEffects(false);
            if (effects) effects->ShowMovingEffects(true);
            stuckTimer = sinceNearer = sinceTurn = 0;
            // So large that the first measured way counts as progress and sets the real values.
            lastWay = leastWay = 1e9f;
            break;
        case VehicleMoveState::WAIT_SOLIDERS:
        case VehicleMoveState::WAIT_SOLIDERS_SWITCH_LAYOUT:
            // Removed before the crew is in, because the ground takes a while to become free for
            // the agents.
            DisableObstacle();
            stuckTimer = 0;
            break;
        case VehicleMoveState::PVP_HOLDING: EnableObstacle(); break;
        case VehicleMoveState::STOP:
        case VehicleMoveState::REPAIR:
            // GetRestYaw turns the parked vehicle by this copy, not by facingDirection itself.
            restFacing = facingDirection;
            // Who was stopped on the way leaves its goal to others.
            targetSlot.Position = GridSnapHelper::ToCell(GetObject().GetPosition());
            EnableObstacle();
            if (effects) effects->ShowMovingEffects(false);
            if (effects) effects->ShowStoppingEffects(true);
            break;
    }
}

// --- Parked

void VehicleControl::SettleAtRest() {
    // Cleared while parked, so the next departure waits for the crew anew.
    soldiersReady = false;
    Object& object = GetObject();
    const Vec3 position = object.GetPosition();
    // Each frame covers a share of what is left, so it slows down as it gets near. The crew need
    // not wait for this, only for the turn below.
    if (!IsOnCell())
        object.SetPosition(Slerp(position, GridSnapHelper::SnapToGrid(position), SettlePace * Time::Delta()));
    // The places beside the vehicle turn with it, so nobody is sent there before it has turned.
    if (!HasTurned()) return TurnToRestFacing();
    if (!vehicle->HasSoldiers()) return;
    // Both run in every parked frame from here on, not just once.
    vehicle->DeploySoldiers();
    vehicle->AssignHoldingPosts();
}

bool VehicleControl::IsOnCell() const {
    const Vec3 position = GetObject().GetPosition(), way = position - GridSnapHelper::SnapToGrid(position);
    // A squared length: within 0.1 of the cell's point.
    return Dot(way, way) <= 0.01f;
}

/// Reading a rotation back is not exact to the last bit, and the crew waits for this.
bool VehicleControl::HasTurned() const {
    return DegreesBetween(Angles(GetObject().GetRotation()).y, GetRestYaw()) <= 0.01f;
}

// One that waits for its crew still counts, as it has not left yet.
bool VehicleControl::StandsOn(Vec3 cell) const {
    return mState != VehicleMoveState::FORWARD && Distance(GetObject().GetPosition(), cell) < 1;
}

// PVP_HOLDING does not count, although it settles in the same way.
bool VehicleControl::HasSettled() const {
    const bool stands = mState == VehicleMoveState::STOP || mState == VehicleMoveState::REPAIR;
    return stands && IsOnCell() && HasTurned();
}

// Without a rest facing it takes the quarter nearest to how it stands: 100 degrees becomes 90.
float VehicleControl::GetRestYaw() const {
    const float wanted = restFacing == Vec3(0) ? Angles(GetObject().GetRotation()).y
                                               : MathUtils::SignedAngleY(Vec3(0, 0, 1), restFacing);
    return SnapAngleToQuarter(wanted);
}

void VehicleControl::TurnToRestFacing() {
    Object& object = GetObject();
    const Vec3 angles = Angles(object.GetRotation());
    float turn = std::remainder(GetRestYaw() - angles.y, 360.0f);
    // Easing would start a quarter turn at 360 degrees a second. A long body turns at the fixed
    // pace until 22.5 degrees are left, then eases like the others.
    if (moveDistance > 0 && std::abs(turn) * SettlePace > LongBodyTurns) {
        // Only the sign of the free side matters, since the step has a fixed size.
        if (std::abs(turn) > 150) turn = GetFreeSide();  // both ways are as long
        const float step = std::copysign(LongBodyTurns * Time::Delta(), turn);
        return object.SetRotation(Turn(step, Vec3(0, 1, 0)) * object.GetRotation());
    }
    // Only the yaw changes; the tilt of the ground is kept.
    const Quat rest = Euler(angles.x, GetRestYaw(), angles.z);
    object.SetRotation(Slerp(object.GetRotation(), rest, SettlePace * Time::Delta()));
    // Easing alone comes ever closer without arriving, and HasTurned allows just 0.01 degrees. So
    // the last bit is done in one go.
    if (IsAxisAligned()) object.SetRotation(rest);
}

// Rounded to whole degrees: 89.6 counts as 90, and 89.4 does not.
bool VehicleControl::IsAxisAligned() const {
    return RoundHalfEven(double(std::abs(Angles(GetObject().GetRotation()).y))) % 90 == 0;
}

// Takes yaws from -180 to 360. The upper bound of each range belongs to it: 45 gives 0 and 46
// gives 90, 225 gives 180 and 226 gives 270, -45 gives -90 and -135 gives -180.
float VehicleControl::SnapAngleToQuarter(float degrees) {
    if (degrees > 315 || (degrees > -45 && degrees <= 45)) return 0;
    if (degrees > 45 && degrees <= 135) return 90;
    if (degrees > 225 && degrees <= 315) return 270;
    if (degrees > -135 && degrees <= -45) return -90;
    if (degrees < 0) return -180;
    return degrees > 0 ? 180.0f : 0.0f;  // 0 for no number at all
}

void VehicleControl::EnableObstacle() {
    // On a second call the ground is already covered by its own obstacle, and measuring again
    // would spoil isOnNavMesh.
    if (!obstacle || obstacle->IsEnabled()) return;
    const Vec3 cell = GridSnapHelper::SnapToGrid(GetObject().GetPosition());
    // Measured before the obstacle covers the cell. UpdateWaitSoldiers needs it to know whether
    // there is any ground to wait for.
    isOnNavMesh = bool(NavMeshUtil::SnapToNavMesh(cell, GetNavFilter()));
    // Off before the obstacle comes on, so that the agents do not stand on ground that their own
    // vehicle blocks.
    SetAgentsEnabled(false);
    obstacle->SetEnabled(true);
}

// Leaves the agents off: UpdateWaitSoldiers turns them on when the ground is free.
void VehicleControl::DisableObstacle() {
    if (obstacle) obstacle->SetEnabled(false);
}

void VehicleControl::SetAgentsEnabled(bool isEnabled) {
    if (agent) agent->SetEnabled(isEnabled);
    for (const Ref<NavAgent>& tail : listTailNavmeshs) tail->SetEnabled(isEnabled);
}

// --- On its way

void VehicleControl::UpdateWaitSoldiers() {
    // An invisible vehicle does not wait; UpdateForward brings its crew in on the way.
    soldiersReady = vehicle->IsInvisible || vehicle->RecallSoldiers();
    const Ref<Column> column = Column::Instance();
    // One that drives at the column's pace waits until the column is ready for its team, the
    // others only for their own crew.
    const bool isReady =
        vehicle->speedOverridden && column ? column->IsReady(vehicle->TeamID) : soldiersReady;
    if (!isReady) {
        if (agent && agent->IsOnMesh()) agent->isStopped = true;
        for (const Ref<NavAgent>& tail : listTailNavmeshs)
            if (tail->IsOnMesh()) tail->isStopped = true;
        return;
    }
    // The ground below it is free again in the frame after its obstacle went, unless another one parked here.
    const bool isCovered =
        obstacle && isOnNavMesh && !NavMeshUtil::SnapToNavMesh(GetObject().GetPosition(), GetNavFilter());
    // Waits a second at most, then leaves even if the ground is still covered.
    if (isCovered && (stuckTimer += Time::Delta()) < 1) return;
    SetAgentsEnabled(true);
    for (const Ref<NavAgent>& tail : listTailNavmeshs) tail->isStopped = false;
    vehicle->SetMovingAccuracy();
    if (agent) {
        agent->isStopped = false;
        agent->SetDestination(targetPosition);
    }
    // Comes last, as it also clears the timer that the wait above has used.
    SetState(VehicleMoveState::FORWARD);
}

// While it waits for the crew, this depends on them alone; while it stands, on whether the routine
// of a move is still running.
bool VehicleControl::IsPreparing() const {
    if (mState == VehicleMoveState::WAIT_SOLIDERS) return !soldiersReady;
    const bool stands =
        mState == VehicleMoveState::STOP || mState == VehicleMoveState::WAIT_SOLIDERS_SWITCH_LAYOUT;
    return stands && !moveRoutine.IsDone();
}

void VehicleControl::UpdateForward(float seconds) {
    if (vehicle->IsInvisible) vehicle->ReturnSoldiersToCar();
    if (vehicle->IsWallBuilder()) vehicle->ClearPendingWalls();
    // Without a running agent there is no way to follow, and the state stays as it is.
    if (!agent || !agent->IsEnabled()) return;

    if (agent->IsPathPending()) {
        stuckTimer += seconds;
        // A search for a path may take 1.6 seconds before the drive is given up.
        if (stuckTimer > 1.6f) SetState(VehicleMoveState::STOP);
        pathWasPending = true;
        return;
    }
    // Time spent on the search does not count as standing still.
    if (pathWasPending) stuckTimer = 0;
    pathWasPending = false;
    // Set again each frame, so a goal that changes during the drive is followed.
    agent->SetDestination(targetPosition);

    const bool isWaiting = agent->isStopped;                     // until others have turned
    if (agent->GetDesiredVelocity() == Vec3(0) && !isWaiting) {  // it has arrived
        stuckTimer += seconds;
        // One frame without a wish to move is not yet an arrival; it has to last more than 0.2
        // seconds.
        if (stuckTimer > 0.2f) SetState(VehicleMoveState::STOP);
        return;
    }
    const Vec3 velocity = agent->GetVelocity();
    // Slower than 0.1 counts as standing, and more than a second of it ends the drive. Waiting for
    // others does not count.
    stuckTimer = isWaiting || Dot(velocity, velocity) > 0.01f ? 0 : stuckTimer + seconds;
    if (stuckTimer > 1) return SetState(VehicleMoveState::STOP);
    // Two that push each other move for ever. Whose way has been closed meanwhile goes a longer one.
    const float way = agent->GetRemainingDistance();
    // A new goal, or a way that has suddenly grown by more than a cell, starts the measuring
    // afresh; otherwise a detour would look like no progress.
    const bool isNewWay = targetPosition != wayTo || way > lastWay + GridSnapHelper::GridSize;
    lastWay = way;
    // Progress means at least 0.2 nearer than ever before on this way: after 10, a way of 9.9 does
    // not count, but 9.7 restarts the four seconds.
    if (way < leastWay - 0.2f || isNewWay) {
        leastWay = way;
        wayTo = targetPosition;
        sinceNearer = 0;
    } else if ((sinceNearer += seconds) > 4) {
        return SetState(VehicleMoveState::STOP);
    }
    if (listTailNavmeshs.Count() > 0 && !FollowWithTail()) return SetState(VehicleMoveState::STOP);
    KeepApart(seconds);
}

/// The front goes where the agent is; the end follows on the line that the body stood on.
bool VehicleControl::FollowWithTail() {
    Object& object = GetObject();
    // The old position and end must be read before SetPosition, since GetTailEnd measures from
    // where the object stands.
    const Vec3 next = agent->GetNextPosition(), position = object.GetPosition(), end = GetTailEnd();
    // The new end lies on the old body line, one body length from the new front. A body of 4 from
    // z 0 to z 4 whose front moves to z 5 gets its end at z 1.
    const auto crossings = MathUtils::IntersectSegmentCircle(end, position, next, moveDistance, true);
    object.SetPosition(next);
    Vec3 facing = next - position;
    // No such point exists when, for instance, the front moves back towards its end. Then it faces
    // along the step, and a step of 0.1 or less gives no usable direction, which ends the drive.
    if (crossings.IsEmpty()) {
        if (Length(facing) <= 0.1f) return false;
    } else {
        Vec3 tail = crossings.First();
        // On uneven ground the end is put on the mesh near it, so the body tilts with the slope;
        // if nothing is found, the point stays.
        if (tail.y != next.y) tail = Nav::FindNearest(tail, 3, GetNavFilter()).value_or(tail);
        facing = next - tail;
    }
    object.LookAlong(facing);
    // The tail agents do not move their objects, so they are told where the body has taken them.
    for (const Ref<NavAgent>& tail : listTailNavmeshs) tail->SetNextPosition(tail->GetObject().GetPosition());
    return true;
}

Vec3 VehicleControl::GetTailEnd() const {
    return GetObject().GetPosition() - GetObject().GetForward() * moveDistance;
}

Nav::Filter VehicleControl::GetNavFilter() const {
    return {agent ? agent->agentType : 0};
}

// --- Held

void VehicleControl::UpdateRepair(float seconds) {
    if (RepairTime > 0) RepairTime -= seconds;
    // A locked vehicle gets a full new time here, and SetState turns its STOP back into REPAIR.
    // Others are released.
    if (RepairTime <= 0) SetRepair(0, LockedRepairTime);
    vehicle->CheckHoldingBlock();
    SettleAtRest();
}

// Mode 1 starts or prolongs a repair and never shortens it: with 8 seconds left, a call with 5
// leaves 8. Other modes end it.
void VehicleControl::SetRepair(int mode, float seconds) {
    const bool isRepairing = mState == VehicleMoveState::REPAIR;
    if (mode == 1) {
        RepairTime = isRepairing ? std::max(RepairTime, seconds) : seconds;
        if (!isRepairing) SetState(VehicleMoveState::REPAIR);
        return;
    }
    RepairTime = seconds;
    // The time is stored even when no repair is running, but there is then nothing to release.
    if (!isRepairing) return;
    vehicle->UnblockHolding();
    SetState(VehicleMoveState::STOP);
}

// Changes no state by itself: a driving vehicle goes on, and SetState holds it where it stops.
void VehicleControl::Lock() {
    IsLocked = true;
    RepairTime = LockedRepairTime;
}

void VehicleControl::Unlock() {
    // At 0 the next UpdateRepair ends the hold. Without a lock the time stays, so an ordinary
    // repair is not cut short.
    if (IsLocked) RepairTime = 0;
    IsLocked = false;
}

// --- Selected

void VehicleControl::Select() {
    // The plane shows even when there is no sound to play.
    if (VehicleSelectPlane) VehicleSelectPlane->SetActive(true);
    const Ref<VehicleEffect> effects = vehicle ? vehicle->vehicleVisualEffect : nullptr;
    if (!SoundManager::instance || !effects || effects->SFX_Selected.IsEmpty() || !vehicle->unitHealth)
        return;
    SoundManager::instance->PlayLimited(ListRandom::Pick(effects->SFX_Selected),
                                        vehicle->unitHealth->GetObject().Get<AudioSource>());
}

void VehicleControl::Deselect() {
    if (VehicleSelectPlane) VehicleSelectPlane->SetActive(false);
}

void VehicleControl::Describe(Class<VehicleControl>& c) {
    FIELD(myPreview);
    FIELD(listTailNavmeshs);
    FIELD(VehicleSelectPlane);
    FIELD(mState);
    FIELD(RepairTime);
    FIELD(IsLocked);
    FIELD(obstacle);
    METHOD(GetState);
    METHOD(GetTargetPosition);
    METHOD(GetFacingDirection);
    METHOD(IsOnNavMesh);
    METHOD(Lock);
    METHOD(Unlock);
    METHOD(TryMoveTo);
    METHOD(MoveToPosition);
    METHOD(SetRepair);
}
COMPONENT(VehicleControl);

}  // namespace rovane
