/*
 * Checks what things cost and what they give back: gems for time and goods, crafting, upgrades,
 * repairs, selling and recycling. The fixture fills the weapon, vehicle, craft and upgrade tables
 * with entries made for these sums, and some tests replace further settings. Results are mostly
 * turned into text, so that one comparison covers a whole requirement.
 */
#include <set>
#include <tuple>

#include "data/RequirementInfo.h"
#include "data/config/CraftCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/VPTTConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/VehicleData.h"
#include "data/rules/Rules.h"

using namespace rovane;

namespace {

struct Costs : Rules {
    Costs() {
        // BLUNT_BAT takes its upgrades from the entry SWORD, not from one of its own name, while
        // NONE leaves BOW_OLD without upgrades.
        Fill(config.m_weaponCfg, R"({"BLUNT_BAT": {"UpgradeCodeName": "SWORD", "Rarity": "RARE"},
                                     "BOW_OLD": {"UpgradeCodeName": "NONE"}})");
        Fill(config.m_vehicleCfg, R"({"Van": {}})");
        // The keys are base levels. There is no 2, and 4 is present but null, so a missing and an
        // empty entry can be told apart.
        Fill(config.m_craftCfg, R"({"BLUNT_BAT": {"CraftInfoCfg": {
            "1": {"Time": 60, "WorkShopLvl": 2, "ListComponent": [{"Loai": "Food", "Count": 10}]},
            "3": {"Time": 300, "ListComponent": [{"Loai": "Food", "Count": 30}]}, "4": null}}})");
        // The list counts from 0, so its first entry belongs to level 1. A component without a
        // Count counts as one.
        Fill(config.m_upgradeCfg, R"({
            "SWORD": {"ListUpgradeInfo": [
                {"Time": 30, "WorkShopLvl": 3, "ListComponent": [{"Loai": "Food", "Count": 5}]},
                {"ListComponent": [{"Loai": "Food"}, {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 11}]},
                {"Time": 900}]},
            "Van": {"ListUpgradeInfo": [{"Time": 70}]}, "Bare": {}})");
        Fill(config.DicVPTTCfg, R"({"VP_Blunt_Part": {"HeSoGiaTri": 1.5}})");
    }
};

std::string PrintNeeded(const Shared<RequirementInfo>& needed) {
    if (!needed) return "none";
    // The blueprint must be the last component, as its levels are read from there.
    const PhanThuong& blueprint = *needed->ListComponent.Last();
    return std::to_string(needed->Time) + " s, workshop " + std::to_string(needed->WorkShopLvl) + ": " +
           Print(needed->ListComponent) + ", level " + std::to_string(blueprint.Level) + " from " +
           std::to_string(blueprint.BaseLevel);
}

}  // namespace

TEST_F(Costs, skipping_time_costs_gems) {
    // Up to a week the price runs through fixed points and is rounded up between the later ones.
    // From 3600 to 86400 seconds it climbs from 70 to 310, so 7200 gives 70 + 10.4, or 81. Past a
    // week every 1000 seconds begun add one gem: 1000000 is 395200 over, which makes 1051 + 396 =
    // 1447.
    const struct {
        int seconds, gems;
    } cases[] = {{-5, 0},       {0, 0},         {30, 0},        {31, 1},        {45, 1},        {60, 2},
                 {61, 3},       {90, 3},        {120, 4},       {300, 10},      {600, 20},      {1800, 61},
                 {1801, 61},    {3600, 70},     {3601, 71},     {7200, 81},     {86400, 310},   {86401, 311},
                 {172800, 434}, {604800, 1051}, {604801, 1052}, {605800, 1052}, {1000000, 1447}};
    for (const auto& each : cases) EXPECT_EQ(GameConfig::GetGemCost(each.seconds), each.gems) << each.seconds;
    // The price must not drop where one stretch meets the next. Every seventh second is compared
    // with the one before it, up to beyond a week.
    for (int s = 1; s < 700'000; s += 7)
        ASSERT_LE(GameConfig::GetGemCost(s - 1), GameConfig::GetGemCost(s))
            << "more time costs less at " << s;
}

TEST_F(Costs, missing_goods_cost_gems_by_their_value) {
    // Goods are summed before rounding: 12 Food cost nothing, but 12 Food and 12 Scrap make 24 and
    // cost one gem. Three parts worth 1.5 each come to 4.5 and add 4 to the 2 for a minute.
    // Unknown items and gems add nothing, and a huge amount stops at the largest int.
    const struct {
        const char* cost;
        int seconds, gems;
    } cases[] = {
        {"[]", 0, 0},
        {"[]", 60, 2},
        {R"([{"Loai": "Food", "Count": 12}])", 0, 0},
        {R"([{"Loai": "Food", "Count": 13}])", 0, 1},
        {R"([{"Loai": "Food", "Count": 12}, {"Loai": "Scrap", "Count": 12}])", 0, 1},
        {R"([{"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 3}])", 60, 6},
        {R"([{"Loai": "VatPhamTieuThu", "Name": "VP_Gone", "Count": 3}, {"Loai": "Gem", "Count": 9}])", 0, 0},
        {R"([{"Loai": "Food", "Count": 9000000000000}])", 0, 2147483647},
    };
    for (const auto& each : cases)
        EXPECT_EQ(GameConfig::GetGemCost(Json::Read<List<Shared<PhanThuong>>>(each.cost), each.seconds),
                  each.gems)
            << each.cost;
    // A null list means no goods, so only the time is paid.
    EXPECT_EQ(GameConfig::GetGemCost(nullptr, 60), 2);
    EXPECT_EQ(GameConfig::GetGemCost(12, 12, 60), 3);
    // A negative amount counts as none; set against the 13 it would make the goods free.
    EXPECT_EQ(GameConfig::GetGemCost(-100, 13, 0), 1);
}

TEST_F(Costs, crafting_needs_the_parts_the_last_upgrade_and_the_blueprint) {
    // Crafting joins the entry of the base level with the upgrade for the level. The longer time
    // and the higher workshop win, while equal goods add up: for level 1 from 1 that is 60 of 60
    // and 30 seconds, workshop 3 of 2 and 3, and Food 10 + 5 = 15. With no craft entry the upgrade
    // stands alone and the base level reads 0. Without an upgrade there is no requirement at all.
    const struct {
        const char* code;
        int level, baseLevel;
        const char* needed;
    } cases[] = {
        {"BLUNT_BAT", 1, 1, "60 s, workshop 3: Food 15, BluePrints BLUNT_BAT 1, level 1 from 1"},
        {"BLUNT_BAT", 2, 1,
         "60 s, workshop 2: Food 11, VatPhamTieuThu VP_Blunt_Part 11, BluePrints BLUNT_BAT 1, level 2 from "
         "1"},
        {"BLUNT_BAT", 3, 7,  // no such base level: the level itself counts
         "900 s, workshop 0: Food 30, BluePrints BLUNT_BAT 1, level 3 from 3"},
        {"BLUNT_BAT", 1, 4,  // an empty entry
         "30 s, workshop 3: Food 5, BluePrints BLUNT_BAT 1, level 1 from 0"},
        {"Van", 1, 1, "70 s, workshop 0: BluePrints Van 1, level 1 from 0"},
        {"Van", 2, 1, "none"},
        {"BOW_OLD", 1, 1, "none"},
        {"GONE", 1, 1, "none"},
    };
    // Adding into a table's own entry would turn the first case from Food 15 into Food 20 in the
    // second round.
    for (int round = 0; round < 2; ++round)  // the tables are not changed by the first
        for (const auto& each : cases)
            EXPECT_EQ(PrintNeeded(config.GetCraftRequirement(each.code, each.level, each.baseLevel)),
                      each.needed);
}

TEST_F(Costs, upgrades_end_where_the_table_ends) {
    EXPECT_EQ(GameConfig::GetWeaponUpgradeRequirement("BLUNT_BAT", 2)->Time, 900);
    EXPECT_TRUE(GameConfig::GetUpgradeRequirement("Van", 0) == config.GetUpgradeInfo("Van", 0));
    // Both ends are covered: one before the first entry and one past the last.
    for (const int index : {-1, 3}) EXPECT_FALSE(GameConfig::GetWeaponUpgradeRequirement("BLUNT_BAT", index));
    for (const char* code : {"GONE", "Bare"}) {
        EXPECT_FALSE(GameConfig::GetUpgradeRequirement(code, 0));
        // A code without upgrades still has one level, so the count is never 0 here.
        EXPECT_EQ(config.GetUpgradeLevelCount(code), 1);
    }
    EXPECT_EQ(config.GetUpgradeLevelCount("SWORD"), 3);
}

TEST_F(Costs, a_wreck_takes_two_minutes) {
    const struct {
        // Each missing point takes 1.2 seconds and half a gem, both cut to whole numbers. With 1
        // HP left, 99 points give 118.8 and 49.5, so 118 and 49.
        int hp, seconds, gems;
    } cases[] = {{100, 0, 0}, {99, 1, 0}, {50, 60, 25}, {1, 118, 49}, {0, 120, 50}};
    for (const auto& each : cases) {
        VehicleData van("Van");
        van.HP = each.hp;
        van.Level = 3;
        const Shared<RequirementInfo> needed = config.GetRepairRequirement(van);
        EXPECT_EQ(needed->Time, each.seconds);
        // The food does not depend on the damage; even an intact van is quoted the same.
        EXPECT_EQ(Print(needed->ListComponent), "Food 150");
        EXPECT_EQ(GameConfig::GetHalfRemainder(each.hp), each.gems);
    }
    EXPECT_EQ(GameConfig::GetVehicleCountCost(nullptr), 0);
    // Only the number of vehicles counts, 50 for each, and a null list counts as none.
    EXPECT_EQ(GameConfig::GetVehicleCountCost({New<VehicleData>(), New<VehicleData>()}), 100);
}

TEST_F(Costs, parts_sell_at_the_price_of_their_chapter) {
    Fill(*config.OtherCfg, R"({"ListGiaPartTrungBinhTheoChap": [10.5, 20], "SellingCostPerVPTT": 100})");
    // A chapter outside the list takes the nearest price, the first for -4 and the last for 99.
    // Three parts at 10.5 make 31.5, which is cut to 31. VP_Loa1 is no such part and sells at the
    // flat 100 in any chapter.
    const struct {
        const char* code;
        int count, chapter, price;
    } cases[] = {{"VP_Blunt_Part", 3, 0, 31},
                 {"VP_Blunt_Part", 3, -4, 31},
                 {"VP_Blunt_Part", 3, 99, 60},
                 {"VP_Loa1", 3, 99, 300}};
    for (const auto& each : cases)
        EXPECT_EQ(GameConfig::GetSellPrice(each.code, each.count, each.chapter), each.price) << each.chapter;
    Fill(*config.OtherCfg, "{}");
    // Without listed prices a part sells for nothing instead of failing.
    EXPECT_EQ(GameConfig::GetSellPrice("VP_Blunt_Part", 3, 0), 0);
}

TEST_F(Costs, recycling_gives_back_most_parts_of_the_last_upgrade) {
    // The keys are the part of a weapon's code before the underscore, so BLUNT_BAT falls under
    // BLUNT.
    Fill(*config.OtherCfg, R"({"RecycleWeaponCfg": {"BLUNT": {"Name": "VP_Blunt_Part", "Min": 2, "Max": 3},
                                                    "BOW": {"Name": "Food", "Min": 7, "Max": 7}}})");
    const auto recycle = [&](const char* code, int level) {
        const Shared<PhanThuong> reward = config.GetWeaponRecycleReward(code, 1, level);
        return reward ? Print({reward}) : "none";
    };
    // Nine tenths of the 11 parts in the second upgrade, rounded to the nearest whole.
    EXPECT_EQ(recycle("BLUNT_BAT", 2), "VatPhamTieuThu VP_Blunt_Part 10");  // 9.9
    EXPECT_EQ(recycle("BLUNT_BAT", 1), "VatPhamTieuThu VP_Blunt_Part 0");   // a single component
    // There is no ninth upgrade, which gives a reward of 0 parts rather than none.
    EXPECT_EQ(recycle("BLUNT_BAT", 9), "VatPhamTieuThu VP_Blunt_Part 0");
    EXPECT_EQ(recycle("BOW_OLD", 1), "none");  // food is no item
    EXPECT_EQ(recycle("SPEAR_A", 1), "none");
    EXPECT_EQ(Print({config.GetBlueprintRecycleReward("BLUNT_BAT", 1, 3)}), "Food 300");

    std::set<std::string> rolled;
    // Unlike in scavenging, the upper end is included, so 2 and 3 must both turn up. Fifty rolls
    // make it all but impossible to miss one of them.
    for (int i = 0; i < 50; ++i) rolled.insert(Print({GameConfig::RollWeaponRecycleReward("BLUNT_BAT")}));
    EXPECT_THAT(rolled,
                testing::ElementsAre("VatPhamTieuThu VP_Blunt_Part 2", "VatPhamTieuThu VP_Blunt_Part 3"));
    EXPECT_EQ(Print({GameConfig::RollWeaponRecycleReward("BOW_OLD")}), "Food 7");
    // A kind without settings throws here, while GetWeaponRecycleReward answers with null.
    EXPECT_THROW(GameConfig::RollWeaponRecycleReward("SPEAR_A"), NoneError);
}

TEST_F(Costs, a_weapon_remembers_the_food_it_took) {
    // The table is sorted by rarity, then base level, then level. Base level 1 has no list of
    // food, which must be told apart from a missing base level.
    Fill(config.DicTotalFoodUpgradeCfg, R"({"RARE": [{"BaseLevel": 1}, {"BaseLevel": 2, "ListFoodTotal": [
        {"Level": 3, "FoodCount": 101}, {"Level": 9, "FoodCount": 100}]}]})");
    // 101 food times 1.5, cut to a whole number.
    EXPECT_EQ(config.GetTotalUpgradeFood("BLUNT_BAT", 2, 3), 151);  // 151.5
    EXPECT_EQ(config.GetTotalUpgradeFood("BLUNT_BAT", 2, 9), 0);    // the factor is 0 at last
    // A gap at any step of the lookup gives 0: an unknown weapon, a rarity without a table, a base
    // level that is missing or has no list, or a level that is not listed.
    for (const auto& [code, baseLevel, level] :
         std::vector<std::tuple<const char*, int, int>>{{"", 2, 3},
                                                        {"GONE", 2, 3},
                                                        {"BOW_OLD", 2, 3},
                                                        {"BLUNT_BAT", 0, 3},
                                                        {"BLUNT_BAT", 1, 3},
                                                        {"BLUNT_BAT", 2, -1},
                                                        {"BLUNT_BAT", 2, 4}})
        EXPECT_EQ(config.GetTotalUpgradeFood(code, baseLevel, level), 0) << code << baseLevel << level;
}
