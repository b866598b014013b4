#pragma once

#include "core/Vec.h"

/// The grid on the ground on which vehicles park and walls stand. A cell is counted in whole x and z; its y
/// stays a height in metres.
namespace rovane::GridSnapHelper {

constexpr float GridSize = 3;

Vec3 ToCell(Vec3 point);  // halves go up: -1.5 lies in cell -1
Vec3 CellToWorld(Vec3 cell);
Vec3 SnapToGrid(Vec3 point);  // the middle of its cell
/// The nearest of the four ways along the grid, as long as it reaches that way. Ties go to z.
Vec3 DominantAxis(Vec3 direction);
/// The same on level ground and of length 1, also from something that stands on a slope.
Vec3 GetFacing(Vec3 direction);

}  // namespace rovane::GridSnapHelper
