/*
 * Plays the start of the game on the sample tables as a ledger: rewards are added to `goods`,
 * costs are taken out, and a payment that is not covered fails the test. What is left over carries
 * on to later payments, so the order of victories and purchases matters. The other tests hold the
 * same tables to rules about waiting times, workshop levels, growth per level and the strength of
 * the first crew. A change of numbers in the tables can therefore fail here without a change of
 * code.
 */
#include <gmock/gmock.h>

#include <map>

#include "core/Host.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/SampleTables.h"
#include "data/StatsCalculator.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/ZombieCfg.h"

using namespace rovane;

namespace {

/// What a player has who does as he is told.
struct EconomyTest : testing::Test {
    EconomyTest() {
        config.LoadAll(SampleTables());
        Get(config.OtherCfg->ListPTNewUser);
    }

    // The key joins the kind and the name. Plain goods without a name end up under `Food` or
    // `Gem`, the keys that `Build` and `Win` use. The level plays no part.
    static std::string KindOf(const PhanThuong& reward) { return NameOf(reward.Loai) + reward.Name; }
    void Get(const List<Shared<PhanThuong>>& rewards) {
        for (const Shared<PhanThuong>& reward : rewards) goods[KindOf(*reward)] += reward->Count;
    }
    void Pay(const std::string& what, const RequirementInfo& needed) {
        for (const Shared<PhanThuong>& cost : needed.ListComponent) Pay(what, KindOf(*cost), cost->Count);
        Pay(what, "Gem", config.GetGemCost(needed.Time));  // nobody waits
    }
    void Pay(const std::string& what, const std::string& kind, std::int64_t count) {
        // A kind that was not booked yet counts as 0. After a shortage the test goes on with a
        // negative balance, so later payments of the same kind may fail as a consequence; look at
        // the first failure.
        EXPECT_GE(goods[kind], count) << kind << " for " << what;
        goods[kind] -= count;
    }
    void Build(const std::string& key, int fromLevel) {
        // The cost is used without a test, so `fromLevel` must be a level that has one.
        const Shared<ResourcesValue> cost = config.m_buildingCfg[key]->GetUpgradeCostByLevel(fromLevel);
        Pay(key, "Food", cost->Food);
        Pay(key, "Gem", config.GetGemCost(cost->Time));
    }
    /// A victory on the way, and the harvest of two fields since the last one.
    void Win(int map, const std::string& crop) {
        Get(config.m_Chapter["Chapter1"]->MainMap[map]->VictoryReward[0]->ListPhanThuong);
        // A crop name that matches no entry adds no food and reports nothing; the shortage shows
        // up in a later payment.
        for (const Shared<CropScavengeConfig>& each : config.OtherCfg->ListCropConfig)
            if (each->Name == crop) goods["Food"] += 2 * each->FoodHarvest;
    }

    // The order of these members counts: the host, the scope that makes it current, then the
    // `GameConfig` that belongs to it. The constructor body runs after all of them, so it can
    // already load the tables.
    Host host;
    HostScope scope{host};
    GameConfig& config = Single<GameConfig>();
    std::map<std::string, std::int64_t> goods;
};

}  // namespace

TEST_F(EconomyTest, what_the_first_hour_asks_for_can_be_paid) {
    // From here on, each block is one victory and then the purchases that its reward, the harvest
    // and the remainder must cover.
    Win(1, "Carrot");
    Build("B_Headquarters", 1);

    Win(2, "Tomato");
    Build("B_Vehicle", 0);
    Build("B_WeaponWorkshop", 0);
    Pay("Old Blue", *config.GetUpgradeRequirement("Sedan_B1", 1));
    Pay("Road Hammer", *config.GetWeaponUpgradeRequirement("BLUNT_COMMON1", 1));

    Win(3, "Tomato");
    Build("B_FoodStorage", 1);
    Pay("a pistol", *config.GetCraftRequirement("HANDGUN_BASIC1", 1, 1));
    Pay("Orchard Knife", *config.GetWeaponUpgradeRequirement("DAGGER_COMMON1", 1));

    Win(4, "Tomato");
    Pay("Grasshopper", *config.GetCraftRequirement("ATV_B1", 2, 2));
    Pay("a rifle", *config.GetCraftRequirement("HUNTING_RIFLE_COMMON1", 1, 1));
    Build("B_ScoutingHut", 0);
}

TEST_F(EconomyTest, the_first_works_end_at_once_and_later_ones_take_their_time) {
    const auto seconds = [&](const char* key, int level) {
        return config.m_buildingCfg[key]->GetUpgradeCostByLevel(level)->Time;
    };
    // A gem cost of 0 means that the work can be finished at once for nothing, even if its time is
    // not zero.
    EXPECT_EQ(config.GetGemCost(seconds("B_Headquarters", 1)), 0);
    EXPECT_EQ(config.GetGemCost(config.GetWeaponUpgradeRequirement("BLUNT_BASIC1", 1)->Time), 0);
    EXPECT_EQ(config.GetGemCost(config.GetCraftRequirement("HANDGUN_BASIC1", 1, 1)->Time), 0);
    EXPECT_GT(seconds("B_Headquarters", 4), 10 * 60);
    EXPECT_GT(config.GetWeaponUpgradeRequirement("BLUNT_BASIC1", 14)->Time, 30 * 60);
}

TEST_F(EconomyTest, workshops_and_headquarters_keep_step_with_the_player) {
    for (int workshop = 1; workshop <= 5; ++workshop) {
        // The value of a workshop level is the highest item level it allows, and the last step
        // towards it starts one below. If workshop 2 allowed level 8, the step from 7 would have
        // to ask for workshop 2.
        const int highest = int(config.m_buildingCfg["B_WeaponWorkshop"]->GetValueByLevel(workshop));
        EXPECT_EQ(config.GetWeaponUpgradeRequirement("BLUNT_BASIC1", highest - 1)->WorkShopLvl, workshop);
        EXPECT_EQ(config.GetUpgradeRequirement("Bus_B1", highest - 1)->WorkShopLvl, workshop);
    }
    // Pairs of player level and highest headquarters level. Some lie on both sides of a step: 2
    // gives 2 and 3 gives 3, 11 gives 4 and 12 gives 5.
    const std::pair<int, int> headquarters[] = {{1, 2}, {2, 2}, {3, 3}, {7, 4}, {11, 4}, {12, 5}};
    for (const auto& [player, level] : headquarters) EXPECT_EQ(config.GetMaxHeadquartersLevel(player), level);
}

TEST_F(EconomyTest, a_level_is_worth_fifteen_percent_to_all_who_fight) {
    // 1.15 to the fifth power is about 2.011. Levels 1, 4, 7 and 10 are compared with 6, 9, 12 and
    // 15, so the tables must reach level 15. `numberAt` has to return a floating-point number, or
    // the division would cut the ratio to a whole one.
    const auto expectGrowth = [](const std::string& who, auto numberAt) {
        // Over five levels, since small numbers are rounded.
        for (int level = 1; level <= 10; level += 3)
            EXPECT_NEAR(numberAt(level + 5) / numberAt(level), 2.011, 0.12) << who << " from " << level;
    };
    for (const auto& [code, weapon] : config.m_weaponCfg)
        if (code != "PIPE_BOMB_RARE1")  // the Alarm Clock only rings
            expectGrowth(code, [&, &code = code](int level) {
                return StatsCalculator::GetWeaponPower(code, level).AtkPower;
            });
    // Enemies without hit points at level 1 are left out, as their ratio would divide by zero.
    for (const auto& [kind, enemy] : config.m_zombieCfg)
        if (enemy->LevelStats[1]->HP > 0)
            expectGrowth(kind, [&stats = enemy->LevelStats](int level) { return stats[level]->HP; });
    expectGrowth("Bus_B1", [&](int level) { return config.m_vehicleCfg["Bus_B1"]->LevelStats[level]->HP; });
}

TEST_F(EconomyTest, the_first_crew_is_strong_enough_for_the_first_map_and_not_for_the_bridge) {
    // The `f` matters: 320 / 9 in integers would be 35 instead of about 35.6.
    StatsCalculator::PowerInfo power = {24, 320 / 9.f};  // Old Blue
    for (const char* weapon : {"BLUNT_BASIC1", "BLUNT_BASIC1", "HANDGUN_BASIC1"})
        power.Add(StatsCalculator::GetWeaponPower(weapon, 1));
    const List<Shared<MapCfg>>& maps = config.m_Chapter["Chapter1"]->MainMap;
    EXPECT_GT(power.AtkPower, maps[1]->OffenseRecommend);
    EXPECT_GT(power.DefPower, maps[1]->DefenseRecommend);
    // Limits from the other side: starting weapons that became too strong would fail here.
    EXPECT_LT(power.AtkPower, maps[5]->OffenseRecommend);
    EXPECT_LT(power.DefPower, maps[5]->DefenseRecommend);
}
