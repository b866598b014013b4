/*
 * Checks that a side mission keeps its place on the map while others are won or scouted. Marks
 * carry their place in their text, so one set containing another means that nothing has moved.
 */
#include <gmock/gmock.h>

#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "net/OnlineGame.h"
#include "profile/messages/BattleMessages.h"
#include "worldmap/MapScreen.h"

namespace rovane {

/// Where each side mission stands.
static std::vector<std::string> FindMarks() {
    // Leaving for the start screen first makes the map be built anew from the current missions.
    ScreenManager::setScreen(GAME_SCREEN::StartScreen);
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    std::vector<std::string> marks;
    for (const std::string& mark : ScreenManager::Find<MapScreen>()->Tell())
        if (mark.starts_with("S_")) marks.push_back(mark);
    return marks;
}

TEST(ScoutedMissions, stay_where_they_are_while_others_come_and_go) {
    // In the order in which an earlier version left them: the second one would move.
    OnlineGame game(R"({"Gamer": {"Gem": 500}, "ListBuilding": [{"Name": "B_ScoutingHut", "Level": 1}],
        "listChapter": {"ListChapter": [{"Idx": 0, "Name": "Chapter1", "Diff": 1}, {"Idx": 1, "Name": "Chapter2", "isActive": true}],
                        "listMaps": [{"ID": "a", "CodeName": "S_School", "Chapter": "Chapter2", "Status": "true"},
                                     {"ID": "b", "CodeName": "S_Clinic", "Chapter": "Chapter2", "Status": "true", "PositionIdx": 2}]}})");
    ScreenManager::instance().folder = "GUI/Screens/";
    HTTPScanMissionRequest scan;
    scan.chapterName = "Chapter2";
    std::vector<std::string> before;
    // Two missions at the start and one more per scan give 2, 3 and 4.
    for (std::size_t count : {2u, 3u, 4u}) {
        const std::vector<std::string> marks = FindMarks();
        ASSERT_EQ(marks.size(), count);
        EXPECT_THAT(marks, testing::IsSupersetOf(before));
        before = marks;
        List<Shared<MapData>>& maps = game.user.listChapter->listMaps;
        // Takes out one mission at a time, as if won, and puts it back at the same index, so the
        // loop meets each once. The shared pointer keeps the record alive in between.
        for (int i = 0; i < maps.Count(); ++i) {
            const Shared<MapData> won = maps[i];
            maps.RemoveAt(i);
            EXPECT_THAT(marks, testing::IsSupersetOf(FindMarks())) << won->CodeName << " is won";
            maps.Insert(i, won);
        }
        game.client.ScanMission(scan, true);
        game.Settle();
    }
}

}  // namespace rovane
