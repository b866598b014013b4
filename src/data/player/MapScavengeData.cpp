#include "data/player/MapScavengeData.h"

#include "data/PhanThuong.h"

namespace rovane {

void MapScavengeData::Describe(Class<MapScavengeData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(ID).NullWhenEmpty();
    FIELD(RemoveTime);
    FIELD(FinishTimeSca);
    FIELD(ListPhanThuong);
    FIELD(Chapter).NullWhenEmpty();
    FIELD(Survivor);
    FIELD(PositionIdx);
}

void ScavengerData::Describe(Class<ScavengerData>& c) {
    FIELD(LocationNow).NullWhenEmpty();
    FIELD(LastTimeScavengerComplete).NullWhenEmpty();
}

}  // namespace rovane
