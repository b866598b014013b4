/*
 * Plays one mission from the request to the return to the base, once for each way a battle can
 * end, and checks what the player and the service hold afterwards. Each case builds its own game,
 * sends the request, lets it settle, loads the scene and runs frames until the battle is on, and
 * then calls the ending. The result popup has to be closed before the wait for the base screen.
 */
#include "battle/control/GameManager.h"
#include "battle/screen/ResultPopup.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "net/OnlineGame.h"
#include "profile/messages/BattleMessages.h"
#include "ui/ScreenManager.h"
#include "ui/popups/LoadScenePopup.h"

namespace rovane {

TEST(Mission, its_end_reaches_the_service_and_the_player_the_base) {
    struct Case {
        const char* name;
        void (*ends)(GameManager&);
        bool isWon;
    };
    const Case cases[] = {{"victory", [](GameManager& battle) { battle.CAOIXYZSIH(); }, true},
                          {"defeat", [](GameManager& battle) { battle.LoseGame(); }, false},
                          {"retreat", [](GameManager& battle) { battle.Retreat(0); }, false}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        OnlineGame game(R"({"reached": "C1L1"})");
        ScreenManager::instance().folder = "GUI/Screens/";  // from here on the game's own, not samples
        // Gives up after 900 frames, so an ending that never comes fails the check instead of
        // hanging the run. The condition is asked once more after the loop, so one met by the last
        // frame still counts.
        const auto playUntil = [&](auto isSo) {
            for (int i = 0; i < 900 && !isSo(); ++i) game.Frame();
            return isSo();
        };
        game.app->SetCurrentSceneName("Start");
        ScreenManager::instance().folder = "GUI/Screens/";
        const auto start = New<HTTPRequestGoToMission>();
        start->MapData = game.user.GetLatestMap();
        start->DoiHinhData = game.user.GetDefaultFormation();
        start->ListVehicleEnter = game.user.GetFormationVehicleIds();
        ASSERT_EQ(start->MapData->CodeName, "C1L1");
        game.app->SetBattleMap("Chapter1", start->MapData);
        game.client.GoToMission(start);
        game.Settle();
        LoadScenePopup::LoadScene("C1L1", false, true);
        // The lines below use the manager and the popup without a check, so a wait that fails has
        // to leave the test.
        ASSERT_TRUE(playUntil([] { return BattleState::IsBattleOn(); }));

        each.ends(*GameManager::Instance());
        ASSERT_TRUE(playUntil([] { return bool(ResultPopup::instance); }));
        game.Advance(2.5f);  // the victory is seen, then the way home
        ResultPopup::instance->ClosePopup();
        EXPECT_TRUE(playUntil([] { return !LoadScenePopup::instance; }));
        EXPECT_EQ(Scenes::GetActive(), "Main");
        EXPECT_EQ(ScreenManager::instance().CurrentScreen(), GAME_SCREEN::BaseMapScreen);
        // The player starts at C1L1, and a victory alone moves him on to C1L2.
        EXPECT_EQ(game.user.GetLatestMap()->CodeName, each.isWon ? "C1L2" : "C1L1");
        EXPECT_EQ(game.AskService()->Gamer->CurrentMission, "");
    }
}

}  // namespace rovane
