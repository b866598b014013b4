#include "service/PassTime.h"

#include <algorithm>

#include "core/Clock.h"
#include "data/GameConfig.h"
#include "data/player/CropsInfo.h"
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

/// Every date from `first` on, in the record and in all that it holds.
static void MoveDates(const Type& type, void* value, DateTime first, TimeSpan back) {
    using Kind = Type::Kind;
    if (type.kind == Kind::Date) {
        DateTime& date = *static_cast<DateTime*>(value);
        if (date >= first) date = date - back;
    }
    if (type.kind == Kind::Shared) value = type.get(value);
    if (value && (type.kind == Kind::Shared || type.kind == Kind::Record))
        for (const FieldInfo& field : type.record().Fields())
            MoveDates(*field.type, field.In(value), first, back);
    if (type.kind == Kind::List)
        for (int i = 0; i < type.count(value); ++i) MoveDates(type.item(), type.at(value, i), first, back);
}

/// The machine's clock was ahead by days, and all that has begun meanwhile would end on those days.
static void ForgetWrongClock(Account& account, TimeSpan ahead) {
    const DateTime first = account.ledger.day;
    MoveDates(TypeFor<Ledger>::Get(), &account.ledger, first, ahead);
    for (const Section::Info& section : Section::List())
        MoveDates(*section.field->type, section.field->In(account.user.Get()), first, ahead);
    CropsInfo& crops = *account.user->CropsData;  // keeps its date as a text
    if (crops.GetHarvestTime() >= first) crops.ThoiGianThuHoach = (crops.GetHarvestTime() - ahead).ToText();
}

void PassTime(Account& account) {
    UserInfo& user = *account.user;
    const DateTime now = ServerNow();
    const TimeSpan ahead = account.ledger.day - now.Date();
    const bool wasWrong = ahead > TimeSpan::FromDays(1);  // less is the difference between two machines
    if (wasWrong) ForgetWrongClock(account, ahead);
    if (now.Date() > account.ledger.day || wasWrong) {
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
