/*
 * Rounds ground points to cells of the parking grid and turns directions into its four ways.
 */
#include "battle/touch/GridSnapHelper.h"

#include <cmath>

#include "core/Maths.h"
#include "core/geometry/MathUtils.h"

namespace rovane::GridSnapHelper {

Vec3 ToCell(Vec3 point) {
    return {float(MathUtils::RoundToInt(point.x / GridSize)), point.y,
            float(MathUtils::RoundToInt(point.z / GridSize))};
}

Vec3 CellToWorld(Vec3 cell) {
    return {cell.x * GridSize, cell.y, cell.z * GridSize};
}

// (7.4, 2, -4.6) lies in cell (2, 2, -2) and gives (6, 2, -6).
Vec3 SnapToGrid(Vec3 point) {
    return CellToWorld(ToCell(point));
}

Vec3 DominantAxis(Vec3 direction) {
    if (std::abs(direction.x) > std::abs(direction.z)) return {direction.x, direction.y, 0};
    return {0, direction.y, direction.z};
}

Vec3 GetFacing(Vec3 direction) {
    // Height goes first, or a slope would shorten the level part: (3, 5, -4) gives (0, 0, -1).
    return Normalized(DominantAxis({direction.x, 0, direction.z}));
}

}  // namespace rovane::GridSnapHelper
