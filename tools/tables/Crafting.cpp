#include <algorithm>
#include <cmath>

#include "Curves.h"
#include "Rewards.h"
#include "Tables.h"
#include "data/RequirementInfo.h"
#include "data/config/CraftCfg.h"
#include "data/config/VPTTConfig.h"

namespace rovane::tables {

namespace {

/// What it takes to raise an item from level i, and to craft one.
struct Work {
    CraftType type;
    double food, foodGrowth;
    int parts, moreParts;  // for the first step, and on top for each further one
    double partsGrowth;    // from the late steps on, in place of that
    double seconds, secondsGrowth;
    // Crafting at a level costs the last step up to it, and on top of that:
    double craftFood;  // times the food of that step
    int craftParts;
    double craftTime;  // times its time, in all

    // From here on parts grow as fast as they are found, and food no faster than it comes in.
    static constexpr int Late = 8;
    static constexpr double LateFoodGrowth = 1.42;

    int FoodFrom(int level) const {
        return Tidy(food * std::pow(foodGrowth, std::min(level, Late)) *
                    std::pow(LateFoodGrowth, std::max(level - Late, 0)));
    }
    int PartsFrom(int level) const {
        const int early = parts + moreParts * std::max(std::min(level, Late) - 1, 0);
        return Tidy(early * std::pow(partsGrowth, std::max(level - Late, 0)));
    }
    int TimeFrom(int level) const { return Tidy(seconds * std::pow(secondsGrowth, level)); }
};

const Work weaponWork{CraftType::Weapon, 30, 1.55, 4, 6, 1.16, 20, 1.5, 0.5, 2, 1.5};
const Work vehicleWork{CraftType::Vehicle, 60, 1.47, 4, 3, 1.35, 30, 1.5, 1, 1, 2};

// Experience for an item brought to level l, times l. The first club stands for all weapons.
constexpr int WeaponExperience = 6, VehicleExperience = 10, BuildingExperience = 20;

struct Price {
    const char* item;
    float gems;
};
const Price prices[] = {{"VP_Loa1", 30},  {"VP_Loa2", 55}, {"VP_Loa3", 150}, {Handles, 1},
                        {Springs, 1},     {Bolts, 1},      {"VP_CaRot", 3},  {"VP_CaChua", 4},
                        {"VP_DauTay", 6}, {"VP_Chuoi", 8}};

Shared<UpgradeCfg> MakeUpgrades(const Work& work, const char* part) {
    List<Shared<RequirementInfo>> steps;
    for (int level = 0; level < ItemLevels; ++level)
        steps.Add(
            New<RequirementInfo>(work.TimeFrom(level), WorkshopFor(level + 1),
                                 Rewards{Food(work.FoodFrom(level)), Item(part, work.PartsFrom(level))}));
    return New<UpgradeCfg>("", work.type, steps);
}

Shared<CraftCfg> MakeCraft(const Work& work, const char* part) {
    const Shared<CraftCfg> craft = New<CraftCfg>("", work.type);
    for (int level = 1; level <= ItemLevels; ++level)
        craft->CraftInfoCfg.Set(
            std::to_string(level),
            New<RequirementInfo>(
                Tidy(work.TimeFrom(level - 1) * work.craftTime), WorkshopFor(level),
                Rewards{Food(Tidy(work.FoodFrom(level - 1) * work.craftFood)), Item(part, work.craftParts)}));
    return craft;
}

/// The food that went into a weapon, from its crafting on.
List<Shared<TotalFoodUpgradeConfig>> MakeFoodTotals() {
    List<Shared<TotalFoodUpgradeConfig>> rows;
    for (int base = 1; base <= ItemLevels; ++base) {
        const Shared<TotalFoodUpgradeConfig> row = New<TotalFoodUpgradeConfig>(base);
        int food = Tidy(weaponWork.FoodFrom(base - 1) * (1 + weaponWork.craftFood));
        for (int level = base; level <= ItemLevels; food += weaponWork.FoodFrom(level++))
            row->ListFoodTotal.Add(New<TotalFoodUpgradeConfig::UpgradeItem>(level, food));
        rows.Add(row);
    }
    return rows;
}

}  // namespace

void MakeCrafting(Texts& texts) {
    Dict<Shared<UpgradeCfg>> upgrades;
    Dict<Shared<CraftCfg>> crafts;
    upgrades.Set("SWORD", MakeUpgrades(weaponWork, Handles));
    upgrades.Set("HANDGUN", MakeUpgrades(weaponWork, Springs));
    for (const auto& weapon : GetWeapons())
        crafts.Set(weapon.key, MakeCraft(weaponWork, IsGun(weapon.key) ? Springs : Handles));
    for (const auto& vehicle : GetVehicles()) {
        upgrades.Set(vehicle.key, MakeUpgrades(vehicleWork, Bolts));
        crafts.Set(vehicle.key, MakeCraft(vehicleWork, Bolts));
    }
    for (const char* scenery : {"Works_B1", "InviVeh2", "InviVeh4", "InviVeh6"})
        upgrades.Set(scenery,
                     New<UpgradeCfg>("", CraftType::Vehicle, List<Shared<RequirementInfo>>::Empty()));
    texts.Set("UpgradeInfo", WriteReadable(upgrades));
    texts.Set("CraftInfo", WriteReadable(crafts));

    Dict<std::int64_t> experience;
    const auto addLevels = [&](const std::string& code, int highest, int each) {
        for (int level = 1; level <= highest; ++level)
            for (const char* action : {"_Craft", "_Upgrade"})
                experience.Set(code + "_" + std::to_string(level) + action, each * level);
    };
    addLevels("BLUNT_BASIC1", ItemLevels, WeaponExperience);
    for (const auto& vehicle : GetVehicles()) addLevels(vehicle.key, ItemLevels, VehicleExperience);
    for (const auto& building : GetBuildings()) addLevels(building.key, building.value, BuildingExperience);
    texts.Set("UserLevel", WriteReadable(experience));

    Dict<List<Shared<TotalFoodUpgradeConfig>>> totals;
    for (RarityType rarity : ValuesOf<RarityType>()) totals.Set(NameOf(rarity), MakeFoodTotals());
    texts.Set("TotalFoodUpgrade", WriteReadable(totals));

    Dict<Shared<VPTTConfig>> items;
    for (const Price& price : prices) {
        items.Set(price.item, New<VPTTConfig>());
        items[price.item]->HeSoGiaTri = price.gems;
    }
    texts.Set("VPTT", WriteReadable(items));
}

}  // namespace rovane::tables
