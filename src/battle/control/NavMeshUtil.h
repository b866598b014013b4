#pragma once

#include "engine/navigation/Nav.h"

/// What counts as a place, and as a free way, for a vehicle.
namespace rovane::NavMeshUtil {

/// The point of the mesh at most 0.5 away; none: something stands here.
std::optional<Vec3> SnapToNavMesh(Vec3 point, Nav::Filter filter);
bool HasStraightPath(Vec3 from, Vec3 to, Nav::Filter filter);

}  // namespace rovane::NavMeshUtil
