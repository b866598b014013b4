#include <algorithm>
#include <array>

#include "battle/control/Column.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/physics/Physics.h"

// Where somebody parks who is sent somewhere, alone or with the column: as near as there is room.
namespace rovane {

namespace {

/// Where a vehicle goes that is sent to a cell: there, or else in this order. The last four are for whoever
/// is sent into the middle of a wreck.
constexpr Vec3 NearestCells[] = {{0, 0, 0},  {0, 0, 1},  {1, 0, 0},   {0, 0, -1}, {-1, 0, 0},
                                 {1, 0, -1}, {1, 0, 1},  {-1, 0, -1}, {-1, 0, 1}, {0, 0, 2},
                                 {2, 0, 0},  {0, 0, -2}, {-2, 0, 0}};

/// All moves by up to so many cells each way, short ones first.
std::vector<Vec3> GetMoves(int farthest) {
    std::vector<Vec3> moves;
    for (int x = -farthest; x <= farthest; ++x)
        for (int z = -farthest; z <= farthest; ++z) moves.emplace_back(x, 0, z);
    std::ranges::stable_sort(moves, {}, [](Vec3 move) { return Dot(move, move); });
    return moves;
}

/// The areas around a point in which the scene awaits somebody: it holds who parks there, or counts him.
std::vector<Ref<Collider>> FindAreas(Vec3 point) {
    constexpr float Least = 5;  // what is narrower is a line that vehicles cross, and no place to park
    static const LayerMask mask = LayerMask::Of({"Default"});
    std::array<Ref<Collider>, 16> found;
    const int count = Physics::OverlapSphere(point + Vec3(0, 0.5f, 0), 0, mask, found);
    std::vector<Ref<Collider>> areas(found.begin(), found.begin() + count);
    std::erase_if(areas, [](const Ref<Collider>& area) {
        const Object& object = area->GetObject();
        const Solid solid = area->GetSolid();  // its bounds are wide round a line that lies askew
        const Vec3 size = 2.0f * (solid.halfSize + solid.radius);
        const bool awaitsSomebody = object.Hears(Hook::TriggerEnter) || object.Hears(Hook::TriggerStay);
        return !area->isTrigger || !awaitsSomebody || std::min(size.x, size.z) < Least;
    });
    return areas;
}

/// What speaks against a cell, the worst first: a vehicle rather stands in scenery than outside of the area
/// that it was sent into.
struct Faults {
    bool isCrowded = false, isElsewhere = false, isInScenery = false;
    auto operator<=>(const Faults&) const = default;
};

}  // namespace

/// The middle of the point's cell, or of one around it: the first with the least against it.
std::optional<Vec3> Column::FindCell(Vec3 point, const VehicleControl& control, bool isFrame) {
    const Vec3 middle = GridSnapHelper::SnapToGrid(point);
    std::vector<Ref<Collider>> areas = FindAreas(point);
    if (areas.empty()) areas = FindAreas(middle);  // the finger was beside it
    std::optional<Vec3> best;
    Faults least;
    for (const Vec3 direction : NearestCells) {
        if (Length(direction) > 1.5f && !best) break;  // nothing is open near there: he is told so
        const Vec3 cell = middle + direction * GridSnapHelper::GridSize;
        // Its own obstacle takes the ground below it from the mesh.
        if (!control.StandsOn(cell) && !NavMeshUtil::SnapToNavMesh(cell, control.GetNavFilter())) continue;
        // Who taps on a taken cell is told so.
        const bool isTaken = (cell != middle || isFrame) && control.IsCellOccupied(cell);
        const Faults faults{isTaken || control.IsCellCrowded(cell), FindAreas(cell) != areas,
                            !control.FitsCell(cell) || control.IsBehindScenery(cell, middle)};
        if (faults == Faults()) return cell;
        if (best && faults >= least) continue;
        best = cell;
        least = faults;
    }
    return best;
}

/// In the world: at the column's target, or of its own where it does not come along.
FormationSlot Column::GetComingSlot(const VehicleUnit& vehicle) const {
    for (const FormationSlot& slot : placedLayout->Layout)
        if (slot.VehicleKey == vehicle.ID && TakesOrders(vehicle)) return placedLayout->GetWorldSlot(slot);
    return vehicle.vehicleControl->GetTargetSlot();
}

/// The vehicle's place at the column's target, or one around it that it can get to: the nearest with the
/// least against it.
FormationSlot Column::FindRoom(const FormationSlot& slot, const VehicleControl& control) const {
    static const std::vector<Vec3> moves = GetMoves(5);
    const Vec3 wanted = FormationLayout::CellToWorld(placedLayout->GetWorldSlot(slot).Position);
    const std::vector<Ref<Collider>> areas = FindAreas(wanted);
    std::vector<Rect> grounds;  // that others will cover
    for (const Ref<VehicleUnit>& other : control.FindOthers())
        grounds.push_back(other->vehicleControl->GetGround(GetComingSlot(*other)));
    std::optional<FormationSlot> best;
    Faults least;
    for (const Vec3 move : moves) {
        FormationSlot moved = slot;
        moved.Position += move;
        const bool isTaken = std::ranges::any_of(placedLayout->Layout, [&](const FormationSlot& other) {
            return !(other == moved) && other.Overlaps(moved);
        });
        if (isTaken || !placedLayout->SlotFitsNavMesh(moved)) continue;
        const FormationSlot placed = placedLayout->GetWorldSlot(moved);
        const Vec3 place = FormationLayout::CellToWorld(placed.Position);
        const Rect own = control.GetGround(placed);
        const bool isCrowded = std::ranges::any_of(grounds, [&](Rect other) { return other.Overlaps(own); });
        const Faults faults{
            isCrowded, FindAreas(place) != areas,
            control.StandsInScenery(place, placed.Direction) || control.IsBehindScenery(place, wanted)};
        if ((best && faults >= least) || Nav::GetReach(control.GetObject().GetPosition(), place,
                                                       control.GetNavFilter()) != Nav::Path::Complete)
            continue;
        if (faults == Faults()) return moved;
        best = moved;
        least = faults;
    }
    return best.value_or(slot);
}

}  // namespace rovane
