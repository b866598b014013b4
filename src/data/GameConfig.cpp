/*
 * Holds the configuration tables and the rules that look things up in them directly. ReadTables
 * turns a folder into texts by table name, and LoadAll hands those to TableLoader, which fills
 * this object. Lookups therefore find something only after a load, as most tables start empty. The
 * experience lookups share one helper that builds a text key and falls back to a common weapon
 * row.
 */
#include "data/GameConfig.h"

#include "core/FileTools.h"
#include "core/Host.h"
#include "data/AtLevel.h"
#include "data/GameRulesHelper.h"
#include "data/TableLoader.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CraftCfg.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/config/RuongConfig.h"
#include "data/config/ShopConfig.h"
#include "data/config/TutorialData.h"
#include "data/config/VPTTConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/config/ZombieCfg.h"

namespace rovane {

GameConfig::GameConfig() : ShopCfg(New<ShopConfig>()), OtherCfg(New<OtherConfig>()) {}

// Each name serves both as the file's name and as the key of its text in ReadTables, so renaming
// one means renaming its file.
const List<std::string>& GameConfig::GetTableNames() {
    static const List<std::string> names = {"Map",          "FarmWaves",    "FarmPUBG",
                                            "Vehicle",      "Weapon",       "Building",
                                            "Other",        "Tutorial",     "VPTT",
                                            "Zombie",       "WeaponStats",  "WeaponEffects",
                                            "CraftInfo",    "ScapScavenge", "UpgradeInfo",
                                            "UserLevel",    "DailyMission", "MapMission",
                                            "Conversation", "PVPSeason",    "TotalFoodUpgrade",
                                            "Shop",         "Ruong",        "PhanThuongBonus",
                                            "TextFilter"};
    return names;
}

Dict<std::string> GameConfig::ReadTables(const std::string& folder) {
    Dict<std::string> texts;
    for (const std::string& name : GetTableNames()) {
        const std::string file = folder + "/" + name + (name == "TextFilter" ? ".txt" : ".json");
        std::optional<std::string> text = ReadFile(file);
        // One unreadable file ends the reading; no table has changed by then, since only texts are
        // gathered here.
        if (!text) throw std::runtime_error("cannot read " + file);
        texts.Set(name, std::move(*text));
    }
    return texts;
}

void GameConfig::LoadAll(const Dict<std::string>& texts) {
    // TableLoader works on this very object, so a failure midway could leave new tables beside old
    // ones. The copy is put back for any exception, which then goes on to the caller.
    const GameConfig before = *this;
    try {
        TableLoader(*this, texts).LoadAll();
    } catch (...) {
        *this = before;
        throw;
    }
}

const List<Color>& GameConfig::VehicleColorsSpec() {
    // Components run from 0 to 1, hence the divisions by 255. There are seven entries, so a place
    // must be below 7.
    static const List<Color> colors = {
        {0, 1, 0, 1}, {0, 0, 1, 1}, {1, 0, 0, 1}, {1, 235.0f / 255, 4.0f / 255, 1},
        {1, 0, 1, 1}, {0, 1, 1, 1}, {0, 0, 0, 1}};
    return colors;
}

Shared<RankPVPCfg> GameConfig::GetPvPRankConfig(int index) const {
    // With five ranks, index 9 gives the fifth and -1 the first; an empty table gives none.
    return AtLevel(m_PVPCfg, index);
}

List<std::string> GameConfig::GetPvPBotZombieLineup(const std::string& mapName) {
    if (mapName == "BadPVP_1") return {"ZomRat", "ZomDog", "ZomTank", "ZomBull"};
    if (mapName == "BadPVP_2") return {"Zomboom", "ZomDog", "ZomTank", "ZomRat"};
    if (mapName == "BadPVP_3") return {"ZomTank", "ZombieBulletProof", "ZombieBulletProofTank", "Zomboom"};
    if (mapName == "BadPVP_4")
        return {"ZombieRange", "ZombieBulletProof", "ZomTank", "ZombieBulletProofTank"};
    if (mapName == "BadPVP_5") return {"Zomboom", "ZombieRange", "ZomTank", "ZomDog"};
    return List<std::string>::Empty();
}

std::string GameConfig::GetRandomPopularName() {
    return "PopularName_" + std::to_string(GameRulesHelper::GetRandom(1, 20));
}

/// What the table says for "{code}_{level}{action}".
static std::int64_t GetExp(const GameConfig& config, const std::string& code, int level, const char* action) {
    const char* const everyWeapon = "BLUNT_BASIC1";
    // Code "B_Farm", level 3 and "_Upgrade" make "B_Farm_3_Upgrade"; the action brings its own
    // underscore.
    const std::string key = code + "_" + std::to_string(level) + action;
    // A row that exists is final, even when it says 0.
    if (config.DicUserLevelCfg.Has(key)) return config.DicUserLevelCfg.Find(key);
    // Ends the search for codes that are no weapons, and for the common row itself, which would
    // otherwise call itself forever. A weapon without a row for crafting at level 3 thus gets
    // "BLUNT_BASIC1_3_Craft", or 0 if that is absent too.
    if (code == everyWeapon || !config.m_weaponCfg.Has(code)) return 0;
    return GetExp(config, everyWeapon, level, action);
}

std::int64_t GameConfig::GetCraftExp(const std::string& code, int level) const {
    return GetExp(*this, code, level, "_Craft");
}

std::int64_t GameConfig::GetUpgradeExp(const std::string& code, int level) const {
    return GetExp(*this, code, level, "_Upgrade");
}

// Names each non-static data member, the flag IsLoaded included; a new table needs its own line
// here to be described.
void GameConfig::Describe(Class<GameConfig>& c) {
    FIELD(DicConversation);
    FIELD(m_Chapter);
    FIELD(m_vehicleCfg);
    FIELD(m_buildingCfg);
    FIELD(m_craftCfg);
    FIELD(m_upgradeCfg);
    FIELD(m_ScrapScavengeCfg);
    FIELD(m_weaponCfg);
    FIELD(DicVPTTCfg);
    FIELD(DicUserLevelCfg);
    FIELD(DicDailyMissionCfg);
    FIELD(DicMapMissionCfg);
    FIELD(m_zombieCfg);
    FIELD(m_weaponStatCfg);
    FIELD(m_weaponEffectCfg);
    FIELD(DicTotalFoodUpgradeCfg);
    FIELD(DicRuongCfg);
    FIELD(m_PTBonus);
    FIELD(ShopCfg);
    FIELD(m_PVPCfg);
    FIELD(OtherCfg);
    FIELD(ListTextFilters);
    FIELD(IsLoaded);
}

}  // namespace rovane
