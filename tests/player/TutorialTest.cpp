/*
 * Plays tutorial steps over a home base and checks where they point, which taps get through and
 * when a step counts as done. Play reads a step from JSON and opens it as the TutorialPopup; Part
 * and Tap then reach into whichever popup is the current instance. Progress is the player's
 * CurTut, read on the client through GetStep and on the service through AskService. Hands, waiting
 * and requests take time, so many checks come after Settle, Advance or Frame. The last test walks
 * the configured steps and looks their paths up in the screen templates.
 */
#include "base/Home.h"
#include "base/HubQueue.h"
#include "core/Clock.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/services/RemoteConfig.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HoleMask.h"
#include "engine/widgets/Sprite.h"
#include "player/tutorial/DragTipItem.h"
#include "player/tutorial/TutorialPopup.h"
#include "profile/Session.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/views/Popups.h"

namespace rovane {

/// Over the home base, with a button of its own to point at.
class TutorialTest : public testing::Test {
protected:
    TutorialTest() {
        Screen::SetSize(1920, 1080);
        button = Scenes::FindPath("UI/ScreenContainer/BaseMapScreen/MissionBtn");
        button->Get<Button>()->onClick.Set(button, [this] { log += "click "; });
    }
    static Ref<TutorialPopup> Play(const char* step, const std::string& data, bool canSkip = true) {
        return TutorialPopup::Create(step, Json::Read<Shared<TutorialData>>(data), canSkip);
    }
    static Ref<Object> Part(const char* name) { return TutorialPopup::instance->GetObject().FindChild(name); }
    static void Tap(const char* part) { Part(part)->Send("OnClick"); }
    static std::string GetStep() { return Single<Session>().user->Gamer->CurTut; }

    Home home{R"({"reached": "C1L2", "Gamer": {"DisplayName": "Ada", "CurTut": "Tutorial_1"}})"};
    Ref<Object> button;
    std::string log;
};

// A macro, because only literals are joined by standing side by side: "{" TARGET "}" becomes one
// JSON object, and a raw string that starts with a comma can add further fields.
#define TARGET R"("TargetClick": "UI/ScreenContainer/BaseMapScreen/MissionBtn")"

TEST_F(TutorialTest, the_hole_reaches_twice_as_far_as_the_click_area) {
    Play("Tutorial_1", "{" TARGET R"(, "Tip": {"W": 100, "H": 60, "Hand": 4}})");
    const Ref<HoleMask> mask = Part("tipSprite")->Get<HoleMask>();
    const Ref<Widget> area = Part("tipHandle")->Get<Widget>();
    EXPECT_EQ(area->GetSize(), Vec2(100, 60));
    // The area is 100 by 60 in full size, the hole in half size, so the hole is 200 by 120.
    EXPECT_EQ(mask->GetHalfSize(), Vec2(100, 60));
    // Each centre is local to its own object, so both are taken to world space before they are
    // compared.
    const Vec3 middle = Part("tipSprite")->ToWorld(Vec3(mask->GetCentre(), 0));
    const Vec3 real = button->ToWorld(Vec3(button->Get<Widget>()->GetRect().Center(), 0));
    EXPECT_NEAR(middle.x, real.x, 1e-3);
    EXPECT_NEAR(middle.y, real.y, 1e-3);
    EXPECT_FALSE(Part("tipHandle/handTop")->IsActive()) << "the control may still be on its way";
    home.Settle();
    EXPECT_TRUE(Part("tipHandle/handTop")->IsActive());
    EXPECT_FALSE(Part("tipHandle/handBot")->IsActive());

    Play("Tutorial_1", "{" TARGET R"(, "Tip": {"Hand": 5}})");
    EXPECT_GT(Part("tipSprite")->Get<HoleMask>()->GetHalfSize().x, button->Get<Widget>()->GetSize().x / 2)
        << "without a size the whole control is lit";
    home.Settle();
    for (const char* hand : {"handLeft", "handRight", "handBot", "handTop"})
        EXPECT_FALSE(Part("tipHandle")->FindChild(hand)->IsActive());
}

TEST_F(TutorialTest, the_tip_comes_with_the_last_line) {
    Play("Tutorial_1",
         "{" TARGET
         R"(, "Talk": [{"Text": "the first line"}, {"Text": "the second"}, {"Text": "the third"}]})");
    home.Advance(0.02f);
    const auto isPointing = [] { return Part("tipSprite")->IsActive(); };
    Tap("screenClick");
    EXPECT_EQ(Part("middle/talkItem/leftLabel")->Get<Label>()->text, "the first line")
        << "it is only written to its end";
    Tap("screenClick");
    EXPECT_FALSE(isPointing());
    // Two more taps bring the third and last line, and the tip appears with it; no further tap is
    // needed.
    Tap("screenClick");
    Tap("screenClick");
    EXPECT_EQ(Part("middle/talkItem/leftLabel")->Get<Label>()->text, "the third");
    EXPECT_TRUE(isPointing());
    Tap("tipHandle");
    EXPECT_EQ(log, "click ");
    EXPECT_EQ(GetStep(), "Tutorial_2");
}

TEST_F(TutorialTest, a_tap_acts_first_then_completes_the_step_and_opens_the_next) {
    home.user.Gamer->CurTut = "Tutorial_1";
    // Both handlers note CurTut at the moment they run, which tells the order: the control's click
    // sees Tutorial_1, onFinish already sees Tutorial_2.
    button->Get<Button>()->onClick.Set(button, [this] { log += "click at " + GetStep(); });
    const Ref<TutorialPopup> step = Play("Tutorial_1", "{" TARGET "}");
    step->onFinish.Add(step, [this] { log += ", finished at " + GetStep(); });
    Single<GameConfig>().OtherCfg->Tutorials.Set("Tutorial_2",
                                                 Json::Read<Shared<TutorialData>>("{" TARGET "}"));
    Tap("tipHandle");
    EXPECT_EQ(log, "click at Tutorial_1, finished at Tutorial_2");
    ASSERT_TRUE(TutorialPopup::instance);
    EXPECT_EQ(TutorialPopup::instance->TutName(), "Tutorial_2");
    home.Settle();
    EXPECT_EQ(home.AskService()->Gamer->CurTut, "Tutorial_2") << "the service hears what is done";

    Play("TutBattle", "{" TARGET R"(, "RequestEndTut": false, "OpenNextTut": false})", false);
    Tap("tipHandle");
    EXPECT_EQ(GetStep(), "Tutorial_2") << "a battle's hint is no step";
    EXPECT_FALSE(TutorialPopup::instance);
}

TEST_F(TutorialTest, a_tap_that_moves_the_player_on_by_itself_does_not_count_twice) {
    home.user.Gamer->CurTut = "Tutorial_46";
    // The control itself sets the step to Tutorial_48 and opens it. When the tap on Tutorial_46 is
    // completed afterwards, it must leave that step in place, neither setting it back nor
    // advancing from it.
    button->Get<Button>()->onClick.Set(button, [] {
        Single<Session>().user->Gamer->CurTut = "Tutorial_48";
        Popups::OpenTutorial("Tutorial_48");
    });
    Play("Tutorial_46", "{" TARGET R"(, "OpenNextTut": false})");
    Tap("tipHandle");
    EXPECT_EQ(GetStep(), "Tutorial_48");
}

TEST_F(TutorialTest, nobody_is_led_on_to_what_he_has_done_by_himself_or_cannot_pay_for) {
    const auto pistol = New<BlueprintData>();
    pistol->Name = "HANDGUN_BASIC1";
    pistol->Level = pistol->BaseLevel = 1;
    const auto hammer = New<BlueprintData>(*pistol);  // he can always make that one
    hammer->Name = "BLUNT_COMMON1";
    hammer->Quantity = 1;
    const auto toolShop = New<BuildingInfo>();
    toolShop->Name = "B_WeaponWorkshop";
    toolShop->Level = 1;
    home.user.ListBuilding.Add(toolShop);
    home.user.Gamer->Food = 200;
    const auto goOn = [&](int left, int springs) {
        pistol->Quantity = left;
        home.user.FindItem("VP_Gun_Part")->Quantity = springs;
        Play("Tutorial_60", "{" TARGET "}");
        Tap("tipHandle");
        home.Settle();
        return TutorialPopup::instance->TutName();
    };
    home.user.ListBlueprint = {pistol, hammer};
    Single<GameConfig>().OtherCfg->Tutorials["Tutorial_60"]->NextTutName = "Tutorial_61";
    // One blueprint and 20 parts suffice for the configured successor. Without parts a Hint opens
    // instead, and without a pistol blueprint another step takes its place, although the hammer's
    // is still there.
    EXPECT_EQ(goOn(1, 20), "Tutorial_61");
    EXPECT_EQ(goOn(1, 0), "Hint") << "where food and parts come from";
    EXPECT_EQ(goOn(0, 0), "Tutorial_66_FromBase1");
}

TEST_F(TutorialTest, a_hint_goes_along_with_what_it_points_at) {
    Play("Tutorial_101",
         R"({"TipLabels": [{"GUIObj": "UI/ScreenContainer/BaseMapScreen/MissionBtn", "Side": 4}]})");
    const Ref<Object> hint = Part("sampleItem(Clone)");
    // Half a unit is wider than the 0.3 the button moves, so a hint that stood still could pass
    // this check; the comparison with the old x shows that it moved.
    const auto isOver = [&] { return Distance(hint->GetPosition(), button->GetPosition()) < 0.5f; };
    home.Settle();
    const Vec3 before = hint->GetPosition();
    button->SetPosition(button->GetPosition() - Vec3(0.3f, 0, 0));
    home.Settle();
    EXPECT_LT(hint->GetPosition().x, before.x);
    EXPECT_TRUE(isOver());
}

TEST_F(TutorialTest, nobody_waits_for_a_control_that_is_not_there) {
    // Without talk the missing control ends the step at once; with a line of talk the popup stays,
    // which gives the control time to appear.
    Play("Tutorial_1", R"({"TargetClick": "UI/Nowhere"})");
    EXPECT_FALSE(TutorialPopup::instance);
    Play("Tutorial_1", R"({"TargetClick": "UI/Late", "Talk": [{"Text": "one"}]})");
    const Ref<Object> late = NewObject("Late", Scenes::FindPath("UI"));
    home.Settle();
    Tap("screenClick");
    Tap("screenClick");
    ASSERT_TRUE(TutorialPopup::instance) << "it came before the talk was over";
    home.Advance(3);
    EXPECT_TRUE(TutorialPopup::instance);
    // Three seconds with the control present did not end the step. Once it is hidden, the step
    // outlasts two seconds and is gone after four, so the wait ends somewhere between, and giving
    // up does not complete the step.
    late->SetActive(false);
    home.Advance(2);
    EXPECT_TRUE(TutorialPopup::instance) << "it may come back";
    home.Advance(2);
    EXPECT_FALSE(TutorialPopup::instance);
    EXPECT_NE(GetStep(), "Tutorial_2");
}

TEST_F(TutorialTest, the_base_turns_to_what_a_step_points_at_though_it_was_still_opening) {
    const Ref<Object> eye = Scenes::FindPath("BaseMap/eye"), sign = NewObject("Sign", Scenes::FindPath("UI"));
    sign->Add<GUIFollow3D>()->SetTarget(&home.Find("B_Farm")->GetObject());
    const Vec3 before = eye->GetPosition();
    BaseMapScreen::Instance()->OnBuildButtonClick();
    // The step is opened while another screen is current and the build menu is up. Its target
    // follows the farm, so once the base map is back the eye has to move there and the menu has to
    // close.
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::StartScreen);
    Play("Tutorial_1", R"({"TargetClick": "UI/Sign"})");
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::BaseMapScreen);
    home.Advance(1);
    EXPECT_GT(Distance(eye->GetPosition(), before), 1);
    EXPECT_FALSE(Scenes::Find("BBPanel")) << "the build menu gives way";
}

TEST_F(TutorialTest, a_refused_tap_completes_nothing_and_leaves_the_base_to_the_player) {
    GamerData& gamer = *home.user.Gamer;
    gamer.CurTut = "Tutorial_12";
    gamer.Survivor = gamer.MaxSurvivor;
    gamer.Food = 0;
    // The click leaves the hub and is then refused, so although the control did act, the popup
    // closes and CurTut stays at Tutorial_12.
    button->Get<Button>()->onClick.Set(button, [] {
        LeaveHub();
        ShowRefusal("NotEnoughFood");
    });
    Play("Tutorial_12", "{" TARGET "}");
    Tap("tipHandle");
    EXPECT_FALSE(TutorialPopup::instance);
    EXPECT_EQ(GetStep(), "Tutorial_12");
    const auto comeHome = [] {
        RunHubQueue();
        return bool(TutorialPopup::instance);
    };
    EXPECT_FALSE(comeHome());
    LeaveHub();
    EXPECT_FALSE(comeHome()) << "he cannot pay for it yet";
    // Food is now at its maximum, so the next visit brings help: Tutorial_9, not the refused
    // Tutorial_12. Running the queue again without leaving keeps it open.
    gamer.Food = gamer.MaxFood;
    LeaveHub();
    EXPECT_TRUE(comeHome());
    RunHubQueue();
    EXPECT_EQ(TutorialPopup::instance->TutName(), "Tutorial_9") << "and does not begin anew meanwhile";
}

TEST_F(TutorialTest, no_hand_asks_for_gems_and_whoever_can_wait_may_use_something_else) {
    const Ref<Object> group = NewObject("FinishGroup", Scenes::FindPath("UI/ScreenContainer"));
    NewObject("FinishBtn", group)->Add<Widget>()->width = 200;
    VehicleData& vehicle = *home.user.ListVehicle[0];
    vehicle.NextLevel = vehicle.Level + 1;
    vehicle.FinishTime = ServerNow() + TimeSpan::FromMinutes(10);
    Play("Tutorial_46", R"({"TargetClick": "UI/ScreenContainer/FinishGroup/FinishBtn", "Tip": {"Hand": 1},
                            "CanWait": true, "Hurries": "VehicleBetter"})");
    home.Settle();
    EXPECT_FALSE(Part("tipHandle/handLeft")->IsActive());
    vehicle.FinishTime = ServerNow() + TimeSpan::FromSeconds(20);
    home.Settle();
    EXPECT_TRUE(Part("tipHandle/handLeft")->IsActive()) << "by now it is free";

    // A real touch on the mission button, not on the FinishBtn that the step points at. Press and
    // lift fall in separate frames so that both are seen. The step can wait, so the touch gets
    // through, and it ends the step.
    const Vec2 place = Camera::ForLayer(button->GetLayer())->ToScreen(button->GetPosition());
    InputFeed::Touch(1, place);
    home.Frame();
    InputFeed::Lift(1);
    home.Frame();
    EXPECT_EQ(log, "click ");
    EXPECT_FALSE(TutorialPopup::instance);
}

TEST_F(TutorialTest, skipping_needs_leave_and_a_yes) {
    // enabled goes to ENABLE_SKIP_TUT, where false hides the button but False does not; fixed goes
    // to NO_SKIP_TUT, a JSON list of steps that cannot be skipped. A list that cannot be parsed,
    // like the lone bracket, bars nothing. A canSkip of false hides the button by itself.
    struct Case {
        const char *enabled, *fixed;
        bool canSkip, isShown;
    } const cases[] = {{"", "", true, true},
                       {"", "", false, false},
                       {"false", "", true, false},
                       {"False", "", true, true},
                       {"", R"(["Tutorial_1"])", true, false},
                       {"", R"(["Tutorial_2"])", true, true},
                       {"", "[", true, true}};
    for (const Case& each : cases) {
        SCOPED_TRACE(std::string(each.enabled) + each.fixed);
        Dict<std::string> values;
        values.Set("ENABLE_SKIP_TUT", each.enabled);
        values.Set("NO_SKIP_TUT", each.fixed);
        RemoteConfig::SetDefaults(values);
        Play("Tutorial_1", "{" TARGET "}", each.canSkip);
        EXPECT_EQ(Part("edge/btnSkip")->Get<Widget>()->alpha > 0, each.isShown);
    }
    RemoteConfig::SetDefaults(Dict<std::string>());
    Play("Tutorial_1", "{" TARGET "}");
    Tap("edge/btnSkip");
    Scenes::Find("NoBtn")->Send("OnClick");
    EXPECT_TRUE(TutorialPopup::instance);
    Tap("edge/btnSkip");
    home.Frame();
    // The question is still open when the step changes; a late yes closes the new step too and
    // skips the tutorial as a whole.
    Play("Tutorial_2", "{" TARGET "}");  // he may take his time
    Scenes::Find("YesBtn")->Send("OnClick");
    EXPECT_FALSE(TutorialPopup::instance);
    home.Settle();
    EXPECT_EQ(home.AskService()->Gamer->CurTut, "Skip_Tut");
}

TEST_F(TutorialTest, a_card_that_is_dropped_elsewhere_can_be_dragged_again) {
    const Ref<Object> screen = Scenes::FindPath("UI/ScreenContainer");
    struct Card {
        const char* name;
        float x;
    };
    // Card and seat stand 300 left and right of the middle and are 120 wide, so on screen the card
    // is around 660 and the seat from 1200 to 1320.
    for (const Card& each : {Card{"Card", -300}, Card{"Seat", 300}}) {
        const Ref<Object> card = NewObject(each.name, screen);
        card->SetLocalPosition({each.x, 0, 0});
        const Ref<Widget> frame = card->Add<Widget>();
        frame->width = frame->height = 120;
        card->Add<DragItem>();
    }
    home.user.Gamer->CurTut = "Tutorial_4";
    Play(
        "Tutorial_4",
        R"({"DragStart": "UI/ScreenContainer/Card", "DropHolder": "UI/ScreenContainer/Seat", "OpenNextTut": false})");
    // Takes hold at the card's place, moves 20 pixels, then jumps near the goal and onto it, a
    // frame each. A drop at 0 lands at 960, short of the seat; one at 300 lands at 1260, in its
    // middle.
    const auto drag = [this](float to) {
        home.Settle();
        for (float x : {-300.0f, -280.0f, to - 5, to}) {
            InputFeed::Touch(1, {960 + x, 540});
            home.Frame();
        }
        InputFeed::Lift(1);
        home.Frame();
    };
    drag(0);
    EXPECT_EQ(GetStep(), "Tutorial_4");
    home.Advance(1);

    // The line goes dead while the card is in the player's hand.
    const Ref<DragItem> card = Scenes::Find("Card")->Get<DragItem>();
    // Thirty pixels are enough to start the drag; the popup opened next must break it off, though
    // the finger is still down.
    for (float x : {660.0f, 690.0f}) {
        InputFeed::Touch(1, {x, 540});
        home.Frame();
    }
    EXPECT_TRUE(card->isDragging);
    OKPopup::Create("The line is dead.");
    home.Frame();
    EXPECT_FALSE(card->isDragging);
    InputFeed::Lift(1);
    home.Advance(1);
    OKPopup::instance->OnBackBtnClick();
    home.Frame();
    ASSERT_TRUE(TutorialPopup::instance);
    drag(300);
    EXPECT_EQ(GetStep(), "Tutorial_7");
    EXPECT_FALSE(TutorialPopup::instance);
}

/// As far as a template can answer for it: cells come while the game runs.
static bool IsThere(const std::string& path) {
    // A screen or popup path is split into template and child:
    // UI/ScreenContainer/BaseMapScreen/MissionBtn loads GUI/Screens/BaseMapScreen and looks for
    // MissionBtn in it.
    for (const auto& [start, folder] :
         {std::pair("UI/ScreenContainer/", "GUI/Screens/"), {"UI/PopupManager/", "GUI/Popup/"}}) {
        if (!path.starts_with(start)) continue;
        const std::string inside = path.substr(std::string_view(start).size());
        const std::size_t slash = inside.find('/');
        std::string part = inside.substr(slash + 1);
        // Cells made at run time are cut off with what follows. The slash put in front lets a cell
        // match at the very start and shifts the index by one: List/WrapListItem3 is found at 5
        // and resized to List/, whose last slash goes below. No match gives npos, and min keeps
        // the length.
        for (const char* cell :
             {"/WrapListItem", "/ButtonBuildingItem_", "/Follow", "/GUIFarmItem_", "/VehicleDoiHinhItem2D"})
            part.resize(std::min(part.size(), ("/" + part).find(cell)));
        if (part.ends_with('/')) part.pop_back();
        const Asset<Object> screen = Resources::Load<Object>(folder + inside.substr(0, slash));
        return screen && (part.empty() || screen->FindChild(part));
    }
    // Buildings on the base map are accepted by their prefix alone, and an unset path passes,
    // since a step need not fill in each field.
    return path.empty() || path.starts_with("BaseMap/B_");
}

TEST_F(TutorialTest, every_step_points_at_something_that_its_screen_has) {
    for (const auto& [step, data] : Single<GameConfig>().OtherCfg->Tutorials) {
        for (const std::string& path : {data->TargetClick, data->DragStart, data->DropHolder})
            EXPECT_TRUE(IsThere(path)) << step << ": " << path;
        for (const TutorialData::TipLabel& label : data->TipLabels)
            EXPECT_TRUE(IsThere(label.GUIObj)) << step << ": " << label.GUIObj;
    }
}

}  // namespace rovane
