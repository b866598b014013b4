/*
 * Answers whether a vehicle could stand at a place, against scenery and against other vehicles.
 * Scenery is asked of the physics engine with a box the size of the body. Other vehicles are
 * compared by their target slots, so what counts is where they will park and not where they are
 * now. FindOthers and GetGround serve the checks on vehicles, and most of the code relies on the
 * body's box collider.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "battle/control/NavMeshUtil.h"
#include "battle/control/UnitRegister.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"

// Whether a vehicle has room where it would stand. ColumnPlaces.cpp chooses the place by it.
namespace rovane {

// Lists the living vehicles that have both a control and a box, so callers may use either without
// asking. Without a register the list is empty.
PooledList<Ref<VehicleUnit>> VehicleControl::FindOthers() const {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    PooledList<Ref<VehicleUnit>> others(units ? units->GetVehicles().Count() : 0);
    if (!units) return others;
    for (const Ref<VehicleUnit>& other : units->GetVehicles())
        if (other && other != vehicle && other->IsAlive() && other->vehicleControl && other->GetBoxCollider())
            others.Add(other);
    return others;
}

bool VehicleControl::HasRoomAt(Vec3 place, Vec3 facing) const {
    // A vehicle that is invisible or has no box takes up no room.
    if (!vehicle->GetBoxCollider() || vehicle->IsInvisible) return true;
    if (StandsInScenery(place, facing)) return false;
    const Rect ground = GetGround({.Position = GridSnapHelper::ToCell(place), .Direction = facing});
    return std::ranges::none_of(FindOthers(), [&](const Ref<VehicleUnit>& other) {
        const VehicleControl& control = *other->vehicleControl;
        return control.GetGround(control.targetSlot).Overlaps(ground);
    });
}

static LayerMask GetScenery() {
    // Built on the first call and then kept, as the layers do not change.
    static const LayerMask scenery = LayerMask::Of({"Default", "ObstacleGunFire", "Wall", "Tru", "Target"});
    return scenery;
}

bool VehicleControl::StandsInScenery(Vec3 place, Vec3 facing) const {
    const Ref<BoxCollider> box = vehicle->GetBoxCollider();
    if (!box || vehicle->IsInvisible) return false;
    constexpr float Foot = 0.3f;    // it stands on what is lower
    constexpr float Graze = 0.15f;  // that deep nobody sees it
    // For a box 2 wide, 2.3 high and 5 long this checks 1.7 by 2 by 4.7, from 0.3 above the ground
    // up to the roof at 2.3.
    const Vec3 half = (box->GetSize() - Vec3(2 * Graze, Foot, 2 * Graze)) * 0.5f;
    const Vec3 middle = place + facing * box->GetCenter().z + Vec3(0, Foot + half.y, 0);
    std::array<Ref<Collider>, 16> found;
    const int count = Physics::OverlapBox(middle, half, Facing(facing), GetScenery(), found);
    // Only the first count entries were filled in; triggers are no bodies to bump into.
    return std::any_of(found.begin(), found.begin() + count,
                       [](const Ref<Collider>& collider) { return !collider->isTrigger; });
}

// One free way out of four is enough. Other vehicles are not asked about.
bool VehicleControl::FitsCell(Vec3 cell) const {
    constexpr Vec3 Ways[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};
    return std::ranges::any_of(Ways, [&](Vec3 way) { return !StandsInScenery(cell, way); });
}

bool VehicleControl::IsBehindScenery(Vec3 place, Vec3 wanted) const {
    // A wanted point off the mesh is never called hidden, whatever stands between.
    if (!NavMeshUtil::SnapToNavMesh(wanted, GetNavFilter())) return false;
    const Vec3 knee(0, 0.5f, 0);
    std::array<Hit, 16> hits;
    const int count =
        Physics::RaycastAll(wanted + knee, place - wanted, Distance(wanted, place), GetScenery(), hits);
    return std::any_of(hits.begin(), hits.begin() + count,
                       [](const Hit& hit) { return !hit.collider->isTrigger; });
}

// Needs a box collider: HasRoomAt checks its own, and FindOthers leaves out vehicles without one.
// The direction should lie along x or z. A box 2 wide and 5 long with its centre at z -1, facing
// (1, 0, 0) on a cell at (10, 0, 10), has its middle at x 9 and covers x 6.5 to 11.5 and z 9 to
// 11.
Rect VehicleControl::GetGround(const FormationSlot& slot) const {
    const Ref<BoxCollider> box = vehicle->GetBoxCollider();
    const Vec3 ahead = slot.Direction, size = box->GetSize();
    const Vec3 middle = GridSnapHelper::CellToWorld(slot.Position) + ahead * box->GetCenter().z;
    const float width = std::abs(ahead.x) * size.z + std::abs(ahead.z) * size.x;
    const float depth = std::abs(ahead.z) * size.z + std::abs(ahead.x) * size.x;
    return {middle.x - width / 2, middle.z - depth / 2, width, depth};
}

bool VehicleControl::IsCellOccupied(Vec3 point) const {
    return OverlapsOtherVehicle({.VehicleKey = targetSlot.VehicleKey,
                                 .Position = GridSnapHelper::ToCell(point),
                                 .Direction = {0, 1, 0}});
}

bool VehicleControl::IsCellCrowded(Vec3 point) const {
    const Ref<BoxCollider> own = vehicle ? vehicle->GetBoxCollider() : nullptr;
    if (!own) return false;
    const Vec3 cell = GridSnapHelper::SnapToGrid(point);
    for (const Ref<VehicleUnit>& other : FindOthers()) {
        const Ref<BoxCollider> box = other->GetBoxCollider();
        const FormationSlot& slot = other->vehicleControl->targetSlot;
        const Vec3 way = cell - GridSnapHelper::CellToWorld(slot.Position);
        // Splits the way to the cell into a part along the other vehicle and a part across it.
        const float ahead = Dot(way, slot.Direction), aside = Length(way - slot.Direction * ahead);
        // Only cells in line with the other vehicle matter here; its own cell and those beside it
        // are passed over.
        if (aside > 1 || std::abs(ahead) < 1) continue;
        // The box may sit off its cell, so the two ends reach differently. With its centre at -1
        // and both bodies 5 long, the limit is 4 in front and 6 behind: a cell 5 ahead is free,
        // one 5 behind is crowded.
        const float middle = ahead > 0 ? box->GetCenter().z : -box->GetCenter().z;
        if (std::abs(ahead) < middle + (box->GetSize().z + own->GetSize().z) / 2) return true;
    }
    return false;
}

bool VehicleControl::OverlapsOtherVehicle(const FormationSlot& slot) const {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (!units || !vehicle) return false;
    for (const Ref<VehicleUnit>& other : units->GetVehicles()) {
        // Leaves itself out by ID, or its own target slot would always be in the way.
        if (!other || !other->IsAlive() || other->ID == vehicle->ID || !other->vehicleControl) continue;
        if (other->vehicleControl->targetSlot.Overlaps(slot)) return true;
    }
    return false;
}

}  // namespace rovane
