/*
 * Keeps the player's level in step with the experience gained and notes flags in two texts, one
 * for the account and one for the day.
 */
#include "data/player/GamerData.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"

namespace rovane {

int GamerData::AddExp(std::int64_t exp) {
    const GameConfig& config = Single<GameConfig>();
    Exp += exp;
    // What each level needs is taken off Exp, and the need is asked anew because it depends on the
    // level. At level 3 with 80, a gain of 150 makes 230; if levels 3 and 4 need 100 and 120, the
    // player ends at level 5 with 10.
    for (std::int64_t need = config.GetExpForLevel(Level); Exp >= need; need = config.GetExpForLevel(Level)) {
        ++Level;
        Exp -= need;
    }
    return Level;
}

bool GamerData::HasAccLogEntry(const std::string& flag) const {
    // The closing ";" is part of the search, so that "step1" is not found in "step12;".
    return AccLog.find(flag + ";") != AccLog.npos;
}

void GamerData::AddAccLogEntry(const std::string& flag) {
    AccLog += flag + ";";
}

bool GamerData::HasLogInDayEntry(const std::string& flag) const {
    return LogInDay.find(flag + ";") != LogInDay.npos;
}

void GamerData::AddLogInDayEntry(const std::string& flag) {
    // The ";" must be written here, or HasLogInDayEntry would not find the flag.
    LogInDay += flag + ";";
}

void GamerData::Describe(Class<GamerData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(DisplayName).NullWhenEmpty();
    FIELD(Exp);
    FIELD(Level).Range(0, 1000);
    FIELD(Gem);
    FIELD(Food);
    FIELD(Survivor).Range(0, 1000000);
    FIELD(MaxFood);
    FIELD(MaxSurvivor).Range(0, 1000000);
    FIELD(TichLuy_Weapon_LEGEND);
    FIELD(TichLuy_Weapon_EPIC);
    FIELD(TichLuy_Weapon_RARE);
    FIELD(Tong_Weapon_LEGEND);
    FIELD(Tong_Weapon_EPIC);
    FIELD(Tong_Weapon_RARE);
    FIELD(SideQuestPercent);
    FIELD(ScavengePercent);
    FIELD(Farm2Percent);
    FIELD(FarmWavePercent);
    FIELD(BattleCode).NullWhenEmpty();
    FIELD(TotalForay);
    FIELD(CurrentMission).NullWhenEmpty();
    FIELD(CurTut).NullWhenEmpty();
    FIELD(AccLog).NullWhenEmpty();
    FIELD(LogInDay).NullWhenEmpty();
    FIELD(ChestSrc).NullWhenEmpty();
    FIELD(CurrentChestList);
    FIELD(LastScavengeScout);
    FIELD(PvPValue);
    FIELD(TimeGenTraderStackMission);
    FIELD(BanTime);
    FIELD(BanMessage).NullWhenEmpty();
}

}  // namespace rovane
