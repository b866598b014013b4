/*
 * Flattens solids onto the ground and measures the rounded rectangles that result.
 */
#include "engine/navigation/NavShape.h"

#include <algorithm>
#include <cmath>

namespace rovane {

NavShape NavShape::Of(const Solid& solid) {
    NavShape shape;
    shape.centre = {solid.centre.x, solid.centre.z};
    // Within about 2.6 degrees of upright, or of upside down, it keeps its own turn and rounding;
    // otherwise its world box stands in.
    if (std::abs(solid.axes[1].y) > 0.999f) {
        shape.axis = glm::normalize(Vec2(solid.axes[0].x, solid.axes[0].z));
        shape.halfSize = {solid.halfSize.x, solid.halfSize.z};
        shape.rounding = solid.radius;
    } else {
        const Vec3 size = solid.GetBounds().size;
        shape.halfSize = Vec2(size.x, size.z) * 0.5f;
    }
    return shape;
}

Vec2 NavShape::GetExtent() const {
    const float x = std::abs(axis.x), y = std::abs(axis.y);
    return Vec2(x * halfSize.x + y * halfSize.y, y * halfSize.x + x * halfSize.y) + rounding;
}

float NavShape::GetDistance(Vec2 point) const {
    const Vec2 to = point - centre;
    const float x = std::max(std::abs(to.x * axis.x + to.y * axis.y) - halfSize.x, 0.0f);
    // With half sizes 2 and 1 and rounding 0.5, a point (5, 5) from the centre gives 3 and 4, so 5
    // - 0.5 = 4.5.
    const float y = std::max(std::abs(to.y * axis.x - to.x * axis.y) - halfSize.y, 0.0f);
    return std::max(std::sqrt(x * x + y * y) - rounding, 0.0f);
}

}  // namespace rovane
