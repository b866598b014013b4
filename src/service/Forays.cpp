#include "service/Forays.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "data/GameConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "profile/UserInfo.h"

namespace rovane {

std::string TakeForay(UserInfo& user, Foray kind) {
    DailyActivity& daily = *user.GetDailyActivity();
    int& charges = kind == Foray::Food ? daily.MissionScanCount : daily.Farm2Count;
    if (charges < 1) return "Mes_InvalidRequest"_text;
    // The time in which nothing could come back does not count.
    if (charges == GameConfig::GetMaxDailyMissionScans())
        (kind == Foray::Food ? daily.LastTimeScout : daily.LastTimeFarm2Scout) = ServerNow();
    --charges;
    return "";
}

void AddForays(UserInfo& user, Foray kind, int count) {
    DailyActivity& daily = *user.GetDailyActivity();
    int& charges = kind == Foray::Food ? daily.MissionScanCount : daily.Farm2Count;
    charges = std::min(charges + count, GameConfig::GetMaxDailyMissionScans());
}

}  // namespace rovane
