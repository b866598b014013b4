/*
 * Upgrades vehicles through the popup of a single vehicle and checks the records, the questions
 * and the tool tips that follow. VehicleUpgrade starts a game with two vehicles; Open shows one of
 * them and hands out the container whose click handlers the tests call. The last test needs no
 * player's records and tries the blueprint popup with known codes and one that it must turn down.
 */
#include "data/FindById.h"
#include "data/player/BuildingInfo.h"
#include "data/player/VehicleData.h"
#include "net/OnlineGame.h"
#include "ui/show/ToolTipItem.h"
#include "workshop/BlueprintsPopup.h"
#include "workshop/DTTItem.h"
#include "workshop/VWVehicleContainer.h"
#include "workshop/VehiclePopup.h"

namespace rovane {

using testing::IsEmpty;

// The quad is marked as seen and the bus is not, which lets a test watch the mark of the bus go
// when it is opened.
static constexpr const char* Garage = R"({"Gamer": {"Gem": 500, "Food": 5000, "DisplayName": "Nan"},
    "ListBuilding": [{"Name": "B_Headquarters", "Level": 3}, {"Name": "B_FoodStorage", "Level": 4},
                     {"Name": "B_Vehicle", "Level": 4}],
    "ListVPTT": [{"Name": "VP_Car_Part", "Quantity": 90}, {"Name": "VP_Scrap", "Quantity": 90}],
    "ListVehicle": [{"ID": "bus", "Name": "Bus_B1", "Level": 1, "HP": 100},
                    {"ID": "quad", "Name": "ATV_B1", "Level": 1, "HP": 100, "IsNew": false}]})";

struct VehicleUpgrade : testing::Test {
    OnlineGame game{Garage};
    Shared<VehicleData> Find(const char* id) const {
        return FindById(&VehicleData::ID, id, game.user.ListVehicle);
    }
    VWVehicleContainer& Open(const char* id) {
        VehiclePopup::Create(Find(id));
        return *VehiclePopup::instance->GetObject().GetInChildren<VWVehicleContainer>();
    }
};

TEST_F(VehicleUpgrade, is_paid_waited_for_and_finished_by_itself) {
    VWVehicleContainer& garage = Open("quad");
    garage.OnLevelUpBtnClick();
    garage.OnYesUpgradeClick();
    EXPECT_EQ(Said<MessagePopup>(), "");
    // A NextLevel above the current level means an upgrade is running, and 0 means none. The test
    // stops here if it has not begun, as FinishTime below would mean nothing.
    ASSERT_GT(Find("quad")->NextLevel, 1);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());

    const double left = (Find("quad")->FinishTime - ServerNow()).TotalSeconds();
    MoveClock(TimeSpan::FromSeconds(left + 1));
    game.Advance(2);
    EXPECT_EQ(Find("quad")->Level, 2);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(VehicleUpgrade, of_a_second_vehicle_waits_for_the_first) {
    Open("quad").OnYesUpgradeClick();
    Open("bus").OnYesUpgradeClick();
    EXPECT_EQ(Find("bus")->NextLevel, 0);
    EXPECT_TRUE(Scenes::Find("GemInstantPopup")) << "the player can pay for an earlier end";
}

TEST_F(VehicleUpgrade, a_vehicle_that_is_looked_at_is_no_longer_new) {
    Open("bus");
    EXPECT_FALSE(Find("bus")->IsNew);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(VehicleUpgrade, is_still_asked_about_when_another_one_ends) {
    Open("bus").OnYesUpgradeClick();
    game.Settle();
    VWVehicleContainer& garage = Open("quad");
    garage.OnLevelUpBtnClick();
    // The bus ends while the question about the quad is open. Bringing the popup up to date in the
    // next frame must not close that question.
    game.user.FinishUpgradeVehicle("bus");
    game.Frame();
    EXPECT_TRUE(Scenes::Find("YesNoUpgrade"));
}

TEST_F(VehicleUpgrade, each_mark_tells_what_it_is_good_for) {
    Open("bus");
    const auto marks = VehiclePopup::instance->GetObject().GetAllInChildren<DTTItem>();
    // Without marks the loop would check nothing and the test would pass.
    ASSERT_GT(marks.Count(), 0);
    for (const Ref<DTTItem>& mark : marks) {
        mark->GetObject().Send("OnClick");
        const Ref<ToolTipItem> tip = VehiclePopup::instance->GetObject().GetInChildren<ToolTipItem>();
        ASSERT_TRUE(tip);
        EXPECT_EQ(tip->GetObject().GetInChildren<Label>()->GetText(), mark->ToolTipText);
    }
}

TEST(BlueprintsPopup, shows_what_can_be_made_and_closes_for_anything_else) {
    ClientScene scene;
    for (const char* code : {"HUNTING_RIFLE_COMMON1", "BLUNT_BASIC1", "MOLOTOV_RARE1", "Bus_B1"})
        for (const int level : {-1, 1, 99}) {
            // The levels go from below the first to far beyond the usual ones, and each must still
            // give a popup.
            BlueprintsPopup::Create(code, level, 1);
            EXPECT_TRUE(BlueprintsPopup::instance) << code;
            scene.Frame();
        }
    // The loop leaves off with a popup for Bus_B1, so a code that cannot be made must leave none
    // open, not just open none.
    BlueprintsPopup::Create("VP_CaRot", 1, 1);
    EXPECT_FALSE(BlueprintsPopup::instance);
}

}  // namespace rovane
