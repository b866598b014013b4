/*
 * Answers questions about ways, reach, nearest points and rays in scene coordinates. Each one
 * picks the mesh by its filter, drops the height, asks that mesh on the flat ground and brings the
 * answer back at height 0. Without a mesh the functions give their negative answer themselves.
 */
#include "engine/navigation/Nav.h"

#include "core/Host.h"
#include "engine/navigation/Navigation.h"

namespace rovane::Nav {

namespace {

// Height is y and gets lost: (3, 5, 7) becomes (3, 7) and returns as (3, 0, 7).
Vec2 ToGround(Vec3 point) {
    return {point.x, point.z};
}
Vec3 FromGround(Vec2 point) {
    return {point.x, 0, point.y};
}

/// All ground is of one kind, area 0.
const NavMesh* MeshFor(const Filter& filter) {
    // Bit 0 stands for area 0: -1 has all bits set and passes, 2 does not and gets no mesh.
    return filter.areas & 1 ? Single<Navigation>().world.GetMesh(filter.agentType) : nullptr;
}

}  // namespace

Path FindPath(Vec3 from, Vec3 to, Filter filter) {
    // Kept between calls to reuse its memory, so FindPath must not run on two threads at once.
    static std::vector<dtPolyRef> polygons;
    Path path;
    path.corners = List<Vec3>::Empty();
    const NavMesh* const mesh = MeshFor(filter);
    if (!mesh) return path;
    const NavMesh::Way way = mesh->FindWay(ToGround(from), ToGround(to));
    path.status = way.status;
    if (path.status == Path::None) return path;
    mesh->FindPolygons(way.start, way.goal, polygons);
    for (Vec2 corner : mesh->FindCorners(way.start.place, way.goal.place, polygons))
        path.corners.Add(FromGround(corner));
    return path;
}

Path::Status GetReach(Vec3 from, Vec3 to, Filter filter) {
    const NavMesh* const mesh = MeshFor(filter);
    return mesh ? mesh->FindWay(ToGround(from), ToGround(to)).status : Path::None;
}

std::optional<Vec3> FindNearest(Vec3 point, float radius, Filter filter) {
    const NavMesh* const mesh = MeshFor(filter);
    const NavPoint found = mesh ? mesh->FindNearest(ToGround(point), radius) : NavPoint();
    return found ? std::optional<Vec3>(FromGround(found.place)) : std::nullopt;
}

Ray Raycast(Vec3 from, Vec3 to, Filter filter) {
    const NavMesh* const mesh = MeshFor(filter);
    if (!mesh) return {true, from};
    const NavMesh::Ray ray = mesh->Raycast(ToGround(from), ToGround(to));
    return {ray.isBlocked, FromGround(ray.point)};
}

}  // namespace rovane::Nav
