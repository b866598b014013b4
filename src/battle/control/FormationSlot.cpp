/*
 * Reduces a slot to a flat rectangle in cells and compares two such rectangles to tell whether
 * vehicles collide.
 */
#include "battle/control/FormationSlot.h"

#include <glm/common.hpp>

#include "battle/touch/GridSnapHelper.h"
#include "core/Numbers.h"

namespace rovane {

Rect FormationSlot::GetFootprint() const {
    constexpr float Margin = 0.4f;  // less than half a cell: neighbours do not touch
    // With a reach of two cells, a front at z 5 looking along +z has its tail at z 3, and the
    // footprint runs from 2.6 to 5.4.
    const Vec3 tail = Position - Direction * float(RoundHalfEven(Spacing / GridSnapHelper::GridSize));
    const Vec3 low = glm::min(Position, tail) - Margin, high = glm::max(Position, tail) + Margin;
    return {low.x, low.z, high.x - low.x, high.z - low.z};
}

bool FormationSlot::Overlaps(const FormationSlot& other) const {
    return GetFootprint().Overlaps(other.GetFootprint());
}

}  // namespace rovane
