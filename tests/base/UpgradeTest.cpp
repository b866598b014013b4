/*
 * Takes building upgrades through the shared upgrade panel and through the headquarters popup,
 * from refusal to the finished level. The panel's confirming methods are called directly, so the
 * checks behind the buttons are tested and not just the buttons. Settle gives the service time to
 * follow, and GetDifferences must then find nothing. Where an upgrade is refused, food and
 * building times have to stay as they were.
 */
#include "base/Home.h"
#include "base/buildings/HeadquartersPopup.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/VehicleData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/popups/GemInstantPopup.h"
#include "ui/popups/GoToStorePopup.h"
#include "workshop/VWUpgradeContainer.h"

namespace rovane {
namespace {

// The panel belongs to the screen it was found on, so tests fetch it again after each change of
// screen.
Ref<VWUpgradeContainer> Open(GAME_SCREEN screen) {
    ScreenManager::setScreen(screen);
    return ScreenManager::GetCurrentScreen()->GetObject().GetInChildren<VWUpgradeContainer>();
}

/// Other tables than the games: nothing was paid, nothing begun.
void ExpectNothingBegun(Home& home, std::int64_t food) {
    EXPECT_EQ(home.user.Gamer->Food, food);
    EXPECT_THAT(home.GetDifferences(), testing::IsEmpty());
}

}  // namespace

TEST(Upgrade, is_refused_with_the_reason) {
    // 130 food is exactly the price of the first headquarters upgrade: 129 is refused below, and
    // 130 is accepted and leaves 0.
    Home home(R"({"Gamer": {"DisplayName": "Ada", "Food": 130, "Gem": 60}})");
    Ref<VWUpgradeContainer> panel = Open(GAME_SCREEN::TentScreen);
    // The tent is held back by the level of the headquarters, and the message names the level
    // needed, 2.
    panel->OnYesUpgradeBtnClick(false);
    EXPECT_EQ(Said<MessagePopup>(), L("UpgradeHeadquaterToLevel", 2));
    ExpectNothingBegun(home, 130);

    panel = Open(GAME_SCREEN::HeadquartersScreen);
    panel->InstantBuilding();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_NotEnoughResource")) << "nothing is upgraded for gems alone";
    home.user.Gamer->Food = 129;
    panel->OnYesUpgradeBtnClick(false);
    EXPECT_TRUE(GoToStorePopup::instance);
    // With room for 129, even a full store could not hold the price of 130, so the player gets
    // this message and not the shop. The old limit is kept to be put back.
    const std::int64_t room = std::exchange(home.user.Gamer->MaxFood, 129);
    panel->OnYesUpgradeBtnClick(false);
    EXPECT_EQ(Said<OKPopup>(), L("Mes_StoreTooSmall", 129)) << "no shop helps there";
    home.user.Gamer->MaxFood = room;
    // The food must be back at 130 before the check, which compares it with that number.
    home.user.Gamer->Food = 130;
    ExpectNothingBegun(home, 130);

    panel->OnYesUpgradeBtnClick(false);  // just enough
    home.Settle();
    EXPECT_EQ(home.user.Gamer->Food, 0);
    // A default EndBuildingTime means that nothing is being built, so any other value shows that
    // the work has begun.
    EXPECT_NE(home.Info("B_Headquarters")->EndBuildingTime, DateTime());

    panel = Open(GAME_SCREEN::TentScreen);
    // The headquarters are still being built, and a second building may not begin beside them.
    panel->OnYesUpgradeBtnClick(false);
    EXPECT_EQ(Said<MessagePopup>(), L("GUI_FinishCurrentBuilding"));
    EXPECT_TRUE(BaseMapView::IsCurrent()) << "the player is led to the building that is in the way";
    EXPECT_EQ(BaseMapControler::Instance()->BuildingSelected, home.Find("B_Headquarters"));
}

TEST(Upgrade, of_a_workshop_waits_for_what_is_made_there) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700, "Gem": 60}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_Vehicle", "Level": 1, "Position": "(-9.0, 0.0, -15.0)"}]})~");
    // Level 0 with a next level of 1 and ten minutes to go makes this a vehicle still under
    // construction, which keeps its workshop busy.
    const Shared<VehicleData> vehicle = New<VehicleData>("ATV_B1");
    vehicle->ID = "new";
    vehicle->Level = 0;
    vehicle->NextLevel = 1;
    vehicle->FinishTime = ServerNow() + TimeSpan::FromSeconds(600);
    home.user.ListVehicle.Add(vehicle);
    const Ref<VWUpgradeContainer> panel = Open(GAME_SCREEN::HeadquartersScreen);
    // The panel takes whichever building it is given, so the one on the headquarters screen serves
    // for the workshop too.
    panel->SetGUI(home.Info("B_Vehicle"));
    panel->OnYesUpgradeBtnClick(false);
    home.Frame();
    ASSERT_TRUE(GemInstantPopup::instance);
    EXPECT_EQ(home.Info("B_Vehicle")->EndBuildingTime, DateTime());
    // Stepping back from the offer must cost nothing: the gems stay at 60.
    GemInstantPopup::instance->OnBackBtnClick();
    EXPECT_FALSE(GemInstantPopup::instance);
    EXPECT_EQ(home.user.Gamer->Gem, 60);
}

TEST(Upgrade, is_finished_for_gems_after_a_question) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700, "Gem": 60, "Level": 9}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 2, "Position": "(1.5, 0.0, -4.5)"}]})~");
    const Ref<VWUpgradeContainer> panel = Open(GAME_SCREEN::HeadquartersScreen);
    panel->OnYesUpgradeBtnClick(false);
    // The service has to know of the running upgrade before it is asked to finish it.
    home.Settle();
    panel->OnFinishBtnClick();
    EXPECT_EQ(home.Info("B_Headquarters")->Level, 2) << "it asks first";
    // The answer takes effect within the call: the level is 3 before another frame has passed.
    panel->OnYesFinishBtnClick();
    EXPECT_EQ(home.Info("B_Headquarters")->Level, 3);
    EXPECT_LT(home.user.Gamer->Gem, 60);
    EXPECT_THAT(home.GetDifferences(), testing::IsEmpty());
}

TEST(Upgrade, of_the_store_shows_the_room_that_the_service_counts) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_FoodStorage", "Level": 1, "Position": "(18.0, 0.0, -3.0)"}]})~");
    const Ref<VWUpgradeContainer> panel = Open(GAME_SCREEN::FoodStorageScreen);
    // Takes the text of the first label whose object is named "value", or an empty text if there
    // is none. The return type is written out because the two returns differ in type.
    const auto shown = [&panel]() -> std::string {
        for (const Ref<Label>& label : panel->GetObject().GetAllInChildren<Label>(true))
            if (label->GetObject().name == "value") return label->text;
        return "";
    };
    EXPECT_EQ(shown(), "800");
    panel->OnYesUpgradeBtnClick(false);
    home.Settle();
    // This answers the finishing question directly, without opening it first. After the second
    // Settle the label has to show 2000 for level 2, where it showed 800 before.
    panel->OnYesFinishBtnClick();
    home.Settle();
    EXPECT_EQ(home.Info("B_FoodStorage")->Level, 2);
    EXPECT_EQ(shown(), "2000");
}

TEST(Upgrade, is_offered_by_a_popup_with_what_it_brings_and_needs) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700, "Gem": 60, "Level": 1}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 1, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_Tent", "Level": 2, "Position": "(-18.0, 0.0, -27.0)"}]})~");
    const auto getText = [](const char* name) { return Scenes::Find(name)->Get<Label>()->text; };
    const auto canBegin = [] { return Scenes::Find("InstantBtn")->Get<Button>()->isInteractable; };
    const BuildingCfg& office = *Single<GameConfig>().m_buildingCfg.Find("B_Headquarters");

    HeadquartersPopup::Create(home.Info("B_Tent"));
    // The tent's next level asks for headquarters of level 3, and these are at 1. The popup still
    // opens and shows the gain, 12 and 6 more, but its instant button is locked.
    EXPECT_EQ(getText("need"), L("UpgradeHeadquaterToLevel", 3));
    EXPECT_EQ(getText("value"), "12  [77ff00]+6[-]");
    EXPECT_FALSE(canBegin());

    // The shared config is changed so that the farm is what headquarters of level 1 unlock. The
    // level stands there twice, yet the farm is to be listed once.
    Single<GameConfig>().m_buildingCfg.Find("B_Farm")->ListHeadQuatersReq = {1, 1};
    const Ref<HeadquartersPopup> popup = HeadquartersPopup::Create(home.Info("B_Headquarters"));
    ASSERT_TRUE(popup);
    EXPECT_TRUE(canBegin());
    EXPECT_THAT(HeadquartersPopup::GetListBuildingUnLockFromHQ(1), testing::ElementsAre("B_Farm"));
    EXPECT_EQ(Scenes::Find("kind")->Get<Sprite>()->spriteName, "B_Farm");
    // A refused instant upgrade leaves the popup open, while a begun upgrade closes it.
    popup->OnInstantBtnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_NotEnoughResource"));
    EXPECT_TRUE(HeadquartersPopup::instance);
    popup->OnUpgradeBtnClick();
    EXPECT_FALSE(HeadquartersPopup::instance);
    home.Settle();
    // The price comes from the config and not from a written number, so new prices do not break
    // the test. The cost for level 1 is what leaving level 1 takes.
    EXPECT_EQ(home.user.Gamer->Food, 700 - office.GetUpgradeCostByLevel(1)->Food);
    EXPECT_THAT(home.GetDifferences(), testing::IsEmpty());

    // A level equal to the number of cost entries is the highest, so the button gives way to the
    // group for the maximum.
    home.Info("B_Headquarters")->Level = office.UpgradeCostByLevel.Count();
    HeadquartersPopup::Create(home.Info("B_Headquarters"));
    EXPECT_FALSE(Scenes::Find("UpgradeBtn"));
    EXPECT_TRUE(Scenes::Find("MaxGroup"));
}

}  // namespace rovane
