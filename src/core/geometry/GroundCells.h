#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "core/Vec.h"

namespace rovane {

/// Places on the ground, packed cell by cell: who looks around in a crowd of thousands reads little else.
/// The grid wraps around, so far apart cells share their places: whoever visits them tests the distance.
class GroundCells {
public:
    struct Entry {
        Vec2 place;
        int number;  // in the order in which they were added
    };

    explicit GroundCells(float size) : size(size) {}
    void Clear();
    void Add(Vec2 place);
    void Sort();  // before the first visit

    /// All within reach, and others.
    template <class Visit>
    void VisitNear(Vec2 place, float reach, Visit visit) const {
        const int lowX = ToCell(place.x - reach), lowZ = ToCell(place.y - reach);
        const int highX = std::min(ToCell(place.x + reach), lowX + Side - 1);
        const int highZ = std::min(ToCell(place.y + reach), lowZ + Side - 1);
        for (int z = lowZ; z <= highZ; ++z)
            for (int x = lowX; x <= highX; ++x) VisitCell(x, z, visit);
    }

    /// The same from the nearest cells outwards. A visit may shorten `reach`, which ends the search sooner.
    template <class Visit>
    void VisitOutwards(Vec2 place, const float& reach, Visit visit) const {
        const int ownX = ToCell(place.x), ownZ = ToCell(place.y);
        const Vec2 inCell = place - Vec2(ownX, ownZ) * size;
        const float edge = std::min({inCell.x, inCell.y, size - inCell.x, size - inCell.y});
        for (int ring = 0; ring < Side / 2 && (!ring || edge + float(ring - 1) * size <= reach); ++ring)
            for (int z = -ring; z <= ring; ++z)
                for (int x = -ring; x <= ring; x += z == -ring || z == ring ? 1 : 2 * ring)
                    if (IsNear(Vec2(x, z) * size - inCell, reach)) VisitCell(ownX + x, ownZ + z, visit);
    }

private:
    static constexpr int Side = 64;

    int ToCell(float at) const { return int(std::floor(at / size)); }
    static std::size_t IndexOf(int x, int z) {
        return std::size_t((z & (Side - 1)) * Side + (x & (Side - 1)));
    }
    /// Whether a cell that begins so far from a place has a part within reach of it.
    bool IsNear(Vec2 low, float reach) const {
        const float x = std::max({low.x, -low.x - size, 0.0f}), z = std::max({low.y, -low.y - size, 0.0f});
        return x * x + z * z <= reach * reach;
    }
    template <class Visit>
    void VisitCell(int x, int z, Visit& visit) const {
        const std::size_t cell = IndexOf(x, z);
        for (int i = starts[cell]; i < starts[cell + 1]; ++i) visit(entries[std::size_t(i)]);
    }

    float size;
    std::vector<Entry> added, entries;
    std::vector<int> starts;  // by cell, and the end
};

}  // namespace rovane
