/*
 * Draws up a day's mini battles for one chapter and picks out those that can be fought now. Times
 * are stored as text, so the schedule writes them with `ToText` and the check parses them again.
 */
#include "data/player/MiniBattleInfo.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/config/OtherConfig.h"

namespace rovane {

// The result is never null. Without settings, without an entry for the chapter or without missions
// in it, the schedule is simply empty.
Shared<MiniBattleInfo> MiniBattleInfo::GenMiniBattleInfo(const std::string& gid, int chapterIndex) {
    Shared<MiniBattleInfo> day = New<MiniBattleInfo>();
    day->GID = gid;
    const Shared<OtherConfig::MiniBattleConfig> cfg = Single<GameConfig>().OtherCfg->MiniBattleCfg;
    if (!cfg) return day;

    for (const auto& chapter : cfg->MiniMission) {
        if (chapter->ChapterIndex != chapterIndex) continue;
        if (chapter->ListMiniMission.IsEmpty()) return day;
        // The offset adds up: gaps of 100, 200 and 150 seconds put battles 100, 300 and 450
        // seconds from now. Even the first one has to be waited for.
        int offset = GameRulesHelper::GetRandom(cfg->MinSecondAdd, cfg->MaxSecondAdd);
        for (int i = 0; i < cfg->MaxBattleInDay; ++i) {
            Shared<BattleInfo> battle = New<BattleInfo>();
            battle->MapName = GameRulesHelper::GetRandom(chapter->ListMiniMission)->MapName;
            battle->BattleTime = (ServerNow() + TimeSpan::FromSeconds(offset)).ToText();
            day->ListBattleInfo.Add(battle);
            offset += GameRulesHelper::GetRandom(cfg->MinSecondAdd, cfg->MaxSecondAdd);
        }
        return day;
    }
    return day;
}

// A battle stays due until it is won. A time that cannot be parsed counts as the latest possible
// date, so that battle does not come due.
List<Shared<MiniBattleInfo::BattleInfo>> MiniBattleInfo::GetDue() const {
    List<Shared<BattleInfo>> due = List<Shared<BattleInfo>>::Empty();
    for (const Shared<BattleInfo>& battle : ListBattleInfo)
        if (!battle->IsWin && DateTime::Parse(battle->BattleTime).value_or(DateTime::Latest()) <= ServerNow())
            due.Add(battle);
    return due;
}

void MiniBattleInfo::BattleInfo::Describe(Class<BattleInfo>& c) {
    FIELD(MapName).NullWhenEmpty();
    FIELD(BattleTime).NullWhenEmpty();
    FIELD(IsWin);
}

void MiniBattleInfo::Describe(Class<MiniBattleInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(ListBattleInfo);
}

}  // namespace rovane
