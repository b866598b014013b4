/*
 * Checks how PopupManager stacks popups, tells them about each other, closes them, and shares the
 * back key with the screens. WatchedPopup writes each call it gets into the list heard, and
 * Templates supplies small layouts that differ only in their names; some names make the popup
 * behave in a special way. Popups are opened with GeneralCreate, and the tests then compare the
 * list, the panel depths or the current screen. Changes made by a popup while others are being
 * closed are the hard cases here.
 */
#include "UiScene.h"
#include "engine/physics/LayerMask.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/TapTape.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/PopupBase.h"

namespace rovane {

using testing::ElementsAre;

// Shared by the tests of this file and filled by any WatchedPopup, so a test that reads it clears
// it first. Later checks use std::exchange to start again from an empty list.
static std::vector<std::string> heard;

/// Notes what it hears. "Neighbour" also closes all others when it is closed; "Chain" opens the next one.
class WatchedPopup final : public PopupBase {
public:
    void OnNewPopup(const std::string& name) override { Note("covered by " + name); }
    void OnDestroyFrontPopup() override { Note("in front"); }
    // "Reward" hides itself here, as a popup does that has to wait for its turn.
    void AwaitTurn() override {
        if (GetObject().name == "Reward") GetObject().SetActive(false);
    }
    void OnBackBtnClick() override {
        Note("back");
        if (GetObject().name == "Neighbour")
            for (const Ref<PopupBase>& other : PopupManager::Instance()->GetOpen().Copy())
                if (other != Ref<PopupBase>(this)) other->Close();
        // The next popup is opened before this one closes, so the manager gets a new entry in the
        // middle of closing.
        if (GetObject().name == "Chain") GeneralCreate("Detail", false);
        Close();
    }
    void Note(const std::string& what) { heard.push_back(GetObject().name + " " + what); }
    static void Describe(Class<WatchedPopup>& c) { c.Base<PopupBase>(); }
};
// Makes the class known by name, as the templates create it from the text "WatchedPopup".
COMPONENT(WatchedPopup);

static std::map<std::string, std::string> Templates() {
    std::map<std::string, std::string> templates;
    // Each popup has three panels, one of them inactive, so it takes up three depths in a row.
    for (const std::string name : {"Detail", "Neighbour", "Chain", "Question", "Alarm", "Offer", "Reward"})
        templates["GUI/Popup/" + name] =
            R"({"id": ")" + name +
            R"(", "components": [{"is": "Panel"}, {"is": "WatchedPopup"}], "children": [
                {"id": "list", "components": [{"is": "Panel"}]},
                {"id": "bar", "active": false, "components": [{"is": "Panel"}]}]})";
    return templates;
}

static std::vector<int> DepthsOf(const Ref<Object>& popup) {
    std::vector<int> depths;
    // Inactive panels are included: they need a depth as well, or they would lie wrongly once they
    // are shown.
    for (const Ref<Panel>& panel : popup->GetAllInChildren<Panel>(true)) depths.push_back(panel->depth);
    return depths;
}

TEST(PopupManager, a_new_popup_lies_above_the_others_of_its_band) {
    UiScene scene(Templates());
    // Popups with this name get a band of their own above the other on-top ones: 302 instead of
    // 202.
    PopupManager::Instance()->AddOnTopPopupName("Alarm");
    struct {
        const char* name;
        bool isAlwaysOnTop;
        std::vector<int> depths;
        const char* layer;
    } const cases[] = {
        {"Detail", false, {2, 3, 4}, "GUIPopup"},       {"Question", true, {202, 203, 204}, "OnTopPopup"},
        {"Alarm", true, {302, 303, 304}, "OnTopPopup"}, {"Chain", false, {5, 6, 7}, "GUIPopup"},
        {"Offer", true, {204, 205, 206}, "OnTopPopup"}, {"Alarm", true, {304, 305, 306}, "OnTopPopup"}};
    // The popups stay open, so each depth depends on those before it. The bands are counted apart:
    // "Chain" comes after two on-top popups and still starts at 5, right above the 4 of "Detail".
    for (const auto& popup : cases) {
        const Ref<Object> object = PopupBase::GeneralCreate(popup.name, popup.isAlwaysOnTop);
        EXPECT_EQ(DepthsOf(object), popup.depths) << popup.name;
        EXPECT_EQ(object->GetLayer(), GetLayer(popup.layer)) << popup.name;
    }
    // An unknown name gives an empty reference, which the caller can test.
    EXPECT_FALSE(PopupBase::GeneralCreate("Missing", false));
}

TEST(PopupManager, a_popup_is_first_seen_as_its_opening_begins) {
    UiScene scene;
    // No frame has run yet. The scale must already be reduced, or the popup would flash up at full
    // size before its opening begins.
    EXPECT_LT(PopupBase::GeneralCreate("OKPopup", true)->GetLocalScale().x, 0.95f);
}

TEST(PopupManager, the_popup_in_front_hears_of_ordinary_ones_only) {
    UiScene scene(Templates());
    heard.clear();
    PopupBase::GeneralCreate("Detail", false);
    const Ref<Object> chain = PopupBase::GeneralCreate("Offer", false);
    // A popup that is always on top lies in another band, so neither its opening nor its closing
    // is reported to "Offer".
    const Ref<Object> question = PopupBase::GeneralCreate("Question", true);
    question->Get<PopupBase>()->Close();
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Detail covered by Offer"));

    chain->Get<PopupBase>()->Close();
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Detail in front"));

    // Destroyed without a word: skipped from now on.
    Destroy(Scenes::Find("Detail"));
    scene.Frame();
    // "Detail" is gone without having been closed, so the new popup covers nobody, and the dead
    // entry no longer counts.
    PopupBase::GeneralCreate("Chain", false);
    EXPECT_THAT(heard, testing::IsEmpty());
    EXPECT_EQ(PopupManager::Instance()->GetOpen().Count(), 1);
}

TEST(PopupManager, what_waits_for_its_turn_covers_nothing) {
    UiScene scene(Templates());
    heard.clear();
    PopupBase::GeneralCreate("Offer", false);
    PopupBase::GeneralCreate("Reward", false);
    scene.Frame();
    // "Offer" is covered at first, and told that it is in front again once "Reward" has hidden
    // itself.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Offer covered by Reward", "Offer in front"));
    // The hidden "Reward" is still known to the manager but is passed over: both messages go to
    // "Offer".
    PopupBase::GeneralCreate("Detail", false)->Get<PopupBase>()->Close();
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Offer covered by Detail", "Offer in front"));
    // Whoever comes back to the game may find both a new level and a window that passes.
    PopupBase::GeneralCreate("Reward", false);
    PopupBase::GeneralCreate("Question", true);
    scene.Frame();
    // The on-top popup of the same frame adds no message and does not keep "Offer" from hearing
    // that it is in front again.
    EXPECT_THAT(heard, ElementsAre("Offer covered by Reward", "Offer in front"));
}

TEST(PopupManager, all_can_be_closed_though_they_close_and_open_each_other) {
    UiScene scene(Templates());
    heard.clear();
    // Closing starts with the newest. "Chain" opens another "Detail" and goes; "Neighbour" then
    // closes the rest itself, including that new one. "Question" therefore never hears the back
    // key, which it would if the order were reversed.
    for (const char* name : {"Detail", "Question", "Neighbour", "Chain"})
        PopupBase::GeneralCreate(name, false);
    PopupManager::Instance()->CloseAllPopups();
    EXPECT_THAT(heard, testing::AllOf(testing::Contains("Chain back"), testing::Contains("Neighbour back"),
                                      testing::Not(testing::Contains("Question back"))));
    scene.Frame();
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup())
        << "the one opened meanwhile was closed by Neighbour";

    PopupBase::GeneralCreate("Chain", false);
    PopupManager::Instance()->CloseAllPopups();
    // Without "Neighbour" the popup opened during closing survives. Its depth is 5 because "Chain"
    // still held 2 to 4 when it was made. DestroyAllPopups removes it without asking.
    EXPECT_THAT(PopupManager::Instance()->GetDepths(), ElementsAre("Detail 5")) << "the next one stays known";
    PopupManager::Instance()->DestroyAllPopups();
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup());
}

TEST(PopupManager, one_press_of_the_back_key_closes_popups_or_leaves_the_screen) {
    UiScene scene;
    ScreenManager& screens = ScreenManager::instance();
    screens.folder = "Gallery/Screens/";
    screens.SetScreen(GAME_SCREEN::BaseMapScreen, false);
    OKPopup::Create("first", nullptr, "", false);
    PopupBase::GeneralCreate("YesNoPopup", true);
    // This screen comes after the popups, so it also hears the key after them.
    screens.SetScreen(GAME_SCREEN::MapScreen, false);
    scene.Frame();

    // Has to exist before the key is pressed in order to record the sound.
    const TapTape tape;
    scene.PressBack();
    EXPECT_TRUE(tape.HasHeard()) << "it stands for a button";
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup()) << "each of them hears it";
    EXPECT_EQ(screens.CurrentScreen(), GAME_SCREEN::MapScreen);
    // A press that begins and ends between two frames must still be noticed. No popup is open any
    // more, so it leaves the screen.
    InputFeed::SetBack(true);  // and let go within the same frame
    InputFeed::SetBack(false);
    scene.Advance(0.1f);
    EXPECT_EQ(screens.CurrentScreen(), GAME_SCREEN::BaseMapScreen);
}

TEST(PopupManager, the_back_key_is_silent_where_nothing_can_be_left) {
    UiScene scene;
    NetworkLoadingPopup::Create();
    scene.Frame();
    const TapTape tape;
    scene.PressBack();
    EXPECT_TRUE(NetworkLoadingPopup::instance);
    // A press that has no effect must not sound like a button that worked.
    EXPECT_FALSE(tape.HasHeard());
}

TEST(PopupManager, notices_take_one_press_of_the_back_key_however_many_come) {
    UiScene scene;
    ScreenManager& screens = ScreenManager::instance();
    screens.folder = "Gallery/Screens/";
    // Three screens on top of each other, so a press that reaches them shows as a step from Map to
    // Shop to BaseMap.
    for (const GAME_SCREEN screen :
         {GAME_SCREEN::BaseMapScreen, GAME_SCREEN::ShopScreen, GAME_SCREEN::MapScreen})
        screens.SetScreen(screen, false);
    const auto press = [&] {
        scene.PressBack();
        return screens.CurrentScreen();
    };
    MessagePopup::Create("first");
    EXPECT_EQ(press(), GAME_SCREEN::MapScreen);
    EXPECT_FALSE(MessagePopup::instance) << "only the notice is closed";
    MessagePopup::Create("second");
    // The first notice has already used up its press, so this one does not hold the player back:
    // the same key leaves the screen.
    EXPECT_EQ(press(), GAME_SCREEN::ShopScreen);

    // A question does take the press, with or without a notice above it. Both close together, and
    // the screen is left by the next press.
    OKPopup::Create("a question below a notice");
    MessagePopup::Create("third");
    EXPECT_EQ(press(), GAME_SCREEN::ShopScreen);
    EXPECT_EQ(press(), GAME_SCREEN::BaseMapScreen) << "both were closed by one press";
}

}  // namespace rovane
