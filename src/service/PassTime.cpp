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
#include "service/NewPlayer.h"
#include "service/Offers.h"

namespace rovane {

/// A date takes nothing from him that he has earned, or is just fighting for.
static void BeginDay(Account& account) {
    UserInfo& user = *account.user;
    user.Gamer->LogInDay.clear();
    // An alarm rings until it is answered: those that do are the new day's first.
    const Shared<MiniBattleInfo> yesterday = user.MiniBattleData;
    user.MiniBattleData = MiniBattleInfo::GenMiniBattleInfo(account.gid, user.GetCurrentChapter()->Idx);
    List<Shared<MiniBattleInfo::BattleInfo>>& alarms = user.MiniBattleData->ListBattleInfo;
    int next = 0;
    if (yesterday)
        for (const Shared<MiniBattleInfo::BattleInfo>& due : yesterday->GetDue())
            if (next < alarms.Count()) alarms[next++] = due;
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

/// For a player time never runs backwards: where the machine's clock stands behind what he has seen, his own
/// goes on from there. If it had leapt as far ahead before, it is right again, and his own stays ahead. Else
/// it is wrong now, and will come as far again.
static void KeepTime(Account& account) {
    Ledger& ledger = account.ledger;
    const std::int64_t hour = TimeSpan::FromHours(1).ticks;
    const DateTime machine = UtcNow() - account.GetAhead();
    const std::int64_t behind = (ledger.now - machine).ticks - ledger.shift, leap = behind - ledger.ahead;
    if (leap > hour && leap <= ledger.absence)
        ledger.shift += leap;
    else
        ledger.ahead = behind > 0 ? std::max(ledger.ahead, behind) : 0;
    account.SetAhead({ledger.shift + ledger.ahead});

    const TimeSpan absence = UtcNow() - ledger.now;
    if (absence.ticks > hour) ledger.absence = ledger.now == DateTime() ? 0 : absence.ticks;
    if (absence > TimeSpan::FromMinutes(1)) ledger.now = UtcNow();
}

static void PassMail(List<Shared<MailData>>& mails, DateTime before) {
    const DateTime now = ServerNow(), tomorrow = now + TimeSpan::FromDays(1);
    for (const Shared<MailData>& mail : mails) {
        // What ran out while he was away waits one day more: the clock may have gone, not he.
        if (mail->RemoveTime > before && before + TimeSpan::FromDays(1) < now)
            mail->RemoveTime = std::max(mail->RemoveTime, tomorrow);
        // What a present holds is his: it stays until he takes it, and has room for it.
        const bool waits = mail->Type == MAIL_TYPE::QuaTang && mail->Status != MAIL_STATUS::Received;
        if (waits && mail->RemoveTime > now && mail->RemoveTime <= tomorrow)
            mail->RemoveTime = now + GameConfig::GetMailLifetime();
    }
    std::erase_if(mails.Items(), [now](const Shared<MailData>& mail) { return mail->RemoveTime < now; });
}

void PassTime(Account& account) {
    UserInfo& user = *account.user;
    const DateTime before = account.ledger.now;
    KeepTime(account);
    if (account.IsIncomplete()) Complete(account);
    const DateTime now = ServerNow();
    if (now.Date() > account.ledger.day) {
        account.ledger.day = now.Date();
        BeginDay(account);
    }
    RepairVehicles(account);
    PassSeason(account);
    RenewOffers(account);
    PassMail(user.ListMail, before);
    std::erase_if(user.listChapter->listMapScavenge.Items(), [now](const Shared<MapScavengeData>& site) {
        return site->FinishTimeSca == DateTime() && site->RemoveTime < now;
    });
}

}  // namespace rovane
