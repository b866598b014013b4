#pragma once

#include "core/Json.h"

namespace rovane {

class GameConfig;
struct DailyMissionCfg;
struct PhanThuong;

/// Reads the configuration texts into the tables of a GameConfig, links the tables with each other and logs
/// what they name in vain. One object loads once.
class TableLoader {
public:
    TableLoader(GameConfig& config, const Dict<std::string>& texts) : config(config), texts(texts) {}
    /// Throws Json::Error at the first broken table; those before it are replaced by then.
    void LoadAll();

private:
    // In the order in which they run: later ones look into tables of earlier ones.
    void LoadOtherConfig();
    void LoadVehicleConfig();
    void LoadWeaponConfig();
    void LoadBuildingConfig();
    void LoadConsumableConfig();
    void LoadChestConfig();
    void LoadZombieConfig();
    void LoadCraftConfig();
    void LoadScavengeConfig();
    void LoadUpgradeConfig();
    void LoadUserLevelConfig();
    void LoadDailyMissionConfig();
    void LoadMapMissionConfig();
    void LoadRewardBonusConfig();
    void LoadConversationConfig();
    void LoadPvPRankConfig();
    void LoadTotalFoodUpgradeConfig();
    void LoadShopConfig();
    void LoadChapterConfig();
    void LoadTextFilter();

    bool Has(const std::string& name) const;
    template <class T>
    T Read(const char* name);
    Dict<Shared<DailyMissionCfg>> ReadMissions(const char* name);
    /// Logs every reward that the tables do not know.
    static void CheckRewards(const std::string& where, const List<Shared<PhanThuong>>& rewards);
    template <class Items>
    void CheckOffers(const std::string& list, const Items& offers) const;

    GameConfig& config;
    const Dict<std::string>& texts;
    std::string current;  // the table at which a failure is to blame
};

}  // namespace rovane
