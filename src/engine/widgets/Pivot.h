#pragma once

#include "core/Enum.h"
#include "core/Vec.h"

namespace rovane {

/// The point of a widget, a text or a block of cells that lies on its object's place.
ENUM(Pivot, Center, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight)

/// 0 to 1 from the left and from the bottom.
Vec2 ShareOf(Pivot pivot);

}  // namespace rovane
