/*
 * Reads single config records from small JSON texts, or builds them by hand, and checks their
 * initial values and the results they work out. Reading `{}` shows what a record holds when a
 * table says nothing. Most cases need no loaded tables; the banner test puts its own shop into
 * `GameConfig` and moves the clock of its `TestHost`. Floats are mostly compared exactly, so even
 * a change in the order of a calculation can show up here.
 */
#include <gmock/gmock.h>

#include "core/Json.h"
#include "core/TestHost.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/RuongConfig.h"
#include "data/config/TutorialData.h"
#include "data/config/VPTTConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/config/ZombieCfg.h"
#include "data/player/ShopInfo.h"

using namespace rovane;
using testing::ElementsAre;

TEST(ConfigRecords, what_a_table_leaves_out_has_its_initial_value) {
    const auto vehicle = Json::Read<VehicleCfg>("{}");
    EXPECT_EQ(vehicle.MinimumSpeedToDamageZombie, 1);
    EXPECT_EQ(vehicle.CollideDamageReturnCoef, 0.5f);
    EXPECT_EQ(vehicle.AccurationMoving, 100);
    // A list can be there and empty, or not be there at all, and callers can tell the two apart.
    // These two may be walked through at once, while `LevelStats` has to be tested first.
    EXPECT_TRUE(vehicle.SoldierVisualGrp && vehicle.ListDongThuocTinh && !vehicle.LevelStats);

    const auto stats = Json::Read<AllStats>("{}");
    EXPECT_EQ(stats.AnimAttackTime, 0.5f);
    EXPECT_EQ(stats.AnimReloadTime, 1);
    EXPECT_EQ(stats.AnimGetHitTime + stats.ReloadDelayTime, 0.4f);
    EXPECT_EQ(Json::Read<ZombieCfg>("{}").AnimGetHitTime, 0.2f);

    const auto other = Json::Read<OtherConfig>("{}");
    EXPECT_EQ(other.NetworkTimeout, 30);
    EXPECT_EQ(other.StackVPInventory, 10);
    EXPECT_TRUE(other.ListForayPos && other.ListMainMapPos && !other.DmgHudConfig);

    const auto step = Json::Read<TutorialData>(R"({"Talk": [{}]})");
    EXPECT_TRUE(step.OpenNextTut && step.RequestEndTut && step.BlackScreen);
    EXPECT_EQ(int(step.Talk[0]->Pos), 0);
    const auto map = Json::Read<MapCfg>("{}");
    EXPECT_EQ(map.NumLootBo2 + map.NumLootBo3, 6);
}

TEST(ConfigRecords, some_values_have_two_keys_and_the_later_one_wins) {
    EXPECT_EQ(Json::Read<VPTTConfig>("{}").HeSoGiaTri, 15);
    // The order in the text decides, not the spelling of the key: 2 and then 3 gives 3, and turned
    // round it gives 2.
    EXPECT_EQ(Json::Read<VPTTConfig>(R"({"_HeSoGiaTri": 2, "HeSoGiaTri": 3})").HeSoGiaTri, 3);
    EXPECT_EQ(Json::Read<VPTTConfig>(R"({"HeSoGiaTri": 3, "_HeSoGiaTri": 2})").HeSoGiaTri, 2);
    EXPECT_EQ(Json::Read<RuongConfig::RuongItemConfig>(R"({"_NumPT": 4})").NumPT, 4);
}

TEST(ConfigRecords, a_weapon_spreads_its_reload_over_the_clip) {
    // The simple figure leaves the reload out: 30 / (1 + 0.5) = 20. The whole one adds the
    // reload's share for a shot, 2 / 4 = 0.5, so 30 / 2 = 15. A clip of 0 adds no share, which
    // avoids a division by zero. Level 9 lies beyond the list and takes the last damage, 60, for
    // 40 and 30; level -1 gives the same as level 1.
    const struct {
        int clip, level;
        float simple, whole;
    } cases[] = {{4, 1, 20, 15}, {0, 1, 20, 20}, {4, 9, 40, 30}, {4, -1, 20, 15}};
    for (const auto& each : cases) {
        WeaponCfg weapon;
        weapon.AllStats = New<AllStats>();
        weapon.AllStats->RateOfFire = 1;
        weapon.AllStats->AimTime = 0.5f;
        weapon.AllStats->Reloadtime = 2;
        weapon.AllStats->AmmoClip = each.clip;
        weapon.LevelStats = {New<LevelStats>(30.f, 0.f, 0.f), New<LevelStats>(30.f, 0.f, 0.f),
                             New<LevelStats>(60.f, 0.f, 0.f)};
        EXPECT_EQ(weapon.CalculateDPS(each.level, true), each.simple);
        EXPECT_EQ(weapon.CalculateDPS(each.level, false), each.whole);
    }
}

TEST(ConfigRecords, a_perk_floors_damage_and_hit_points_only) {
    const LevelStats stats{11, 7, 3};
    const Shared<LevelStats> raised = stats.ApplyPerk(1.5f);
    // 11 * 1.5 = 16.5 becomes 16 and 7 * 1.5 = 10.5 becomes 10, but 3 * 1.5 = 4.5 keeps its
    // fraction.
    EXPECT_THAT(std::vector({raised->Damage, raised->HP, raised->BlockGunDamageThreshold}),
                ElementsAre(16, 10, 4.5f));
    // A rarity outside the known ones has the rate 1, which changes nothing.
    EXPECT_EQ(OtherConfig().GetRarityPerkRate(RarityType(7)), 1);
}

TEST(ConfigRecords, a_building_beyond_its_last_level_keeps_the_last_value) {
    BuildingCfg building;
    // Without values the answers differ: -1 for a level, 0 for the maximum.
    EXPECT_EQ(building.GetValueByLevel(0), -1);
    EXPECT_EQ(building.GetMaxValue(), 0);
    building.ValueByLevel = {10, 20, 30};
    building.UpgradeCostByLevel = {New<ResourcesValue>()};
    EXPECT_EQ(building.GetValueByLevel(1), 20);
    EXPECT_EQ(building.GetValueByLevel(7), 30);
    EXPECT_EQ(building.GetValueByLevel(-1), -1);
    EXPECT_TRUE(building.GetUpgradeCostByLevel(0));
    // Costs are not held at the last entry as values are. Beyond the list there is none, so
    // callers must test the result before they read it.
    EXPECT_FALSE(building.GetUpgradeCostByLevel(1));
}

TEST(ConfigRecords, two_requirements_together_take_the_larger_time_and_all_costs) {
    const auto one = Json::Read<RequirementInfo>(
        R"({"Time": 60, "WorkShopLvl": 2, "ListComponent": [{"Loai": "Food", "Count": 10}]})");
    const auto other = Json::Read<RequirementInfo>(
        R"({"Time": 30, "WorkShopLvl": 3, "ListComponent": [{"Loai": "Food", "Count": 5}, {"Loai": "Weapon", "Name": "A"}]})");
    // `Merge` changes the object it is called on, so it works on a clone here. The clone must have
    // its own components: Food becomes 10 + 5 = 15 in it and stays 10 in `one`.
    const Shared<RequirementInfo> both = one.Clone();
    both->Merge(other);
    EXPECT_EQ(both->Time, 60);
    EXPECT_EQ(both->WorkShopLvl, 3);
    // Stops here if the count is wrong, since the lines below reach into the list by index.
    ASSERT_EQ(both->ListComponent.Count(), 2);
    EXPECT_EQ(both->ListComponent[0]->Count, 15);
    EXPECT_EQ(both->ListComponent[1]->Name, "A");
    EXPECT_EQ(one.ListComponent[0]->Count, 10);
    EXPECT_TRUE(RequirementInfo().Clone()->ListComponent);
}

TEST(ShopConfig, filling_the_storage_costs_whole_gems) {
    ShopConfig shop;
    shop.HeSoFullFood = 2;
    // The missing 750 times 2, over 100, gives 15. With 0.3 it would be 2.25, of which 2 remains.
    EXPECT_EQ(shop.GetGemNeedByFullFood(250, 1000), 15);
    shop.HeSoFullFood = 0.3f;
    EXPECT_EQ(shop.GetGemNeedByFullFood(250, 1000), 2);
}

TEST(ShopConfig, weapons_unlock_chapter_by_chapter) {
    // The chapter is an index into this list and includes its own entry. Chapter 1 still gives
    // just `a`, since the second entry has no weapons, and 9 gives all four.
    const auto shop = Json::Read<ShopConfig>(R"({"ListWeaponUnlockChapter": [
        {"WeaponUnlockChapter": ["a"]}, {}, {"WeaponUnlockChapter": ["b", "c"]}, {"WeaponUnlockChapter": ["d"]}]})");
    EXPECT_THAT(shop.GetListWeaponUnlockByChap(-1).Items(), ElementsAre());
    EXPECT_THAT(shop.GetListWeaponUnlockByChap(1).Items(), ElementsAre("a"));
    EXPECT_THAT(shop.GetListWeaponUnlockByChap(2).Items(), ElementsAre("a", "b", "c"));
    EXPECT_EQ(shop.GetListWeaponUnlockByChap(9).Count(), 4);
}

TEST(ShopConfig, a_banner_shows_only_what_can_be_had) {
    TestHost host;
    *Single<GameConfig>().ShopCfg = Json::Read<ShopConfig>(R"({
        "ListProgressOffer": [{"CodeName": "p1", "URLBanner": "p1.png"}, {"CodeName": "p2", "URLBanner": "p2.png"}],
        "ListSpecialOffer": [{"OfferData": {"CodeName": "s", "URLBanner": "s.png"}}]})");
    ShopInfo info;
    info.ListProcessDangCo = {"p1", "p2"};
    info.ProcessOfferTime = ServerNow() + TimeSpan::FromSeconds(10);

    // An offer that is found lends its own picture, so `s.png` wins over `x.png`; an offer that is
    // not found gives nothing, even with a picture at hand. With the flag set, the progress offers
    // the player has decide instead, here `p2`, the last of them.
    const struct {
        ShopConfig::BannerOfferConfig banner;
        const char* url;
    } cases[] = {{{"", "", false}, ""},
                 {{"", "daily.png", false}, "daily.png"},
                 {{"s", "x.png", false}, "s.png"},
                 {{"gone", "x.png", false}, ""},
                 {{"s", "", true}, "p2.png"}};
    for (const auto& each : cases) EXPECT_EQ(each.banner.GetURL(info), each.url);

    MoveClock(TimeSpan::FromSeconds(10));
    // The offer is over at the very moment of `ProcessOfferTime`, not just after it.
    EXPECT_EQ(cases[4].banner.GetURL(info), "");
    // Makes the time valid again, so that the empty list alone accounts for the empty result.
    info.ProcessOfferTime = ServerNow() + TimeSpan::FromSeconds(10);
    info.ListProcessDangCo = List<std::string>::Empty();
    EXPECT_EQ(cases[4].banner.GetURL(info), "");
}
