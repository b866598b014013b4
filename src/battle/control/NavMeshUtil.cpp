#include "battle/control/NavMeshUtil.h"

#include "core/Maths.h"

namespace rovane::NavMeshUtil {

std::optional<Vec3> SnapToNavMesh(Vec3 point, Nav::Filter filter) {
    // The mesh keeps within half a metre of what is really free: farther off, the place is taken.
    constexpr float SearchRadius = 2, Tolerance = 0.5f;
    const std::optional<Vec3> nearest = Nav::FindNearest(point, SearchRadius, filter);
    if (!nearest || Distance(*nearest, point) > Tolerance) return std::nullopt;
    return nearest;
}

bool HasStraightPath(Vec3 from, Vec3 to, Nav::Filter filter) {
    constexpr float Tolerance = 0.1f;  // a ray may end at the very edge that its end was snapped to
    const std::optional<Vec3> start = SnapToNavMesh(from, filter), end = SnapToNavMesh(to, filter);
    if (!start || !end) return false;
    const Nav::Ray ray = Nav::Raycast(*start, *end, filter);
    return !ray.isBlocked || Distance(ray.point, *end) < Tolerance || Distance(ray.point, *start) < Tolerance;
}

}  // namespace rovane::NavMeshUtil
