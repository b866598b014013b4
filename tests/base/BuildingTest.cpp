/*
 * Checks the depot through its screen and its map controller: how buildings follow their records,
 * where they may be dragged or placed, and how their badges and models sit in the view. `Home`
 * supplies a player with buildings, the client, and a service whose state can be compared with the
 * player's. Tests change a record or fire the events of a finger, let frames or answers pass, and
 * then look at objects, lists and messages. `Settle` is what brings in answers that are still
 * pending, so the steps before it show the state while waiting.
 */
#include "base/Home.h"
#include "base/buildings/ButtonBuildingItem.h"
#include "core/GameUtils.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "engine/camera/Picking.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/widgets/Widget.h"

namespace rovane {

// Looks only at the direct children of the root and passes over empty entries.
static int CountWidgets(const std::string& name) {
    int count = 0;
    for (const Ref<Object>& each : BaseMapScreen::Instance()->GuiItemRoot->Children())
        count += each && each->name == name;
    return count;
}

TEST(Building, shows_what_its_record_says_however_often_it_is_bound) {
    Home home;
    const Ref<PlaceableBuilding> office = home.Find("B_Headquarters");
    const Ref<Object> look = office->Model3D;
    // Binds three times in a row, so that anything created anew on each pass would show up in the
    // counts.
    const auto refresh = [] {
        for (int i = 0; i < 3; ++i) BaseMapScreen::Instance()->UpdateData(false);
    };
    refresh();
    EXPECT_EQ(CountWidgets("FollowBuildingItem"), 0);
    EXPECT_EQ(CountWidgets("FollowFarmFieldItem"), 2) << "one for each field";

    ASSERT_EQ(home.user.UpgradeBuilding(home.Info("B_Headquarters")->ID, false), "");
    refresh();
    home.Settle();
    EXPECT_EQ(CountWidgets("FollowBuildingItem"), 1);

    // Ends the upgrade by hand, by clearing its time and raising the level. The widget has to go
    // again, though no finishing call was made.
    home.Info("B_Headquarters")->EndBuildingTime = DateTime();
    home.Info("B_Headquarters")->Level = 2;
    refresh();
    home.Settle();
    EXPECT_EQ(CountWidgets("FollowBuildingItem"), 0);
    EXPECT_EQ(office->Model3D, look) << "two levels share a look";
    // Level 3 is the first here to change the model, which is then the second look.
    home.Info("B_Headquarters")->Level = 3;
    refresh();
    EXPECT_EQ(office->Model3D->name, "B_Headquarters_2");
}

TEST(Building, has_its_badge_below_its_name) {
    Home home;
    const Ref<PlaceableBuilding> office = home.Find("B_Headquarters");
    // Selects or releases, then waits a second so that the badge has come to rest before it is
    // measured.
    const auto heightWhen = [&](bool isTapped) {
        if (isTapped) BaseMapScreen::Instance()->SelectBuilding("B_Headquarters");
        if (!isTapped) BaseMapScreen::Instance()->ReleaseBuildings();
        home.Advance(1);
        return office->BienUpgrade->GetPosition().y;
    };
    const float usual = heightWhen(false);
    ASSERT_TRUE(office->BienUpgrade->IsActive());
    const float lower = heightWhen(true);
    EXPECT_LT(lower, usual - 1);
    // The finger moves 40 pixels with each frame, from 500 to 660, and shifts the view. The height
    // must stay exactly the same, not just nearly.
    for (int i = 0; i < 5; ++i) {
        InputFeed::Touch(0, Vec2(500 + 40 * i, 300));
        home.Frame();
        EXPECT_EQ(office->BienUpgrade->GetPosition().y, lower) << "the name moves with the view";
    }
    // The finger has to leave the screen before the release is measured, otherwise the drag would
    // still be going on.
    InputFeed::Lift(0);
    EXPECT_EQ(heightWhen(false), usual);
}

TEST(Building, keeps_its_badge_beside_the_buttons_of_another) {
    Home home(
        R"js({"reached": "C2L2", "Gamer": {"DisplayName": "Ada", "Food": 700, "Level": 9}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, 9.0)"},
        {"Name": "B_ScoutingHut", "Level": 1, "Position": "(0.0, 0.0, -12.0)"},
        {"Name": "B_Tent", "Level": 1, "Position": "(3.0, 0.0, -9.0)"}]})js");
    BaseMapScreen::Instance()->SelectBuilding("B_ScoutingHut");
    home.Advance(1);
    for (int i = 0; i <= 20; ++i) {  // its buttons stay in view, and come up beside the tents
        // Pulls the finger down from 400 to 50 in 21 frames, 17.5 at a time, so that the view
        // glides instead of jumping.
        InputFeed::Touch(0, {900, 400 - 17.5f * float(i)});
        home.Frame();
    }
    home.Advance(1);
    const Ref<Object> badge = home.Find("B_Tent")->BienUpgrade;
    ASSERT_TRUE(badge->IsActive());
    // The badge must not be faded at all, even with the other building's buttons beside it.
    EXPECT_EQ(badge->Get<Widget>()->GetFinalAlpha(), 1);
}

TEST(Building, rises_while_it_is_built) {
    Home home;
    const Ref<PlaceableBuilding> tent = home.Find("B_Tent");
    const Shared<BuildingInfo> record = home.Info("B_Tent");
    // The cost at level 0 belongs to the first construction, so this is the full time of building
    // the tent.
    const std::int64_t seconds =
        Single<GameConfig>().m_buildingCfg.Find("B_Tent")->GetUpgradeCostByLevel(0)->Time;
    // Sets the record and calls `OnFrame` directly, so that no time passes between setting the
    // remainder and measuring the height.
    const auto heightWith = [&](int level, double left) {
        record->Level = level;
        record->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(left);
        tent->OnFrame();
        return tent->Model3D->GetLocalScale().y;
    };
    // With the full time left the model is nearly flat, with half of it about half as high, and
    // with the end a second past it has its full height.
    EXPECT_LT(heightWith(0, double(seconds)), 0.3f);
    EXPECT_NEAR(heightWith(0, double(seconds) / 2), 0.5f, 0.1f);
    EXPECT_EQ(heightWith(0, -1), 1);
    EXPECT_EQ(heightWith(1, 10), 1) << "what is only enlarged stands";
}

TEST(Building, finishes_by_itself_when_its_time_has_come) {
    Home home;
    const std::string id = home.Info("B_Headquarters")->ID;
    ASSERT_EQ(home.user.UpgradeBuilding(id, false), "");
    // The first call changed only the player's own state. This one sends the same order to the
    // service, so that both sides agree at the end.
    home.client.UpgradeBuilding(id, false);
    home.Settle();
    // Goes past the end of the upgrade. Nothing in the test asks for completion: the frames that
    // follow must notice it and report it.
    home.Wait(31);
    home.Advance(3);
    EXPECT_EQ(home.Info("B_Headquarters")->Level, 2);
    EXPECT_THAT(home.GetDifferences(), testing::IsEmpty());
}

TEST(Building, is_dragged_where_there_is_room_and_else_goes_back) {
    Home home;
    const Ref<Picking> picking = BaseMapControler::Instance()->PickingController;
    const Ref<PlaceableBuilding> tent = home.Find("B_Tent");
    const Vec3 before = tent->GetObject().GetPosition();
    // Fires the three events of a real drag in their order and hands over the starting place, to
    // which a refused building returns. The result tells whether others were marked on the way.
    const auto drag = [&](const Ref<PlaceableBuilding>& building, Vec3 to) {
        const Ref<Object> object = &building->GetObject();
        const Vec3 from = object->GetPosition();
        picking->moveStarted.Fire(object);
        object->SetPosition(to);
        picking->moved.Fire(object);
        // Read before the end of the drag, because ending it empties the list.
        const bool marksOthers = !BaseMapControler::Instance()->ListOverlapPB.IsEmpty();
        picking->moveEnded.Fire(from, object);
        EXPECT_TRUE(BaseMapControler::Instance()->ListOverlapPB.IsEmpty());
        return marksOthers;
    };
    EXPECT_TRUE(drag(tent, home.Find("B_Farm")->GetObject().GetPosition())) << "the farm is marked";
    EXPECT_EQ(tent->GetObject().GetPosition(), before);
    // Nothing is overlapped out there, so no building is marked, yet the tent still goes back.
    EXPECT_FALSE(drag(tent, {-60, 0, -60})) << "beyond the fence";
    EXPECT_EQ(tent->GetObject().GetPosition(), before);

    const Vec3 free{-18, 0, -27};
    drag(tent, free);
    // Only an accepted move is written into the record, as text with one decimal place.
    EXPECT_EQ(home.Info("B_Tent")->Position, "(-18.0, 0.0, -27.0)");
    const Ref<PlaceableBuilding> gate = home.Find("B_SurvivorGate");
    const Vec3 gatePlace = gate->GetObject().GetPosition();
    drag(gate, {0, 0, -24});
    EXPECT_EQ(gate->GetObject().GetPosition(), gatePlace) << "the gate belongs into the fence";
    EXPECT_THAT(home.GetDifferences(), testing::IsEmpty()) << "the service has heard of it";
}

TEST(Building, new_ones_find_a_free_place_and_stand_once_they_are_confirmed) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_Farm", "Level": 2, "Position": "(-12.0, 0.0, -3.0)"}]})~");
    BaseMapControler& map = *BaseMapControler::Instance();
    ASSERT_TRUE(map.StartPlacingBuilding("B_Tent"));
    const Ref<PlaceableBuilding> first = map.SampleBuildingItem;
    map.CancelPlacement();
    // Either the reference is already empty or the object is about to go; both count as cancelled.
    EXPECT_FALSE(first && !first->GetObject().IsDying());

    ASSERT_TRUE(map.StartPlacingBuilding("B_Tent"));
    const Ref<PlaceableBuilding> tent = map.SampleBuildingItem;
    // The place offered at the start must already be free, without the player moving anything.
    EXPECT_FALSE(tent->CheckOverlap(false));
    map.ConfirmPlacement();
    // Fingers are faster than the service.
    map.ConfirmPlacement();
    // While the answer is pending, neither a second confirmation nor a cancellation has any
    // effect, and no other building can be begun. The count of 3 below shows that only one tent
    // was made.
    map.CancelPlacement();
    EXPECT_FALSE(map.StartPlacingBuilding("B_FarmField"));
    const Ref<Object> object = &tent->GetObject();
    const Vec3 place = object->GetPosition();
    // A drag during the wait is undone, because the request has already gone out with the old
    // place.
    map.PickingController->moveStarted.Fire(object);
    object->SetPosition(place + Vec3(-9, 0, -9));
    map.PickingController->moveEnded.Fire(place, object);
    EXPECT_EQ(object->GetPosition(), place) << "the service has been asked for this one";
    home.Settle();
    ASSERT_TRUE(tent);
    // The id comes with the answer of the service. Until then the building is only a sample, and
    // afterwards `SampleBuildingItem` is free again.
    EXPECT_FALSE(tent->BuildingData->ID.empty());
    EXPECT_EQ(map.ListPlaceableBuilding.Count(), 3);
    EXPECT_EQ(map.ListBuildingRect.Count(), 3);
    EXPECT_FALSE(map.SampleBuildingItem);

    ASSERT_TRUE(map.StartPlacingBuilding("B_FarmField"));
    // The tent is still under construction, so the field can be tried out but not confirmed, and
    // the list keeps its 3 buildings.
    map.ConfirmPlacement();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_ChiCoTheNangCapHoacXayDung1CongTrinh1Luc"));
    EXPECT_EQ(map.ListPlaceableBuilding.Count(), 3);
}

TEST(Building, a_new_one_is_offered_beside_what_stands_where_it_belongs) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_Tent", "Level": 1, "Position": "(7.5, 0.0, -13.5)"}]})~");
    BaseMapControler& map = *BaseMapControler::Instance();
    ASSERT_TRUE(map.StartPlacingBuilding("B_WeaponWorkshop"));
    const Ref<PlaceableBuilding> shop = map.SampleBuildingItem;
    EXPECT_FALSE(shop->CheckOverlap(false));

    // Moved onto the tent on purpose, so that confirming has to fail.
    shop->GetObject().SetPosition(home.Find("B_Tent")->GetObject().GetPosition());
    map.ConfirmPlacement();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_NoRoomToBuild"));
    // The refusal does not end the placing: the same sample stays and can be moved to a better
    // place.
    EXPECT_EQ(map.SampleBuildingItem, shop);
}

TEST(BuildMenu, no_building_reaches_into_its_name) {
    Home home(
        R"-({"Gamer": {"Food": 700}, "ListBuilding": [{"Name": "B_Headquarters", "Level": 6, "Position": "(1.5, 0, -4.5)"}]})-");
    BaseMapScreen::Instance()->OnBuildButtonClick();
    home.Advance(1);
    int count = 0;
    for (const Ref<ButtonBuildingItem>& card :
         BaseMapScreen::Instance()->GetObject().GetAllInChildren<ButtonBuildingItem>()) {
        // Compares the highest point of the model with the height of the name on the same card.
        // Even touching it would fail.
        const float top = card->GetObject().GetInChildren<Model>()->GetBounds().Max().y;
        EXPECT_LT(top, card->GetObject().FindChild("kindName")->GetPosition().y) << card->BCfg->Name;
        ++count;
    }
    // Keeps the test from passing on an empty or nearly empty menu, where the loop would have
    // compared little or nothing.
    EXPECT_GT(count, 5);
}

TEST(Building, another_account_finds_its_own_ones_alone) {
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 700}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_Farm", "Level": 2, "Position": "(-12.0, 0.0, -3.0)"}]})~");
    BaseMapControler& map = *BaseMapControler::Instance();
    ASSERT_TRUE(map.StartPlacingBuilding("B_Tent"));
    map.ConfirmPlacement();  // the answer is still on its way
    // Switches to another account that keeps only the headquarters. Loading has to drop the farm
    // and also the tent whose answer is pending.
    home.user.GID = "linked";
    home.user.ListBuilding = {home.user.ListBuilding[0]};
    map.LoadBuildings();
    EXPECT_EQ(map.ListPlaceableBuilding.Count(), 1);
    EXPECT_FALSE(map.SampleBuildingItem);
    // The old account's farm no longer counts, and neither does the unanswered request, so placing
    // can begin at once.
    EXPECT_TRUE(map.StartPlacingBuilding("B_Farm"));
}

TEST(Depot, is_drawn_only_while_no_other_screen_fills_the_picture) {
    Home home;
    // A camera whose mask has no bits set draws no layer at all.
    const auto isDrawn = [] { return BaseMapControler::Instance()->BaseMapCamera->mask.bits != 0; };
    EXPECT_TRUE(isDrawn());
    for (const GAME_SCREEN screen : {GAME_SCREEN::ShopScreen, GAME_SCREEN::MailScreen,
                                     GAME_SCREEN::ArenaScreen, GAME_SCREEN::WeaponWorkshopScreen}) {
        ScreenManager::setScreen(screen);
        EXPECT_FALSE(isDrawn()) << NameOf(screen);
        // Each screen is closed before the next one opens, so the depot must come back every time
        // and not only at the end.
        ScreenManager::goBack();
        EXPECT_TRUE(isDrawn()) << NameOf(screen);
    }
}

}  // namespace rovane
