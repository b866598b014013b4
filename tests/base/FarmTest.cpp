/*
 * Plays the farm through its buttons: tapping a field, choosing a crop, sowing, harvesting,
 * reading the schedule and looking for food. Fields and buttons are worked as a player would, and
 * the outcome is read from the labels and from the user's data. A tap on a field harvests what is
 * ripe and opens the panel, so the buttons for crops and sowing can be found only after it. The
 * clock starts at 12:00 on 1 June 2025, which the times below rely on.
 */
#include "base/Home.h"
#include "base/farm/FarmSchedulePopup.h"
#include "base/farm/FoodDetailPopup.h"
#include "base/farm/GUIFarmBOC.h"
#include "core/Clock.h"
#include "data/player/CropsInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {
namespace {

// Looks the label up anew at each call, so a panel that was rebuilt in between is read as it is
// now. The object must exist and carry a Label.
std::string TextOf(const std::string& name) {
    return Scenes::Find(name)->Get<Label>()->GetText();
}

/// With three fields, one of them still being dug.
struct Farm : Home {
    // The third field has level 0 and is finished at 13:00, an hour after the clock starts, so two
    // of the three can be sown.
    Farm()
        : Home(R"~({"Gamer": {"DisplayName": "Ada", "Food": 100}, "ListBuilding": [
            {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"},
            {"Name": "B_Farm", "Level": 3, "Position": "(-12.0, 0.0, -3.0)"},
            {"Name": "B_FarmField", "Level": 1, "Position": "(-18.0, 0.0, -9.0)"},
            {"Name": "B_FarmField", "Level": 1, "Position": "(-18.0, 0.0, -15.0)"},
            {"Name": "B_FarmField", "Level": 0, "Position": "(-18.0, 0.0, -21.0)", "EndBuildingTime": "01/06/2025 13:00:00"}]})~") {
    }

    // Several fields bear this name and Find returns the first of them in the list. Settle lets
    // the panel open before anything in it is looked up.
    void TapField() {
        Find("B_FarmField")->OnSelected(true);
        Settle();
    }
    // The index is padded to two digits: 1 gives GUIFarmItem_01.
    void TapCrop(int index) { Scenes::Find(Format("GUIFarmItem_{0:00}", index))->Send("OnClick"); }
    void Sow() { Scenes::Find("GrowBtn")->Send("OnClick"); }
};

}  // namespace

TEST(FarmPanel, sows_the_chosen_crop_on_the_finished_fields) {
    Farm farm;
    farm.TapField();  // the first tap brings the ripe carrots in
    EXPECT_EQ(TextOf("cropFood"), "15 x 3");
    EXPECT_TRUE(Scenes::Find("growth")) << "the carrots grow again";

    farm.TapCrop(1);
    EXPECT_EQ(TextOf("cropFood"), "55 x 3");
    farm.Sow();
    ASSERT_TRUE(Scenes::Find("YesNoPopup")) << "the carrots would be lost";
    // Sowing over a growing crop changes nothing until the question is answered with yes.
    EXPECT_EQ(farm.user.CropsData->VPName, "Carrot");
    Scenes::Find("YesBtn")->Send("OnClick");
    EXPECT_EQ(farm.user.CropsData->VPName, "Tomato");
    // Two and not three, because the field still being dug is left out.
    EXPECT_EQ(farm.user.CropsData->NumField, 2);
    EXPECT_FALSE(Scenes::Find("FarmFieldGroup")) << "the panel has closed";
    EXPECT_THAT(farm.GetDifferences(), testing::IsEmpty());

    farm.TapField();
    EXPECT_EQ(TextOf("cropFood"), "55 x 3") << "what grows is chosen";
}

TEST(FarmPanel, asks_before_a_harvest_is_lost) {
    Farm farm;
    // Leaves room for 10 food, less than the harvest brings, so both the harvest button and a tap
    // on the field have to ask first.
    farm.user.Gamer->MaxFood = farm.user.Gamer->Food + 10;
    Scenes::Find("HarvestBtn")->Send("OnClick");
    Scenes::Find("NoBtn")->Send("OnClick");
    farm.Settle();
    EXPECT_EQ(farm.user.GetRoomForFood(), 10) << "the field can wait";
    farm.TapField();
    Scenes::Find("YesBtn")->Send("OnClick");
    // After a yes the store is filled to its limit and the rest of the harvest is lost, hence no
    // room remains.
    EXPECT_EQ(farm.user.GetRoomForFood(), 0);
    EXPECT_TRUE(Scenes::Find("FarmFieldGroup")) << "what a field is tapped for";
}

TEST(FarmPanel, says_why_nothing_can_be_sown_and_asks_nobody) {
    Farm farm;
    farm.TapField();
    // The first tap has brought the harvest in and the carrots grow again; without crop data the
    // second tap finds empty fields.
    farm.user.CropsData = nullptr;
    farm.TapField();
    EXPECT_EQ(TextOf("cropFood"), "15 x 3") << "the first crop of the chapter";
    EXPECT_FALSE(Scenes::Find("growth"));
    // Puts the end of building an hour ahead for all buildings, the fields among them, so that no
    // finished field is left to sow on.
    for (const Shared<BuildingInfo>& each : farm.user.ListBuilding)
        each->EndBuildingTime = ServerNow() + TimeSpan::FromHours(1);
    farm.Sow();
    EXPECT_FALSE(Scenes::Find("YesNoPopup"));
    EXPECT_EQ(Said<MessagePopup>(), L("NeedBuildFarmField"));
    EXPECT_TRUE(Scenes::Find("FarmFieldGroup"));
    EXPECT_FALSE(farm.user.CropsData);
}

TEST(FarmSchedule, begins_with_the_present_period_and_passes_midnight) {
    Home home(R"({"reached": "C2L1", "Gamer": {"DisplayName": "Ada"}})");  // three items, four hours each
    MoveClock(TimeSpan::FromHours(1.5));
    FarmSchedulePopup::Create("Chapter2");
    const Ref<FarmSchedulePopup> popup = FarmSchedulePopup::instance;
    // Reads the rows afresh at each call, since their times change once the period is over.
    const auto rows = [&popup] {
        std::string times;
        for (const Ref<FarmScheduleItem>& row : popup->GetObject().GetAllInChildren<FarmScheduleItem>())
            times += row->lblTime->text + " " + row->lblName->text + ", ";
        return times;
    };
    const std::string carrots = L("TenHienThi_VP_CaRot"), tomatoes = L("TenHienThi_VP_CaChua"),
                      strawberries = L("TenHienThi_VP_DauTay");
    // 12:00 and 1.5 hours make 13:30. The period lasts until 16:00, which is 150 minutes; hours
    // are not split off.
    EXPECT_EQ(TextOf("left"), "150:00s left");
    EXPECT_EQ(popup->GetObject().FindChild("present/name")->Get<Label>()->text, carrots);
    EXPECT_EQ(rows(), Format("16:00 {1}, 20:00 {2}, 00:00 {0}, 04:00 {1}, 08:00 {2}, ", carrots, tomatoes,
                             strawberries));

    // 13:30 plus 10.5 hours less 5 seconds is 23:59:55, in the last period of the day. The advance
    // after it gives the popup time to refresh its text.
    MoveClock(TimeSpan::FromSeconds(10.5 * 3600 - 5));
    home.Advance(0.6f);
    EXPECT_EQ(TextOf("left"), "00:05s left");
    MoveClock(TimeSpan::FromSeconds(6));
    home.Advance(0.6f);
    // One second past midnight a period of 240 minutes has 239 full minutes left, and the next one
    // begins at 04:00.
    EXPECT_EQ(TextOf("left").substr(0, 4), "239:") << "the next day has begun";
    EXPECT_EQ(rows().substr(0, 5), "04:00");
}

TEST(FoodSources, lead_to_the_fields_and_from_the_second_chapter_on_to_the_barn) {
    Home home;
    FoodDetailPopup::Create("Food");
    Scenes::Find("WaveBtn")->Send("OnClick");
    EXPECT_EQ(Said<MessagePopup>(), L("GUI_ChapterUnlockFeature", 2));
    // A source that is still locked explains itself and leaves the popup open; one that leads
    // somewhere closes it.
    EXPECT_TRUE(FoodDetailPopup::instance);

    Scenes::Find("FarmBtn")->Send("OnClick");
    EXPECT_FALSE(FoodDetailPopup::instance);
    EXPECT_TRUE(Scenes::Find("FollowFarmFieldArrow"));
    home.Advance(9);
    EXPECT_FALSE(Scenes::Find("FollowFarmFieldArrow")) << "it points long enough";

    // The index counts from zero, so 1 is the second chapter, the one the message above asks for.
    home.user.GetCurrentChapter()->Idx = 1;
    FoodDetailPopup::Create("Food");
    Scenes::Find("WaveBtn")->Send("OnClick");
    EXPECT_FALSE(FoodDetailPopup::instance);
    EXPECT_EQ(ScreenManager::instance().CurrentScreen(), GAME_SCREEN::MapScreen);
}

TEST(FoodSources, know_the_runs_and_sites_that_are_still_open) {
    Home home;
    ListUserChapter& campaign = *home.user.listChapter;
    campaign.listMaps = {New<MapData>(), New<MapData>(), New<MapData>()};
    campaign.listMapScavenge = {New<MapScavengeData>(), New<MapScavengeData>()};
    // Fresh entries have neither a farm mark nor a time of removal and must not be offered.
    EXPECT_FALSE(FoodDetailPopup::GetOneFarmMap() || FoodDetailPopup::GetScavengeData());
    const DateTime later = ServerNow() + TimeSpan::FromHours(1);
    // The first map is a farm without a time, the second has a time but is no farm. The third has
    // both and is the one to be found.
    campaign.listMaps[0]->IsFarm = campaign.listMaps[2]->IsFarm = true;
    campaign.listMaps[1]->TimeRemove = campaign.listMaps[2]->TimeRemove = later;
    campaign.listMapScavenge[1]->RemoveTime = later;
    EXPECT_EQ(FoodDetailPopup::GetOneFarmMap(), campaign.listMaps[2]);
    EXPECT_EQ(FoodDetailPopup::GetScavengeData(), campaign.listMapScavenge[1]);
}

}  // namespace rovane
