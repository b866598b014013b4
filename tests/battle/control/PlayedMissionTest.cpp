/*
 * Plays the first mission from the request to the reward. The request takes its map, formation and
 * crew from the user's own data, then the battle scene is loaded and must field exactly that
 * user's vehicle. After the battle is ended the user's data must show the next map and a gain.
 * Each request needs a Settle before its effects are read.
 */
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/vehicles/VehicleUnit.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/MapData.h"
#include "data/player/VehicleData.h"
#include "net/OnlineGame.h"
#include "profile/messages/BattleMessages.h"

namespace rovane {

/// From Go to the reward: the player's own column fights, and the service believes what the battle reports.
TEST(PlayedMission, pays_and_opens_the_next_one) {
    OnlineGame game("{}");
    game.app->SetCurrentSceneName("Start");
    UserInfo& user = game.user;
    const auto start = New<HTTPRequestGoToMission>();
    start->MapData = user.GetLatestMap();
    start->DoiHinhData = user.GetDefaultFormation();
    start->ListVehicleEnter = user.GetFormationVehicleIds();
    ASSERT_EQ(start->MapData->CodeName, "C1L1");
    game.app->SetBattleMap("Chapter1", start->MapData);
    game.client.GoToMission(start);
    game.Settle();

    game.app->LoadScene("C1L1", false);
    // The bound of 300 frames turns a battle that never begins into a failed assertion instead of
    // an endless loop.
    for (int i = 0; i < 300 && !BattleState::IsBattleOn(); ++i) game.Frame();
    const Ref<GameManager> battle = GameManager::Instance();
    ASSERT_TRUE(battle && battle->IsPlaying());
    ASSERT_EQ(Column::Instance()->GetPlayerVehicles().Count(), 1);
    EXPECT_EQ(Column::Instance()->GetPlayerVehicles()[0]->ID, user.ListVehicle[0]->ID);
    EXPECT_GT(Column::Instance()->GetPlayerVehicles()[0]->listSoliders.Count(), 0);

    const std::int64_t food = user.Gamer->Food;
    battle->CAOIXYZSIH();
    game.Settle();
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C1L2");
    EXPECT_TRUE(user.Gamer->Food > food || !user.Gamer->CurrentChestList.IsEmpty());
    EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
}

}  // namespace rovane
