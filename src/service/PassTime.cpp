#include "service/PassTime.h"

#include <algorithm>

#include "core/Clock.h"
#include "data/GameConfig.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/VehicleData.h"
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

/// Whatever is damaged stands in the garage together, and is whole again when the worst could be.
static void RepairVehicles(Account& account) {
    const List<Shared<VehicleData>>& vehicles = account.user->ListVehicle;
    DateTime& end = account.ledger.repairEnd;
    const bool hasDamage =
        std::any_of(vehicles.begin(), vehicles.end(), [](const auto& vehicle) { return vehicle->HP < 100; });
    if (hasDamage && end == DateTime())
        end = ServerNow() + TimeSpan::FromSeconds(GameConfig::GetRepairTime(VehicleData()));
    if (!hasDamage || end <= ServerNow()) end = DateTime();
    if (!hasDamage || end != DateTime()) return;
    for (const Shared<VehicleData>& vehicle : vehicles) vehicle->HP = 100;
}

void PassTime(Account& account) {
    UserInfo& user = *account.user;
    const DateTime now = ServerNow();
    // A day that lies further ahead comes from a clock that was wrong.
    if (now.Date() > account.ledger.day || account.ledger.day - now.Date() > TimeSpan::FromSeconds(86400)) {
        account.ledger.day = now.Date();
        BeginDay(account);
    }
    RepairVehicles(account);
    PassSeason(account);
    RenewOffers(account);
    std::erase_if(user.ListMail.Items(),
                  [now](const Shared<MailData>& mail) { return mail->RemoveTime < now; });
    std::erase_if(user.listChapter->listMapScavenge.Items(), [now](const Shared<MapScavengeData>& site) {
        return site->FinishTimeSca == DateTime() && site->RemoveTime < now;
    });
}

}  // namespace rovane
