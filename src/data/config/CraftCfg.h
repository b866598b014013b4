#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct RequirementInfo;

/// What crafting an item needs.
struct CraftCfg {
    std::string CodeName;  // from the table's key
    CraftType Type = CraftType::Vehicle;
    Dict<Shared<RequirementInfo>> CraftInfoCfg;  // by level: "1", "2" ...

    static void Describe(Class<CraftCfg>& c);
};

/// What upgrading an item needs.
struct UpgradeCfg {
    std::string CodeName;  // from the table's key
    CraftType Type = CraftType::Vehicle;
    List<Shared<RequirementInfo>> ListUpgradeInfo;  // entry i: the step from level i

    static void Describe(Class<UpgradeCfg>& c);
};

/// The food that a weapon of one base level has taken up to each level.
struct TotalFoodUpgradeConfig {
    struct UpgradeItem {
        int Level = 0;
        int FoodCount = 0;

        static void Describe(Class<UpgradeItem>& c);
    };

    int BaseLevel = 0;
    List<Shared<UpgradeItem>> ListFoodTotal = List<Shared<UpgradeItem>>::Empty();

    static void Describe(Class<TotalFoodUpgradeConfig>& c);
};

/// Declared with the others, held by no table.
struct UserLevelConfig {
    std::int64_t ExpCraft = 0;
    List<std::int64_t> ExpUpgrade;

    static void Describe(Class<UserLevelConfig>& c);
};

}  // namespace rovane
