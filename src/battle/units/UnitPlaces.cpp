#include "battle/units/UnitPlaces.h"

namespace rovane {

void UnitPlaces::Renew(const UnitList& units) {
    isStale = false;
    std::vector<Vec3> places;
    places.reserve(std::size_t(units.Count()));
    cells.clear();
    starts.assign(Side * Side + 1, 0);
    for (const Ref<UnitBase>& unit : units) {
        const Vec3 place = unit ? unit->GetObject().GetPosition() : Vec3(0);
        places.push_back(place);
        cells.push_back(IndexOf(ToCell(place.x), ToCell(place.z)));
        ++starts[std::size_t(cells.back())];
    }
    int end = 0;
    for (int& start : starts) start = end += start;
    // From the last to the first, so that each cell's end becomes its start.
    entries.resize(places.size());
    for (int i = int(places.size()) - 1; i >= 0; --i)
        entries[std::size_t(--starts[std::size_t(cells[std::size_t(i)])])] = {places[std::size_t(i)], i};
}

}  // namespace rovane
