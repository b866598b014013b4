#pragma once

#include <string_view>

#include "core/Enum.h"
#include "core/Maths.h"

namespace rovane {

/// Flags for positive axes; the numbers of the negative ones are those of stored data.
ENUM(Axis, None = 0, X = 1, Y = 2, Z = 4, NegX = 8, NegY = 22, NegZ = 50)
ENUM(LengthUnit, Meter, Centimeter, Millimeter, Inch, Foot, Yard, Parsec)

namespace AxisTools {
Vec3 FlattenAlongAxis(Vec3 v, Axis axis);
float UnitScale(LengthUnit unit);  // 1 for an unknown unit
}  // namespace AxisTools

/// Positions on steps, and the axes of a drag.
namespace SnapUtils {

/// "RGBA(1.0, 0.5, 0, 1)" with any words around; magenta when it has fewer than four numbers. Throws
/// std::invalid_argument for a part that is none.
Color ParseColor(std::string_view text);

Vec3 AxisMask(Vec3 v);  // 1 for each component that is not zero
Axis AxisOf(Vec3 v);    // the flags of these components
/// The normal of the plane in which a camera sees a drag along these axes best.
Axis DragPlaneNormal(Vec3 v, Vec3 cameraForward);
float ComponentOnAxis(Vec3 v, Vec3 axis);

float RoundToStep(float x, float step);  // halves to the even neighbour
float CeilToStep(float x, float step);
float FloorToStep(float x, float step);
Vec3 SnapVector(Vec3 v, float step);
Vec3 SnapVector(Vec3 v, Vec3 axes, float step);  // only along these axes

}  // namespace SnapUtils

}  // namespace rovane
