#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct BlueprintData;
struct BuildingCfg;
struct BuildingInfo;
struct ChapterCfg;
struct CraftCfg;
struct DailyMissionCfg;
struct FarmResource;
struct ListTalkingData;
struct OtherConfig;
struct PhanThuong;
struct PhanThuongBonusCfg;
struct RankPVPCfg;
struct RequirementInfo;
struct RuongConfig;
struct ScavengeCfg;
struct ShopConfig;
struct TimeSpan;
struct TotalFoodUpgradeConfig;
struct UpgradeCfg;
struct VehicleCfg;
struct VehicleData;
struct VehicleDoiHinhInfo;
struct VPTTConfig;
struct WeaponCfg;
struct WeaponData;
struct WeaponEffectConfig;
struct WeaponStatCfg;
struct ZombieCfg;

/// The configuration tables, and the rules that need nothing else; PlayerRules has those of a player.
/// `Single<GameConfig>()` is the one in force. Lookups hand out the tables' own records: clone before
/// changing one. Each group of rules names the file that holds it.
class GameConfig {
public:
    GameConfig();

    Dict<Shared<ListTalkingData>> DicConversation = Dict<Shared<ListTalkingData>>::Empty();
    Dict<Shared<ChapterCfg>> m_Chapter = Dict<Shared<ChapterCfg>>::Empty();
    Dict<Shared<VehicleCfg>> m_vehicleCfg = Dict<Shared<VehicleCfg>>::Empty();
    Dict<Shared<BuildingCfg>> m_buildingCfg = Dict<Shared<BuildingCfg>>::Empty();
    Dict<Shared<CraftCfg>> m_craftCfg = Dict<Shared<CraftCfg>>::Empty();
    Dict<Shared<UpgradeCfg>> m_upgradeCfg = Dict<Shared<UpgradeCfg>>::Empty();
    Dict<Shared<ScavengeCfg>> m_ScrapScavengeCfg = Dict<Shared<ScavengeCfg>>::Empty();  // by chapter
    Dict<Shared<WeaponCfg>> m_weaponCfg = Dict<Shared<WeaponCfg>>::Empty();
    Dict<Shared<VPTTConfig>> DicVPTTCfg = Dict<Shared<VPTTConfig>>::Empty();
    Dict<std::int64_t> DicUserLevelCfg = Dict<std::int64_t>::Empty();  // see GetCraftExp
    Dict<Shared<DailyMissionCfg>> DicDailyMissionCfg = Dict<Shared<DailyMissionCfg>>::Empty();
    Dict<Shared<DailyMissionCfg>> DicMapMissionCfg = Dict<Shared<DailyMissionCfg>>::Empty();
    Dict<Shared<ZombieCfg>> m_zombieCfg = Dict<Shared<ZombieCfg>>::Empty();  // by name of the ZombieType
    Dict<Shared<WeaponStatCfg>> m_weaponStatCfg = Dict<Shared<WeaponStatCfg>>::Empty();
    Dict<Shared<WeaponEffectConfig>> m_weaponEffectCfg = Dict<Shared<WeaponEffectConfig>>::Empty();
    Dict<List<Shared<TotalFoodUpgradeConfig>>> DicTotalFoodUpgradeCfg =
        Dict<List<Shared<TotalFoodUpgradeConfig>>>::Empty();  // by name of the RarityType
    Dict<Shared<RuongConfig>> DicRuongCfg = Dict<Shared<RuongConfig>>::Empty();
    Dict<List<Shared<PhanThuongBonusCfg>>> m_PTBonus = Dict<List<Shared<PhanThuongBonusCfg>>>::Empty();
    Shared<ShopConfig> ShopCfg;  // these two are never none
    Shared<OtherConfig> OtherCfg;
    List<Shared<RankPVPCfg>> m_PVPCfg = List<Shared<RankPVPCfg>>::Empty();
    List<std::string> ListTextFilters = List<std::string>::Empty();
    bool IsLoaded = false;

    /// The names of the texts that LoadAll takes.
    static const List<std::string>& GetTableNames();
    /// Those texts from the files of a folder. Throws std::runtime_error when one is missing.
    static Dict<std::string> ReadTables(const std::string& folder);
    /// Replaces the tables by these texts, each under its name; a missing text counts as empty. Throws
    /// Json::Error when one is broken, and leaves everything as it was.
    void LoadAll(const Dict<std::string>& texts);

    // Prefixes in `GamerData.LogInDay`: of the counters of adverts, and of what harvests have brought.
    static constexpr const char* AdsForay = "AdsForay";
    static constexpr const char* AdsSurvivor = "AdsSurvivor";
    static constexpr const char* AdsRuongDaily = "AdsRuongDaily";
    static constexpr const char* FarmBonus = "FarmBonus";
    /// Marker colour of each vehicle of the column, by its place.
    static const List<Color>& VehicleColorsSpec();

    Shared<RankPVPCfg> GetPvPRankConfig(int index) const;  // the nearest rank for an index outside
    /// Four enemies that stand for an opponent's defence on that arena map; empty for any other map.
    static List<std::string> GetPvPBotZombieLineup(const std::string& mapName);
    static std::string GetRandomPopularName();  // a key
    // Experience for an item brought to that level. Weapons without a row of their own count as
    // "BLUNT_BASIC1".
    std::int64_t GetCraftExp(const std::string& code, int level) const;
    std::int64_t GetUpgradeExp(const std::string& code, int level) const;

    // --- Needs and prices: rules/Costs.cpp
    /// None when the tables know neither craft nor upgrade of it. Ends with the blueprint.
    Shared<RequirementInfo> GetCraftRequirement(const std::string& code, int level, int baseLevel) const;
    // These three hand out the table's own entry, or none.
    static Shared<RequirementInfo> GetWeaponUpgradeRequirement(const std::string& code, int index);
    static Shared<RequirementInfo> GetUpgradeRequirement(const std::string& code, int index);
    Shared<RequirementInfo> GetUpgradeInfo(const std::string& upgradeCode, int index) const;
    int GetUpgradeLevelCount(const std::string& upgradeCode) const;
    Shared<RequirementInfo> GetRepairRequirement(const VehicleData& vehicle) const;  // called by nothing
    static int GetRepairTime(const VehicleData& vehicle);
    static int GetHalfRemainder(int percent);  // gems to repair a vehicle in that condition at once
    static int GetVehicleCountCost(const List<Shared<VehicleData>>& vehicles);  // called by nothing
    static int GetGemCost(int seconds);
    static int GetGemCost(const List<Shared<PhanThuong>>& cost, int seconds);
    static int GetGemCost(int scrap, int food, int seconds);
    /// A new list with like items added up; `Time` and `Chest` are left out.
    static List<Shared<PhanThuong>> MergeRewards(const List<Shared<PhanThuong>>& rewards);
    static int GetSellPrice(const std::string& code, std::int64_t count, int chapterIndex);
    Shared<PhanThuong> GetBlueprintRecycleReward(const std::string& code, int baseLevel, int count) const;
    Shared<PhanThuong> GetWeaponRecycleReward(const std::string& code, int baseLevel, int level) const;
    static Shared<PhanThuong> RollWeaponRecycleReward(const std::string& code);        // called by nothing
    int GetTotalUpgradeFood(const std::string& code, int baseLevel, int level) const;  // called by nothing
    static bool IsBlueprintCode(const std::string& code);
    static bool IsPartReward(const PhanThuong& reward);
    /// Empty, or what is missing from the tables.
    static std::string CheckRewardItemExists(const PhanThuong& reward);

    // --- Texts and names of pictures: rules/Texts.cpp
    static int ValidatePlayerName(const std::string& name);      // 0: valid
    static std::string GetNameRefusal(const std::string& name);  // the message's key; empty: valid
    static std::string FormatShortNumber(std::int64_t value, int limit);
    static std::string FormatDuration(TimeSpan span, ETimeParse style);
    static std::string FormatMailTime(TimeSpan age);
    static std::string GetDifficultyText(int difficulty);
    static std::string GetDisplayName(const std::string& code);
    static std::string GetDescription(const std::string& code);
    static std::string GetRewardText(const PhanThuong& reward);
    static std::string GetPvPRankIconName(const std::string& rankName);
    static std::string GetPvPRankLevelIconName(const std::string& rankName);
    struct MapBackground {
        std::string texture;
        int half;  // of the picture: 0 or 1
    };
    static MapBackground GetMapBackground(int chapterIndex);
    static std::string GetVehicleSizeIconName(const VehicleCfg& vehicle);
    static std::string GetResourceIconName(ResourceType type);             // called by nothing
    static std::string ColorizeByTier(int tier, const std::string& text);  // called by nothing
    /// What the end-of-battle report carries, so that the service can tell a genuine one.
    static std::string MakeBattleSignature(const std::string& battleCode, const std::string& accountId,
                                           const std::string& mapId, bool isWin, int zombieKills,
                                           int survivorDeaths, EPlayMode playMode);

    // --- Power without the crew's bonuses: rules/Power.cpp. `StatsCalculator` has the other figures.
    static float GetWeaponDps(const WeaponData& weapon);
    static List<float> GetVehiclePower(const Shared<VehicleData>& vehicle);  // attack, defence
    /// Attack and defence of a column. Weapons count even where their vehicle is gone.
    static List<int> GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column,
                                    const List<Shared<VehicleData>>& vehicles,
                                    const List<Shared<WeaponData>>& weapons);
    static int GetRarityStatBonus(RarityType rarity);

    /// "(x, y, z)" moved by up to half the range; a broken text comes back as it was. In GameRulesHelper.cpp.
    static std::string JitterPositionText(const std::string& text, float range, bool jitterX, bool jitterY,
                                          bool jitterZ);  // called by nothing

    // --- Progress and time: rules/Progress.cpp
    static int GetPvPUnlockChapter();  // chapters from 1
    static int GetFoodForayUnlockChapter();
    static int GetMaxDailyMissionScans();
    static int GetMaxDailyFarm2Runs();
    static int GetForayResetCost();
    static std::string GetFarm2MapName(const std::string& chapter);
    static int GetScavengeTime(const std::string& chapter, const Shared<BuildingInfo>& hut);  // seconds
    static int GetFarmBonusPeriods(const std::string& chapter, TimeSpan elapsed);
    /// The items take turns; none in a chapter without a bonus.
    static Shared<PhanThuong> GetFarmBonusReward(const std::string& chapter, TimeSpan elapsed);
    /// The time of day at which that period begins.
    static TimeSpan GetFarmBonusTimeSpan(const std::string& chapter, int periods);
    /// In `GamerData.LogInDay` once the item of that period has been harvested.
    static std::string GetFarmBonusMark(const std::string& chapter, TimeSpan elapsed);
    int GetFarmProduction(DateTime start, DateTime end, const Shared<FarmResource>& resource,
                          int percent) const;  // called by nothing
    static TimeSpan GetMailLifetime();
    int GetMaxUserLevel() const;
    std::int64_t GetExpForLevel(int level) const;  // to leave it
    int GetMaxHeadquartersLevel(int userLevel) const;
    List<Shared<PhanThuong>> GetLevelUpReward(int level) const;
    static int GetLoudspeakerSurvivors(const std::string& code);
    // Missions that may appear there, in table order.
    List<Shared<DailyMissionCfg>> GetDailyMissionsForChapter(int chapterIndex) const;
    List<Shared<DailyMissionCfg>> GetMainMapMissions(const std::string& mapName) const;
    List<Shared<DailyMissionCfg>> GetSideMapMissions(const std::string& mapName) const;

    // --- Orders for Sort: negative when the first goes first, none last, large figures first.
    // rules/Orders.cpp.
    using Weapon = Shared<WeaponData>;
    using Blueprint = Shared<BlueprintData>;
    static int CompareWeaponsByOffense(const Weapon& a, const Weapon& b);
    static int CompareWeaponsByDefense(const Weapon& a, const Weapon& b);
    static int CompareWeaponsByRarity(const Weapon& a, const Weapon& b);
    static int CompareWeaponsByType(const Weapon& a, const Weapon& b);
    static int CompareWeaponsByLevel(const Weapon& a, const Weapon& b);
    static int CompareBlueprintsByLevel(const Blueprint& a, const Blueprint& b);
    static int CompareBlueprintsByRarity(const Blueprint& a, const Blueprint& b);
    static int CompareBlueprintsByOffense(const Blueprint& a, const Blueprint& b);
    static int CompareBlueprintsByDefense(const Blueprint& a, const Blueprint& b);
    static int CompareBlueprintsByType(const Blueprint& a, const Blueprint& b);
    // Vehicles and weapons in use are those of the column.
    using Vehicle = Shared<VehicleData>;
    using Column = List<Shared<VehicleDoiHinhInfo>>;
    static int CompareVehicles(const Vehicle& a, const Vehicle& b, const Column& column);
    // No list is shown in the order of the next three.
    static int CompareVehiclesInUseFirst(const Vehicle& a, const Vehicle& b, const Column& column);
    static int CompareVehiclesByLevel(const Vehicle& a, const Vehicle& b, const Column& column);
    static int CompareWeaponsInUseFirst(const Weapon& a, const Weapon& b, const Column& column);

    static void Describe(Class<GameConfig>& c);
};

}  // namespace rovane
