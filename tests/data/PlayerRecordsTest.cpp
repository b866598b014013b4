/*
 * Checks the rules that a player's stored records follow, from experience, buildings and weapons
 * to maps, missions and mails. Each test gets a fresh fixture that loads the tiny tables into the
 * configuration, and several tests then replace single parts of it before calling the code they
 * check. Records are built by hand, read from JSON or generated from the configuration, and times
 * are compared with the one moment the fixture took at its start. Where a random draw has several
 * outcomes, the tests accept a range or compare sets.
 */
#include <gmock/gmock.h>

#include <set>

#include "core/Json.h"
#include "core/TestHost.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/TinyTables.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/RadioInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"

using namespace rovane;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Members are set up in the order of their declaration and before the constructor body. So the
// host stands before Single and ServerNow are called, and config is bound before LoadAll uses it.
// Destruction runs the other way, so the host goes last.
struct PlayerRecords : testing::Test {
    PlayerRecords() { config.LoadAll(TinyTables()); }

    TestHost host;
    GameConfig& config = Single<GameConfig>();
    // Read once per test. Later checks compare with this moment exactly, as in After(now, 60), so
    // they hold only while the host's clock stands still during a test.
    const DateTime now = ServerNow();
};

DateTime After(DateTime date, double seconds) {
    return date + TimeSpan::FromSeconds(seconds);
}

// Equal positions fall together in the set, so a size equal to the number of missions proves that
// no two share a place. The set is also sorted, which lets ElementsAre name its content in a fixed
// order.
std::set<std::string> PositionsOf(const List<Shared<DailyMissionInfo>>& missions) {
    std::set<std::string> positions;
    for (const auto& mission : missions) positions.insert(mission->Pos);
    return positions;
}

}  // namespace

TEST_F(PlayerRecords, experience_carries_over_level_by_level) {
    // The tiny tables ask 100, 200 and 300 for the first three levels. Level 1 with 50 and 600
    // more has 650; taking off 100, 200 and 300 leads to level 4 with 50 left. No price follows
    // the third, so at level 4 experience just piles up: 700 + 9999 = 10699. Level 0 pays 100 as
    // well and ends at level 1 with nothing left.
    const struct {
        int level;
        std::int64_t had, gained;
        int levelAfter;
        std::int64_t left;
    } cases[] = {
        {1, 0, 99, 1, 99},    {1, 0, 100, 2, 0},        {1, 50, 600, 4, 50},
        {3, 0, 1000, 4, 700}, {4, 700, 9999, 4, 10699}, {0, 0, 100, 1, 0},
    };
    for (const auto& each : cases) {
        GamerData gamer;
        gamer.Level = each.level;
        gamer.Exp = each.had;
        // The call returns the new level, while what is left towards the next one stays in Exp.
        EXPECT_EQ(gamer.AddExp(each.gained), each.levelAfter);
        EXPECT_EQ(gamer.Exp, each.left);
    }
}

TEST_F(PlayerRecords, the_logs_keep_their_flags_in_order) {
    GamerData gamer;
    EXPECT_FALSE(gamer.HasAccLogEntry("VOTE_APP"));
    gamer.AddAccLogEntry("VOTE_APP");
    gamer.AddAccLogEntry("PLAY_D3");
    // Each entry ends with a semicolon, the last one too, so a new entry can simply be appended.
    EXPECT_EQ(gamer.AccLog, "VOTE_APP;PLAY_D3;");
    // PLAY is only the start of PLAY_D3 and must not be found, as an entry counts as a whole. The
    // log of the day is kept apart, so VOTE_APP does not show there.
    EXPECT_TRUE(gamer.HasAccLogEntry("VOTE_APP") && !gamer.HasAccLogEntry("PLAY") &&
                !gamer.HasLogInDayEntry("VOTE_APP"));
}

TEST_F(PlayerRecords, a_new_building_is_under_construction_only_if_that_takes_time) {
    // The farm's first upgrade takes 60 seconds, so it starts at level 0 with an end time. The
    // gate has no upgrade costs at all, so it stands finished at level 1 and its end time stays
    // unset.
    const BuildingInfo farm(*config.m_buildingCfg.Find("B_Farm"));
    EXPECT_EQ(farm.Name, "B_Farm");
    EXPECT_EQ(farm.Level, 0);
    EXPECT_EQ(farm.EndBuildingTime, After(now, 60));
    const BuildingInfo gate(*config.m_buildingCfg.Find("B_Gate"));
    EXPECT_EQ(gate.Level, 1);
    EXPECT_EQ(gate.EndBuildingTime, DateTime());
}

TEST_F(PlayerRecords, the_base_is_drawn_anew_when_copies_differ_by_more_than_a_few_seconds) {
    // Only the level and the end time vary here, so each result below comes from one of these two.
    const auto building = [&](int level, DateTime end) {
        Shared<BuildingInfo> made = New<BuildingInfo>();
        made->Level = level;
        made->EndBuildingTime = end;
        return made;
    };
    const auto one = building(1, now);
    EXPECT_FALSE(BuildingInfo::CheckDifferent(nullptr, nullptr));
    EXPECT_TRUE(BuildingInfo::CheckDifferent(one, nullptr));
    EXPECT_TRUE(BuildingInfo::CheckDifferent(one, building(2, now)));
    // Four seconds apart is still the same building, six seconds is not, and the sign of the gap
    // does not matter.
    EXPECT_FALSE(BuildingInfo::CheckDifferent(one, building(1, After(now, 4))));
    EXPECT_TRUE(BuildingInfo::CheckDifferent(one, building(1, After(now, -6))));
    // An unset end time on one side is no difference, however far it lies from now.
    EXPECT_FALSE(BuildingInfo::CheckDifferent(one, building(1, DateTime())));

    const auto radio = [&](DateTime call, DateTime arrived) {
        Shared<RadioInfo> made = New<RadioInfo>();
        made->LastCallTime = call;
        made->ArrivedSurTime = arrived;
        return made;
    };
    // Each of the two times can make the copies differ on its own. The other is left unset on one
    // side, which again does not count, so the ten seconds alone decide.
    EXPECT_TRUE(RadioInfo::CheckDifferent(radio(now, now), radio(DateTime(), After(now, 10))));
    EXPECT_TRUE(RadioInfo::CheckDifferent(radio(now, now), radio(After(now, 10), DateTime())));
    EXPECT_FALSE(RadioInfo::CheckDifferent(radio(now, now), radio(After(now, 3), DateTime())));

    const auto crops = [&](const std::string& harvest) {
        Shared<CropsInfo> made = New<CropsInfo>();
        made->ThoiGianThuHoach = harvest;
        return made;
    };
    EXPECT_FALSE(CropsInfo::CheckDifferent(crops(now.ToText()), crops(After(now, 3).ToText())));
    // Crops keep their time as text, and here an unset time does count as a difference, unlike for
    // buildings and radios.
    EXPECT_TRUE(CropsInfo::CheckDifferent(crops(now.ToText()), crops(DateTime().ToText())));
    EXPECT_TRUE(CropsInfo::CheckDifferent(crops(""), crops("")));

    const auto scavenger = [](const char* time) { return New<ScavengerData>("Barn", time); };
    EXPECT_FALSE(ScavengerData::CheckDifferent(scavenger("01/06/2025"), scavenger("01/06/2025")));
    // A text that is no date makes the copies differ even when both hold the same words.
    EXPECT_TRUE(ScavengerData::CheckDifferent(scavenger("soon"), scavenger("soon")));
}

TEST_F(PlayerRecords, weapons_beyond_their_table_count_as_its_last_level) {
    WeaponData weapon;
    weapon.WeaponName = "BLUNT_BASIC1";
    // Levels index the stats from 0, so level 2 already reads the third and last entry, with HP 99
    // and damage 33. Anything above must stay on that entry instead of reading past the end.
    for (int level : {2, 3, 1000}) {
        weapon.Level = level;
        EXPECT_EQ(weapon.GetDefense(), 11);
        // Damage 33 times a clip of 4, spread over the 8.5 seconds that one clip takes. The
        // comparison is exact, so the expected value is computed in float as well.
        EXPECT_EQ(weapon.GetOffense(), 33.0f * 4 / 8.5f);  // 0.5 + 3 * (1 + 0.5 + 0.5) + 2
    }
    // A weapon that the tables do not know has no strength at all, and asking for it must not
    // fail.
    weapon.WeaponName = "GONE";
    EXPECT_EQ(weapon.GetDefense() + weapon.GetOffense(), 0);
}

TEST_F(PlayerRecords, a_column_is_kept_as_text) {
    VehicleData van("Van");
    van.ID = "v1";
    const Shared<VehicleDoiHinhInfo> entry = VehicleDoiHinhInfo::CreateNewFromVehicle(van);
    // The van's Count of 4 gives it four slots, and each slot is numbered by its index. The check
    // is an ASSERT because the lines below index into the list.
    ASSERT_EQ(entry->ListSolider.Count(), 4);
    EXPECT_EQ(entry->ListSolider[3]->PosSlot, 3);

    WeaponData weapon;
    // The same ID goes into the second slot and the weapon, which is what ties them together.
    weapon.WeaponID = entry->ListSolider[1]->WeaponID = "w1";
    EXPECT_TRUE(weapon.IsWeaponInUsed({entry}));
    // The column is stored as JSON text inside the record, so it must survive the way there and
    // back with the slot's weapon intact.
    const auto saved = DoiHinhInfo::CreateDoiHinhInfo({entry}, LoaiDoiHinh::PvP_Def);
    const auto column = Json::Read<List<Shared<VehicleDoiHinhInfo>>>(saved->DoiHinhData);
    EXPECT_EQ(column[0]->ListSolider[1]->WeaponID, "w1");

    // The slot still holds w1, but an entry without a vehicle no longer counts as using the
    // weapon.
    entry->VehicleID.clear();
    EXPECT_FALSE(weapon.IsWeaponInUsed({entry}));
}

TEST_F(PlayerRecords, a_map_finds_its_settings_by_kind_and_number) {
    // Settings and mode are decided in a different order. With both IsMain and IsFarm set, the
    // farm flag picks Barn and the index is ignored, yet the mode stays Default; without IsMain
    // the same settings give FarmWave. With no flag the index counts among the side maps, where
    // Ring is marked as PvP. An unknown chapter or index gives no settings and the Default mode.
    const struct {
        const char* map;
        const char* name;
        EPlayMode mode;
    } cases[] = {
        {R"({"Chapter": "Chapter1", "IsMain": true, "IsFarm": true, "Index": 1})", "Barn",
         EPlayMode::Default},
        {R"({"Chapter": "Chapter1", "IsMain": true, "Index": 1})", "Yard", EPlayMode::Default},
        {R"({"Chapter": "Chapter1", "IsMain": true, "Index": 9})", "", EPlayMode::Default},
        {R"({"Chapter": "Chapter1", "IsFarm": true})", "Barn", EPlayMode::FarmWave},
        {R"({"Chapter": "Chapter1", "IsFarm2": true})", "Scrapyard", EPlayMode::Farm2},
        {R"({"Chapter": "Chapter1"})", "School", EPlayMode::Default},
        {R"({"Chapter": "Chapter1", "Index": 1})", "Ring", EPlayMode::NewPvP},
        {R"({"Chapter": "Chapter9"})", "", EPlayMode::Default},
    };
    for (const auto& each : cases) {
        const auto map = Json::Read<MapData>(each.map);
        const Shared<MapCfg> cfg = map.GetMapCfg();
        EXPECT_EQ(cfg ? cfg->Name : "", each.name) << each.map;
        EXPECT_EQ(map.GetPlayMode(), each.mode) << each.map;
    }
    // Only main maps of the named chapter are searched: School is a side map, and the tables have
    // no Chapter2.
    EXPECT_TRUE(MapCfg::GetMainMapCfgByName("Yard", "Chapter1"));
    EXPECT_FALSE(MapCfg::GetMainMapCfgByName("School", "Chapter1"));
    EXPECT_FALSE(MapCfg::GetMainMapCfgByName("Yard", "Chapter2"));
}

TEST_F(PlayerRecords, the_first_open_main_map_of_a_chapter_is_the_next_mission) {
    // The order of the entries matters here: the map with Index 2 stands before the one with Index
    // 1. The closed map differs from the open ones only by the capital letter in its Status.
    const auto chapters = Json::Read<ListUserChapter>(R"({"listMaps": [
        {"Chapter": "A", "ID": "side", "Status": "true"}, {"Chapter": "A", "ID": "closed", "IsMain": true, "Status": "True"},
        {"Chapter": "B", "ID": "other", "IsMain": true, "Status": "true"},
        {"Chapter": "A", "ID": "second", "IsMain": true, "Index": 2, "Status": "true"},
        {"Chapter": "A", "ID": "first", "IsMain": true, "Index": 1, "Status": "true"}]})");
    // The place in the list decides, not Index, so second wins over first. The side map is passed
    // over as it is not main, and the closed one because Status must read exactly "true".
    EXPECT_EQ(chapters.GetOpenMainMapOfChapter("A")->ID, "second");
    EXPECT_EQ(chapters.GetMainMapByIndex("A", 1)->ID, "first");
    EXPECT_FALSE(chapters.GetOpenMainMapOfChapter("C"));
    EXPECT_EQ(chapters.GetMapsOfChapter("A").Count(), 4);
    // No scavenging site is listed, yet the result still tests as true, so callers get something
    // they can use.
    EXPECT_TRUE(chapters.GetScavengeMapsOfChapter("A"));
    EXPECT_TRUE(ListUserChapter::IsSideMap(*chapters.listMaps[0]));
    EXPECT_FALSE(ListUserChapter::IsSideMap(*chapters.listMaps[1]));
}

TEST_F(PlayerRecords, a_scavenging_site_holds_each_good_once) {
    config.OtherCfg->TimeRemoveScavenger = 50;
    const Shared<MapScavengeData> site = MapScavengeData::RandomInfo("me", "Chapter1");
    // The upper bound is excluded: survivors from 2 to 3 always give 2, and counts from 4 to 5
    // always give 4. That makes the random site predictable.
    EXPECT_EQ(site->Survivor, 2);
    // The site is removed after TimeRemoveScavenger, not after the 3600 seconds of the chapter's
    // own Time.
    EXPECT_EQ(site->RemoveTime, After(now, 50));
    std::set<std::string> goods;
    for (const auto& each : site->ListPhanThuong) {
        EXPECT_EQ(each->Count, 4);
        goods.insert(each->Name);
    }
    EXPECT_THAT(goods, ElementsAre("VP_Blunt_Part", "VP_Loa1"));
    // Five rewards are configured but only two goods exist. As both names are in the set above, a
    // count of two proves that none was drawn twice.
    EXPECT_EQ(site->ListPhanThuong.Count(), 2);
    EXPECT_FALSE(MapScavengeData::RandomInfo("me", "Chapter2"));
}

TEST_F(PlayerRecords, mini_battles_follow_one_another) {
    config.OtherCfg->MiniBattleCfg = Json::Read<Shared<OtherConfig::MiniBattleConfig>>(R"({
        "MaxBattleInDay": 3, "MinSecondAdd": 600, "MaxSecondAdd": 1200,
        "MiniMission": [{"ChapterIndex": 1, "ListMiniMission": [{"MapName": "Mini"}]}]})");
    // A chapter without an entry gives a record with an empty list, not a null record.
    EXPECT_THAT(MiniBattleInfo::GenMiniBattleInfo("me", 0)->ListBattleInfo.Items(), IsEmpty());
    const auto day = MiniBattleInfo::GenMiniBattleInfo("me", 1);
    ASSERT_EQ(day->ListBattleInfo.Count(), 3);
    // Each battle is measured from the one before it, the first from now. The gap is at least 600
    // and below 1200 seconds, so the third starts between 1800 and 3600 seconds from now.
    DateTime before = now;
    for (const auto& battle : day->ListBattleInfo) {
        const DateTime time = *DateTime::Parse(battle->BattleTime);
        EXPECT_GE(time, After(before, 600));
        EXPECT_LT(time, After(before, 1200));
        before = time;
    }
}

TEST_F(PlayerRecords, map_missions_take_free_places) {
    // Four entries name Road as a main map, while D names it only as a side map and so belongs to
    // the other generator.
    config.DicMapMissionCfg = Json::Read<Dict<Shared<DailyMissionCfg>>>(R"({
        "A": {"Name": "A", "ListMainMapAppear": ["Road"]}, "B": {"Name": "B", "ListMainMapAppear": ["Road"]},
        "None": {"Type": "FindResource", "ListMainMapAppear": ["Road"]},
        "C": {"Name": "C", "ListMainMapAppear": ["Road"]}, "D": {"ListSideMapAppear": ["Road"]}})");
    config.OtherCfg->ListDailyMissionPos = {"1", "2", "3", "4", "5", "6"};
    const auto current = Json::Read<List<Shared<DailyMissionInfo>>>(R"([{"Pos": "2"}, {"Pos": "5"}])");
    // Places 2 and 5 are held by current missions, which leaves 1, 3, 4 and 6 for three new ones.
    const auto missions = DailyMissionInfo::GenMainMapMission("Road", current);
    ASSERT_EQ(missions.Count(), 3);
    EXPECT_FALSE(missions[0]->IsDailyReset);
    std::set<std::string> positions = PositionsOf(missions);
    EXPECT_EQ(positions.size(), 3u);
    EXPECT_TRUE(!positions.contains("2") && !positions.contains("5"));
    // A null list means that no place is taken yet.
    EXPECT_EQ(DailyMissionInfo::GenSideMapMission("Road", nullptr).Count(), 1);

    config.OtherCfg->ListDailyMissionPos = {"1"};
    EXPECT_THAT(PositionsOf(DailyMissionInfo::GenMainMapMission("Road", nullptr)), ElementsAre("1"));
    // This changes the missions themselves. Three of them now compete for a single place, and
    // whoever gets none falls back to "(0, 0, 0)".
    DailyMissionInfo::RandomPos(missions);
    EXPECT_THAT(PositionsOf(missions), ElementsAre("(0, 0, 0)", "1"));
}

TEST_F(PlayerRecords, a_day_has_one_mission_of_each_kind) {
    // For chapter 0 this leaves two kinds: A and B are both Farm and only one may be drawn, C is
    // open to all chapters, and D appears only in chapter 3.
    config.DicDailyMissionCfg = Json::Read<Dict<Shared<DailyMissionCfg>>>(R"({
        "A": {"Type": "Farm"}, "B": {"Type": "Farm", "ListChapterAppear": [0]}, "C": {"Type": "Wait", "TimeNeed": 600},
        "D": {"Type": "Trader", "ListChapterAppear": [3]}})");
    config.OtherCfg->NumDailyMissionInDay = 5;
    const auto missions = DailyMissionInfo::GenDailyMission(0, 2);
    ASSERT_EQ(missions.Count(), 2);
    EXPECT_NE(missions[0]->MissionType, missions[1]->MissionType);
    // The order of the two is not fixed, so the waiting mission is looked up by its type.
    const auto& wait = missions[missions[0]->MissionType == EDailyMissionType::Wait ? 0 : 1];
    EXPECT_EQ(wait->TimeProcess, After(now, 600));
    // Its end lies 600 seconds ahead and the clock has not moved.
    EXPECT_FALSE(wait->CanComplete());
    // A second argument as large as NumDailyMissionInDay leaves nothing to generate.
    EXPECT_TRUE(DailyMissionInfo::GenDailyMission(0, 5).IsEmpty());
}

TEST_F(PlayerRecords, a_mission_can_be_completed_once_its_goal_is_reached) {
    config.DicDailyMissionCfg = Json::Read<Dict<Shared<DailyMissionCfg>>>(R"({"Count": {"CountNeed": 3}})");
    config.DicMapMissionCfg = Json::Read<Dict<Shared<DailyMissionCfg>>>(R"({"Find": {
        "ListItemNeed": [{"Loai": "VatPhamTieuThu", "Name": "A", "Count": 2}, {"Loai": "Food", "Count": 50}]}})");
    // A mission counts as reached only if it has settings, is not complete yet, and meets every
    // need. For Find that means at least 2 of A and 50 of Food, and 3 of A will do as well, but 49
    // Food or a wrong name will not. Goods may be written by name or number, as VatPhamTieuThu
    // matches 4 and Food matches 1. An extra empty entry spoils a list that would otherwise do.
    const struct {
        const char* mission;
        bool isReached;
    } cases[] = {
        {R"({"MissionName": "Count", "CountProcess": 2})", false},
        {R"({"MissionName": "Count", "CountProcess": 3})", true},
        {R"({"MissionName": "Count", "CountProcess": 3, "IsComplete": true})", false},
        {R"({"MissionName": "Count", "CountProcess": 3, "MissionType": "Trader"})", false},
        {R"({"MissionName": "Gone", "CountProcess": 3})", false},
        {R"({"MissionName": "Find", "MissionType": 3})", false},
        {R"({"MissionName": "Find", "MissionType": 3, "ListItemProcess": [{"Loai": 4, "Name": "A", "Count": 3}, {"Loai": 1, "Count": 50}]})",
         true},
        {R"({"MissionName": "Find", "MissionType": 3, "ListItemProcess": [{"Loai": 4, "Name": "A", "Count": 3}, {"Loai": 1, "Count": 49}]})",
         false},
        {R"({"MissionName": "Find", "MissionType": 3, "ListItemProcess": [{"Loai": 4, "Name": "B", "Count": 3}, {"Loai": 1, "Count": 50}]})",
         false},
        {R"({"MissionName": "Find", "MissionType": 3, "ListItemProcess": [{"Loai": 4, "Name": "A", "Count": 2}, {"Loai": 1, "Count": 50}, {}]})",
         false},
    };
    for (const auto& each : cases)
        EXPECT_EQ(Json::Read<DailyMissionInfo>(each.mission).CanComplete(), each.isReached) << each.mission;
}

TEST_F(PlayerRecords, a_harvest_counts_every_field) {
    *config.OtherCfg =
        Json::Read<OtherConfig>(R"({"ListCropConfig": [{"Name": "Carrot", "FoodHarvest": 40}]})");
    CropsInfo crops;
    crops.NumField = 3;
    // Fields without a crop yield nothing, and this must not fail for want of settings.
    EXPECT_EQ(crops.GetFoodCanHavest(), 0);
    crops.VPName = "Carrot";
    // Three fields at 40 each give 120.
    EXPECT_EQ(crops.GetFoodCanHavest(), 120);
}

TEST_F(PlayerRecords, boxes_and_mails_start_as_they_should) {
    Shared<PhanThuong> food = PhanThuong::Make(LoaiPhanThuong::Food, 5);
    food->ID = "mine";
    const HopData box(List<Shared<PhanThuong>>{food});
    // The box holds its own copies, so a change in it must not reach the original. The copy also
    // drops the ID, as the goods in a box are not yet the player's record.
    box.ListPt[0]->Count = 9;
    EXPECT_EQ(food->Count, 5);
    EXPECT_EQ(box.ListPt[0]->ID, "");

    const MailData mail("me", MAIL_TYPE::TinNhanHeThong);
    EXPECT_EQ(mail.RemoveTime - now, TimeSpan::FromDays(7));

    const RadioInfo::RadioItem call(now);
    // The delay is drawn in whole seconds, so both outcomes are accepted.
    EXPECT_TRUE(call.ArrivedTime == After(now, 2) || call.ArrivedTime == After(now, 3));
}
