/*
 * Turns orders into a target, a facing and a movement state. TryMoveToFacing starts MoveRoutine,
 * which waits for free ground, searches a path, settles where and which way to park, shows the
 * marker and then waits for the crew or drives on. TryMoveTo skips the search, and MoveToPosition
 * skips the waiting as well. All of them share targetPosition, facingDirection and moveRoutine, so
 * each stops the running routine before it writes to them. An obstacle switched off for an order
 * has to come back on wherever the vehicle stays.
 */
#include "app/BaseManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehiclePreview.h"
#include "battle/vehicles/VehiclePreviewPos.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/config/VehicleCfg.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"

// How a vehicle takes its orders.
namespace rovane {

bool VehicleControl::RefusesOrders() const {
    return !vehicle || !vehicle->IsManned() || mState == VehicleMoveState::REPAIR || IsLocked;
}

// Searches no path itself: the facing comes from the corners that navPath already holds.
void VehicleControl::TryMoveTo(Vec3 target) {
    if (RefusesOrders()) return;
    moveRoutine.Stop();
    FacingFromPath();
    TakeTarget(target);
    if (mState != VehicleMoveState::PVP_HOLDING) SetState(VehicleMoveState::WAIT_SOLIDERS);
}

void VehicleControl::TryMoveToFacing(Vec3 target, Vec3 facing, bool showMarker) {
    if (RefusesOrders()) return;
    moveRoutine.Stop();
    // The search must not start on ground that the vehicle's own obstacle has cut out, so the
    // obstacle goes before the routine runs.
    DisableObstacle();
    facingDirection = facing;
    moveRoutine = Run(MoveRoutine(target, showMarker));
}

// Never asks RefusesOrders and waits for nobody: the state goes straight to FORWARD. Only
// targetPosition changes, while targetSlot keeps its old cell and direction.
void VehicleControl::MoveToPosition(Vec3 point) {
    moveRoutine.Stop();
    DisableObstacle();
    SetAgentsEnabled(true);
    if (agent) {
        agent->isStopped = false;
        agent->SetDestination(point);
    }
    targetPosition = point;
    SetState(VehicleMoveState::FORWARD);
}

void VehicleControl::ParkAgain() {
    // While moveRoutine still runs it may be waiting for this very ground to clear, so the
    // obstacle stays off until then.
    if (IsParked() && moveRoutine.IsDone() && !vehicle->IsDead()) EnableObstacle();
}

Routine VehicleControl::MoveRoutine(Vec3 target, bool showMarker) {
    Vec3 start = GetObject().GetPosition();
    if (mState != VehicleMoveState::FORWARD) {
        // Its own obstacle covers the ground that it stands on, until the meshes are cut anew.
        bool wasCovered = false;
        float waited = 0;
        while (obstacle && isOnNavMesh &&
               !NavMeshUtil::SnapToNavMesh(GetObject().GetPosition(), GetNavFilter())) {
            wasCovered = true;
            waited += Time::Delta();
            // After half a second the ground counts as off the mesh. That ends the loop and makes
            // FindStart look for the nearest point instead.
            if (waited > 0.5f)
                isOnNavMesh = false;
            else
                co_await NextFrame();
        }
        // Frames may have passed since the order was accepted, so the same question is asked again
        // before anything is changed.
        if (RefusesOrders()) {  // locked, held or left without a crew meanwhile
            if (IsParked()) EnableObstacle();
            co_return;
        }
        start = FindStart(wasCovered);
    }

    navPath = Nav::FindPath(start, target, GetNavFilter());
    const Ref<Column> column = Column::Instance();
    const bool isAlone = vehicle->TeamID == 0 && column && !column->IsAllSelected();
    // The status is tested first because a path that was not found may have no last corner to
    // read.
    const bool hasWay = navPath.status != Nav::Path::None && !IsFarFrom(navPath.corners.Last(), target);
    if (showMarker && isAlone && !hasWay) BattleScreen::Refuse(L("Refused_NoWay"_text), target);
    if (navPath.status == Nav::Path::None) {
        if (mState == VehicleMoveState::FORWARD) co_return;  // on to where it was going
        Log::Error(Format("{0} can not move to pos ({1}, {2}, {3})", GetObject().name, target.x, target.y,
                          target.z));
        if (mState == VehicleMoveState::WAIT_SOLIDERS) SetState(VehicleMoveState::STOP);
        EnableObstacle();
        co_return;
    }
    // A partial path ends short of the target, so the order is moved to the cell at its end. The
    // refusal above still had the place that was asked for.
    if (navPath.status == Nav::Path::Partial) target = GridSnapHelper::SnapToGrid(navPath.corners.Last());
    // A zero facing leaves the choice to the path; a given one is kept.
    if (facingDirection == Vec3(0)) {
        FacingFromPath();
        TurnAside(target);
    }
    TakeTarget(target);
    ShowTarget(showMarker);

    // Under way, the crew is aboard already: the agent gets a new destination and the state stays
    // as it is.
    if (mState == VehicleMoveState::FORWARD) {
        vehicle->SetMovingAccuracy();
        if (agent) agent->SetDestination(targetPosition);
        stuckTimer = 0;
    } else if (mState == VehicleMoveState::PVP_HOLDING) {
        EnableObstacle();  // it stays where it is
    } else {
        SetState(VehicleMoveState::WAIT_SOLIDERS);
    }
    if (isAlone) column->RebuildFormation();
}

// The snapped position serves only if nothing covered it. Otherwise a ray one cell ahead is tried,
// and its blocked point, if there is one, becomes the start. Off the mesh, the nearest point
// within 3 replaces either, if one is found.
Vec3 VehicleControl::FindStart(bool wasCovered) const {
    const Vec3 position = GetObject().GetPosition();
    const Nav::Filter filter = GetNavFilter();
    Vec3 start = position;
    const std::optional<Vec3> snapped = NavMeshUtil::SnapToNavMesh(position, filter);
    const bool isFree = !wasCovered && !(obstacle && obstacle->IsEnabled());
    if (isFree && snapped) {
        start = *snapped;
    } else {
        const Vec3 ahead = position + GetObject().GetForward() * GridSnapHelper::GridSize;
        const Nav::Ray ray = Nav::Raycast(position, ahead, filter);
        if (ray.isBlocked) start = ray.point;
    }
    return isOnNavMesh ? start : Nav::FindNearest(start, 3, filter).value_or(start);
}

// Reads facingDirection, so the facing has to be settled before this is called.
void VehicleControl::TakeTarget(Vec3 target) {
    targetPosition = target;
    targetSlot.Position = GridSnapHelper::ToCell(target);
    targetSlot.Direction = facingDirection;
}

void VehicleControl::ShowTarget(bool showMarker) {
    if (!myPreview) CreatePreviewPos(targetPosition);
    if (!myPreview) return;
    const bool hasFacing = facingDirection != Vec3(0);
    myPreview->StandAt(targetPosition, hasFacing ? facingDirection : GetObject().GetForward());
    const Ref<VehiclePreview> ghost = myPreview->preview;
    const bool isLong = targetSlot.Spacing > 0;
    if (isLong && (OverlapsOtherVehicle() || (ghost && !ghost->HasRoomBehind()) ||
                   StandsInScenery(targetPosition, targetSlot.Direction)))
        myPreview->FindPreviewFacing();
    // Comes last because FindPreviewFacing shows the marker again for its previous time, which
    // this replaces.
    myPreview->SetPreviewAlpha(showMarker ? VehiclePreviewPos::ShownSeconds : 0);
}

void VehicleControl::SetFacingDirection(Vec3 facing) {
    facingDirection = targetSlot.Direction = facing;
}

void VehicleControl::FacingFromPath() {
    const int count = navPath.corners.Count();
    // A direction needs two corners; with fewer, the facing stays as it was.
    if (count < 2) return;
    const Vec3 way = navPath.corners[count - 1] - navPath.corners[count - 2];
    facingDirection = GridSnapHelper::GetFacing(way);
}

/// Across the way that it comes, where its nose or its end would stand in something.
void VehicleControl::TurnAside(Vec3 target) {
    const int count = navPath.corners.Count();
    if (moveDistance > 0 || count < 2 || HasRoomAt(target, facingDirection)) return;
    const Vec3 way = navPath.corners[count - 1] - navPath.corners[count - 2];
    const Vec3 right = Turn(90, Vec3(0, 1, 0)) * facingDirection;
    // Takes the side to which the last leg leans. If right is (0, 0, 1) and the leg is (3, 0, -1),
    // the dot product is -1 and the vehicle faces -right.
    const Vec3 aside = GridSnapHelper::GetFacing(Dot(way, right) < 0 ? -right : right);
    if (HasRoomAt(target, aside)) facingDirection = aside;
}

void VehicleControl::CreatePreviewPos(Vec3 point) {
    const Ref<Object> marker =
        BaseManager::Instance()->LoadAsset<Object>("Prefabs/VehiclePreviewPos"_template);
    if (!marker) return;
    myPreview = Instantiate(marker, point, {})->Get<VehiclePreviewPos>();
    if (!myPreview) return;
    myPreview->preview = CreatePreview(GetObject().GetPosition(), GetObject().GetForward());
    if (myPreview->preview) myPreview->preview->selectedVehicle = vehicle;
}

Ref<VehiclePreview> VehicleControl::CreatePreview(Vec3 position, Vec3 facing) const {
    const std::string path = "Prefabs/Vehicle/Preview/" + vehicle->GetVehicleCfg()->ProfileName + "_preview";
    const Ref<Object> ghost = BaseManager::Instance()->LoadAsset<Object>(path);
    return ghost ? Instantiate(ghost, position, Facing(facing))->Get<VehiclePreview>() : nullptr;
}

}  // namespace rovane
