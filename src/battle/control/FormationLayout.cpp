/*
 * Holds a column's places as grid cells seen from a centre cell and a facing, so the whole column
 * is moved or turned by changing those two alone. `FromVehicles` collects the places in world
 * terms, `FindFrame` turns them into the column's frame, and `GetWorldSlot` leads back. When
 * places do not fit, `FormationSearch` supplies a move for each slot, and `CopyFrom` takes over
 * the result with a new centre and facing. Callers must keep track of which frame a slot is in,
 * since both kinds have the same type.
 */
#include "battle/control/FormationLayout.h"

#include <algorithm>
#include <cmath>

#include "battle/control/FormationSearch.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"

namespace rovane {

namespace {

constexpr Vec3 Forward{0, 0, 1};

// Exact for ways along the grid, so that cells stay whole numbers however often a column turns.
Vec3 Turn(Vec3 v, Vec3 direction) {
    // Forward ends up along `direction`: with direction (1, 0, 0), the cell (0, 0, 1) becomes (1,
    // 0, 0), and (1, 0, 0) becomes (0, 0, -1).
    return {v.x * direction.z + v.z * direction.x, v.y, v.z * direction.z - v.x * direction.x};
}
// Undoes `Turn` for a direction of length 1: with direction (1, 0, 0), the cell (1, 0, 0) becomes
// (0, 0, 1) again.
Vec3 TurnBack(Vec3 v, Vec3 direction) {
    return {v.x * direction.z - v.z * direction.x, v.y, v.x * direction.x + v.z * direction.z};
}

/// Two vehicles nose to nose look nowhere together: then the column looks forward.
Vec3 GetColumnFacing(Vec3 facingSum) {
    const Vec3 facing = GridSnapHelper::GetFacing(facingSum);
    return facing == Vec3(0) ? Forward : facing;
}

}  // namespace

Pooled<FormationLayout> FormationLayout::FromVehicles(const List<Ref<VehicleUnit>>& vehicles) {
    Pooled<FormationLayout> layout = Pooled<FormationLayout>::Get();
    Vec3 facingSum(0);
    for (const Ref<VehicleUnit>& vehicle : vehicles) {
        const VehicleControl& control = *vehicle->vehicleControl;
        const Object& object = vehicle->GetObject();
        // A vehicle under way counts where it is going, not where it is now. If target and facing
        // are both zero, there is no order to go by, and its present position is taken.
        const bool isOnItsWay =
            control.GetState() != VehicleMoveState::STOP &&
            (control.GetTargetPosition() != Vec3(0) || control.GetFacingDirection() != Vec3(0));
        const Vec3 point = isOnItsWay ? control.GetTargetPosition() : object.GetPosition();
        const Vec3 facing = isOnItsWay ? control.GetFacingDirection() : object.GetForward();
        // Position, direction and offset are still in world terms here; `FindFrame` below relies
        // on that.
        layout->Layout.Add({.VehicleKey = vehicle->ID,
                            .Position = GridSnapHelper::ToCell(point),
                            .Direction = GridSnapHelper::GetFacing(facing),
                            .Offset = point,
                            .Spacing = control.GetMoveDistance(),
                            .AgentTypeId = control.GetNavFilter().agentType});
        facingSum += facing;
    }
    layout->FindFrame(facingSum);
    return layout;
}

/// Seen from the world so far, with their own points as `Offset`, the slots are seen from the column now.
void FormationLayout::FindFrame(Vec3 facingSum) {
    Vec3 middle(0);
    // Divided inside the loop, so an empty layout never divides by zero and gets the origin as its
    // middle.
    for (const FormationSlot& slot : Layout) middle += slot.Offset / float(Layout.Count());
    Center = GridSnapHelper::ToCell(middle);
    Direction = GetColumnFacing(facingSum);
    // What rounding to a cell took from the true middle, kept in the column's frame so that it
    // turns along. `GetAnchorWorld` adds it again.
    Pivot = TurnBack(middle - CellToWorld(Center), Direction);
    for (FormationSlot& slot : Layout) {
        slot.Position = TurnBack(slot.Position - Center, Direction);
        slot.Direction = TurnBack(slot.Direction, Direction);
        // Offsets are measured from the exact middle, while positions count from the centre cell.
        slot.Offset = TurnBack(slot.Offset - middle, Direction);
    }
}

Pooled<FormationLayout> FormationLayout::Clone() const {
    return CloneAt(Center, Direction);
}

// The slots are copied unchanged: as they are relative, the new centre and direction alone put the
// column elsewhere.
Pooled<FormationLayout> FormationLayout::CloneAt(Vec3 centerCell, Vec3 direction) const {
    Pooled<FormationLayout> clone = Pooled<FormationLayout>::Get();
    clone->Center = centerCell;
    clone->Direction = direction;
    clone->Pivot = Pivot;
    clone->Layout.AddAll(Layout);
    return clone;
}

// The turned pivot is taken off first, so that the anchor, and not the centre cell, comes to lie
// at the point, as near as whole cells allow.
Pooled<FormationLayout> FormationLayout::PlacedAt(Vec3 anchorPoint, Vec3 direction) const {
    return CloneAt(GridSnapHelper::ToCell(anchorPoint - Turn(Pivot, direction)), direction);
}

// Only the slots are cleared. Centre, direction and pivot keep their old values, so whoever takes
// a layout from the pool has to set them.
void FormationLayout::OnReturnToPool() {
    Layout.Clear();
}

// Position and direction come back in world cells, but `Offset` stays in the column's frame.
FormationSlot FormationLayout::GetWorldSlot(const FormationSlot& slot) const {
    FormationSlot placed = slot;
    placed.Position = Turn(slot.Position, Direction) + Center;
    placed.Direction = Turn(slot.Direction, Direction);
    return placed;
}

Vec3 FormationLayout::GetAnchorWorld() const {
    return CellToWorld(Center) + Turn(Pivot, Direction);
}

// Chooses centre and facing anew from the slots as they lie now, without moving any of them in the
// world. The offsets are replaced by the cells' own points, so earlier exact positions are lost.
void FormationLayout::Rebase() {
    if (Layout.IsEmpty()) return;
    Vec3 facingSum(0);
    for (FormationSlot& slot : Layout) {
        slot = GetWorldSlot(slot);
        slot.Offset = CellToWorld(slot.Position);
        facingSum += slot.Direction;
    }
    FindFrame(facingSum);
}

void FormationLayout::ResetSlotDirections() {
    for (FormationSlot& slot : Layout) slot.Direction = Forward;
}

void FormationLayout::ArrangeInRow(Vec3 centerCell, Vec3 direction) {
    Center = centerCell;
    Direction = direction;
    ResetSlotDirections();
    // The first three side by side, each further one at the next free end: -1, 0, 1, -2, 2 ...
    for (int i = 0; i < Layout.Count(); ++i)
        Layout[i].Position = {float(i < 3 ? i - 1 : (i % 2 ? -1 : 1) * ((i + 1) / 2)), 0, 0};
}

// A slot without spacing needs mesh only near its point. A longer one needs a straight way from
// there to its rear: facing (0, 0, 1) with a spacing of 4, that ends 4 behind the point along z.
bool FormationLayout::SlotFitsNavMesh(const FormationSlot& slot) const {
    const FormationSlot placed = GetWorldSlot(slot);
    const Vec3 point = CellToWorld(placed.Position);
    const Nav::Filter filter{.agentType = slot.AgentTypeId};
    if (slot.Spacing <= 0) return NavMeshUtil::SnapToNavMesh(point, filter).has_value();
    return NavMeshUtil::HasStraightPath(point, point - placed.Direction * slot.Spacing, filter);
}

bool FormationLayout::AllSlotsFitNavMesh() const {
    return std::all_of(Layout.begin(), Layout.end(),
                       [this](const FormationSlot& slot) { return SlotFitsNavMesh(slot); });
}

// Each pair is compared once, in the column's frame, which all slots share. An empty layout gives
// false.
bool FormationLayout::HasNoOverlap() const {
    for (int i = 0; i < Layout.Count(); ++i)
        for (int j = i + 1; j < Layout.Count(); ++j)
            if (Layout[i].Overlaps(Layout[j])) return false;
    return !Layout.IsEmpty();
}

// Keeps the layout as it is if all slots fit already, or if no variant is found.
void FormationLayout::SnapToNavMesh() {
    if (!AllSlotsFitNavMesh()) TakeFittedVariant();
}

// Directions are reset before the search and stay so even when it finds nothing and this returns
// false.
bool FormationLayout::ResolveOverlaps() {
    ResetSlotDirections();
    return TakeFittedVariant();
}

bool FormationLayout::TakeFittedVariant() {
    const Pooled<FormationLayout> variant = FindFittedVariant(2);
    if (!variant) return false;
    CopyFrom(*variant);
    return true;
}

Pooled<FormationLayout> FormationLayout::FindFittedVariant(int maxRadius) const {
    const std::vector<Vec3> moves = FormationSearch(*this, maxRadius).FindFirst();
    // No moves at all means that nothing was found. Otherwise there is one for each slot, in the
    // order of `Layout`.
    if (moves.empty()) return nullptr;
    Pooled<FormationLayout> variant = Clone();
    for (int i = 0; i < Layout.Count(); ++i) variant->Layout[i].Position += moves[std::size_t(i)];
    return variant;
}

// Slots are matched by index, so both layouts need the same vehicles in the same order, and at
// least one. Only places and directions are taken over; keys, spacing and offsets stay.
void FormationLayout::CopyFrom(const FormationLayout& other) {
    Vec3 positionSum(0), facingSum(0);
    for (const FormationSlot& slot : other.Layout) {
        const FormationSlot placed = other.GetWorldSlot(slot);
        positionSum += placed.Position;
        facingSum += placed.Direction;
    }
    const Vec3 middle = positionSum / float(other.Layout.Count());
    // Rounded down to keep the centre a whole cell, below zero too: -0.5 becomes -1.
    Center = {std::floor(middle.x), middle.y, std::floor(middle.z)};
    Direction = GetColumnFacing(facingSum);
    for (int i = 0; i < Layout.Count(); ++i) {
        const FormationSlot placed = other.GetWorldSlot(i);
        Layout[i].Position = TurnBack(placed.Position - Center, Direction);
        Layout[i].Direction = TurnBack(placed.Direction, Direction);
    }
}

FormationLayout::Facing FormationLayout::GetCommonFacing() const {
    constexpr Vec2 Axes[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    // The long vehicles decide first; all slots are counted only if no long one looks along an
    // axis.
    for (const bool onlyLong : {true, false}) {
        int counts[4]{};
        for (const FormationSlot& slot : Layout)
            for (int axis = 0; axis < 4; ++axis)
                if ((slot.Spacing > 0 || !onlyLong) && Vec2(slot.Direction.x, slot.Direction.z) == Axes[axis])
                    ++counts[axis];
        const int* const most = std::max_element(counts, counts + 4);
        // The flag says that all counted slots agree, as three axes have none. Counts of 2, 0, 1,
        // 0 give (0, 1) and false; 0, 3, 0, 0 give (1, 0) and true. In a tie the earlier axis
        // wins.
        if (*most > 0) return {Axes[most - counts], std::count(counts, counts + 4, 0) == 3};
    }
    return {Axes[0], false};
}

// Gives nothing for an empty layout or when no tree can be built, and empty lines for a single
// slot. With more slots it also resets their directions in this layout.
std::optional<FormationLayout::Lines> FormationLayout::BuildLinePoints() {
    if (Layout.IsEmpty()) return std::nullopt;
    Lines lines;
    if (Layout.Count() == 1) return lines;
    ResetSlotDirections();
    for (const FormationSlot& slot : Layout) {
        lines.points.Add(slot.Position);
        // A long vehicle gets a second point one cell behind its first, so lines can also join at
        // its rear.
        if (slot.Spacing > 0) lines.points.Add(slot.Position - Forward);
    }
    // Points one cell apart both ways have 1 + 1 = 2 and are near enough; two and one apart make
    // 5, which is too far.
    constexpr int MaxDistanceSquared = 4;  // in cells
    if (!MinSpanningTree::Build(lines.points, MaxDistanceSquared, lines.edges)) return std::nullopt;
    // Only now do the points become world points, as the distance limit above is in cells.
    for (Vec3& point : lines.points) point = CellToWorld(Turn(point, Direction) + Center);
    return lines;
}

}  // namespace rovane
