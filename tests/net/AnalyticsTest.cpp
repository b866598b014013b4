/*
 * Checks the events that the tracker hands to the platform, as plain text. The game under test
 * puts its events into a list on the platform; a test first empties that list, makes one call and
 * then compares the whole of what has come in since. An event too many therefore fails a test just
 * as a missing one does.
 */
#include "core/Saved.h"
#include "data/player/MapData.h"
#include "net/AnalyticsTracker.h"
#include "net/OnlineGame.h"

namespace rovane {

using testing::ElementsAre;
using testing::MatchesRegex;

struct Analytics : testing::Test {
    std::vector<std::string> Take() {
        // Leaves an empty list behind, so the next call returns what was logged after this one.
        const List<std::string> events = std::exchange(game.platform.events, List<std::string>::Empty());
        return {events.begin(), events.end()};
    }

    OnlineGame game{R"({"Gamer": {"TotalForay": 4}})"};
};

TEST_F(Analytics, tell_how_a_mission_ended_and_what_may_have_decided_it) {
    MapData map;
    map.CodeName = "C1L1";
    map.IsMain = true;
    Take();
    // These two pieces are regular expressions shared by the three mission events. Level sum and
    // powers are matched as patterns, the powers with two digits or more and no leading zero, so
    // that a zero fails.
    const std::string standing =
        R"("SurvivorDie": 2, "Retreat": 0, "MissionTime": 90, "DayOld": 1, "Grind24h": 0, "Grind72h": 0, )"
        R"("GrindWeek": 0, "GrindTotal": 4, "Crews": 8, "LevelSum": [0-9]+, "OffencePower": [1-9][0-9]+, )"
        R"("DefencePower": [1-9][0-9]+, )";
    const std::string column =
        R"("Rarity_W_Common": 3, "Rarity_V_Common": 1, "W_Handgun": 1, "W_Blunt": 2, "V_Sedan": 1\})";
    AnalyticsTracker::LogWinMainQuest(map, 2, 0, 90);
    EXPECT_THAT(Take(), ElementsAre(MatchesRegex(R"(WIN_MAINQUEST \{"Chapter": 0, "Mission": "C1L1N", )" +
                                                 standing + column),
                                    "WIN_MAINQUEST_C1L1"));
    // The higher difficulty turns the N behind the code name into an H, and the second event, with
    // the code in its name, is no longer expected.
    map.Diff = 1;
    AnalyticsTracker::LogWinMainQuest(map, 2, 0, 90);
    EXPECT_THAT(Take(), ElementsAre(MatchesRegex(R"(WIN_MAINQUEST \{"Chapter": 0, "Mission": "C1L1H", )" +
                                                 standing + column)));
    // Diff is still 1 here, yet a side mission is told by its bare code name, without N or H.
    map.IsMain = false;
    AnalyticsTracker::LogLoseSideQuest(map, 2, 0, 90);
    EXPECT_THAT(Take(), ElementsAre(MatchesRegex(R"(LOSE_SIDEQUEST \{"Chapter": 0, "Mission": "C1L1", )" +
                                                 standing + R"("CampaignMax": 102, )" + column)));
}

TEST_F(Analytics, tell_what_gems_were_spent_on) {
    Take();
    AnalyticsTracker::LogGoldOutcome(30, "Shop");
    EXPECT_THAT(
        Take(),
        ElementsAre(
            R"(GOLD_OUTCOME {"Gold": 30, "SpendOn": "Shop", "Gold_Shop": 30, "DayOld": 1, "CampaignMax": 102})",
            R"(social spent_credits {"Value": 30, "Gold": 30, "SpendOn": "Shop", "DayOld": 1, "CampaignMax": 102})"));
}

TEST_F(Analytics, tell_once_how_long_the_first_visit_was) {
    game.Add<AnalyticsTracker>();
    Take();
    game.Advance(10);
    game.engine.Quit();
    const std::vector<std::string> told = Take();
    ASSERT_EQ(told.size(), 1u);
    // Ten seconds have passed, and the pattern leaves the digits after the 1 open, so a little
    // more time does no harm.
    EXPECT_TRUE(told[0].starts_with("user FirstSessionTime = \"1"));
    game.engine.Quit();
    EXPECT_THAT(Take(), ElementsAre());
}

}  // namespace rovane
