/*
 * Small helpers for scenes, layers, ranges and navigation paths.
 */
#include "engine/helpers/SceneCommonUtils.h"

#include "core/Maths.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Scenes.h"

namespace rovane::CommonUtils {

std::string GetActiveSceneName() {
    return Scenes::GetActive();
}

bool LayerMaskContains(LayerMask mask, int layer) {
    // Only the low five bits of the layer count, so 33 tests bit 1.
    return mask.bits >> (layer & 31) & 1;
}

bool IsOutOfRange(const BoxCollider& box, Vec3 point, float range, Vec3& closest) {
    closest = box.GetBounds().ClosestPoint(point);
    // Replaces the height of the closest point by that of the box's centre.
    closest.y = box.GetCenter().y;
    return IsOutOfRange(point, closest, range);
}

bool CalculateNavPath(Nav::Path& path, Vec3 from, Vec3 to, int areaMask) {
    path = Nav::FindPath(from, to, {.areas = areaMask});
    return path.status != Nav::Path::None;
}

float NavPathLength(const Nav::Path& path) {
    // -1 means no path; a single corner gives 0.
    if (path.status == Nav::Path::None || path.corners.IsEmpty()) return -1;
    float length = 0;
    for (int i = 1; i < path.corners.Count(); ++i) length += Distance(path.corners[i - 1], path.corners[i]);
    return length;
}

}  // namespace rovane::CommonUtils
