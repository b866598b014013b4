/*
 * Takes, gives back and refills the charges of a foray. All three functions go through Find, which
 * picks the counter, clock and limit for the kind.
 */
#include "service/Forays.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "data/GameConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "profile/UserInfo.h"

namespace rovane {

namespace {

struct Charges {
    // References into the player's DailyActivity: writing through them changes the account, even
    // from a const Charges.
    int& left;
    DateTime& since;  // the next one comes back
    int most;
};

Charges Find(UserInfo& user, Foray kind) {
    DailyActivity& daily = *user.GetDailyActivity();
    if (kind == Foray::Food)
        return {daily.MissionScanCount, daily.LastTimeScout, GameConfig::GetMaxDailyMissionScans()};
    return {daily.Farm2Count, daily.LastTimeFarm2Scout, GameConfig::GetMaxDailyFarm2Runs()};
}

}  // namespace

std::string TakeForay(UserInfo& user, Foray kind) {
    const Charges charges = Find(user, kind);
    if (charges.left < 1) return "Mes_InvalidRequest"_text;
    // The time in which nothing could come back does not count.
    if (charges.left == charges.most) charges.since = ServerNow();
    --charges.left;
    return "";
}

void AddForay(UserInfo& user, Foray kind) {
    const Charges charges = Find(user, kind);
    // At the limit the extra charge is lost.
    charges.left = std::min(charges.left + 1, charges.most);
}

void RefillForays(UserInfo& user, Foray kind) {
    const Charges charges = Find(user, kind);
    // The clock can stay as it is: the next TakeForay finds the charges full and restarts it.
    charges.left = charges.most;
}

}  // namespace rovane
