#include "service/PassTime.h"

#include <algorithm>

#include "core/Clock.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/MiniBattleInfo.h"
#include "service/Account.h"
#include "service/Arena.h"
#include "service/Missions.h"
#include "service/Offers.h"

namespace rovane {

static void BeginDay(Account& account) {
    UserInfo& user = *account.user;
    user.Gamer->LogInDay.clear();
    user.MiniBattleData = MiniBattleInfo::GenMiniBattleInfo(account.gid, user.GetCurrentChapter()->Idx);
    RenewMissions(account);
}

void PassTime(Account& account) {
    UserInfo& user = *account.user;
    const DateTime now = ServerNow();
    if (now.Date() > account.ledger.day) {
        account.ledger.day = now.Date();
        BeginDay(account);
    }
    PassSeason(account);
    RenewOffers(account);
    std::erase_if(user.ListMail.Items(),
                  [now](const Shared<MailData>& mail) { return mail->RemoveTime < now; });
    std::erase_if(user.listChapter->listMapScavenge.Items(), [now](const Shared<MapScavengeData>& site) {
        return site->FinishTimeSca == DateTime() && site->RemoveTime < now;
    });
}

}  // namespace rovane
