#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct PhanThuong;

/// One kind of mission, of the day or of a map.
struct DailyMissionCfg {
    std::string Name;  // from the table's key
    EDailyMissionType Type = EDailyMissionType::CallSurvivor;
    bool ShowInfoByCodeName = false;
    int CountNeed = 0;
    int TimeNeed = 0;  // seconds of a mission that waits
    List<int> ListChapterAppear;
    List<std::string> ListMainMapAppear;
    List<std::string> ListSideMapAppear;
    List<Shared<PhanThuong>> ListItemNeed;
    List<Shared<PhanThuong>> ListPhanThuong;

    static void Describe(Class<DailyMissionCfg>& c);
};

}  // namespace rovane
