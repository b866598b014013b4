/*
 * Plays the crafting and upgrading of vehicles through the workshop screen and compares the screen
 * with the player's records. GarageScreen starts a game from the JSON below, Open brings up a tab,
 * and the tests call the click handlers of its rows directly. Time passes by MoveClock, after
 * which a frame, an Advance or the opening of a tab lets the game notice it. Most tests end by
 * expecting GetDifferences to be empty.
 */
#include <algorithm>

#include "data/FindById.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "net/OnlineGame.h"
#include "workshop/VWVehicleContainer.h"
#include "workshop/vehicles/VWCraftVehicleItem.h"
#include "workshop/vehicles/VehicleWorkshopScreen.h"

namespace rovane {

using testing::ElementsAre;
using testing::IsEmpty;
using Tab = VehicleWorkshopView::ETabVW;

// No vehicle gives IsNew, and the paging test needs them to start as new: otherwise its first pass
// would note all three in list order. The ATV_B1 blueprint has a quantity of 2, so one is left
// after a craft.
static constexpr const char* Garage = R"({"Gamer": {"Gem": 500, "Food": 5000, "DisplayName": "Nan"},
    "ListBuilding": [{"Name": "B_Headquarters", "Level": 3}, {"Name": "B_FoodStorage", "Level": 4},
                     {"Name": "B_Vehicle", "Level": 1}],
    "ListVPTT": [{"Name": "VP_Car_Part", "Quantity": 9}],
    "ListBlueprint": [{"Name": "SUV_B1", "Level": 1, "BaseLevel": 1, "Quantity": 1},
                      {"Name": "ATV_B1", "Level": 1, "BaseLevel": 1, "Quantity": 2},
                      {"Name": "BLUNT_BASIC1", "Level": 9, "BaseLevel": 9, "Quantity": 1},
                      {"Name": "Bus_B1", "Level": 5, "BaseLevel": 5, "Quantity": 1}],
    "ListVehicle": [{"ID": "bus", "Name": "Bus_B1", "Level": 2, "HP": 100},
                    {"ID": "sedan", "Name": "Sedan_B1", "Level": 1, "HP": 100},
                    {"ID": "quad", "Name": "ATV_B1", "Level": 1, "HP": 100}]})";

struct GarageScreen : testing::Test {
    OnlineGame game{Garage};
    Ref<VehicleWorkshopScreen> screen;

    GarageScreen() { ScreenManager::instance().folder = "GUI/Screens/"; }
    // Has to run before Rows, FirstButton or Vehicles, since they all reach the interface through
    // screen.
    void Open(Tab tab) {
        VehicleWorkshopView::Open(tab);
        screen = ScreenManager::Find<VehicleWorkshopScreen>();
        game.Settle();
    }
    List<Ref<VWCraftVehicleItem>> Rows() const {
        return screen->GetObject().GetAllInChildren<VWCraftVehicleItem>();
    }
    std::string FirstButton(int row) const {  // that the player can tap there
        for (const char* name : {"CraftGroup/CraftBtn", "FinishGroup/FinishBtn"})
            if (Rows()[row]->GetObject().FindChild(name)->IsActive()) return name;
        return "";
    }
    VWVehicleContainer& Vehicles() const {
        return *screen->GetObject().GetInChildren<VWVehicleContainer>(true);
    }
    // Looks the record up by ID at each call, because a reply can put new records in the list and
    // a kept one would then be out of date.
    Shared<VehicleData> Find(const char* id) const {
        return FindById(&VehicleData::ID, id, game.user.ListVehicle);
    }
};

TEST_F(GarageScreen, lists_what_is_made_before_each_copy_of_a_blueprint) {
    game.user.ListVehicle.Add(game.user.CreateCraftingVehicle("PickUp_B1", 1, 60));
    std::vector<std::string> rows;
    List<VWCraftContainer::Entry> entries = VWCraftContainer::GetListCraftVehicle();
    Sort(entries, VWCraftContainer::OnCraftDataSorting);
    for (const VWCraftContainer::Entry& entry : entries) rows.push_back(entry->BluePrintData->Name);
    // The vehicle in the making leads. ATV_B1 gets two rows for its quantity of 2, and the
    // blueprint BLUNT_BASIC1 gets none.
    EXPECT_THAT(rows, ElementsAre("PickUp_B1", "Bus_B1", "ATV_B1", "ATV_B1", "SUV_B1"));
}

TEST_F(GarageScreen, makes_a_vehicle_that_then_stands_among_the_others) {
    Open(Tab::Craft);
    EXPECT_EQ(FirstButton(0), "") << "a better garage is needed for the bus";
    // Row 0 is the bus, so row 1 is the first ATV_B1. Once it is being made it moves to row 0 and
    // the bus to row 1.
    Rows()[1]->OnCraftBtnClick();
    Rows()[1]->OnYesCraftClick();
    EXPECT_EQ(Said<MessagePopup>(), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    EXPECT_EQ(FirstButton(0), "FinishGroup/FinishBtn") << "it comes first now";

    const Shared<VehicleData> made = game.user.GetCraftingVehicles().First();
    MoveClock(made->FinishTime - ServerNow() + TimeSpan::FromSeconds(1));
    game.Advance(2);
    EXPECT_THAT(game.user.GetCraftingVehicles().Items(), IsEmpty());
    EXPECT_EQ(game.user.GetOwnedVehicles().Count(), 4);
    // With the craft ended the bus is row 0 again, and row 1 is the ATV_B1 blueprint that is left.
    EXPECT_EQ(FirstButton(1), "CraftGroup/CraftBtn");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(GarageScreen, takes_nothing_for_a_craft_that_cannot_begin) {
    Open(Tab::Craft);
    const Ref<VWCraftVehicleItem> row = Rows()[1];

    row->OnCraftBtnClick();
    // The quad becomes busy between the question and the answer, so the check has to be made again
    // on yes, before food is taken.
    Find("quad")->FinishTime = ServerNow() + TimeSpan::FromSeconds(60);  // meanwhile elsewhere
    row->OnYesCraftClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mess_KhongTheCraftNhieuXeCungLuc"));
    EXPECT_EQ(game.user.Gamer->Food, 5000);

    Find("quad")->FinishTime = DateTime();
    game.user.FindItem("VP_Car_Part")->Quantity = 0;  // the game is wrong about that
    row->OnYesCraftClick();
    EXPECT_NE(Said<MessagePopup>(), "");
    EXPECT_THAT(game.user.GetCraftingVehicles().Items(), IsEmpty());
    EXPECT_THAT(game.GetDifferences(), IsEmpty()) << "it asks the service how much there is";
}

TEST_F(GarageScreen, hears_once_of_a_craft_that_the_base_has_finished) {
    Open(Tab::Craft);
    Rows()[1]->OnCraftBtnClick();
    Rows()[1]->OnYesCraftClick();
    game.Settle();
    const Shared<VehicleData> made = game.user.GetCraftingVehicles().First();
    // Ends the craft behind the screen's back. No frame runs before the click below, so row 0
    // still stands for the finished vehicle. Gems and experience are read after this call, so a
    // second charge or reward would show.
    game.user.FinishCraftVehicle(made->ID);
    const int gems = game.user.Gamer->Gem;
    const std::int64_t exp = game.user.Gamer->Exp;
    Rows()[0]->OnYesFinishClick();
    EXPECT_EQ(game.user.Gamer->Gem, gems);
    EXPECT_EQ(game.user.Gamer->Exp, exp);
    game.Frame();
    EXPECT_EQ(FirstButton(1), "CraftGroup/CraftBtn") << "its row has gone";
}

TEST_F(GarageScreen, pages_through_the_vehicles_and_marks_new_ones_once_they_are_seen) {
    Open(Tab::Upgrade);
    screen->SelectTab(Tab::Vehicle, true);
    std::vector<std::string> seen;
    // A vehicle is noted in the pass where its IsNew is first found false, so the order of seen is
    // the order of showing. Bus has level 2; the other two share level 1, and ATV_B1 comes before
    // Sedan_B1.
    for (int i = 0; i < 4; ++i, Vehicles().OnRightVehicleClick())
        for (const Shared<VehicleData>& each : game.user.ListVehicle)
            if (!each->IsNew && std::find(seen.begin(), seen.end(), each->ID) == seen.end())
                seen.push_back(each->ID);
    EXPECT_THAT(seen, ElementsAre("bus", "quad", "sedan")) << "the best first, then by name";
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(GarageScreen, follows_an_upgrade_although_replies_bring_new_records) {
    Open(Tab::Vehicle);
    game.client.GetUserInfo({"vehicle"}, false);
    game.Settle();
    // One step on from the bus, which is shown first, to the quad.
    Vehicles().OnRightVehicleClick();
    Vehicles().OnYesUpgradeClick();
    const auto isShown = [this](const char* path) {
        return Vehicles().GetObject().FindChild(path)->IsActive();
    };
    game.Frame();
    EXPECT_TRUE(isShown("FinishGroup/FinishBtn"));
    game.Settle();

    game.client.GetUserInfo({"vehicle"}, false);
    game.Settle();
    MoveClock(Find("quad")->FinishTime - ServerNow() + TimeSpan::FromSeconds(1));
    game.Advance(2);
    EXPECT_EQ(Find("quad")->Level, 2);
    EXPECT_TRUE(isShown("ResourceGroup/LevelUpBtn"));
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(GarageScreen, ends_a_craft_whose_time_has_passed_when_the_list_opens) {
    Open(Tab::Craft);
    Rows()[1]->OnYesCraftClick();
    game.Settle();
    screen->OnTabVehicleClick();
    MoveClock(TimeSpan::FromSeconds(100'000));
    screen->OnTabCraftClick();
    // No frame has run since the clock moved, so it is the opening of the tab that ends the craft.
    EXPECT_EQ(game.user.GetOwnedVehicles().Count(), 4);
    game.Frame();
    EXPECT_EQ(FirstButton(1), "CraftGroup/CraftBtn");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

}  // namespace rovane
