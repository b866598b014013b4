#pragma once

#include "core/CommonUtils.h"
#include "engine/navigation/Nav.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

class BoxCollider;

/// Layers, reach and ways in the scene.
namespace CommonUtils {

std::string GetActiveSceneName();
bool LayerMaskContains(LayerMask mask, int layer);

/// On the ground, to the nearest point of the box, which is handed out.
bool IsOutOfRange(const BoxCollider& box, Vec3 point, float range, Vec3& closest);

bool CalculateNavPath(Nav::Path& path, Vec3 from, Vec3 to, int areaMask);  // a partial one counts as found
float NavPathLength(const Nav::Path& path);                                // -1 without a path

}  // namespace CommonUtils

}  // namespace rovane
