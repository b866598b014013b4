/*
 * Lists the fields of a mission for its class description.
 */
#include "data/config/DailyMissionCfg.h"

#include "data/PhanThuong.h"

namespace rovane {

void DailyMissionCfg::Describe(Class<DailyMissionCfg>& c) {
    FIELD(Name);
    FIELD(Type);
    FIELD(ShowInfoByCodeName);
    FIELD(CountNeed);
    FIELD(TimeNeed);
    FIELD(ListChapterAppear);
    FIELD(ListMainMapAppear);
    FIELD(ListSideMapAppear);
    // Needs and rewards share one element type, so only the field tells them apart.
    FIELD(ListItemNeed);
    FIELD(ListPhanThuong);
}

}  // namespace rovane
