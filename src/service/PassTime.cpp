#include "service/PassTime.h"

#include "core/Clock.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MiniBattleInfo.h"
#include "service/Account.h"

namespace rovane {

static void BeginDay(Account& account) {
    UserInfo& user = *account.user;
    const Shared<ChapterData> chapter = user.GetCurrentChapter();
    const int chapterIndex = chapter ? chapter->Idx : 0;
    user.Gamer->LogInDay.clear();
    user.MiniBattleData = MiniBattleInfo::GenMiniBattleInfo(account.gid, chapterIndex);

    std::erase_if(user.ListDailyMission.Items(),
                  [](const Shared<DailyMissionInfo>& mission) { return mission->IsDailyReset; });
    for (const Shared<DailyMissionInfo>& mission : DailyMissionInfo::GenDailyMission(chapterIndex, 0)) {
        mission->ID = account.NewId();
        user.ListDailyMission.Add(mission);
    }
}

void PassTime(Account& account) {
    if (const DateTime today = ServerNow().Date(); today > account.ledger.day) {
        account.ledger.day = today;
        BeginDay(account);
    }
}

}  // namespace rovane
