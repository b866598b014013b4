/*
 * Compares, about once a second, what the player's data says will happen with what the device has
 * been told to announce. Each row of the table finds the next time for its kind, and Update then
 * schedules, leaves or cancels that one notification. DicLocalNotifycation remembers the time each
 * was scheduled for, so an unchanged one costs no call to the device. The routine runs without end
 * once it is started, and it relies on there being a player.
 */
#include "app/platform/NotificationScheduler.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapScavengeData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/services/Notifications.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

namespace {

/// Something that is to happen; the earliest time means nothing.
struct Happening {
    DateTime time;
    std::string code = {};  // of the thing that it happens to
};

// One row for each notification: how it is found, which clock its time belongs to and what it
// says. KeepInStep walks the rows by index, so a new kind needs only a new row and an id.
struct Kind {
    NotificationId id;
    const char *title, *text;
    Happening (*find)(UserInfo& user);
    bool isLocal = false;  // by the player's own clock
    int soon = 4;          // seconds; what is due earlier he sees himself
};

// Looks at the first entry alone, so the list's order decides which one is announced. An empty
// list gives the earliest time, which makes Update cancel.
template <class R>
Happening First(const List<Shared<R>>& list, std::string R::* code) {
    return list.IsEmpty() ? Happening{} : Happening{list[0]->FinishTime, (*list[0]).*code};
}

Happening FindScavenge(const UserInfo& user) {
    // Takes the first site that has a finish time, which need not be the one that finishes
    // soonest.
    if (user.listChapter)
        for (const Shared<MapScavengeData>& site : user.listChapter->listMapScavenge)
            if (site->FinishTimeSca != DateTime()) return {site->FinishTimeSca};
    return {};
}

/// When the next foray can be made, while there are fewer than a day has.
Happening FindForay(UserInfo& user, DateTime DailyActivity::* last, int DailyActivity::* count, int cooldown,
                    int most) {
    const Shared<DailyActivity> activity = user.GetDailyActivity();
    // With a limit of 3, a count of 3 already ends the announcements.
    if (!activity || (*activity).*count >= most) return {};
    // A last foray at 10:00 and a cooldown of 3600 seconds give 11:00. When the cooldown is long
    // over, the result lies in the past and Update schedules nothing.
    return {(*activity).*last + TimeSpan::FromSeconds(double(cooldown))};
}

Happening TodayAt(int hour) {
    // At 8:00, hour 9 is an hour ahead. After 9:00 it is past, so nothing is scheduled for this
    // kind until the local date changes at midnight.
    return {LocalNow().Date() + TimeSpan::FromHours(hour)};
}

const Kind kinds[] = {
    {NotificationId::UpgradeWeapon, "Notify_TitleWeaponUpgrade"_text, "Notify_WeaponUpgradeSuccessfull"_text,
     [](UserInfo& user) {
         const Shared<WeaponData> weapon = user.FindUpgradingWeapon();
         return weapon ? Happening{weapon->FinishTime, weapon->WeaponName} : Happening{};
     }},
    {NotificationId::UpgradeBuilding, "Notify_TitleBuildingUpgrade"_text,
     "Notify_BuildingUpgradeSuccessfull"_text,
     [](UserInfo& user) {
         const Shared<BuildingInfo> building = user.FindUpgradingBuilding();
         return building ? Happening{building->EndBuildingTime, building->Name} : Happening{};
     }},
    {NotificationId::CraftWeapon, "Notify_TitleWeaponCraft"_text, "Notify_WeaponCraftSuccessfull"_text,
     [](UserInfo& user) { return First(user.GetCraftingWeapons(), &WeaponData::WeaponName); }},
    {NotificationId::CraftVehicle, "Notify_TitleVehicleCraft"_text, "Notify_VehicleCraftSuccessfull"_text,
     [](UserInfo& user) { return First(user.GetCraftingVehicles(), &VehicleData::Name); }},
    {NotificationId::UpgradeVehicle, "Notify_TitleVehicleUpgrade"_text,
     "Notify_VehicleUpgradeSuccessfull"_text,
     [](UserInfo& user) { return First(user.GetUpgradingVehicles(), &VehicleData::Name); }},
    {NotificationId::Survivor, "Notify_TitleSurvivorFull"_text, "Notify_SurvivorFull"_text,
     [](UserInfo& user) { return Happening{user.GetSurvivorGateFullTime()}; }},
    {NotificationId::Morning, "Notify_Title_9AM"_text, "Notify_9AM"_text,
     [](UserInfo&) { return TodayAt(9); }, true},
    {NotificationId::Evening, "Notify_Title_21H"_text, "Notify_21H"_text,
     [](UserInfo&) { return TodayAt(21); }, true, 6},
    {NotificationId::Scavenge, "Notify_TitleScavengeFinish"_text, "Notify_ScavengeFinish"_text,
     [](UserInfo& user) { return FindScavenge(user); }},
    {NotificationId::FoodForay, "Notify_TitleFoodForay"_text, "Notify_FoodForay"_text,
     [](UserInfo& user) {
         return FindForay(user, &DailyActivity::LastTimeScout, &DailyActivity::MissionScanCount,
                          Single<GameConfig>().OtherCfg->TimeCoolDownScout,
                          GameConfig::GetMaxDailyMissionScans());
     }},
    {NotificationId::PartForay, "Notify_TitlePartForay"_text, "Notify_PartForay"_text,
     [](UserInfo& user) {
         return FindForay(user, &DailyActivity::LastTimeFarm2Scout, &DailyActivity::Farm2Count,
                          Single<GameConfig>().OtherCfg->TimeCoolDownFarm2Scout,
                          GameConfig::GetMaxDailyFarm2Runs());
     }},
};

}  // namespace

void NotificationScheduler::StartNotificationScheduler() {
    if (running.IsDone()) running = Run(KeepInStep());
}

void NotificationScheduler::Cancel(NotificationId id) {
    // Forgetting the time as well lets Update schedule this kind again, even for the very same
    // time.
    DicLocalNotifycation.Remove(NameOf(id));
    Notifications::Cancel(int(id));
}

Routine NotificationScheduler::KeepInStep() {
    for (;;) {
        // A scheduled notification keeps the words it was given, so a new language cancels them
        // all and the round below schedules them again in that language.
        if (language != Texts::GetLanguage()) {
            language = Texts::GetLanguage();
            for (const Kind& kind : kinds) Cancel(kind.id);
        }
        for (std::size_t i = 0; i < std::size(kinds); ++i) {
            Update(int(i));
            co_await NextFrame();  // one a frame: some of them search long lists
        }
        co_await Seconds(1);
    }
}

void NotificationScheduler::Update(int index) {
    const Kind& kind = kinds[index];
    const std::string key = NameOf(kind.id);
    const Happening next = kind.find(User());
    // Both times must come from the same clock. The difference is then free of it and can be added
    // to the device's own time below.
    const TimeSpan left = next.time - (kind.isLocal ? LocalNow() : ServerNow());
    // With 4 as the limit, 3.9 seconds truncate to 3 and cancel, while 4.0 still stands. As the
    // device is told a time 3 seconds after the event, this cancels well before it would speak.
    if (next.time == DateTime() || Truncate(left.TotalSeconds()) < kind.soon) {
        if (DicLocalNotifycation.Has(key)) Cancel(kind.id);
        return;
    }
    // The time alone is compared: another thing that ends at the same moment does not change the
    // text.
    if (DicLocalNotifycation.Find(key) == next.time) return;
    // A little later than it happens: the clocks of device and service differ.
    constexpr int margin = 3;
    // If 10 minutes are left and the device's clock shows 11:52:00, it is told 12:02:03, whatever
    // the server's clock shows. A thing's code goes into the text as its display name.
    Notifications::Schedule(
        int(kind.id), UtcNow() + left + TimeSpan::FromSeconds(margin), L(kind.title),
        next.code.empty() ? L(kind.text) : L(kind.text, GameConfig::GetDisplayName(next.code)));
    DicLocalNotifycation.Set(key, next.time);
}

void NotificationScheduler::Describe(Class<NotificationScheduler>& c) {
    FIELD(DicLocalNotifycation);
}
COMPONENT(NotificationScheduler);

}  // namespace rovane
