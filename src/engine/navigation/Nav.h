#pragma once

#include <optional>

#include "core/List.h"
#include "core/Vec.h"

/// Questions about where agents can go. All are answered at once, from the mesh of this frame.
/// Without a mesh for the agent type every answer is "no".
namespace rovane::Nav {

struct Filter {
    int agentType = 0;  // 0: people, 1: vehicles
    int areas = -1;
};

struct Path {
    enum Status { Complete, Partial, None };
    Status status = None;
    List<Vec3> corners;  // from start to end, both included
};

Path FindPath(Vec3 from, Vec3 to, Filter filter);
/// A path's status without the path, far cheaper.
Path::Status GetReach(Vec3 from, Vec3 to, Filter filter);
std::optional<Vec3> FindNearest(Vec3 point, float radius, Filter filter);

struct Ray {
    bool isBlocked;
    Vec3 point;  // where it ends
};
/// Along the mesh. From a place off the mesh it is blocked at once.
Ray Raycast(Vec3 from, Vec3 to, Filter filter);

}  // namespace rovane::Nav
