/*
 * Checks daily missions from their JSON to what the player sees: the marker on the map and the
 * popup that opens from it. Give puts a list of missions into the user's data and enters the map
 * again, after which the tests look up markers by mission name and open the popup on the same
 * mission object. Marker and popup are compared with one expected value, so they cannot drift
 * apart unnoticed. The last test goes through the popup's own weapon choice, which is kept apart
 * from the mission.
 */
#include "core/Json.h"
#include "data/PhanThuong.h"
#include "data/player/DailyMissionInfo.h"
#include "net/OnlineGame.h"
#include "rewards/missions/DailyMissionPopup.h"
#include "rewards/missions/DailyMissionProcessItem.h"

namespace rovane {

using testing::ElementsAre;

/// In the second chapter, with strawberries, parts and two spare tyre irons.
struct DailyMission : testing::Test {
    // Members are built before this body runs, so the game already stands when the folder is set,
    // and the folder is set before Give opens a screen.
    DailyMission() { ScreenManager::instance().folder = "GUI/Screens/"; }

    // The missions must be in the user's data before the map is entered. Going by way of the base
    // screen makes this a real change of screen even when a test calls Give repeatedly, and the
    // frame lets the map do its work before a marker is looked for.
    void Give(const std::string& missions) {
        game.user.ListDailyMission = Json::Read<List<Shared<DailyMissionInfo>>>(missions);
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
        ScreenManager::setScreen(GAME_SCREEN::MapScreen);
        game.Frame();
    }
    // The child may be a path such as "goalCard/counted". It has to exist, hidden or not, because
    // the result of the search is used unchecked.
    static bool IsShown(const Ref<Object>& parent, const char* child) {
        return parent->FindChild(child)->IsActive();
    }

    // The stock is tuned to the cases below: three strawberries meet a demand for 3 and fail one
    // for 4. The two weapons share a name and differ in ID and level, so only the ID tells which
    // was picked.
    OnlineGame game{
        R"({"reached": "C2L2", "ListVPTT": [{"Name": "VP_DauTay", "Quantity": 3}, {"Name": "VP_Car_Part", "Quantity": 9}],
        "ListWeapon": [{"WeaponID": "one", "WeaponName": "BLUNT_BASIC1", "Level": 2}, {"WeaponID": "two", "WeaponName": "BLUNT_BASIC1", "Level": 3}],
        "DoiHinh": [{"LoaiDoiHinh": "Default", "DoiHinhData": "[]"}]})"};
};

TEST_F(DailyMission, mark_and_popup_agree_on_when_it_is_done) {
    // Each mission text starts with the value of MissionName and goes on with further fields, as
    // the loop puts the opening before it and the closing brackets after it. A wait until 12:15
    // that shows "15:00" means that the test clock stands at 12:00.
    const struct {
        const char *what, *mission;
        bool isDone;
        const char* label;  // beside the bar; none: there is no bar
    } cases[] = {
        {"less than wanted", R"("DM_Farm", "MissionType": "Farm", "CountProcess": 2)", false, "2 / 3"},
        {"more than wanted", R"("DM_Farm", "MissionType": "Farm", "CountProcess": 1500)", true, "1500 / 3"},
        {"still to wait", R"("DM_Wait", "MissionType": "Wait", "TimeProcess": "2025-01-06T12:15:00")", false,
         "15:00"},
        {"waited for", R"("DM_Wait", "MissionType": "Wait", "TimeProcess": "2025-01-06T11:00:00")", true, ""},
        {"nothing found yet", R"("DM_FindResource", "MissionType": "FindResource")", false, nullptr},
        {"one thing missing", R"("DM_FindResource", "MissionType": "FindResource", "ListItemProcess": [
            {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 8},
            {"Loai": "VatPhamTieuThu", "Name": "VP_Gun_Part", "Count": 7}])",
         false, nullptr},
        {"all found", R"("DM_FindResource", "MissionType": "FindResource", "ListItemProcess": [
            {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 8},
            {"Loai": "VatPhamTieuThu", "Name": "VP_Gun_Part", "Count": 9}])",
         true, nullptr},
        {"goods to trade, and scrap, which nobody has",
         R"("DM_TraderStack", "MissionType": "TraderStack", "ListItemProcess": [
            {"Loai": "VatPhamTieuThu", "Name": "VP_DauTay", "Count": 3}, {"Loai": "Scrap", "Count": 9}])",
         true, nullptr},
        {"too few goods", R"("DM_TraderStack", "MissionType": "TraderStack", "ListItemProcess": [
            {"Loai": "VatPhamTieuThu", "Name": "VP_DauTay", "Count": 4}])",
         false, nullptr},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // The raw string needs a delimiter of its own, because the position ends in a bracket and
        // a quote, which would close a plain one.
        Give(std::string(R"j([{"Pos": "(0, 0, 0)", "MissionName": )j") + each.mission + "}]");
        const Ref<Object> marker = Scenes::Find(game.user.ListDailyMission[0]->MissionName);
        ASSERT_TRUE(marker);
        EXPECT_EQ(IsShown(marker, "dailyDone"), each.isDone);
        EXPECT_EQ(IsShown(marker, "dailyIcon"), !each.isDone);

        DailyMissionPopup::Create(game.user.ListDailyMission[0]);
        const Ref<Object> popup = &DailyMissionPopup::instance->GetObject();
        EXPECT_EQ(IsShown(popup, "DoneBtn"), each.isDone);
        EXPECT_EQ(IsShown(popup, "underWay"), !each.isDone);
        // The pointer is tested, not the text: nullptr expects no bar, while an empty label still
        // expects one.
        EXPECT_EQ(IsShown(popup, "goalCard/counted"), bool(each.label));
        const std::string label = popup->FindChild("goalCard/counted/bar/count")->Get<Label>()->text;
        EXPECT_THAT(label, testing::HasSubstr(each.label ? each.label : ""));
    }
}

TEST_F(DailyMission, done_or_unknown_is_off_the_map) {
    // Neither mission gets a marker: the first is known but complete, the second has a name that
    // the game does not know.
    Give(
        R"j([{"Pos": "(0, 0, 0)", "MissionName": "DM_Farm", "IsComplete": true}, {"Pos": "(0, 0, 0)", "MissionName": "DM_Gone"}])j");
    EXPECT_FALSE(Scenes::Find("DM_Farm"));
    EXPECT_FALSE(Scenes::Find("DM_Gone"));
    // For an unknown mission, Create leaves no popup behind and gives the player a message
    // instead.
    DailyMissionPopup::Create(game.user.ListDailyMission[1]);
    EXPECT_FALSE(DailyMissionPopup::instance);
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_DailyMissionNotExist"));
}

TEST_F(DailyMission, a_trader_gets_the_weapons_that_were_picked) {
    Give(
        R"j([{"ID": "pip", "Pos": "(0, 0, 0)", "MissionName": "DM_TraderStack", "MissionType": "TraderStack", "ListItemProcess": [
        {"Loai": "Weapon", "Name": "BLUNT_BASIC1", "Level": 2, "ID": "stale"}, {"Loai": "Weapon", "Name": "BLUNT_BASIC1", "Level": 1}]}])j");
    DailyMissionPopup::Create(game.user.ListDailyMission[0]);
    const Ref<DailyMissionPopup> popup = DailyMissionPopup::instance;
    const auto cells = popup->GetObject().GetAllInChildren<DailyMissionProcessItem>();
    ASSERT_EQ(cells.Count(), 2);
    // The click comes first, since OnItemSelected gets only the ID and has to know for which cell
    // it is meant.
    const auto pick = [&](int cell, const char* id) {
        popup->OnProcessItemClick(cells[cell]);
        popup->OnItemSelected(id);
    };
    // Picking nothing leaves both places empty, and the "stale" ID that came with the mission is
    // not among the weapons in use.
    pick(0, "");
    EXPECT_THAT(popup->GetIgnoreList(LoaiPhanThuong::Weapon), ElementsAre("", ""));
    pick(0, "one");
    EXPECT_THAT(popup->GetIgnoreList(LoaiPhanThuong::Weapon), ElementsAre("one", ""));
    EXPECT_FALSE(IsShown(&popup->GetObject(), "DoneBtn"));
    // "two" has level 3 where only level 1 is wanted, and that is accepted. With "one" at level 2
    // in the first cell both demands are met, so the button appears only now.
    pick(1, "two");
    EXPECT_TRUE(IsShown(&popup->GetObject(), "DoneBtn"));
    EXPECT_EQ(game.user.ListDailyMission[0]->ListItemProcess[0]->ID, "stale")
        << "the mission stays as it was";
}

}  // namespace rovane
