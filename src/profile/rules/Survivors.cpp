/*
 * Computes how many survivors wait at the gate, when the next one comes and when the gate is full,
 * and takes the waiting ones in. These answers rest on an interval in seconds, which the radio
 * tower gives, and on a capacity, which is a share of the most survivors the player may have.
 * CollectWaitingSurvivors alone writes: it lowers ExtraSurvivor or moves ArrivedSurTime, from
 * which later counts start. The lookups of buildings and of their values by level serve other
 * rules as well.
 */
#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/RadioInfo.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

// Survivors follow the call of the radio tower and wait at the gate until the player takes them in. How many
// wait is never stored: it follows from the time since `ArrivedSurTime`.
namespace rovane {

int UserInfo::GetMaxSurvivor() const {
    return Gamer ? Gamer->MaxSurvivor : 0;
}

std::int64_t UserInfo::GetMaxFood() const {
    return Gamer ? Gamer->MaxFood : 0;
}

// A limit of 0 or less means no limit. That also covers a missing Gamer, so the next line may use
// it. Food above the limit leaves room 0, not a negative number.
std::int64_t UserInfo::GetRoomForFood() const {
    if (GetMaxFood() <= 0) return INT64_MAX;
    return std::max<std::int64_t>(GetMaxFood() - Gamer->Food, 0);
}

/// Seconds for one survivor by the tower's level alone; 0 or less: nobody comes.
static int GetTowerInterval(const UserInfo& user) {
    // Bounded before the cast, as a larger value would wrap.
    return int(std::min<std::int64_t>(user.GetBuildingValue("B_RadioTower"_building), INT32_MAX));
}

// The tower is asked for first, so even in the first chapter nobody comes without it. There its
// level doesn't matter.
int UserInfo::GetSurvivorArrivalInterval() const {
    if (!FindBuilding("B_RadioTower"_building) ||
        !Single<GameConfig>().m_buildingCfg.Has("B_RadioTower"_building))
        return 0;
    const Shared<ChapterData> chapter = GetCurrentChapter();
    if (chapter && chapter->Idx == 0) return 5;  // newcomers need not wait
    return std::max(0, GetTowerInterval(*this));
}

// A share of 0.25 and at most 50 survivors give 12, as the fraction is dropped.
int UserInfo::GetSurvivorWaitCapacity() const {
    const Shared<OtherConfig::RadioConfig> radio = Single<GameConfig>().OtherCfg->RadioCfg;
    return radio ? Truncate(radio->TyLeSurvivorWait * float(GetMaxSurvivor())) : 0;
}

/// How many intervals have passed; below 0 when the time lies ahead.
static std::int64_t CountIntervals(DateTime since, int interval) {
    // An interval of 0 would divide by zero; both callers rule it out first.
    return (ServerNow() - since).ticks / TimeSpan::FromSeconds(interval).ticks;
}

// An unset ArrivedSurTime counts as a full gate. With an interval of 60 s, a capacity of 10 and
// 300 s passed, 5 wait. ExtraSurvivor comes on top and the capacity doesn't limit it.
int UserInfo::GetWaitingSurvivorCount(bool includeExtra) const {
    const int interval = GetSurvivorArrivalInterval();
    if (interval < 1 || !RadioData) return 0;
    std::int64_t count = GetSurvivorWaitCapacity();
    if (RadioData->ArrivedSurTime != DateTime())
        count = std::min(count, CountIntervals(RadioData->ArrivedSurTime, interval));
    return Truncate(double(count)) + (includeExtra ? RadioData->ExtraSurvivor : 0);
}

// An empty answer means success, even if nobody was waiting; otherwise it is the text of the
// refusal, and nothing has changed.
std::string UserInfo::CollectWaitingSurvivors() {
    if (!Gamer || !RadioData) return "Mes_InvalidRequest"_text;
    if (Gamer->Survivor >= GetMaxSurvivor()) return "Mes_FullSurvivor"_text;
    const int interval = GetTowerInterval(*this);
    if (interval <= 0) return "Mes_InvalidRequest"_text;

    const int waiting = GetWaitingSurvivorCount(true);
    // The test for a full house above leaves room for at least 1, so the upper bound can't fall
    // below the lower, which std::clamp forbids.
    const int taken = std::clamp(waiting, 0, GetMaxSurvivor() - Gamer->Survivor);
    // Extras go in first. If they are enough, the clock of arrivals is left alone.
    if (RadioData->ExtraSurvivor >= taken) {
        RadioData->ExtraSurvivor -= taken;
    } else {
        // Who did not fit stays: the arrivals begin again just so long ago.
        RadioData->ExtraSurvivor = 0;
        RadioData->ArrivedSurTime = ServerNow() - TimeSpan::FromSeconds(double(waiting - taken) * interval);
    }
    ApplyRewards({.survivors = taken});
    Effects& effects = Single<Session>().GetEffects();
    effects.SpawnEffectSurGate(taken);
    effects.RefreshSurvivorGadget();
    return "";
}

// Rounds the time passed up to a whole interval: 130 s at 60 s each gives 180 s after `since`.
// Exactly on an arrival it gives now. The capacity plays no part here.
DateTime UserInfo::GetNextSurvivorArrivalTime() const {
    const DateTime since = RadioData ? RadioData->ArrivedSurTime : DateTime();
    const int interval = GetSurvivorArrivalInterval();
    const DateTime now = ServerNow();
    if (interval < 1 || since == DateTime() || since >= now) return since;
    const std::int64_t step = TimeSpan::FromSeconds(interval).ticks;
    return since + TimeSpan{((now - since).ticks + step - 1) / step * step};
}

DateTime UserInfo::GetSurvivorGateFullTime() const {
    const int interval = GetSurvivorArrivalInterval(), capacity = GetSurvivorWaitCapacity();
    if (interval < 1 || !RadioData || RadioData->ArrivedSurTime == DateTime() ||
        CountIntervals(RadioData->ArrivedSurTime, interval) >= capacity)
        return ServerNow();
    // The product is made as a double, so a large capacity can't overflow an int.
    return RadioData->ArrivedSurTime + TimeSpan::FromSeconds(double(capacity) * interval);
}

Shared<BuildingInfo> UserInfo::FindBuilding(const std::string& name) const {
    for (const Shared<BuildingInfo>& each : ListBuilding)
        if (each && each->Name == name) return each;
    return nullptr;
}

// Not owned or not configured gives 0, which callers take as no effect: no shorter farm mission,
// and no arrivals.
std::int64_t UserInfo::GetBuildingValue(const std::string& name) const {
    const Shared<BuildingInfo> building = FindBuilding(name);
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(name);
    return building && cfg ? cfg->GetValueByLevel(building->Level) : 0;
}

// Level 0 is a building going up for the first time and doesn't count, nor does one whose time has
// run out.
Shared<BuildingInfo> UserInfo::FindUpgradingBuilding() const {
    const DateTime now = ServerNow();
    for (const Shared<BuildingInfo>& each : ListBuilding)
        if (each->EndBuildingTime > now && each->Level >= 1) return each;
    return nullptr;
}

}  // namespace rovane
