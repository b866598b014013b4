#include "worldmap/MapLookups.h"

#include "data/config/MapCfg.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapScavengeData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

Shared<ChapterData> FindPlayerChapter(const std::string& chapter) {
    const Shared<ListUserChapter>& campaign = User().listChapter;
    if (!campaign) return nullptr;
    for (const Shared<ChapterData>& each : campaign->ListChapter)
        if (each->Name == chapter) return each;
    return nullptr;
}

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
