/*
 * Checks the rules that depend on levels and elapsed time: headquarters limits, experience, farm
 * bonuses, scavenging time and food production. Each test fills just the tables it needs and then
 * asks for values at and around the limits, including levels past the end of a table. Progress is
 * an alias, so the tests use the shared fixture under a suite name of their own.
 */
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/rules/Rules.h"

using namespace rovane;

using Progress = Rules;

TEST_F(Progress, levels_open_the_headquarters_step_by_step) {
    // The position of a requirement, counted from 1, is the headquarters level it opens: user
    // level 5 meets the second entry and allows level 2.
    Fill(config.m_buildingCfg, R"({"B_Headquarters": {"ListUserLvlReq": [1, 5, 10]}})");
    const struct {
        int userLevel, allowed;
    } cases[] = {{0, 0}, {1, 1}, {4, 1}, {5, 2}, {12, 3}};
    for (const auto& each : cases) EXPECT_EQ(config.GetMaxHeadquartersLevel(each.userLevel), each.allowed);
    // The last requirement that is met counts, whatever stands before it.
    config.m_buildingCfg["B_Headquarters"]->ListUserLvlReq = {9, 2, 10};
    // User level 3 misses the 9 but meets the 2 in second place. A search that stopped at the
    // first unmet entry would return 0.
    EXPECT_EQ(config.GetMaxHeadquartersLevel(3), 2);
    EXPECT_EQ(Print(config.GetLevelUpReward(7)), "Gem 10");
}

TEST_F(Progress, the_last_level_is_never_left) {
    // This has to run before MaxExp is filled, as it covers the empty table.
    EXPECT_EQ(config.GetExpForLevel(0), 0);
    Fill(*config.OtherCfg, R"({"MaxExp": [100, 200, 300]})");
    const struct {
        // Level 1 reads the first entry, and lower levels are held there. Past the last entry the
        // answer is 2^62 - 1, far more than the table asks for, so the user stays at level 3.
        int level;
        std::int64_t exp;
    } cases[] = {{-1, 100}, {1, 100}, {3, 300}, {4, 4611686018427387903}};
    for (const auto& each : cases) EXPECT_EQ(config.GetExpForLevel(each.level), each.exp) << each.level;
    EXPECT_EQ(config.GetMaxUserLevel(), 3);
}

TEST_F(Progress, bonus_items_of_the_farm_take_turns) {
    Fill(config.m_Chapter, R"({"Chapter1": {"TimeFarmBonus": 8, "ListPhanThuongFarmBonus": ["A", "B", "C"]},
                               "Chapter2": {"ListPhanThuongFarmBonus": ["A"]}, "Chapter3": {"TimeFarmBonus": 8}})");
    // Full periods of 8 hours are counted and the list is used in rotation: 41 hours make 5
    // periods, and 5 modulo 3 is 2, the third item, C.
    const struct {
        double hours;
        int periods;
        const char* reward;
    } cases[] = {{0, 0, "A"}, {7.99, 0, "A"}, {8, 1, "B"}, {23, 2, "C"}, {24, 3, "A"}, {41, 5, "C"}};
    for (const auto& each : cases) {
        const TimeSpan elapsed = TimeSpan::FromHours(each.hours);
        EXPECT_EQ(GameConfig::GetFarmBonusPeriods("Chapter1", elapsed), each.periods) << each.hours;
        EXPECT_EQ(Print({GameConfig::GetFarmBonusReward("Chapter1", elapsed)}),
                  std::string("VatPhamTieuThu ") + each.reward + " 1");
    }
    // A reward needs both a period length and a list; Chapter2 lacks the first and Chapter3 the
    // second.
    for (const char* chapter : {"Chapter2", "Chapter3"})
        EXPECT_FALSE(GameConfig::GetFarmBonusReward(chapter, TimeSpan::FromHours(9))) << chapter;
    EXPECT_EQ(GameConfig::GetFarmBonusPeriods("Chapter2", TimeSpan::FromHours(9)), 0);
    // The span covers the periods within the current round of three items, so 3 starts again at
    // zero and 4 gives 1 * 8 hours.
    EXPECT_EQ(GameConfig::GetFarmBonusTimeSpan("Chapter1", 2), TimeSpan::FromHours(16));
    EXPECT_EQ(GameConfig::GetFarmBonusTimeSpan("Chapter1", 3), TimeSpan());
    EXPECT_EQ(GameConfig::GetFarmBonusTimeSpan("Chapter1", 4), TimeSpan::FromHours(8));
}

TEST_F(Progress, work_takes_time) {
    Fill(config.m_Chapter, R"({"Chapter1": {"ScavengerCfg": {"Time": 3600}}})");
    Fill(config.m_buildingCfg, R"({"B_ScavengerHut": {"ValueByLevel": [0, 20, 33]}})");
    Shared<BuildingInfo> hut;
    EXPECT_EQ(GameConfig::GetScavengeTime("Chapter1", hut), 3600);
    hut = New<BuildingInfo>();
    hut->Name = "B_ScavengerHut";
    // The value is a percentage taken off the 3600 seconds: level 2 leaves 67 percent, which is
    // 2412. Level 9 uses the last entry.
    for (const auto& [level, seconds] : {std::pair(0, 3600), {1, 2880}, {2, 2412}, {9, 2412}}) {
        hut->Level = level;
        EXPECT_EQ(GameConfig::GetScavengeTime("Chapter1", hut), seconds) << level;
    }

    const Shared<FarmResource> food = New<FarmResource>();
    food->CountPerMinute = 10;
    const DateTime start = ServerNow(), end = start + TimeSpan::FromSeconds(90);
    EXPECT_EQ(config.GetFarmProduction(start, end, food, 100), 15);
    // Half of 10 per minute over 1.5 minutes is 7.5, and the fraction is dropped.
    EXPECT_EQ(config.GetFarmProduction(start, end, food, 50), 7);
    EXPECT_EQ(config.GetFarmProduction(end, start, food, 100), 0);
    EXPECT_EQ(config.GetFarmProduction(start, end, nullptr, 100), 0);
}

TEST_F(Progress, every_chapter_but_the_first_has_a_second_farm) {
    Fill(*config.OtherCfg, R"({"MapFarm2ByChapter": {"Chapter2": {"Name": "Scrapyard"}}})");
    EXPECT_EQ(GameConfig::GetFarm2MapName("Chapter1"), "");
    EXPECT_EQ(GameConfig::GetFarm2MapName("Chapter2"), "Scrapyard");
    // A chapter other than the first must have an entry; a missing one throws and does not give an
    // empty name.
    EXPECT_THROW(GameConfig::GetFarm2MapName("Chapter3"), NoneError);
}
