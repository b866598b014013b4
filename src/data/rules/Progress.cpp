#include "data/GameConfig.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"

// Levels, limits, times and what may appear where.
namespace rovane {

TimeSpan GameConfig::GetMailLifetime() {
    return TimeSpan::FromDays(7);
}

std::int64_t GameConfig::GetExpForLevel(int level) const {
    const List<std::int64_t>& table = OtherCfg->MaxExp;
    if (level > table.Count()) return 0x3FFF'FFFF'FFFF'FFFF;  // the last level is never left
    return table[level < 1 ? 0 : level - 1];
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
