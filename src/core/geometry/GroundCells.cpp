#include "core/geometry/GroundCells.h"

namespace rovane {

void GroundCells::Clear() {
    added.clear();
}

void GroundCells::Add(Vec2 place) {
    added.push_back({place, int(added.size())});
}

void GroundCells::Sort() {
    const auto cellOf = [this](const Entry& entry) {
        return IndexOf(ToCell(entry.place.x), ToCell(entry.place.y));
    };
    starts.assign(Side * Side + 1, 0);
    for (const Entry& entry : added) ++starts[cellOf(entry)];
    int end = 0;
    for (int& start : starts) start = end += start;
    // From the last to the first, so that each cell's end becomes its start.
    entries.resize(added.size());
    for (std::size_t i = added.size(); i-- > 0;) entries[std::size_t(--starts[cellOf(added[i])])] = added[i];
}

}  // namespace rovane
