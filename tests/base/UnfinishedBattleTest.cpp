/*
 * Checks what the hub's queue does when the player's data still name a current mission: it asks
 * whether to go back to the battle or to call the column home. One test starts a mission by the
 * regular request, while the others write CurrentMission themselves and clear the list of who
 * drove, so that the column has to be put together again. RunHubQueue must come after that setup,
 * since it reads the state and opens the question.
 */
#include "base/Home.h"
#include "base/HubQueue.h"
#include "data/config/MapCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/MapData.h"
#include "profile/messages/BattleMessages.h"
#include "ui/popups/PopupManager.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

// Looks at the popup opened last and gives null if none is open or if it is of another kind. It is
// called anew after each answer, because an answer can put another question on top.
static Ref<YesNoPopup> Asked() {
    const List<Ref<PopupBase>>& open = PopupManager::Instance()->GetOpen();
    return open.IsEmpty() ? nullptr : open.Last()->GetObject().Get<YesNoPopup>();
}

TEST(UnfinishedBattle, is_gone_back_to_or_called_home) {
    Home home(R"({"reached": "C2L1", "Gamer": {"DisplayName": "Ada", "Food": 700, "Survivor": 6}})");
    const auto start = New<HTTPRequestGoToMission>();
    start->MapData = home.user.GetLatestMap();
    start->DoiHinhData = home.user.GetDefaultFormation();
    start->ListVehicleEnter = home.user.GetFormationVehicleIds();
    home.client.GoToMission(start);
    home.Settle();
    ASSERT_TRUE(home.user.GetCurrentMissionMap()) << "and now the game was closed";

    RunHubQueue();
    ASSERT_TRUE(Asked());
    Asked()->OnNoClick();
    ASSERT_TRUE(Asked()) << "whether to call the column home";
    // No to the second question leads back to the first, so the player cannot slip past both. The
    // next No and Yes then call the column home.
    Asked()->OnNoClick();
    ASSERT_TRUE(Asked()) << "one of both it must be";
    Asked()->OnNoClick();
    Asked()->OnYesClick();
    home.Settle();
    EXPECT_FALSE(home.user.GetCurrentMissionMap());
    EXPECT_FALSE(Asked());
    EXPECT_LT(home.user.Gamer->Survivor, 6) << "some do not find the way";
    EXPECT_THAT(home.GetDifferences(), testing::IsEmpty());
}

TEST(UnfinishedBattle, begins_again_with_no_more_vehicles_than_its_map_lets_drive) {
    Home home;
    UserInfo& user = home.user;
    const Shared<MapData> map = user.GetLatestMap();
    ASSERT_EQ(map->GetMapCfg()->MaxVehiclePlay, 1);
    List<Shared<VehicleDoiHinhInfo>> column = user.GetDefaultFormation();
    // A copy under another ID makes the column two long, one more than the map allows, and the
    // first vehicle has to be the one that remains.
    column.Add(New<VehicleDoiHinhInfo>(*column.First()));
    column.Last()->VehicleID = "another";
    user.ListDoiHinhPlay.Clear();  // nobody knows any more who drove
    user.Gamer->CurrentMission = map->ID;
    RunHubQueue();
    EXPECT_THAT(user.GetFormationVehicleIds(), testing::ElementsAre(column.First()->VehicleID));
}

TEST(UnfinishedBattle, loses_nobody_who_stayed_at_home) {
    Home home(R"({"reached": "C2L1", "Gamer": {"DisplayName": "Ada"}})");
    UserInfo& user = home.user;
    const Shared<MapData> map = user.GetLatestMap();
    const int most = map->GetMapCfg()->MaxVehiclePlay;
    // The column is filled to one vehicle above the limit: with a limit of 2 it would end at 3.
    List<Shared<VehicleDoiHinhInfo>> column = user.GetDefaultFormation();
    while (column.Count() <= most) column.Add(New<VehicleDoiHinhInfo>(*column.First()));
    user.ListDoiHinhPlay.Clear();
    user.Gamer->CurrentMission = map->ID;
    RunHubQueue();
    Asked()->OnNoClick();
    Asked()->OnYesClick();
    EXPECT_EQ(user.GetFormationVehicleIds().Count(), most);
}

}  // namespace rovane
