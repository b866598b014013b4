#pragma once

#include <optional>

#include "battle/control/FormationSlot.h"
#include "battle/touch/GridSnapHelper.h"
#include "core/Pools.h"
#include "core/Ref.h"
#include "core/geometry/MinSpanningTree.h"

namespace rovane {

class VehicleUnit;

/// How the vehicles of a column stand to each other: a pattern of cells that moves and turns as a whole:
///
///     const Pooled<FormationLayout> placed = layout->PlacedAt(point, direction);
///     placed->SnapToNavMesh();
///     const FormationSlot slot = placed->GetWorldSlot(0);
///     vehicle->TryMoveToFacing(FormationLayout::CellToWorld(slot.Position), slot.Direction, true);
class FormationLayout final : public IPoolable {
public:
    Vec3 Center{0};           // the anchor's cell; y in metres
    Vec3 Direction{0, 0, 1};  // along x or z
    Vec3 Pivot{0};            // from the anchor to the middle of all vehicles, in metres, unturned
    List<FormationSlot> Layout = List<FormationSlot>::Empty();  // in the order of the vehicles

    /// As they stand, or will stand once they have arrived. At least one.
    static Pooled<FormationLayout> FromVehicles(const List<Ref<VehicleUnit>>& vehicles);
    Pooled<FormationLayout> Clone() const;
    Pooled<FormationLayout> CloneAt(Vec3 centerCell, Vec3 direction) const;
    /// Turned, with the middle of its vehicles on this point of the world, up to the grid.
    Pooled<FormationLayout> PlacedAt(Vec3 anchorPoint, Vec3 direction) const;

    static Vec3 CellToWorld(Vec3 cell) { return GridSnapHelper::CellToWorld(cell); }
    /// Position in cells of the world, direction in the world.
    FormationSlot GetWorldSlot(const FormationSlot& slot) const;
    FormationSlot GetWorldSlot(int index) const { return GetWorldSlot(Layout[index]); }
    Vec3 GetAnchorWorld() const;  // the middle of all vehicles

    /// Finds centre and direction anew after slots have come or gone. No vehicle's target moves.
    void Rebase();
    void ResetSlotDirections();  // all look where the column looks
    void ArrangeInRow(Vec3 centerCell, Vec3 direction);
    /// Moves slots by at most two cells until all stand free. Without such a place all stay.
    void SnapToNavMesh();
    /// The same for slots that share a cell, all looking forward; false when it fails.
    bool ResolveOverlaps();
    /// Takes over where the other's slots are; the vehicles stay its own.
    void CopyFrom(const FormationLayout& other);

    bool SlotFitsNavMesh(const FormationSlot& slot) const;
    bool AllSlotsFitNavMesh() const;
    bool HasNoOverlap() const;  // false without slots

    struct Facing {
        Vec2 direction;  // on the ground, seen from the column
        bool isCommon;   // nobody looks elsewhere
    };
    /// Where most look. Only the long vehicles count if there are any.
    Facing GetCommonFacing() const;

    /// The first free arrangement that moves slots by up to so many cells; none if there is none.
    Pooled<FormationLayout> FindFittedVariant(int maxRadius) const;

    struct Lines {
        List<Vec3> points = List<Vec3>::Empty();  // in the world
        List<WeightedEdge> edges = List<WeightedEdge>::Empty();
    };
    /// The column's shape for `FormationRenderer`; without lines for a single vehicle, none when the vehicles
    /// do not hang together. All slots look forward afterwards.
    std::optional<Lines> BuildLinePoints();

    void OnReturnToPool() override;

private:
    void FindFrame(Vec3 facingSum);
    bool TakeFittedVariant();
};

}  // namespace rovane
