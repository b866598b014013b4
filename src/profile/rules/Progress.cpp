/*
 * Works out its answers from the saved state in UserInfo at each call and keeps no cache of them.
 * The chapter with the highest Idx is the current one, and the answers on maps, side missions,
 * scavenging and the arena start from it. Where that chapter is missing, they come out as null, 0
 * or false. GetDailyActivity is the one that writes: it brings the stored counts and their clocks
 * up to the server's time before it hands them out.
 */
#include <charconv>

#include "core/Clock.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "profile/UserInfo.h"

// How far the player is, what waits for him, and what he may still do today.
namespace rovane {

// Adds the test's bool as 0 or 1. Entries are dereferenced unchecked, so the list must hold no
// null.
template <class T, class Test>
static int CountIf(const List<Shared<T>>& list, Test test) {
    int count = 0;
    for (const Shared<T>& each : list) count += test(*each);
    return count;
}

// A chapter from here also proves that listChapter is set, which is why callers use listChapter
// without a test of their own.
Shared<ChapterData> UserInfo::GetCurrentChapter() const {
    return listChapter ? GetCurrentChapter(listChapter->ListChapter) : nullptr;
}

// The highest Idx wins, wherever it stands in the list; of two equal ones the earlier stays. An
// empty list gives null.
Shared<ChapterData> UserInfo::GetCurrentChapter(const List<Shared<ChapterData>>& chapters) {
    Shared<ChapterData> latest;
    for (const Shared<ChapterData>& each : chapters)
        if (!latest || each->Idx > latest->Idx) latest = each;
    return latest;
}

Shared<ChapterData> UserInfo::FindChapter(const std::string& name) const {
    return listChapter ? FindById(&ChapterData::Name, name, listChapter->ListChapter) : nullptr;
}

Shared<ChapterCfg> UserInfo::GetCurrentChapterCfg() const {
    const Shared<ChapterData> chapter = GetCurrentChapter();
    return chapter ? Single<GameConfig>().m_Chapter.Find(chapter->Name) : nullptr;
}

// Idx counts from 0 and the unlock number from 1: an unlock chapter of 3 opens the arena at Idx 2.
bool UserInfo::IsArenaOpen() const {
    const Shared<ChapterData> chapter = GetCurrentChapter();
    return chapter && chapter->Idx + 1 >= GameConfig::GetPvPUnlockChapter();
}

Shared<MapData> UserInfo::GetCurrentMissionMap() const {
    if (!Gamer || Gamer->CurrentMission.empty() || !listChapter) return nullptr;
    for (const Shared<MapData>& map : listChapter->listMaps)
        if (map && map->ID == Gamer->CurrentMission) return map;
    return nullptr;
}

Shared<MapData> UserInfo::GetLatestMap() const {
    const Shared<ChapterData> chapter = GetCurrentChapter();
    return chapter ? listChapter->GetOpenMainMapOfChapter(chapter->Name) : nullptr;
}

int UserInfo::CountOpenSideMissions() const {
    const Shared<ChapterData> chapter = GetCurrentChapter();
    if (!chapter) return 0;
    return CountIf(listChapter->GetMapsOfChapter(chapter->Name), [](const MapData& map) {
        return map.Status == "true" && ListUserChapter::IsSideMap(map) && !map.IsCon;
    });
}

// A default FinishTimeSca means that no run was started. It would otherwise lie before now and
// count as finished.
int UserInfo::CountFinishedScavenges() const {
    const Shared<ChapterData> chapter = GetCurrentChapter();
    if (!chapter) return 0;
    const DateTime now = ServerNow();
    return CountIf(listChapter->GetScavengeMapsOfChapter(chapter->Name), [now](const MapScavengeData& site) {
        return site.FinishTimeSca != DateTime() && site.FinishTimeSca < now;
    });
}

int UserInfo::CountNewDailyMissions() const {
    return CountIf(ListDailyMission, [](const DailyMissionInfo& mission) { return mission.isNew; });
}

int UserInfo::CountUnreadMail() const {
    return CountIf(ListMail, [](const MailData& mail) { return mail.Status == MAIL_STATUS::Unread; });
}

// The log is a row of entries parted by ';', and the count stands between an entry's first and
// second '_'. With the prefix "X_", the log "Y_1;X_3_z" gives 3. The first entry that fits
// decides, even when its count can't be read and 0 comes back. The name itself must hold no '_',
// or the wrong piece is read.
int UserInfo::GetDailyLogCount(const std::string& prefix) const {
    std::string_view log = Gamer ? std::string_view(Gamer->LogInDay) : std::string_view();
    while (!log.empty()) {
        std::string_view entry = log.substr(0, log.find(';'));
        // The last entry has no ';' behind it, so nothing more than the entry may be cut off
        // there.
        log.remove_prefix(entry.size() == log.size() ? entry.size() : entry.size() + 1);
        if (!entry.starts_with(prefix)) continue;
        if (entry.find('_') == entry.npos) return 0;
        entry.remove_prefix(entry.find('_') + 1);
        entry = entry.substr(0, entry.find('_'));
        int count = 0;
        const auto [end, error] = std::from_chars(entry.begin(), entry.end(), count);
        // A number that overflows, is empty or has other characters behind it counts as 0.
        return error == std::errc() && end == entry.end() ? count : 0;
    }
    return 0;
}

// The '_' at the end of the prefix keeps a longer name that begins alike from matching.
int UserInfo::GetAdsForayCountToday() const {
    return GetDailyLogCount(std::string(GameConfig::AdsForay) + "_");
}
int UserInfo::GetAdsSurvivorCountToday() const {
    return GetDailyLogCount(std::string(GameConfig::AdsSurvivor) + "_");
}
int UserInfo::GetAdsDailyChestCountToday() const {
    return GetDailyLogCount(std::string(GameConfig::AdsRuongDaily) + "_");
}

// A building value of 25 turns 3600 into 2700. Without the hut the value is 0 and the full time
// stays.
int UserInfo::GetFarmMissionTime() const {
    const float faster = float(GetBuildingValue("B_ScoutingHut"_building));  // percent
    return Truncate(float(Single<GameConfig>().OtherCfg->TimeFarmMission) * ((100 - faster) / 100));
}

int UserInfo::GetScavengeTime() const {
    const Shared<ChapterData> chapter = GetCurrentChapter();
    return chapter ? GameConfig::GetScavengeTime(chapter->Name, FindBuilding("B_ScavengerHut"_building)) : 0;
}

// Even a mere look moves the stored state on, and the caller gets the stored object itself, not a
// copy.
Shared<DailyActivity> UserInfo::GetDailyActivity() {
    if (!DailyActivities) return nullptr;
    const OtherConfig& config = *Single<GameConfig>().OtherCfg;
    const DateTime now = ServerNow();
    const auto hasGrown = [now](DateTime since, int coolDown) { return coolDown > 0 && now > since; };
    const auto grow = [now](int& count, DateTime& since, int coolDown, int most) {
        if (coolDown <= 0) return;
        // With a cool-down of 600 s, 1500 s passed and a count of 1, two full steps make it 3, and
        // `since` moves to 300 s before now.
        const std::int64_t step = TimeSpan::FromSeconds(coolDown).ticks, passed = (now - since).ticks;
        // The comparison is made in 64 bits, so that a very long absence can't overflow the int.
        if (passed >= step) count += passed / step < most ? int(passed / step) : most;
        since = now - TimeSpan{passed % step};  // the part of a cool-down that has run still counts
        if (count <= most) return;
        // Time beyond the limit is not saved up: the count is cut and the clock starts again.
        count = most;
        since = now;
    };
    DailyActivity& daily = *DailyActivities;
    if (hasGrown(daily.LastTimeScout, config.TimeCoolDownScout) ||
        hasGrown(daily.LastTimeFarm2Scout, config.TimeCoolDownFarm2Scout)) {
        grow(daily.MissionScanCount, daily.LastTimeScout, config.TimeCoolDownScout,
             GameConfig::GetMaxDailyMissionScans());
        grow(daily.Farm2Count, daily.LastTimeFarm2Scout, config.TimeCoolDownFarm2Scout,
             GameConfig::GetMaxDailyFarm2Runs());
    }
    return DailyActivities;
}

int UserInfo::GetTotalForay() const {
    return Gamer ? Gamer->TotalForay : 0;
}

// The day of registration is day 1. A RegisterTime ahead of the server's clock can bring this to 0
// or less, which GetForaysPerDay guards against.
int UserInfo::GetDaysSinceRegister() const {
    return (ServerNow() - RegisterTime).Days() + 1;
}

int UserInfo::GetForaysPerDay() const {
    const int days = GetDaysSinceRegister();
    return days > 0 ? GetTotalForay() / days : 0;
}

// Idx 1 and Index 4 give 205: the chapter from 1 in the hundreds, the map from 1 below. With no
// main map open, the highest main Index of the chapter stands in, so the number stays at its last
// map.
int UserInfo::GetCurrentMapNumber() const {
    if (const Shared<MapData> map = GetLatestMap()) return map->ChapIdx * 100 + map->Index + 101;
    const Shared<ChapterData> chapter = GetCurrentChapter();
    if (!chapter) return 0;
    int last = 0;
    for (const Shared<MapData>& map : listChapter->GetMapsOfChapter(chapter->Name))
        if (map->IsMain && map->Index > last) last = map->Index;
    return chapter->Idx * 100 + last + 101;
}

}  // namespace rovane
