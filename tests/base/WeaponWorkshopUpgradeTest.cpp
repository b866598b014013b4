/*
 * Leads the weapon workshop's upgrade panel through its states: too little food, locked, ready,
 * asking, building, finished and at the highest level. The panel is built from a small scene text
 * instead of a game screen, and its parts are looked up by name. It is one long run in which later
 * steps build on earlier ones. After changing player or building data by hand, the test calls
 * SetGUI to make the panel read them again, except at the end of the building time, which the
 * panel has to notice itself.
 */
#include "base/Home.h"
#include "base/buildings/WeaponWorkshopUpgradeContainer.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

namespace rovane {

TEST(WeaponWorkshopUpgrade, offers_what_the_food_allows_and_runs_to_the_next_level) {
    // 1170 food is exactly the price of going from level 4 to 5, for which headquarters of level 5
    // are enough.
    Home home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 1170, "Gem": 60}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 5, "Position": "(1.5, 0.0, -4.5)"},
        {"Name": "B_WeaponWorkshop", "Level": 4, "Position": "(-9.0, 0.0, -15.0)"}]})~");
    // A value such as "@need" ties a field of the panel to the child with that id, so a renamed
    // child must be renamed in both places.
    const Ref<Object> root =
        home.Load(R"({"id": "panel", "components": [{"is": "WeaponWorkshopUpgradeContainer", "set": {
        "ValueLabel": "@value", "NotifyLabel": "@need", "TimeUpgradeLabel": "@time", "FoodLabel": "@food",
        "GemInstantLabel": "@instantPrice", "GemFinishLabel": "@price", "GemIconSprite": "@gem", "TimeSlider": "@bar",
        "TimeSliderLabel": "@left", "UpgradeBtn": "@upgrade", "InstantBtn": "@instant", "FinishBtn": "@finish",
        "YesNoFinishObj": "@finishQuestion", "YesNoUpgradeObj": "@question", "NormalGroup": "@normal", "MaxGroup": "@max",
        "UpgradeGroup": "@idle", "FinishGroup": "@busy"}}], "children": [
        {"id": "value", "components": [{"is": "Label"}]}, {"id": "need", "components": [{"is": "Label"}]},
        {"id": "time", "components": [{"is": "Label"}]}, {"id": "food", "components": [{"is": "Label"}]},
        {"id": "instantPrice", "components": [{"is": "Label"}]}, {"id": "price", "components": [{"is": "Label"}]},
        {"id": "left", "components": [{"is": "Label"}]}, {"id": "gem", "components": [{"is": "Sprite"}]},
        {"id": "bar", "components": [{"is": "Slider"}]}, {"id": "upgrade", "components": [{"is": "Button"}]},
        {"id": "instant", "components": [{"is": "Button"}]}, {"id": "finish", "components": [{"is": "Button"}]},
        {"id": "finishQuestion"}, {"id": "question"}, {"id": "normal"}, {"id": "max"}, {"id": "idle"}, {"id": "busy"}]})")
            [0];
    const Ref<WeaponWorkshopUpgradeContainer> panel = root->Get<WeaponWorkshopUpgradeContainer>();
    // The name must be one of the ids above, because the found child is used without a check.
    const auto isShown = [&](const char* name) { return root->FindChild(name)->IsActive(); };

    home.user.Gamer->Food = 1169;
    panel->SetGUI(home.Info("B_WeaponWorkshop"));
    EXPECT_EQ(root->FindChild("value")->Get<Label>()->text, "12  [77ff00]+3[-]");
    EXPECT_TRUE(isShown("instant") && !isShown("upgrade")) << "one food short";
    // The confirming call checks the food again, although the upgrade button is hidden, and leaves
    // the building time unset.
    panel->OnYesUpgradeBtnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_NotEnoughResource"));
    EXPECT_EQ(home.Info("B_WeaponWorkshop")->EndBuildingTime, DateTime());

    // With headquarters at 4 the workshop may not go from 4 to 5. The level is put back
    // afterwards, as the following steps need it.
    home.Info("B_Headquarters")->Level = 4;
    panel->SetGUI(home.Info("B_WeaponWorkshop"));
    EXPECT_FALSE(root->FindChild("instant")->Get<Button>()->isInteractable) << "the headquarters are too low";
    home.Info("B_Headquarters")->Level = 5;

    home.user.Gamer->Food = 1170;
    panel->SetGUI(home.Info("B_WeaponWorkshop"));
    // The question takes the place of the button. No brings the button back with nothing paid, and
    // Yes pays and begins.
    panel->OnUpgradeBtnClick();
    EXPECT_FALSE(isShown("upgrade"));
    panel->OnNoUpgradeBtnClick();
    EXPECT_TRUE(isShown("upgrade") && !isShown("instant"));
    panel->OnYesUpgradeBtnClick();
    // The panel changes and the food falls from 1170 to 0 within the call, before the service has
    // answered.
    EXPECT_TRUE(isShown("busy") && !isShown("idle"));
    EXPECT_EQ(home.user.Gamer->Food, 0);

    panel->OnFinishBtnClick();
    EXPECT_TRUE(isShown("finishQuestion") && !isShown("finish"));
    // No closes the question and leaves the upgrade running.
    panel->OnNoFinishBtnClick();
    EXPECT_TRUE(isShown("finish") && !isShown("finishQuestion"));

    home.Settle();  // the service has begun it too
    panel->SetGUI(home.Info("B_WeaponWorkshop"));
    // The end is moved into the past to save the wait. SetGUI came before this, so the panel still
    // shows a running upgrade and has to find the end in the frames that follow.
    home.Info("B_WeaponWorkshop")->EndBuildingTime = ServerNow() - TimeSpan::FromSeconds(1);
    for (int i = 0; i < 40; ++i) home.Frame();
    EXPECT_EQ(home.Info("B_WeaponWorkshop")->Level, 5);
    EXPECT_TRUE(isShown("idle") && !isShown("busy")) << "the panel follows the end of the wait by itself";

    // 6 is the highest level of this workshop, so the normal group gives way to the one for the
    // maximum.
    home.Info("B_WeaponWorkshop")->Level = 6;
    panel->SetGUI(home.Info("B_WeaponWorkshop"));
    EXPECT_TRUE(isShown("max") && !isShown("normal")) << "nothing is above the highest level";
}

}  // namespace rovane
