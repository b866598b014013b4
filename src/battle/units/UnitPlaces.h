#pragma once

#include "battle/units/UnitBase.h"
#include "core/geometry/GroundCells.h"

namespace rovane {

/// Where all units of the battle stand: thousands ask in every second who is near.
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
        cells.VisitNear({point.x, point.z}, reach, [&](const GroundCells::Entry& entry) {
            const float height = heights[std::size_t(entry.number)];
            if (test(Vec3(entry.place.x, height, entry.place.y))) found.push_back(entry.number);
        });
        std::ranges::sort(found);
        return found;
    }

private:
    void Renew(const UnitList& units);

    bool isStale = true;
    GroundCells cells{4};
    std::vector<float> heights;
    std::vector<int> found;
};

}  // namespace rovane
