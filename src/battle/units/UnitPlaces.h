#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "battle/units/UnitBase.h"

namespace rovane {

/// Where all units of the battle stand, sorted by cells of the ground: thousands ask in every second who is
/// near.
class UnitPlaces {
public:
    /// One of them has moved, come or gone: all are looked up anew for the next question.
    void Forget() { isStale = true; }
    /// The numbers in `units` of those whose place passes the test, in their order. It must not pass farther
    /// from the point than `reach`. The answer is good until the next question.
    template <class Test>
    const std::vector<int>& Find(const UnitList& units, Vec3 point, float reach, Test test) {
        if (isStale) Renew(units);
        found.clear();
        const int lowX = ToCell(point.x - reach), lowZ = ToCell(point.z - reach);
        const int highX = std::min(ToCell(point.x + reach), lowX + Side - 1);
        const int highZ = std::min(ToCell(point.z + reach), lowZ + Side - 1);
        for (int z = lowZ; z <= highZ; ++z)
            for (int x = lowX; x <= highX; ++x) {
                const auto cell = starts.begin() + IndexOf(x, z);
                for (int i = cell[0]; i < cell[1]; ++i)
                    if (const Entry& entry = entries[std::size_t(i)]; test(entry.place))
                        found.push_back(entry.unit);
            }
        std::ranges::sort(found);
        return found;
    }

private:
    struct Entry {
        Vec3 place;
        int unit;
    };
    // The grid wraps around: far apart cells share their entries, and the test sorts them out.
    static constexpr float Cell = 4;
    static constexpr int Side = 64;
    static int ToCell(float at) { return int(std::floor(at / Cell)); }
    static int IndexOf(int x, int z) { return (z & (Side - 1)) * Side + (x & (Side - 1)); }
    void Renew(const UnitList& units);

    bool isStale = true;
    std::vector<Entry> entries;  // cell by cell
    std::vector<int> cells;      // by unit
    std::vector<int> starts;     // by cell; one more than there are
    std::vector<int> found;
};

}  // namespace rovane
