/*
 * Answers two questions for the map's screens and marks: how many scavenging teams are taken, and
 * what a victory pays.
 */
#include "worldmap/MapLookups.h"

#include "data/config/MapCfg.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapScavengeData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

int CountScavengingTeams() {
    int teams = 0;
    if (const Shared<ListUserChapter>& campaign = User().listChapter)
        for (const Shared<MapScavengeData>& site : campaign->listMapScavenge)
            teams += site->FinishTimeSca != DateTime();
    return teams;
}

List<Shared<PhanThuong>> GetVictoryRewards(const MapCfg& map, int difficulty) {
    for (const Shared<PhanThuongMainMissionClass>& reward : map.VictoryReward)
        if (reward->LevelDiff == difficulty) return reward->ListPhanThuong;
    return nullptr;
}

}  // namespace rovane
