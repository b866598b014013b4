/*
 * Opens the common popups in a simulated scene and checks what the player would see: label texts,
 * button effects, veils, and whether anything is still open. UiScene comes first in a test,
 * because it provides the frames and the clock that Frame and Advance move on. Popups are opened
 * through their static Create, answered by sending OnClick to a button found by name or by
 * pressing back, and then judged by their static instance and the open list of PopupManager. Some
 * effects are expected at once and others only after a frame, so the place of each Frame call is
 * part of what is tested.
 */
#include "UiScene.h"
#include "core/Texts.h"
#include "engine/render/Renderer.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/Loading3DGrp.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/Veil.h"
#include "ui/popups/WaitGameStartPopup.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/popups/YesYesNoPopup.h"
#include "ui/tools/BattleState.h"

namespace rovane {

/// The text of a label in an open popup.
static std::string TextOf(const std::string& name) {
    // An object that cannot be found gives a text of its own instead of a null access, so a test
    // can also assert that a label is absent, as is done for the price below.
    const Ref<Object> object = Scenes::Find(name);
    return object ? object->Get<Label>()->GetText() : "(not shown)";
}

TEST(CommonPopups, a_message_ends_though_the_game_is_paused) {
    UiScene scene;
    // With game time standing still, the message can only end if its two seconds are counted in
    // real time.
    Time::SetScale(0);
    MessagePopup::Create("first");
    scene.Advance(1);
    MessagePopup::Create("second");
    EXPECT_EQ(PopupManager::Instance()->GetOpen().Count(), 1) << "the first one gave way at once";
    // Now 2.9 seconds have passed since the first message but 1.9 since the second, so a timer
    // taken over from the first would already have closed it. Another 0.5 makes 2.4 and ends it.
    scene.Advance(1.9f);
    EXPECT_EQ(TextOf("note"), "second") << "its own two seconds are not over";
    scene.Advance(0.5f);
    EXPECT_FALSE(MessagePopup::instance);
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup());

    EXPECT_FALSE(ShowRefusal("")) << "done, nothing to say";
    EXPECT_FALSE(MessagePopup::instance);
    EXPECT_TRUE(ShowRefusal("NotEnoughGem"));
    EXPECT_TRUE(MessagePopup::instance);
}

TEST(CommonPopups, a_button_may_open_the_next_popup_of_its_kind) {
    UiScene scene;
    // The action creates a popup of the same class while the first is still closing. The end of
    // the first must not clear the instance that by then belongs to the second, which is why a
    // frame passes before the check.
    OKPopup::Create("offline", [] { OKPopup::Create("still offline"); });
    OKPopup::instance->OnBackBtnClick();
    scene.Frame();
    ASSERT_TRUE(OKPopup::instance);
    EXPECT_EQ(TextOf("message"), "still offline");
    OKPopup::instance->OnBackBtnClick();
    EXPECT_FALSE(OKPopup::instance);

    const auto askAgain = [] { YesYesNoPopup::Create({.message = "sure?"}); };
    YesYesNoPopup::Create({.message = "pay?", .yes2Action = askAgain});
    Scenes::Find("Yes2Btn")->Send("OnClick");
    scene.Frame();
    EXPECT_EQ(TextOf("message"), "sure?");
    YesYesNoPopup::DestroyPopup();
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup());
}

TEST(CommonPopups, a_message_comes_back_when_another_one_has_taken_its_place) {
    UiScene scene;
    std::string answers;
    const Ref<Object> gone = NewObject("gone");
    // Each Create replaces the OKPopup in view, and a replaced one returns later only if its
    // answer still matters. This one has an action and returns; the next has none and is dropped;
    // the third belongs to an object destroyed below. The question asked twice in a row is shown
    // once, so the answers come newest first: load, then download.
    OKPopup::Create("download again?", [&] { answers += "download "; });
    OKPopup::Create("nobody waits for this");
    OKPopup::Create("nor for this", {gone, [&] { answers += "never "; }});
    for (int i = 0; i < 2; ++i) OKPopup::Create("load again?", [&] { answers += "load "; });
    Destroy(gone);
    scene.Frame();
    EXPECT_EQ(TextOf("message"), "load again?");
    OKPopup::instance->OnBackBtnClick();
    scene.Frame();
    EXPECT_EQ(TextOf("message"), "download again?");
    OKPopup::instance->OnBackBtnClick();
    EXPECT_FALSE(OKPopup::instance);
    EXPECT_EQ(answers, "load download ");
}

TEST(CommonPopups, a_question_runs_the_answer_and_shows_what_yes_costs) {
    UiScene scene;
    std::string answers;
    // A resourceCount adds the price to the popup, with the gem icon as no other is named, and
    // moves the lower edge of the panel from -230 to -255 to make room.
    const YesNoPopup::Question question{.message = "Finish?",
                                        .yesAction = [&] { answers += "yes "; },
                                        .noAction = [&] { answers += "no "; },
                                        .resourceCount = 50,
                                        .noStr = "Not yet"};
    const Ref<YesNoPopup> popup = YesNoPopup::Create(question);
    const Ref<Sprite> panel = Scenes::Find("panel")->Get<Sprite>();
    EXPECT_EQ(TextOf("count"), "50");
    EXPECT_EQ(Scenes::Find("icon")->Get<Sprite>()->spriteName, "icon_Gem");
    EXPECT_EQ(panel->anchor.bottom.offset, -255);
    EXPECT_EQ(TextOf("NoBtn"), "Not yet");

    // Refilling the open popup must also take back what the earlier question had added: without a
    // count the label goes and the panel shrinks by 25 again.
    popup->SetInfo({.message = "Finish?", .yesAction = question.yesAction, .noAction = question.noAction});
    EXPECT_EQ(TextOf("count"), "(not shown)");
    EXPECT_EQ(panel->anchor.bottom.offset, -230);
    Scenes::Find("YesBtn")->Send("OnClick");
    // The popup is hidden in the same call as the tap, before a frame has run, so it cannot be
    // answered twice.
    EXPECT_FALSE(popup->GetObject().IsActive());

    YesNoPopup::Create(question);
    scene.Frame();
    // The back key counts as the No button: its action runs and the popup closes.
    scene.PressBack();
    EXPECT_EQ(answers, "yes no ");
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup());
}

TEST(CommonPopups, an_answer_for_somebody_who_has_gone_is_nobodys) {
    UiScene scene;
    const Ref<Object> asker = NewObject("asker");
    bool isAnswered = false;
    // The action is tied to its owner. Once the asker is destroyed the tap still closes the popup,
    // but the lambda is not run.
    YesNoPopup::Create({.message = "?", .yesAction = {asker, [&] { isAnswered = true; }}});
    Destroy(asker);
    scene.Frame();
    Scenes::Find("YesBtn")->Send("OnClick");
    EXPECT_FALSE(isAnswered);
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup());
}

/// As much of the shop as the popup knows.
class TestShop final : public Component {
public:
    // Stays -1 if SetTab is never called and becomes -2 if it is called without isTapped, so a
    // wrong call can be told from none.
    int tab = -1;
    void SetTab(ShopConfig::EShopItemType shown, bool isTapped) { tab = isTapped ? int(shown) : -2; }
    static void Describe(Class<TestShop>& c) { METHOD(SetTab); }
};

TEST(CommonPopups, who_is_short_of_something_finds_the_tab_that_sells_it) {
    // No text leads to tab 2 and the gem text to tab 3. The last text opens the shop as well but
    // chooses no tab, hence -1.
    struct {
        const char* notify;
        int tab;
    } const cases[] = {{"", 2}, {"Not enough gems.", 3}, {"The store is full.", -1}};
    for (const auto& [notify, tab] : cases) {
        UiScene scene;
        ScreenManager::instance().folder = "Gallery/Screens/";
        // The component must be on the shop screen before the button is tapped, or nobody would be
        // there to take the tab.
        const Ref<TestShop> shop =
            ScreenManager::getScreen(GAME_SCREEN::ShopScreen)->GetObject().Add<TestShop>();
        OKPopup::Create("below");
        GoToStorePopup::Create(notify);
        Scenes::Find("GoToStorePopup(Clone)")->FindChild("panel/YesBtn")->Send("OnClick");
        EXPECT_EQ(ScreenManager::instance().CurrentScreen(), GAME_SCREEN::ShopScreen);
        EXPECT_EQ(shop->tab, tab) << notify;
        EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup()) << "all popups give way to the shop";
    }
}

TEST(CommonPopups, the_loading_figure_stays_as_long_as_anybody_needs_it) {
    UiScene scene;
    const auto isFigureShown = [] {
        return Loading3DGrp::instance->GetObject().GetInChildren<Renderer>()->isShown;
    };
    NetworkLoadingPopup::Create();
    NetworkLoadingPopup::Create();
    scene.PressBack();
    EXPECT_TRUE(NetworkLoadingPopup::instance) << "waiting cannot be left";
    EXPECT_TRUE(isFigureShown());

    // A second kind of popup now needs the figure too. It therefore outlasts both calls of
    // DestroyPopup, which match the two Create calls above, and goes with LoadScenePopup.
    LoadScenePopup::CreateEmpty(false, false);
    NetworkLoadingPopup::DestroyPopup();
    NetworkLoadingPopup::DestroyPopup();
    EXPECT_TRUE(isFigureShown());
    LoadScenePopup::DestroyPopup();
    EXPECT_FALSE(isFigureShown());
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup()) << "the figure alone is no popup";

    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::StartScreen);
    NetworkLoadingPopup::Create();
    EXPECT_FALSE(isFigureShown()) << "the start screen has a road of its own";
    EXPECT_FALSE(Scenes::Find("NetworkLoadingPopup/road"));
}

TEST(CommonPopups, the_screen_behind_several_of_them_is_darkened_once) {
    UiScene scene;
    // Collects the alpha of visible veils only; transparent ones may exist. A single element thus
    // means that the darkening does not add up.
    const auto strengths = [] {
        std::vector<float> found;
        for (const Ref<Veil>& veil : Scenes::FindAll<Veil>())
            if (const float alpha = veil->GetObject().Get<Widget>()->alpha; alpha > 0) found.push_back(alpha);
        return found;
    };
    const Ref<YesNoPopup> question = YesNoPopup::Create({.message = "first"});
    OKPopup::Create("second");
    EXPECT_THAT(strengths(), testing::ElementsAre(1));
    NetworkLoadingPopup::Create();
    EXPECT_THAT(strengths(), testing::ElementsAre(0.6f));
    // Closing a popup further down must not touch the veil in use. When the loading popup goes,
    // the OKPopup still open gets the full strength back.
    question->Close();
    EXPECT_THAT(strengths(), testing::ElementsAre(0.6f));
    NetworkLoadingPopup::DestroyPopup();
    EXPECT_THAT(strengths(), testing::ElementsAre(1));
}

// Its loading is finished from the start, so the curtain can wait for nothing but isPlaying.
class TestBattle final : public BattleState {
public:
    bool isPlaying = false;
    bool IsPlaying() const override { return isPlaying; }
    float GetLoadingProgress() const override { return 1; }
    static void Describe(Class<TestBattle>&) {}
};

TEST(CommonPopups, the_curtain_before_a_battle_fades_once_it_plays) {
    UiScene scene;
    // The curtain comes before the battle exists, so it has to find the battle later by itself.
    WaitGameStartPopup::Create();
    const Ref<TestBattle> battle = scene.Add<TestBattle>();
    Time::SetScale(0);
    scene.Advance(1);
    ASSERT_TRUE(WaitGameStartPopup::instance);
    const Ref<Widget> ground = Scenes::Find("ground")->Get<Widget>();
    EXPECT_EQ(ground->alpha, 1);

    battle->isPlaying = true;
    // A quarter of a second halves the alpha, so the fade takes about half a second, and it runs
    // though the time scale is 0. The tolerance allows for the length of a frame.
    scene.Advance(0.25f);
    EXPECT_NEAR(ground->alpha, 0.5f, 0.06f);
    scene.Advance(0.4f);
    EXPECT_FALSE(WaitGameStartPopup::instance);
}

}  // namespace rovane
