#pragma once

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/physics/Solid.h"

namespace rovane {

/// What bars the way on the flat ground: a turned rectangle with rounded corners. A disc has no size.
/// Points of the ground are (x, z).
struct NavShape {
    Vec2 centre{0}, halfSize{0};
    Vec2 axis{1, 0};  // where its own x points, of length 1
    float rounding = 0;

    /// Where a solid stands on the ground. One that leans takes all that lies below it.
    static NavShape Of(const Solid& solid);
    /// Half the size of the upright rectangle around it.
    Vec2 GetExtent() const;
    float GetDistance(Vec2 point) const;  // 0 inside
};

}  // namespace rovane
