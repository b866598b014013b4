/*
 * Fills a GameConfig from the texts of the tables, one step per table or group of tables, and
 * links the records with each other. LoadAll sets the order. A typical step gets its table through
 * Read, writes the Dict key into each record as its name, fills in defaults and resolves
 * references to what was loaded before. Problems come in two grades: a broken link throws and ends
 * the loading, while an unknown reward or chest is only logged. The member `current` holds the
 * name of the table read last, so that an error can tell it.
 */
#include "data/TableLoader.h"

#include "core/Log.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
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

// The order is part of the contract. Chests come before the shop, whose offers are looked up among
// them, and scavenging comes before the chapters, which take their ScavengerCfg from it.
void TableLoader::LoadAll() {
    try {
        LoadOtherConfig();
        LoadVehicleConfig();
        LoadWeaponConfig();
        LoadBuildingConfig();
        LoadConsumableConfig();
        LoadChestConfig();
        LoadZombieConfig();
        LoadCraftConfig();
        LoadScavengeConfig();
        LoadUpgradeConfig();
        LoadUserLevelConfig();
        LoadDailyMissionConfig();
        LoadMapMissionConfig();
        LoadRewardBonusConfig();
        LoadConversationConfig();
        LoadPvPRankConfig();
        LoadTotalFoodUpgradeConfig();
        LoadShopConfig();
        LoadChapterConfig();
        // Reached only if all steps above went through. After an error the flag is as it was,
        // though the tables loaded until then stay in `config`.
        config.IsLoaded = true;
        LoadTextFilter();
    } catch (const std::runtime_error& error) {  // also what a null in the text leads to
        // The table read last is not always the one to correct: a chapter without a farm map gives
        // "Map: Chapter3: no such chapter in FarmWaves", because Map is read after FarmWaves.
        throw Json::Error(current + ": " + error.what());
    }
}

// A text that is there but empty counts as absent, so the steps that ask first leave their part of
// `config` untouched in both cases.
bool TableLoader::Has(const std::string& name) const {
    return texts.Has(name) && !texts[name].empty();
}

template <class T>
T TableLoader::Read(const char* name) {
    // Set before parsing, so that an error in the text itself already bears the right name.
    current = name;
    // The text goes in as a view without being copied, and an absent table as an empty view.
    return Json::Read<T>(Has(name) ? std::string_view(texts[name]) : std::string_view());
}

// An empty answer means that the reward is fine. Anything else is logged with `where` in front,
// and loading goes on.
void TableLoader::CheckRewards(const std::string& where, const List<Shared<PhanThuong>>& rewards) {
    for (const Shared<PhanThuong>& reward : rewards) {
        const std::string problem = GameConfig::CheckRewardItemExists(*reward);
        if (!problem.empty()) Log::Warning(where + problem);
    }
}

void TableLoader::LoadOtherConfig() {
    // The tutorial has a text of its own but lives in OtherConfig, so that object has to be made
    // first. What the Other table may give for the two tutorial fields is replaced.
    config.OtherCfg = New<OtherConfig>(Read<OtherConfig>("Other"));
    const TutorialCfgJson tutorial = Read<TutorialCfgJson>("Tutorial");
    config.OtherCfg->TutorialsActiveFromBase = tutorial.TutorialsActiveFromBase;
    config.OtherCfg->Tutorials = tutorial.Tutorials;
}

void TableLoader::LoadVehicleConfig() {
    config.m_vehicleCfg = Read<Dict<Shared<VehicleCfg>>>("Vehicle");
    for (const auto& [code, vehicle] : config.m_vehicleCfg) {
        vehicle->CodeName = code;
        // A vehicle that names no group gets one that consists of itself: "Sedan_B1" gets
        // {"Sedan_B1"}.
        if (vehicle->SoldierVisualGrp.IsEmpty()) vehicle->SoldierVisualGrp = {code};
        if (vehicle->ProfileName.empty()) vehicle->ProfileName = code;
    }
}

static void DeriveWeaponType(WeaponCfg& weapon) {
    static const struct {
        std::string_view prefix;
        WeaponType type;
    } kinds[] = {
        {"SWORD_", WeaponType::SWORD},       {"BLUNT_", WeaponType::BLUNT},
        {"SPEAR_", WeaponType::SPEAR},       {"BOW_", WeaponType::CROSSBOW},
        {"CROSSBOW_", WeaponType::CROSSBOW}, {"HANDGUN_", WeaponType::HANDGUN},
        {"SHOTGUN_", WeaponType::SHOTGUN},   {"DAGGER_", WeaponType::DAGGER},
        {"SHIELD_", WeaponType::SHIELD},
    };
    // The first fitting prefix wins: "HANDGUN_BASIC1" becomes HANDGUN. "HUNTING_RIFLE_COMMON1"
    // fits none and keeps the type it had after reading. Only the beginning is compared, so "BOW_"
    // does not match inside "CROSSBOW_".
    for (const auto& kind : kinds)
        if (weapon.CodeName.starts_with(kind.prefix)) {
            weapon.WeaponType = kind.type;
            return;
        }
}

void TableLoader::LoadWeaponConfig() {
    // If either text is absent, stats, effects and weapons all stay as they were. Weapon is read
    // last of the three, so the links can be resolved in one pass and errors in them are named
    // after it.
    if (!Has("WeaponStats") || !Has("Weapon")) return;
    config.m_weaponStatCfg = Read<Dict<Shared<WeaponStatCfg>>>("WeaponStats");
    config.m_weaponEffectCfg = Read<Dict<Shared<WeaponEffectConfig>>>("WeaponEffects");
    config.m_weaponCfg = Read<Dict<Shared<WeaponCfg>>>("Weapon");
    for (const auto& [code, weapon] : config.m_weaponCfg) {
        weapon->CodeName = code;
        if (weapon->UpgradeCodeName.empty()) weapon->UpgradeCodeName = "SWORD";
        if (weapon->StatConfigName.empty()) {
            Log::Warning("Weapon stat name is null " + code);
            // The weapon stays in the table, but without stats, effect and derived type. A name
            // that is given and leads nowhere is treated more strictly below.
            continue;
        }
        const Shared<WeaponStatCfg> stats = config.m_weaponStatCfg.Find(weapon->StatConfigName);
        if (!stats) throw Json::Error(code + ": no stat set '" + weapon->StatConfigName + "'");
        weapon->AllStats = stats->AllStats;
        // Worked out for the weapon's own rarity, so weapons of different rarity can name the same
        // stat set.
        weapon->LevelStats = LevelStats::GetStatFromRarity(stats->LevelStats, weapon->Rarity);
        if (!weapon->EffectName.empty()) {
            weapon->Effect = config.m_weaponEffectCfg.Find(weapon->EffectName);
            if (!weapon->Effect) throw Json::Error(code + ": no effect '" + weapon->EffectName + "'");
        }
        DeriveWeaponType(*weapon);
    }
}

void TableLoader::LoadBuildingConfig() {
    config.m_buildingCfg = Read<Dict<Shared<BuildingCfg>>>("Building");
    for (const auto& [key, building] : config.m_buildingCfg) building->Name = key;
}

void TableLoader::LoadConsumableConfig() {
    config.DicVPTTCfg = Read<Dict<Shared<VPTTConfig>>>("VPTT");
    for (const auto& [code, item] : config.DicVPTTCfg) item->Name = code;
}

void TableLoader::LoadChestConfig() {
    if (!Has("Ruong")) return;
    config.DicRuongCfg = Read<Dict<Shared<RuongConfig>>>("Ruong");
    for (const auto& [code, chest] : config.DicRuongCfg) {
        chest->CodeName = code;
        // The lambda captures nothing, so CheckRewards must stay static. Each entry has a single
        // reward, which is wrapped in a list of one to fit.
        const auto check = [](const std::string& where, const auto& groups) {
            for (const Shared<RuongConfig::RuongItemConfig>& group : groups)
                for (const Shared<RuongConfig::BasePTConfig>& entry : group->ListBasePT)
                    CheckRewards(where, {entry->PT});
        };
        check("RuongConfig - ListPTChon - ", chest->ListPTChon);
        check("RuongConfig - ListPTCoDinh - ", chest->ListPTCoDinh);
    }
}

void TableLoader::LoadZombieConfig() {
    config.m_zombieCfg = Read<Dict<Shared<ZombieCfg>>>("Zombie");
    for (const auto& [key, zombie] : config.m_zombieCfg) {
        // The type is not a field of the text but comes from the key. A key that is no member of
        // the enum ends the loading, as there is no value to give the record.
        const std::optional<ZombieType> type = FromName<ZombieType>(key);
        if (!type) throw Json::Error("ZombieType has no member '" + key + "'");
        zombie->ZomType = *type;
    }
}

void TableLoader::LoadCraftConfig() {
    config.m_craftCfg = Read<Dict<Shared<CraftCfg>>>("CraftInfo");
    for (const auto& [code, craft] : config.m_craftCfg) craft->CodeName = code;
}

void TableLoader::LoadScavengeConfig() {
    config.m_ScrapScavengeCfg = Read<Dict<Shared<ScavengeCfg>>>("ScapScavenge");
}

void TableLoader::LoadUpgradeConfig() {
    config.m_upgradeCfg = Read<Dict<Shared<UpgradeCfg>>>("UpgradeInfo");
    for (const auto& [code, upgrade] : config.m_upgradeCfg) upgrade->CodeName = code;
}

void TableLoader::LoadUserLevelConfig() {
    config.DicUserLevelCfg = Read<Dict<std::int64_t>>("UserLevel");
}

// Daily and map missions have the same record type and share this. The table name also begins the
// warnings, as in "DailyMissionConfig: KEY - ListItemNeed: ".
Dict<Shared<DailyMissionCfg>> TableLoader::ReadMissions(const char* name) {
    const auto missions = Read<Dict<Shared<DailyMissionCfg>>>(name);
    for (const auto& [key, mission] : missions) {
        mission->Name = key;
        const std::string where = name + std::string("Config: ") + key;
        CheckRewards(where + " - ListPhanThuong: ", mission->ListPhanThuong);
        CheckRewards(where + " - ListItemNeed: ", mission->ListItemNeed);
    }
    return missions;
}

void TableLoader::LoadDailyMissionConfig() {
    config.DicDailyMissionCfg = ReadMissions("DailyMission");
}

void TableLoader::LoadMapMissionConfig() {
    config.DicMapMissionCfg = ReadMissions("MapMission");
}

void TableLoader::LoadRewardBonusConfig() {
    // Without the text the member keeps what it had instead of being overwritten.
    if (Has("PhanThuongBonus"))
        config.m_PTBonus = Read<Dict<List<Shared<PhanThuongBonusCfg>>>>("PhanThuongBonus");
}

void TableLoader::LoadConversationConfig() {
    if (!Has("Conversation")) return;
    config.DicConversation = Read<Dict<Shared<ListTalkingData>>>("Conversation");
    for (const auto& [key, conversation] : config.DicConversation) conversation->Name = key;
}

void TableLoader::LoadPvPRankConfig() {
    if (Has("PVPSeason")) config.m_PVPCfg = Read<List<Shared<RankPVPCfg>>>("PVPSeason");
}

void TableLoader::LoadTotalFoodUpgradeConfig() {
    if (Has("TotalFoodUpgrade"))
        config.DicTotalFoodUpgradeCfg = Read<Dict<List<Shared<TotalFoodUpgradeConfig>>>>("TotalFoodUpgrade");
}

template <class Items>
void TableLoader::CheckOffers(const std::string& list, const Items& offers) const {
    // Looks into DicRuongCfg, so the chests must be loaded by now; otherwise each chest on offer
    // would draw a warning.
    for (const Shared<ShopConfig::ShopItemConfig>& offer : offers) {
        CheckRewards("Shop - " + list + " - ", offer->ListPT);
        for (const std::string& chest : offer->ListRuongOffer)
            if (!config.DicRuongCfg.Has(chest))
                Log::Warning("Shop - " + list + " - Ruong ko ton tai: " + chest);
    }
}

void TableLoader::LoadShopConfig() {
    if (!Has("Shop")) return;
    config.ShopCfg = New<ShopConfig>(Read<ShopConfig>("Shop"));
    const ShopConfig& shop = *config.ShopCfg;
    // Tested before the loops below go through both lists. ShopCfg is already set at this point,
    // so after this error `config` keeps the incomplete shop.
    if (!shop.ListPackageDaily || !shop.ListPackageStore)
        throw Json::Error("ListPackageDaily or ListPackageStore is missing");
    CheckOffers("ListProgressOffer", shop.ListProgressOffer);
    for (const auto& package : shop.ListPackageDaily) CheckOffers("ListPackageDaily", package->ListShopItem);
    for (const auto& package : shop.ListPackageStore) CheckOffers("ListPackageStore", package->ListShopItem);
}

void TableLoader::LoadChapterConfig() {
    // Farm and arena maps live on only through the chapters that take them. Both Dicts are local,
    // so rows whose key is no chapter are dropped without a message.
    const auto farms = Read<Dict<Shared<MapCfg>>>("FarmWaves");
    const auto arenas = Read<Dict<Shared<MapCfg>>>("FarmPUBG");
    config.m_Chapter = Read<Dict<Shared<ChapterCfg>>>("Map");
    for (const auto& [key, chapter] : config.m_Chapter) {
        // The farm map is required. Arena and scavenging are optional, and a chapter without them
        // keeps these fields as they were read.
        if (!farms.Has(key)) throw Json::Error(key + ": no such chapter in FarmWaves");
        chapter->FarmMap = farms.Find(key);
        if (arenas.Has(key)) chapter->PvPMap = arenas.Find(key);
        if (config.m_ScrapScavengeCfg.Has(key)) chapter->ScavengerCfg = config.m_ScrapScavengeCfg.Find(key);
    }
}

void TableLoader::LoadTextFilter() {
    if (!Has("TextFilter")) return;
    const std::string& text = texts["TextFilter"];
    // A list of its own: the old one belongs to whoever keeps the old tables.
    List<std::string> lines = config.ListTextFilters.Copy();
    // Either line end character closes a piece, and empty pieces are skipped, which covers blank
    // lines and "\r\n" alike. In "ab\r\ncd" the first piece ends at 2, the one from 3 to 3 is
    // empty, and the last runs from 4 to the end at 6, giving "ab" and "cd". A last line without a
    // line end is kept.
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = std::min(text.find_first_of("\r\n", start), text.size());
        if (end > start) lines.Add(text.substr(start, end - start));
        start = end + 1;
    }
    config.ListTextFilters = lines;
}

}  // namespace rovane
