/*
 * Sorts the units' places into ground cells, numbered as in the list, with their heights kept
 * alongside.
 */
#include "battle/units/UnitPlaces.h"

namespace rovane {

void UnitPlaces::Renew(const UnitList& units) {
    isStale = false;
    cells.Clear();
    heights.clear();
    for (const Ref<UnitBase>& unit : units) {
        // An empty entry still takes its number, so that those after it keep theirs.
        const Vec3 place = unit ? unit->GetObject().GetPosition() : Vec3(0);
        cells.Add({place.x, place.z});
        heights.push_back(place.y);
    }
    cells.Sort();
}

}  // namespace rovane
