#pragma once

#include <recastnavigation/DetourNavMeshQuery.h>

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/navigation/Nav.h"
#include "engine/navigation/NavShape.h"

namespace rovane {

/// A place on a mesh. The polygon's number ends with the next rebuild: keep places, not numbers.
struct NavPoint {
    dtPolyRef polygon = 0;  // 0: no such place
    Vec2 place{0};
    explicit operator bool() const { return polygon != 0; }
};

/// The search has heights, the ground has none.
inline Vec2 OnPlane(const float* point) {
    return {point[0], point[2]};
}

/// The flat ground on which the centres of agents of one radius may stand, cut from a grid of cells.
/// Obstacles come and go tile by tile.
class NavMesh {
public:
    NavMesh(Vec2 low, Vec2 high, float agentRadius, std::span<const NavShape> fixed);
    NavMesh(const NavMesh&) = delete;
    NavMesh& operator=(const NavMesh&) = delete;
    ~NavMesh();

    /// An obstacle came or went here: its tiles are out of date until `Update`.
    void Touch(const NavShape& shape);
    bool IsOutdated() const { return isAnyOutdated; }
    /// Cuts the tiles that are out of date anew, with all present obstacles.
    void Update(std::span<const NavShape> obstacles);

    NavPoint FindNearest(Vec2 point, float radius) const;
    bool Contains(dtPolyRef polygon, Vec2 point) const;
    /// Whether none of them lay on a tile that has been cut anew.
    bool HasAll(std::span<const dtPolyRef> polygons) const;
    /// The ends that a path from `from` to `to` would have. The wanted end need not be on the mesh: the
    /// middle of a parked vehicle or a wall never is.
    struct Way {
        Nav::Path::Status status = Nav::Path::None;
        NavPoint start, goal;
    };
    Way FindWay(Vec2 from, Vec2 to) const;
    /// The polygons from start to goal, and how many places the search looked at.
    int FindPolygons(const NavPoint& start, const NavPoint& goal, std::vector<dtPolyRef>& polygons) const;
    /// The corners of the shortest line through these polygons, both ends included.
    std::vector<Vec2> FindCorners(Vec2 start, Vec2 goal, std::span<const dtPolyRef> polygons) const;
    struct Ray {
        bool isBlocked;
        Vec2 point;
    };
    Ray Raycast(Vec2 from, Vec2 to) const;

    int CountPolygons() const;
    std::size_t GetMemory() const;  // bytes, roughly
    /// For corridors, which need it in every call.
    dtNavMeshQuery* GetQuery() const { return query; }
    const dtQueryFilter* GetFilter() const { return &filter; }

private:
    void Stamp(const NavShape& shape, std::vector<std::uint8_t>& cells, int x, int z, int width,
               int height) const;
    void BuildTile(int tileX, int tileZ, std::span<const NavShape> obstacles);
    void NumberIslands();
    int GetIsland(dtPolyRef polygon) const;
    NavPoint FindNearestOnIsland(Vec2 point, int island) const;

    Vec2 origin;
    float agentRadius;
    int tilesX, tilesZ, cellsX, cellsZ;  // with a ring of one closed cell around the tiles
    std::vector<std::uint8_t> fixedCells;
    std::vector<std::uint8_t> isOutdated;  // by tile
    bool isAnyOutdated = true;
    dtNavMesh* mesh;
    dtNavMeshQuery* query;
    dtQueryFilter filter;
    std::vector<int> firstIsland;  // by tile of the mesh: where its polygons stand in `islands`
    std::vector<int> islands;
    std::vector<dtPolyRef> open;
};

}  // namespace rovane
