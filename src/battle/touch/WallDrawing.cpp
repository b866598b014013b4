/*
 * Lets the player plan walls cell by cell and hands the plan to the crew. Each tap is snapped to
 * the grid and checked; a good cell gets a ghost in wallGhosts, a bad one a refusal. Confirming
 * passes the ghosts to the builder, while cancelling takes them back from all builders and removes
 * them. Walls can vanish in between, so the lists are purged before they are read for a new wall
 * or handed on.
 */
#include <algorithm>
#include <vector>

#include "app/pools/ObjectPoolManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/vehicles/VehicleBuildWallController.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Maths.h"
#include "core/Texts.h"
#include "engine/scene/Scenes.h"
#include "ui/tools/DebugLog.h"

// How the player draws walls for the crew of a wall-building vehicle.
namespace rovane {

namespace {

bool HasOneAt(const List<Ref<Object>>& walls, Vec3 cell) {
    for (const Ref<Object>& wall : walls) {
        const Vec3 way = wall->GetPosition() - cell;
        // The distance is squared, so this means about 0.32 m. Neighbouring cells lie 3 m apart,
        // which gives 9. The walls must not be null here.
        if (Dot(way, way) < 0.1f) return true;
    }
    return false;
}

void RemoveMissing(List<Ref<Object>>& walls) {
    std::erase_if(walls.Items(), [](const Ref<Object>& wall) { return !wall; });
}

}  // namespace

bool TouchDrawingInput::CanBuild(const Ref<VehicleBuildWallController>& builder) {
    const Ref<VehicleUnit> vehicle = builder ? builder->GetVehicle() : nullptr;
    return vehicle && !vehicle->IsDead() && !vehicle->IsAllSoldierDied;
}

void TouchDrawingInput::BeginWallBuilding(const Ref<VehicleBuildWallController>& builder) {
    if (!CanBuild(builder)) return;
    wallDrawing = true;
    wallBuilder = builder;
    VehicleUnit& lorry = *builder->GetVehicle();
    const bool isStunned = lorry.vehicleControl->GetState() == VehicleMoveState::REPAIR;
    // A lorry in repair isn't told to stop, but its walls can be drawn all the same.
    if (!isStunned) lorry.Stop();
}

void TouchDrawingInput::DrawWallAt(Vec3 point) {
    const Vec3 cell = GridSnapHelper::SnapToGrid(point);
    // Has to come before FindHindrance, which reads the position of each wall in the lists.
    PurgeMissingWalls();
    if (!wallBuilder) return;
    const std::string refusal = FindHindrance(cell);
    if (refusal.empty()) {
        SpawnWallPreview(cell, true, true);
        return;
    }
    BattleScreen::Refuse(refusal, cell);
    // On a cell that is taken, the wall or ghost there already shows why.
    if (!HasWallAt(cell)) SpawnWallPreview(cell, true, false);
}

/// "", or why no wall can be drawn there.
std::string TouchDrawingInput::FindHindrance(Vec3 cell) const {
    if (HasWallAt(cell)) return L("Refused_Taken"_text);
    // Ghosts count like built walls: with a WallNumber of 5 and 3 built, a second ghost can still
    // be drawn, a third is refused.
    if (wallBuilder->mWallBuildedCount + wallGhosts.Count() >= wallBuilder->WallNumber)
        return L("Refused_NoWalls"_text);
    if (!NavMeshUtil::SnapToNavMesh(cell, {})) return L("Refused_Taken"_text);
    const Ref<Column> column = Column::Instance();
    const auto isLockedIn = [&](const Ref<VehicleUnit>& vehicle) { return LocksIn(*vehicle, cell); };
    if (column && std::ranges::any_of(column->GetPlayerVehicles(), isLockedIn))
        return L("Refused_LockedIn"_text);
    return "";
}

bool TouchDrawingInput::HasWallAt(Vec3 cell) const {
    return HasOneAt(builtWalls, cell) || HasOneAt(wallGhosts, cell);
}

/// With this wall it could go nowhere. A yard that is closed around it leaves it room to fight; a wall
/// elsewhere takes nothing from whoever stands in a corner.
bool TouchDrawingInput::LocksIn(const VehicleUnit& vehicle, Vec3 wall) const {
    constexpr std::size_t Room = 6;  // cells
    const Nav::Filter filter = vehicle.vehicleControl->GetNavFilter();
    // Spreads from the vehicle's own cell to free neighbours, as if the new wall stood. It stops
    // once more than six cells are reached, which is room enough. If it runs dry with six or
    // fewer, its own included, the vehicle is locked in, provided that the new wall was met on the
    // way.
    std::vector<Vec3> reached = {GridSnapHelper::SnapToGrid(vehicle.GetObject().GetPosition())};
    bool isInItsWay = false;
    // Goes by index because reached grows inside the loop, which would break iterators.
    for (std::size_t i = 0; i < reached.size() && reached.size() <= Room; ++i)
        for (const Vec3 way : {Vec3(0, 0, 1), Vec3(1, 0, 0), Vec3(0, 0, -1), Vec3(-1, 0, 0)}) {
            const Vec3 next = reached[i] + way * GridSnapHelper::GridSize;
            isInItsWay |= next == wall;
            if (next == wall || HasWallAt(next) || std::ranges::find(reached, next) != reached.end())
                continue;
            if (NavMeshUtil::SnapToNavMesh(next, filter)) reached.push_back(next);
        }
    return isInItsWay && reached.size() <= Room;
}

Ref<Object> TouchDrawingInput::SpawnWallPreview(Vec3 point, bool isGhost, bool isValid) {
    // This ghost isn't added to wallGhosts, so it neither takes up a cell nor counts against the
    // number of walls.
    if (!isValid) return ObjectPoolManager::SpawnTimed("Prefabs/WallTemp2"_template, point, {}, 1);
    const Ref<Object> wall = ObjectPoolManager::SpawnByPath(
        isGhost ? "Prefabs/WallTemp"_template : "Prefabs/Wall_Builder"_template, point);
    if (!wall) return nullptr;
    // A wall from the pool may come back with the scale it had before.
    wall->SetLocalScale(Vec3(1));
    (isGhost ? wallGhosts : builtWalls).Add(wall);
    return wall;
}

void TouchDrawingInput::ConfirmBuildWall() {
    DebugLog::Log("Confirm Build Wall");
    wallDrawing = false;
    PurgeMissingWalls();
    // The ghosts stay in wallGhosts after this, so their cells remain taken and a later cancel
    // still reaches them.
    if (CanBuild(wallBuilder)) wallBuilder->AddPendingWalls(wallGhosts);
}

void TouchDrawingInput::CancelBuildWall() {
    DebugLog::Log("Cancel Build Wall");
    wallDrawing = false;
    PurgeMissingWalls();
    // Builders forget the ghosts before these go back to the pool, or they would hold on to
    // objects that may be reused. All builders are asked, since the list can still hold ghosts
    // confirmed for an earlier one.
    for (const Ref<VehicleBuildWallController>& builder : Scenes::FindAll<VehicleBuildWallController>())
        builder->ForgetWalls(wallGhosts);
    for (const Ref<Object>& ghost : wallGhosts) ObjectPoolManager::Despawn(ghost);
    wallGhosts.Clear();
}

void TouchDrawingInput::RemoveWallPreview(const Ref<Object>& ghost) {
    // Only a ghost that is still listed is despawned, so a second call for it does nothing.
    if (wallGhosts.Remove(ghost)) ObjectPoolManager::Despawn(ghost);
}

void TouchDrawingInput::PurgeMissingWalls() {
    RemoveMissing(wallGhosts);
    RemoveMissing(builtWalls);
}

}  // namespace rovane
