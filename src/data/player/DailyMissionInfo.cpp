#include "data/player/DailyMissionInfo.h"

#include "data/PhanThuong.h"

namespace rovane {

void DailyMissionInfo::Describe(Class<DailyMissionInfo>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(MissionName).NullWhenEmpty();
    FIELD(MissionType);
    FIELD(CountProcess);
    FIELD(isNew);
    FIELD(TimeProcess);
    FIELD(ListItemProcess);
    FIELD(ListItemTraderStack);
    FIELD(Pos).NullWhenEmpty();
    FIELD(IsComplete);
    FIELD(IsDailyReset);
}

void DailyActivity::Describe(Class<DailyActivity>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(MissionScanCount);
    FIELD(Farm2Count);
    FIELD(LastTimeScout);
    FIELD(LastTimeFarm2Scout);
    FIELD(ScoutMax);
    FIELD(PhanThuong);
}

}  // namespace rovane
