/*
 * Cuts flat ground into walkable polygons, tile by tile, and answers questions about places and
 * paths on them through Detour. The constructor closes the cells near the border and the fixed
 * shapes for good; `Touch` marks tiles, and `Update` cuts the marked ones from those cells and the
 * present obstacles, then renumbers the islands. Before the first `Update` no place is found. A
 * path takes three steps: `FindWay` settles both ends, `FindPolygons` searches between them,
 * `FindCorners` draws the line. A polygon's number ends with its tile, so ask `HasAll` before
 * using old ones after an `Update`.
 */
#include "engine/navigation/NavMesh.h"

#include <recastnavigation/DetourCommon.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNode.h>
#include <recastnavigation/DetourTileCacheBuilder.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <new>

namespace rovane {

namespace {

constexpr float Cell = 0.25f;
constexpr int TileCells = 32;
constexpr int Window = TileCells + 2;  // a tile and one cell of each neighbour
constexpr float TileSize = TileCells * Cell;
// Ways tend to run along round numbers. On a line between two tiles a polygon search goes astray, so these
// lie elsewhere.
constexpr Vec2 Aside{0.11f, 0.07f};

constexpr float StartReach = 3, GoalReach = 4;  // how far off the mesh the ends of a path may lie
// The query's pool of nodes. A search that uses them up ends with the way to the closest place it
// reached.
constexpr int SearchNodes = 16384;

/// The builder's working memory: taken piece by piece, given back all at once.
class Scratch final : public dtTileCacheAlloc {
public:
    void reset() override { used = 0; }
    void* alloc(const size_t size) override {
        const size_t start = used;
        // Rounds up to 16 so that the next piece is aligned too: 20 bytes take 32. After an
        // overflow `used` stays too high, so further requests fail as well until `reset`.
        used += (size + 15) & ~size_t(15);
        return used <= sizeof(block) ? block + start : nullptr;
    }
    void free(void*) override {}

private:
    alignas(16) unsigned char block[256 * 1024];
    size_t used = 0;
};

// Lays a plane's y on Detour's z. The pointer is good only as long as the object, so pass a
// temporary within a call and don't keep it.
struct Point3 {
    float at[3];
    explicit Point3(Vec2 place) : at{place.x, 0, place.y} {}
    operator const float*() const { return at; }
};

}  // namespace

NavMesh::NavMesh(Vec2 low, Vec2 high, float agentRadius, std::span<const NavShape> fixed)
    : origin(low - Aside), agentRadius(agentRadius) {
    // Rounds up to whole tiles: 20.11 across gives 3 tiles of 8. An empty area still gets one
    // tile.
    tilesX = std::max(1, int(std::ceil((high.x - origin.x) / TileSize)));
    tilesZ = std::max(1, int(std::ceil((high.y - origin.y) / TileSize)));
    cellsX = tilesX * TileCells + 2;
    cellsZ = tilesZ * TileCells + 2;

    fixedCells.assign(std::size_t(cellsX) * std::size_t(cellsZ), 0);
    for (int z = 0; z < cellsZ; ++z) {
        for (int x = 0; x < cellsX; ++x) {
            // The half steps back because cell 0 belongs to the ring: cell 1, the first of tile 0,
            // has its centre 0.125 past the origin.
            const Vec2 centre = origin + (Vec2(x, z) - 0.5f) * Cell;
            const Vec2 edge = glm::min(centre - low, high - centre);
            // Open only where the centre keeps the agent's radius from all four borders. The
            // ring's centres lie outside the area and so stay closed.
            fixedCells[std::size_t(z * cellsX + x)] = std::min(edge.x, edge.y) >= agentRadius;
        }
    }
    for (const NavShape& shape : fixed) Stamp(shape, fixedCells, 0, 0, cellsX, cellsZ);
    isOutdated.assign(std::size_t(tilesX * tilesZ), 1);

    dtNavMeshParams params{};
    params.orig[0] = origin.x;
    params.orig[2] = origin.y;
    params.tileWidth = params.tileHeight = TileSize;
    // Detour counts tiles in whole bits: 9 tiles become 16, which take 4 bits. The 18 left of 22
    // are then cut to 12, so a tile may have 4096 polygons.
    params.maxTiles = int(std::bit_ceil(unsigned(tilesX * tilesZ)));
    // A polygon's number has 22 bits for its tile and its place in there.
    params.maxPolys = 1 << std::min(12, 22 - std::countr_zero(unsigned(params.maxTiles)));
    mesh = dtAllocNavMesh();
    query = dtAllocNavMeshQuery();
    if (!mesh || !query || dtStatusFailed(mesh->init(&params)) ||
        dtStatusFailed(query->init(mesh, SearchNodes)))
        throw std::bad_alloc();
}

NavMesh::~NavMesh() {
    // The query goes first, as it refers to the mesh. The mesh frees the data of its tiles itself.
    dtFreeNavMeshQuery(query);
    dtFreeNavMesh(mesh);
}

/// Closes the cells on which an agent would touch the shape; the window begins at cell (x, z).
void NavMesh::Stamp(const NavShape& shape, std::vector<std::uint8_t>& cells, int x, int z, int width,
                    int height) const {
    const Vec2 first = origin + (Vec2(x, z) - 0.5f) * Cell;  // the centre of the window's first cell
    const Vec2 extent = shape.GetExtent() + agentRadius;
    // In cells, counted from the centre of the first one. A shape 1.0 away with an extent of 0.8
    // gives 0.8 to 7.2, so cells 1 to 7 are tested; the distance then decides.
    const Vec2 low = (shape.centre - extent - first) / Cell, high = (shape.centre + extent - first) / Cell;
    // Clamped while still a float, since a far-off shape could give a number that no int holds. A
    // shape beside the window leaves the loops empty.
    const int endX = int(std::min(std::floor(high.x) + 1, float(width)));
    const int endZ = int(std::min(std::floor(high.y) + 1, float(height)));
    for (int cellZ = int(std::max(std::ceil(low.y), 0.0f)); cellZ < endZ; ++cellZ)
        for (int cellX = int(std::max(std::ceil(low.x), 0.0f)); cellX < endX; ++cellX)
            if (shape.GetDistance(first + Vec2(cellX, cellZ) * Cell) < agentRadius)
                cells[std::size_t(cellZ * width + cellX)] = 0;
}

void NavMesh::Touch(const NavShape& shape) {
    // A tile also looks at one cell of each neighbour.
    const Vec2 extent = shape.GetExtent() + agentRadius + Cell;
    // If the grown shape begins 0.1 past a border at 8, the extra cell moves its low end to 7.85
    // and tile 0 is marked too. Otherwise the two tiles could disagree on whether their common
    // edge is open.
    const Vec2 low = (shape.centre - extent - origin) / TileSize,
               high = (shape.centre + extent - origin) / TileSize;
    const int endX = int(std::min(std::floor(high.x) + 1, float(tilesX)));
    const int endZ = int(std::min(std::floor(high.y) + 1, float(tilesZ)));
    for (int z = int(std::max(std::floor(low.y), 0.0f)); z < endZ; ++z)
        for (int x = int(std::max(std::floor(low.x), 0.0f)); x < endX; ++x)
            isOutdated[std::size_t(z * tilesX + x)] = isAnyOutdated = true;
}

void NavMesh::Update(std::span<const NavShape> obstacles) {
    // `obstacles` must hold all that are present, not just new ones: a tile starts again from the
    // fixed cells and remembers no earlier obstacle.
    if (!isAnyOutdated) return;
    for (int z = 0; z < tilesZ; ++z) {
        for (int x = 0; x < tilesX; ++x) {
            std::uint8_t& outdated = isOutdated[std::size_t(z * tilesX + x)];
            if (outdated) BuildTile(x, z, obstacles);
            // Cleared only after the cut, so that a tile whose cut throws is tried again by the
            // next `Update`.
            outdated = 0;
        }
    }
    isAnyOutdated = false;
    // Done for the whole mesh, because one tile can join or part islands that reach far beyond it.
    NumberIslands();
}

void NavMesh::BuildTile(int tileX, int tileZ, std::span<const NavShape> obstacles) {
    // Shared by all meshes, so tiles must be cut one after another, never on two threads at once.
    static Scratch scratch;
    static std::vector<std::uint8_t> cells(Window * Window);
    const int firstX = tileX * TileCells, firstZ = tileZ * TileCells;
    for (int z = 0; z < Window; ++z)
        std::copy_n(&fixedCells[std::size_t((firstZ + z) * cellsX + firstX)], Window,
                    &cells[std::size_t(z * Window)]);
    for (const NavShape& shape : obstacles) Stamp(shape, cells, firstX, firstZ, Window, Window);

    // Comes before the return for empty tiles, so that ground now fully closed vanishes, and
    // before `addTile`, which refuses a place that is taken. It also makes the tile's old polygon
    // numbers invalid.
    mesh->removeTile(mesh->getTileRefAt(tileX, tileZ, 0), nullptr, nullptr);

    std::uint8_t heights[TileCells * TileCells]{}, areas[TileCells * TileCells]{},
        links[TileCells * TileCells]{}, regions[TileCells * TileCells];
    constexpr int Step[4] = {-1, Window, 1, -Window};  // the builder's order: -x, +z, +x, -z
    bool isEmpty = true;
    for (int i = 0; i < TileCells * TileCells; ++i) {
        // Skips the window's outer ring: cell 0 of the tile is cell 35 of the window.
        const int x = i % TileCells, z = i / TileCells, cell = (z + 1) * Window + x + 1;
        if (!cells[std::size_t(cell)]) continue;
        isEmpty = false;
        areas[i] = DT_TILECACHE_WALKABLE_AREA;
        const bool isInside[4] = {x > 0, z < TileCells - 1, x < TileCells - 1, z > 0};
        for (int side = 0; side < 4; ++side) {
            const int bit = 1 << side;  // the upper four bits: the way leads into the next tile
            // An open neighbour to the left sets bit 1 inside the tile, but 16 at x = 0. The upper
            // bits become the edges by which Detour links this tile to the next.
            if (cells[std::size_t(cell + Step[side])]) links[i] |= isInside[side] ? bit : bit << 4;
        }
    }
    if (isEmpty) return;

    dtTileCacheLayerHeader header{};
    header.width = header.height = TileCells;
    dtTileCacheLayer layer{&header, 0, heights, areas, links, regions};
    // Contours and polygons live in here until `dtCreateNavMeshData` has copied them, so there
    // must be no second reset in between.
    scratch.reset();
    dtTileCacheContourSet contours{};
    dtTileCachePolyMesh polygons{};
    if (dtStatusFailed(dtBuildTileCacheRegions(&scratch, layer, 1)) ||
        dtStatusFailed(dtBuildTileCacheContours(&scratch, layer, 1, 1.0f, contours)) ||
        dtStatusFailed(dtBuildTileCachePolyMesh(&scratch, contours, polygons)))
        throw std::bad_alloc();
    if (polygons.npolys == 0) return;
    std::fill_n(polygons.flags, polygons.npolys, 1);  // without a flag no filter lets it pass

    dtNavMeshCreateParams params{};
    params.verts = polygons.verts;
    params.vertCount = polygons.nverts;
    params.polys = polygons.polys;
    params.polyAreas = polygons.areas;
    params.polyFlags = polygons.flags;
    params.polyCount = polygons.npolys;
    params.nvp = DT_VERTS_PER_POLYGON;
    params.tileX = tileX;
    params.tileY = tileZ;
    params.cs = params.ch = Cell;
    params.walkableClimb = 0.5f;
    params.bmin[0] = origin.x + float(tileX) * TileSize;
    params.bmin[2] = origin.y + float(tileZ) * TileSize;
    params.bmax[0] = params.bmin[0] + TileSize;
    params.bmax[1] = 1;
    params.bmax[2] = params.bmin[2] + TileSize;
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size) ||
        dtStatusFailed(mesh->addTile(data, size, DT_TILE_FREE_DATA, 0, nullptr)))
        throw std::bad_alloc();
}

/// Numbers what hangs together. Without it a search for a closed-off place would visit the whole map.
void NavMesh::NumberIslands() {
    const dtNavMesh& tiles = *mesh;
    firstIsland.assign(std::size_t(tiles.getMaxTiles()), 0);
    int count = 0;
    for (int i = 0; i < tiles.getMaxTiles(); ++i) {
        // Running sums: tiles with 5, 0 and 7 polygons start at 0, 5 and 5, and `islands` gets 12
        // entries.
        firstIsland[std::size_t(i)] = count;
        if (const dtMeshTile* tile = tiles.getTile(i); tile->header) count += tile->header->polyCount;
    }
    islands.assign(std::size_t(count), 0);

    const auto islandOf = [&](dtPolyRef polygon) -> int& {
        return islands[std::size_t(firstIsland[tiles.decodePolyIdTile(polygon)]) +
                       tiles.decodePolyIdPoly(polygon)];
    };
    int island = 0;
    for (int i = 0; i < tiles.getMaxTiles(); ++i) {
        const dtMeshTile* start = tiles.getTile(i);
        if (!start->header) continue;
        for (int k = 0; k < start->header->polyCount; ++k) {
            const dtPolyRef first = tiles.getPolyRefBase(start) | dtPolyRef(k);
            // Islands count from 1; 0 means not yet visited.
            if (islandOf(first)) continue;
            islandOf(first) = ++island;
            open.assign(1, first);
            while (!open.empty()) {
                const dtMeshTile* tile;
                const dtPoly* polygon;
                tiles.getTileAndPolyByRefUnsafe(open.back(), &tile, &polygon);
                open.pop_back();
                for (unsigned link = polygon->firstLink; link != DT_NULL_LINK;
                     link = tile->links[link].next) {
                    const dtPolyRef next = tile->links[link].ref;
                    if (islandOf(next)) continue;
                    // Numbered before it is pushed, so that no polygon enters `open` twice.
                    islandOf(next) = island;
                    open.push_back(next);
                }
            }
        }
    }
}

int NavMesh::GetIsland(dtPolyRef polygon) const {
    // The salt is not checked here, so the polygon must come from the mesh as last numbered; an
    // old number could read another's island.
    return islands[std::size_t(firstIsland[mesh->decodePolyIdTile(polygon)]) +
                   mesh->decodePolyIdPoly(polygon)];
}

bool NavMesh::HasAll(std::span<const dtPolyRef> polygons) const {
    const dtNavMesh& tiles = *mesh;
    // An empty list passes. The number 0 fails, since no tile has salt 0.
    return std::ranges::all_of(polygons, [&](dtPolyRef polygon) {
        unsigned salt = 0, tile = 0, number = 0;
        tiles.decodePolyId(polygon, salt, tile, number);
        return tiles.getTile(int(tile))->salt == salt;  // each cut brings another one
    });
}

bool NavMesh::Contains(dtPolyRef polygon, Vec2 point) const {
    const dtMeshTile* tile = nullptr;
    const dtPoly* its = nullptr;
    // A number from a tile since removed fails here and counts as not containing the point.
    if (dtStatusFailed(mesh->getTileAndPolyByRef(polygon, &tile, &its))) return false;
    float corners[DT_VERTS_PER_POLYGON * 3];
    for (int i = 0; i < its->vertCount; ++i) dtVcopy(&corners[i * 3], &tile->verts[its->verts[i] * 3]);
    const float at[3] = {point.x, 0, point.y};
    return dtPointInPolygon(at, corners, its->vertCount);
}

NavPoint NavMesh::FindNearest(Vec2 point, float radius) const {
    const float extent[3] = {radius, 1, radius};
    dtPolyRef polygon = 0;
    float nearest[3]{};
    query->findNearestPoly(Point3(point), extent, &filter, &polygon, nearest);
    // The search looks at a square.
    if (!polygon || glm::distance(OnPlane(nearest), point) > radius) return {};
    return {polygon, OnPlane(nearest)};
}

NavPoint NavMesh::FindNearestOnIsland(Vec2 point, int island) const {
    struct Search final : dtPolyQuery {
        const NavMesh& owner;
        Vec2 point;
        int island;
        NavPoint best;
        float distance = 0;

        Search(const NavMesh& owner, Vec2 point, int island) : owner(owner), point(point), island(island) {}
        void process(const dtMeshTile*, dtPoly**, dtPolyRef* polygons, int count) override {
            for (int i = 0; i < count; ++i) {
                if (owner.GetIsland(polygons[i]) != island) continue;
                float nearest[3];
                owner.query->closestPointOnPoly(polygons[i], Point3(point), nearest, nullptr);
                const float now = glm::distance(OnPlane(nearest), point);
                // `best` lives on through all batches and all wider rounds; of equals the first
                // stays.
                if (best && now >= distance) continue;
                best = {polygons[i], OnPlane(nearest)};
                distance = now;
            }
        }
    };
    const float whole = float(std::max(tilesX, tilesZ)) * TileSize * 2;
    Search search(*this, point, island);
    for (float reach = GoalReach;; reach *= 3) {
        const float extent[3] = {reach, 1, reach};
        query->queryPolygons(Point3(point), extent, &filter, &search);
        // A find farther off than `reach` is not final, as something nearer may lie just outside
        // the square: at reach 4 a find at 5 could lose to one at 4.5. So the next round looks at
        // 12, then 36, until the square exceeds the map.
        if ((search.best && search.distance <= reach) || reach > whole) return search.best;
    }
}

NavMesh::Way NavMesh::FindWay(Vec2 from, Vec2 to) const {
    Way way;
    way.start = FindNearest(from, StartReach);
    way.goal = FindNearest(to, GoalReach);
    if (!way.start || !way.goal) return {};
    way.status = Nav::Path::Complete;
    const int island = GetIsland(way.start.polygon);
    if (GetIsland(way.goal.polygon) == island) return way;

    // How far the wanted place is from any ground at all, measured before the goal moves to the
    // start's island.
    const float gap = glm::distance(way.goal.place, to);
    way.goal = FindNearestOnIsland(to, island);
    // A vehicle that parks by a wall leaves closed slivers beside it. Whoever wants to get at the vehicle
    // does not mind on which side he stands.
    const bool isBeside = gap > 0.5f && glm::distance(way.goal.place, to) <= gap + 1;
    // With a gap of 1.2, a place 2.0 away still counts as complete, one 2.5 away as partial. With
    // a gap of 0.5 or less the wanted place itself is closed off, so the way is partial.
    if (!isBeside) way.status = Nav::Path::Partial;
    return way;
}

int NavMesh::FindPolygons(const NavPoint& start, const NavPoint& goal,
                          std::vector<dtPolyRef>& polygons) const {
    int expansions = 0, count = 0;
    polygons.resize(1024);
    query->initSlicedFindPath(start.polygon, goal.polygon, Point3(start.place), Point3(goal.place), &filter);
    // Enough rounds to finish at once. If the goal is not reached, the list leads to the closest
    // polygon found; a list beyond 1024 keeps its beginning.
    query->updateSlicedFindPath(1 << 20, &expansions);
    query->finalizeSlicedFindPath(polygons.data(), &count, int(polygons.size()));
    polygons.resize(std::size_t(count));
    return expansions;
}

std::vector<Vec2> NavMesh::FindCorners(Vec2 start, Vec2 goal, std::span<const dtPolyRef> polygons) const {
    // Each passage between polygons adds at most one corner, and the two ends come on top.
    std::vector<float> points((polygons.size() + 2) * 3);
    int count = 0;
    query->findStraightPath(Point3(start), Point3(goal), polygons.data(), int(polygons.size()), points.data(),
                            nullptr, nullptr, &count, int(polygons.size()) + 2);
    std::vector<Vec2> corners;
    for (int i = 0; i < count; ++i) corners.push_back(OnPlane(&points[std::size_t(i) * 3]));
    // Happens without polygons or when both ends coincide. Callers can rely on at least two
    // corners.
    if (corners.size() < 2) corners = {start, goal};
    return corners;
}

NavMesh::Ray NavMesh::Raycast(Vec2 from, Vec2 to) const {
    const NavPoint start = FindNearest(from, 0.1f);
    // Off the mesh by more than 0.1 counts as blocked on the spot.
    if (!start) return {true, from};
    float share = 0;
    int count = 0;
    query->raycast(start.polygon, Point3(start.place), Point3(to), &filter, &share, nullptr, nullptr, &count,
                   0);
    if (share >= 1) return {false, to};
    // A share of 0.3 on a line of 10 stops after 3. Detour reports a huge share when nothing is in
    // the way.
    return {true, start.place + (to - start.place) * share};
}

int NavMesh::CountPolygons() const {
    // One entry per polygon, as of the last `Update`.
    return int(islands.size());
}

std::size_t NavMesh::GetMemory() const {
    std::size_t bytes =
        fixedCells.size() + islands.size() * sizeof(int) + std::size_t(query->getNodePool()->getMemUsed());
    const dtNavMesh& tiles = *mesh;
    for (int i = 0; i < tiles.getMaxTiles(); ++i)
        bytes += sizeof(dtMeshTile) + std::size_t(tiles.getTile(i)->dataSize);
    return bytes;
}

}  // namespace rovane
