/*
 * Loads whole sets of small tables into `GameConfig` and checks the linked records, the derived
 * values and the handling of mistakes. A reward that names something unknown is logged and loading
 * goes on, while a table that cannot be read or linked throws `Json::Error` and leaves the earlier
 * state in force. The fixture gives each loading test fresh texts, which it may replace before
 * `LoadAll`, and collects the log so that its lines can be compared in order.
 */
#include "data/GameConfig.h"

#include <gmock/gmock.h>

#include "core/Json.h"
#include "core/TestHost.h"
#include "data/PhanThuong.h"
#include "data/TinyTables.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/ShopConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/config/ZombieCfg.h"

using namespace rovane;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Keeps the messages of all levels and passes none on, so a test can also demand that nothing was
// logged.
struct LogLines final : Log::Listener {
    std::vector<std::string> lines;
    void OnLog(Log::Level, std::string_view message) override { lines.emplace_back(message); }
};

struct GameConfigLoading : testing::Test {
    // `log` has to come before `host`, which is given its address, and therefore outlives it. The
    // scope opens before `config` is fetched.
    LogLines log;
    Host host{&log};
    HostScope scope{host};
    GameConfig& config = Single<GameConfig>();
    Dict<std::string> texts = TinyTables();
};

}  // namespace

TEST_F(GameConfigLoading, links_the_tables_and_derives_what_they_leave_out) {
    config.LoadAll(texts);

    const Shared<VehicleCfg> van = config.m_vehicleCfg.Find("Van");
    EXPECT_EQ(van->CodeName + van->ProfileName, "VanVan");
    EXPECT_THAT(van->SoldierVisualGrp.Items(), ElementsAre("Van"));
    EXPECT_EQ(config.m_zombieCfg.Find("ZomTank")->ZomType, ZombieType::ZomTank);

    const Shared<WeaponCfg> club = config.m_weaponCfg.Find("BLUNT_BASIC1");
    const Shared<WeaponCfg> bow = config.m_weaponCfg.Find("BOW_RARE1");
    const Shared<WeaponCfg> sword = config.m_weaponCfg.Find("SWORD");
    EXPECT_EQ(club->WeaponType, WeaponType::BLUNT);
    EXPECT_EQ(bow->WeaponType, WeaponType::CROSSBOW);
    EXPECT_EQ(sword->WeaponType, WeaponType::SMG);  // no prefix without its "_"
    EXPECT_EQ(club->UpgradeCodeName + sword->UpgradeCodeName, "SWORDOwn");
    // Shared objects are compared by identity, so both weapons hold the very same stat set, and a
    // change through one would show in the other.
    EXPECT_TRUE(club->AllStats == bow->AllStats);
    // Level stats, unlike the set above, must not be shared: the bow's rarity raises 33 by half,
    // and the club has to keep its 33.
    EXPECT_EQ(club->LevelStats[2]->Damage, 33);
    EXPECT_EQ(bow->LevelStats[2]->Damage, 49);  // 49.5 for the rarity, floored
    EXPECT_EQ(bow->Effect->Effect->Type, EffectType::Slow);
    EXPECT_FALSE(club->Effect);

    const Shared<ChapterCfg> chapter = config.m_Chapter.Find("Chapter1");
    EXPECT_EQ(chapter->FarmMap->Name, "Barn");
    EXPECT_EQ(chapter->ScavengerCfg->Time, 3600);
    // A map the chapter does not have stays none, without an error or a log line.
    EXPECT_FALSE(chapter->PvPMap);
    EXPECT_TRUE(chapter->Name.empty());

    EXPECT_EQ(config.OtherCfg->Tutorials.Count(), 3);
    EXPECT_TRUE(config.IsLoaded);
    EXPECT_THAT(log.lines, ElementsAre());
}

TEST_F(GameConfigLoading, logs_what_the_tables_name_in_vain_and_loads_it_all_the_same) {
    // This replaces the whole weapon table, so the other weapons are unknown to the tables below.
    // A missing stat name is just logged, whereas a name that leads to no stat set throws.
    texts.Set("Weapon", R"({"STICK": {}})");
    texts.Set("Ruong", R"({"Box": {
        "ListPTChon": [{"ListBasePT": [{"PT": {"Loai": "Weapon", "Name": "GONE"}}, {"PT": {"Loai": "Chest", "Name": "Box"}}]}, {}],
        "ListPTCoDinh": [{"ListBasePT": [{"PT": {"Loai": "BluePrints", "Name": "Van"}}, {"PT": {"Loai": "Vehicle", "Name": "Bus"}}]}]}})");
    texts.Set("DailyMission", R"({"Trade": {"ListPhanThuong": [{"Loai": "VatPhamTieuThu", "Name": "VP_X"}],
                                            "ListItemNeed": [{"Loai": "BluePrints", "Name": "Y"}]}})");
    texts.Set("MapMission",
              R"({"Hunt": {"ListPhanThuong": [{"Loai": "Chest", "Name": "Z"}, {"Loai": "Gem"}]}})");
    texts.Set(
        "Shop",
        R"({"ListPackageDaily": [{"ListShopItem": [{"ListRuongOffer": ["Box", "A"]}]}], "ListPackageStore": [{}],
        "ListProgressOffer": [{"ListPT": [{"Loai": "Weapon", "Name": "B"}]}]})");
    config.LoadAll(texts);

    // The lines come in the order of the checks, not of the text: progress offers precede daily
    // packages although the shop lists them later. `Box` and `Van` exist and leave no line, even
    // where the chest `Box` contains itself. Gems have no name to look up.
    EXPECT_THAT(log.lines,
                ElementsAre("Weapon stat name is null STICK",                                      //
                            "RuongConfig - ListPTChon - Weapon ko ton tai: GONE",                  //
                            "RuongConfig - ListPTCoDinh - Vehicle ko ton tai: Bus",                //
                            "DailyMissionConfig: Trade - ListPhanThuong: VPTT ko ton tai: VP_X",   //
                            "DailyMissionConfig: Trade - ListItemNeed: BluePrints ko ton tai: Y",  //
                            "MapMissionConfig: Hunt - ListPhanThuong: Ruong ko ton tai: Z",        //
                            "Shop - ListProgressOffer - Weapon ko ton tai: B",                     //
                            "Shop - ListPackageDaily - Ruong ko ton tai: A"));
    // The name cannot come from another row, since `STICK` is the one weapon in this table.
    EXPECT_EQ(config.m_weaponCfg.Find("STICK")->UpgradeCodeName, "SWORD");
}

TEST_F(GameConfigLoading, a_broken_table_leaves_all_old_ones_in_force) {
    // Both kinds of line end separate the filters and empty lines are dropped, but the blank after
    // `two words` belongs to the filter.
    texts.Set("TextFilter", "one\r\n\r\ntwo words \nthree");
    config.LoadAll(texts);
    // Held on to so that the checks below can tell the old objects from new ones with equal
    // content.
    const Shared<OtherConfig> other = config.OtherCfg;
    const Shared<VehicleCfg> van = config.m_vehicleCfg.Find("Van");

    // Messages begin with the table at fault and, where possible, the entry. A broken link is
    // charged to the table that refers to it: without its chapter in `FarmWaves` the error names
    // `Map`. Member names keep their case, so `zomtank` is no `ZombieType`.
    const struct {
        const char* table;
        const char* text;
        const char* error;
    } cases[] = {
        {"Map", "{", "Map: "},
        {"Building", "", "Building: "},
        {"Other", "[]", "Other: no object"},
        {"UserLevel", R"({"a": 1.5})", "UserLevel: a: no 64-bit integer"},
        {"Weapon", R"({"X": {"StatConfigName": "Y"}})", "Weapon: X: no stat set 'Y'"},
        {"Weapon", R"({"X": {"StatConfigName": "Club", "EffectName": "Y"}})", "Weapon: X: no effect 'Y'"},
        {"Vehicle", R"({"X": null})", "Vehicle: reached through none"},
        {"Zombie", R"({"zomtank": {}})", "Zombie: ZombieType has no member 'zomtank'"},
        {"FarmWaves", "{}", "Map: Chapter1: no such chapter in FarmWaves"},
        {"Ruong", R"({"X": {"ListPTChon": [{"ListBasePT": [{}]}]}})", "Ruong: reached through none"},
        {"Shop", "{}", "Shop: ListPackageDaily or ListPackageStore is missing"},
    };
    for (const auto& each : cases) {
        // Breaks a copy, so that `texts` stays whole for the next case and for the last load.
        Dict<std::string> broken = texts.Copy();
        broken.Set(each.table, each.text);
        try {
            config.LoadAll(broken);
            ADD_FAILURE() << each.table << " loaded: " << each.text;
        } catch (const Json::Error& error) {
            EXPECT_THAT(error.what(), HasSubstr(each.error));
        }
        // The same objects as before the failed load, even when the broken table is among the last
        // to be linked. `LoadAll` must finish its new tables before it puts them in place of the
        // old.
        EXPECT_TRUE(config.IsLoaded && config.OtherCfg == other && config.m_vehicleCfg.Find("Van") == van);
        EXPECT_THAT(config.ListTextFilters.Items(), ElementsAre("one", "two words ", "three"));
    }

    config.LoadAll(texts);
    // A successful load makes new objects even from equal texts. Whoever keeps a pointer across
    // `LoadAll` goes on reading the old values and has to fetch it again for the new ones.
    EXPECT_FALSE(config.OtherCfg == other);
    EXPECT_EQ(other->MaxExp.Count(), 3);  // still whole for whoever holds it
}

TEST_F(GameConfigLoading, an_optional_text_may_be_empty) {
    texts.Set("WeaponStats", "");
    config.LoadAll(texts);
    // Without stat sets there are no weapons at all. The shop has no daily packages either, yet
    // `ShopCfg` itself is there and can be read.
    EXPECT_TRUE(config.m_weaponCfg.IsEmpty());
    EXPECT_FALSE(config.ShopCfg->ListPackageDaily);
    EXPECT_EQ(config.ShopCfg->RefreshProcessOfferTime, 7200);
}

TEST_F(GameConfigLoading, weapons_without_a_row_give_the_experience_of_the_first_club) {
    config.LoadAll(texts);
    EXPECT_EQ(config.GetCraftExp("BOW_RARE1", 2), 12);
    EXPECT_EQ(config.GetUpgradeExp("BOW_RARE1", 2), 7);
    // The club stands in for weapons alone: the vehicle has its own 20 for crafting and gets 0,
    // not 7, for an upgrade. A level beyond the club's row gives 0 as well.
    EXPECT_EQ(config.GetCraftExp("Van", 2), 20);
    EXPECT_EQ(config.GetUpgradeExp("Van", 2), 0);
    EXPECT_EQ(config.GetCraftExp("BLUNT_BASIC1", 3), 0);
}

TEST(GameConfig, merging_rewards_adds_up_what_is_alike) {
    const auto merged = GameConfig::MergeRewards(Json::Read<List<Shared<PhanThuong>>>(R"([
        {"Loai": "Food", "Count": 10, "ID": "x"}, {"Loai": "Gem", "Count": 5}, {"Loai": "Food", "Count": 3},
        {"Loai": "Weapon", "Name": "A"}, {"Loai": "Weapon", "Name": "A"}, {"Loai": "Chest", "Name": "X"},
        {"Loai": "BluePrints", "Name": "A", "Level": 2}, {"Loai": "BluePrints", "Name": "A", "Level": 3},
        {"Loai": "BluePrints", "Name": "A", "Level": 2}, {"Loai": "VatPhamTieuThu", "Name": "B", "Level": 2},
        {"Loai": "VatPhamTieuThu", "Name": "B"}, {"Loai": "Time", "Count": 60}])"));
    std::vector<std::string> texts;
    for (const auto& each : merged)
        texts.push_back(NameOf(each->Loai) + " " + each->Name + each->ID + std::to_string(each->Count));
    // Food becomes 10 + 3 = 13 at the place of its first entry and loses its ID. Weapons stay
    // single, one entry for each. Blueprints are joined when name and level agree, so level 2
    // gives 2 and level 3 stays apart, while `VatPhamTieuThu` is joined by name whatever the
    // level. The chest and the time do not appear in the result.
    EXPECT_THAT(texts, ElementsAre("Food 13", "Gem 5", "Weapon A1", "Weapon A1", "BluePrints A2",
                                   "BluePrints A1", "VatPhamTieuThu B2"));
    // Merging none still gives a list, so the result can be walked through without a test.
    EXPECT_TRUE(GameConfig::MergeRewards(nullptr));
}
