/*
 * Answers questions of progress, largely from the configuration tables: when things unlock, how
 * long they take, what they yield and which missions may appear. The farm bonus rests on one
 * count, the whole periods in the elapsed time, which selects the reward and forms the mark. User
 * levels start at 1 and are limited by the number of rows in MaxExp, and the limit for the
 * headquarters follows from the user's level.
 */
#include "core/Format.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/AtLevel.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"

// Levels, limits, times and what may appear where.
namespace rovane {

int GameConfig::GetPvPUnlockChapter() {
    return 2;
}

int GameConfig::GetFoodForayUnlockChapter() {
    return 2;
}

int GameConfig::GetMaxDailyMissionScans() {
    return 3;
}

int GameConfig::GetMaxDailyFarm2Runs() {
    return 3;
}

int GameConfig::GetForayResetCost() {
    return Single<GameConfig>().OtherCfg->CostForayReset;
}

std::string GameConfig::GetFarm2MapName(const std::string& chapter) {
    return chapter == "Chapter1" ? "" : Single<GameConfig>().OtherCfg->MapFarm2ByChapter[chapter]->Name;
}

int GameConfig::GetScavengeTime(const std::string& chapter, const Shared<BuildingInfo>& hut) {
    const GameConfig& config = Single<GameConfig>();
    const std::int64_t saved = hut ? config.m_buildingCfg[hut->Name]->GetValueByLevel(hut->Level) : 0;
    // The saving is a percentage: 25 with a Time of 3600 leaves 2700. Without a hut the full time
    // remains.
    return Truncate(float(100 - saved) / 100 * float(config.m_Chapter[chapter]->ScavengerCfg->Time));
}

int GameConfig::GetFarmBonusPeriods(const std::string& chapter, TimeSpan elapsed) {
    const float hours = Single<GameConfig>().m_Chapter[chapter]->TimeFarmBonus;
    // Only whole periods count: 9.5 hours with a period of 4 give 2. The test also keeps a period
    // of 0 from being divided by.
    return hours > 0 ? Floor(float(elapsed.TotalHours()) / hours) : 0;
}

Shared<PhanThuong> GameConfig::GetFarmBonusReward(const std::string& chapter, TimeSpan elapsed) {
    const ChapterCfg& cfg = *Single<GameConfig>().m_Chapter[chapter];
    const List<std::string>& items = cfg.ListPhanThuongFarmBonus;
    // An empty list has to be caught here, or the remainder below would be taken by 0.
    if (cfg.TimeFarmBonus <= 0 || items.IsEmpty()) return nullptr;
    // The items come round in turn: with 3 items, 5 periods give index 2 and 6 periods index 0
    // again.
    return PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 1,
                            items[GetFarmBonusPeriods(chapter, elapsed) % items.Count()]);
}

TimeSpan GameConfig::GetFarmBonusTimeSpan(const std::string& chapter, int periods) {
    const TimeSpan span =
        TimeSpan::FromHours(float(periods) * Single<GameConfig>().m_Chapter[chapter]->TimeFarmBonus);
    // Whole days are taken off: 7 periods of 4 hours make 28 hours and give 4.
    return span - TimeSpan::FromDays(span.Days());
}

std::string GameConfig::GetFarmBonusMark(const std::string& chapter, TimeSpan elapsed) {
    return Format("{0}_{1}", FarmBonus, GetFarmBonusPeriods(chapter, elapsed));
}

int GameConfig::GetFarmProduction(DateTime start, DateTime end, const Shared<FarmResource>& resource,
                                  int percent) const {
    if (end <= start || !resource) return 0;
    // Ten minutes at 6 a minute make 60, and 150 percent of that is 90. The fraction is dropped
    // only at the end.
    return Truncate(percent * ((end - start).TotalSeconds() * resource->CountPerMinute / 60) / 100);
}

TimeSpan GameConfig::GetMailLifetime() {
    return TimeSpan::FromDays(7);
}

int GameConfig::GetMaxUserLevel() const {
    return OtherCfg->MaxExp.Count();
}

std::int64_t GameConfig::GetExpForLevel(int level) const {
    // With 50 rows, level 50 asks for index 49 and level 51 gets the huge number.
    if (level > GetMaxUserLevel()) return 0x3FFF'FFFF'FFFF'FFFF;  // the last level is never left
    return AtLevel(OtherCfg->MaxExp, level - 1);
}

int GameConfig::GetMaxHeadquartersLevel(int userLevel) const {
    const List<int>& needed = m_buildingCfg["B_Headquarters"_building]->ListUserLvlReq;
    // Goes down from the top level to the first whose demand is met: demands of 1, 5 and 10 give a
    // user of level 7 headquarters level 2. A user below the first demand gets 0.
    int level = needed.Count();
    while (level > 0 && needed[level - 1] > userLevel) --level;
    return level;
}

List<Shared<PhanThuong>> GameConfig::GetLevelUpReward(int) const {
    return {PhanThuong::Make(LoaiPhanThuong::Gem, 10)};
}

int GameConfig::GetLoudspeakerSurvivors(const std::string& code) {
    return code == "VP_Loa1" ? 5 : code == "VP_Loa2" ? 10 : code == "VP_Loa3" ? 30 : 0;
}

template <class Test>
static List<Shared<DailyMissionCfg>> Filter(const Dict<Shared<DailyMissionCfg>>& table, Test test) {
    List<Shared<DailyMissionCfg>> rows = List<Shared<DailyMissionCfg>>::Empty();
    for (const auto& [name, row] : table)
        if (test(*row)) rows.Add(row);
    return rows;
}

List<Shared<DailyMissionCfg>> GameConfig::GetDailyMissionsForChapter(int chapterIndex) const {
    return Filter(DicDailyMissionCfg, [&](const DailyMissionCfg& row) {
        // An empty list here means any chapter; for the map missions below it means no map.
        return row.ListChapterAppear.IsEmpty() || row.ListChapterAppear.Contains(chapterIndex);
    });
}

List<Shared<DailyMissionCfg>> GameConfig::GetMainMapMissions(const std::string& mapName) const {
    return Filter(DicMapMissionCfg,
                  [&](const DailyMissionCfg& row) { return row.ListMainMapAppear.Contains(mapName); });
}

List<Shared<DailyMissionCfg>> GameConfig::GetSideMapMissions(const std::string& mapName) const {
    return Filter(DicMapMissionCfg,
                  [&](const DailyMissionCfg& row) { return row.ListSideMapAppear.Contains(mapName); });
}

}  // namespace rovane
