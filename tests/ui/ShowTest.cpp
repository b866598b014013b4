/*
 * Loads small object trees from JSON, lets time pass in the test scene and compares where things
 * stand or what they report. Covered are star bars, scrolling, a countdown, figures that freeze,
 * the chest, long names and signs that keep inside the screen. Positions are mostly local ones
 * around the centre of the parent, so a 1920 x 1080 screen reaches from -960 to 960 and from -540
 * to 540. Many checks depend on the step before them, since components keep their state between
 * frames.
 */
#include "UiScene.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "ui/show/BattleStarBar.h"
#include "ui/show/ChestAnimation.h"
#include "ui/show/CountdownSlider.h"
#include "ui/show/ExtraNamePanel.h"
#include "ui/show/StaysInView.h"
#include "ui/show/ZabriBakePose.h"

namespace rovane {

using testing::ElementsAre;

TEST(BattleStarBar, stars_fill_up_kind_by_kind) {
    UiScene scene;
    const Ref<Object> bar = scene.Load(
        R"({"id": "bar", "components": [{"is": "Widget", "set": {"width": 500, "height": 90}}]})")[0];
    struct {
        int count, layout;
        std::string kinds;
        // Five places, 100 apart, fit the bar. Once they are full, further stars replace earlier
        // ones by the next kind, from the left: 7 is five "a" with two turned to "b", and 12 is
        // two "c" before three "b". Layout 0 centres the stars, -1 starts at the left end and 1 at
        // the right end, going inwards.
        std::vector<float> places;
    } const cases[] = {{7, 0, "bbaaa", {-200, -100, 0, 100, 200}},
                       {2, 0, "aa", {-50, 50}},
                       {2, -1, "aa", {-200, -100}},
                       {2, 1, "aa", {200, 100}},
                       {12, 0, "ccbbb", {-200, -100, 0, 100, 200}},
                       {0, 0, "", {}}};
    for (const auto& each : cases) {
        // The same bar serves all cases, so stars of the case before must be gone: the last one,
        // with a count of 0, expects no children after five.
        BattleStarBar::BuildStars(each.count, bar, each.layout, {"a", "b", "c"});
        std::string kinds;
        std::vector<float> places;
        for (const Ref<Object>& star : bar->Children()) {
            kinds += star->Get<Sprite>()->spriteName;
            places.push_back(star->GetLocalPosition().x);
            EXPECT_EQ(star->Get<Sprite>()->width, 90);
        }
        EXPECT_EQ(kinds, each.kinds) << each.count;
        EXPECT_EQ(places, each.places) << each.count;
    }
}

TEST(BattleStarBar, a_view_scrolls_the_way_it_can) {
    TestScene scene;
    const Ref<Object> view = scene.Load(R"({"id": "view", "components": [
        {"is": "Panel", "set": {"width": 400, "height": 200}},
        {"is": "ScrollView", "set": {"movement": "Horizontal", "isRestricted": false}}]})")[0];
    // The view moves against the offset, so 30 becomes -30, and the 40 is dropped because it only
    // scrolls horizontally.
    BattleStarBar::ScrollPanelBy(view->Get<ScrollView>(), {30, 40, 0}, false);
    EXPECT_EQ(view->GetLocalPosition(), Vec3(-30, 0, 0));
    // With true it glides there over the next frames. It ends at -70, not at -100: the offset is
    // not added to the -30 reached before.
    BattleStarBar::ScrollPanelBy(view->Get<ScrollView>(), {70, 40, 0}, true);
    EXPECT_EQ(view->GetLocalPosition(), Vec3(-30, 0, 0)) << "gently";
    scene.Advance(3);
    EXPECT_NEAR(view->GetLocalPosition().x, -70, 1);
}

TEST(CountdownSlider, calls_at_its_end_and_may_be_started_again_from_there) {
    UiScene scene;
    const Ref<Object> bar =
        scene.Load(R"({"id": "bar", "components": [{"is": "Slider"}, {"is": "CountdownSlider"}]})")[0];
    const Ref<CountdownSlider> countdown = bar->Get<CountdownSlider>();
    EXPECT_FALSE(bar->IsActive());
    int calls = 0;
    EventList called;
    // Restarts the countdown from inside its own callback, with the same list, but only the first
    // time; otherwise it would run for ever.
    called.Add(countdown, [&] {
        if (++calls == 1) countdown->StartCountdown(1, called);
    });
    countdown->StartCountdown(1, called);
    scene.Advance(0.5f);
    EXPECT_NEAR(bar->Get<Slider>()->value, 0.5f, 0.05f);
    // 1.1 seconds have passed in all, so the first countdown of one second has ended and the
    // second has begun.
    scene.Advance(0.6f);
    EXPECT_EQ(calls, 1);
    // Ending the first run must not hide the bar or clear the flag after the callback has started
    // the next one.
    EXPECT_TRUE(bar->IsActive() && countdown->isRunCountDown) << "the next one runs";
    scene.Advance(1.1f);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(bar->IsActive());
}

TEST(ZabriBakePose, a_figure_moves_only_where_the_player_looks) {
    UiScene scene;
    ScreenManager::instance().folder = "Gallery/Screens/";
    ScreenManager::getScreen(GAME_SCREEN::BaseMapScreen);
    scene.Load(
        R"({"id": "eye", "tag": "MainCamera", "components": [{"is": "Camera", "set": {"orthographicSize": 5}}]})");
    const Ref<Object> figure = scene.Load(R"({"id": "figure", "pos": [0, 0, 9], "components": [
        {"is": "Model", "set": {"look": "soldier"}}, {"is": "Animator", "set": {"machine": "NPC"}}, {"is": "ZabriBakePose"}]})")
                                   [0];
    // The order matters. Near the border, at 4 and -4.5, the figure freezes; nearer the middle it
    // moves. Outside the picture the flag keeps its last value: 7 stays frozen after 4, but not
    // after 1.
    struct {
        float y;  // the picture reaches from -5 to 5
        bool isFrozen;
    } const cases[] = {{0, false}, {4, true}, {7, true}, {1, false}, {7, false}, {-4.5f, true}, {0, false}};
    for (const auto& [y, isFrozen] : cases) {
        figure->SetPosition({0, y, 9});
        scene.Frame();
        EXPECT_EQ(figure->Get<Animator>()->isFrozen, isFrozen) << y;
    }
}

TEST(ChestAnimation, tells_when_it_is_open_with_or_without_its_effect) {
    // The chest is named Chest_Iron(Clone) and looks for the effect that ends in Chest_Iron. The
    // first round offers that one, the second another name, so that it has to open without any.
    for (const char* effect : {"FX1/Prefabs/FX_GUI_Chest_Iron", "FX1/Prefabs/FX_GUI_Other"}) {
        UiScene scene;
        const Ref<Object> chest =
            scene.Load(R"json({"id": "Chest_Iron", "name": "Chest_Iron(Clone)", "components": [
            {"is": "Model", "set": {"look": "Chest_Iron"}}, {"is": "Animator", "set": {"machine": "Chest"}}, {"is": "ChestAnimation"}]
    })json")[0];
        // Loaded by now; what it will look for is up to the test.
        BuildIn({{std::string("templates/") + effect + ".json",
                  R"({"id": "fx", "components": [{"is": "Particles"}]})"}});
        const Ref<ChestAnimation> animation = chest->Get<ChestAnimation>();
        scene.Frame();
        // The true includes inactive objects; the effect is attached but must stay hidden until
        // the chest opens.
        const Ref<Particles> particles = chest->GetInChildren<Particles>(true);
        EXPECT_EQ(bool(particles), effect == std::string("FX1/Prefabs/FX_GUI_Chest_Iron"));
        EXPECT_FALSE(particles && particles->IsActiveAndEnabled());

        animation->PlayDrop();
        scene.Advance(1);
        // Dropping alone never counts as opened, however far it has played after a second.
        EXPECT_FALSE(animation->isMo);
        animation->PlayOpen();
        // Checked before any time passes: the effect starts with the call itself, while isMo
        // follows later, between 0.5 and 1.5 seconds after it.
        EXPECT_TRUE(!particles || particles->IsActiveAndEnabled());
        scene.Advance(0.5f);
        EXPECT_FALSE(animation->isMo);
        scene.Advance(1);
        EXPECT_TRUE(animation->isMo);
    }
}

TEST(ExtraNamePanel, scrolls_to_and_fro_what_is_too_long) {
    UiScene scene;
    // The label starts at -100 with its pivot on the left, which is the left edge of the 200 wide
    // view.
    const Ref<Object> line = scene.Load(R"({"id": "line", "components": [
        {"is": "ExtraNamePanel", "set": {"NameLabel": "@name", "ClipingPanel": "@view"}}], "children": [
         {"id": "view", "components": [{"is": "Panel", "set": {"clipping": "Clip", "width": 200, "height": 50}}], "children": [
          {"id": "name", "pos": [-100, 0, 0], "components": [
            {"is": "Label", "set": {"text": "Ada", "pivot": "Left", "grows": "Width"}}]}]}]})")[0];
    const Ref<Object> view = line->FindChild("view");
    const Ref<Label> name = view->FindChild("name")->Get<Label>();
    scene.Advance(3);
    EXPECT_EQ(view->GetLocalPosition().x, 0) << "it has room";

    name->text = "Ada Hammer of the mill";
    // Measured rather than written down, because the printed width depends on the font. It is how
    // far the view has to move until the last letter shows.
    const float excess = name->GetPrintedSize().x - 200;
    ASSERT_GT(excess, 20);
    // The way is covered at 20 units a second: an excess of 60 would take 3 seconds, plus 1.6 for
    // getting up to speed and a little rest at the end.
    scene.Advance(excess / 20 + 1.6f);  // it needs a second to get up to speed
    EXPECT_NEAR(view->GetLocalPosition().x, -excess, 1) << "the end is in sight";
    scene.Advance(2);
    EXPECT_GT(view->GetLocalPosition().x, -excess + 2) << "and back";
    // Takes effect at once, without waiting for a frame.
    line->Get<ExtraNamePanel>()->Reset();
    EXPECT_EQ(view->GetLocalPosition().x, 0);
}

TEST(StaysInView, comes_back_from_the_border_and_returns_when_there_is_room) {
    UiScene scene;  // 1920 x 1080
    const Ref<Object> screen = scene.Load(R"({"id": "screen", "components": [{"is": "Panel"}], "children": [
        {"id": "car", "children": [{"id": "card", "pos": [0, -100, 0], "components": [
          {"is": "Widget", "set": {"width": 600, "height": 200}},
          {"is": "StaysInView", "set": {"lowerLeft": [10, 50], "upperRight": [20, 0], "takenCorner": [400, 300]}}]}]}]})")
                                   [0];
    const Ref<Object> car = screen->FindChild("car"), card = car->FindChild("card");
    // Gives the centre of the card on the screen: the car's place plus the card's own offset,
    // which the component changes.
    const auto placeAt = [&](Vec3 place) {
        car->SetLocalPosition(place);
        scene.Frame();
        return car->GetLocalPosition() + card->GetLocalPosition();
    };
    EXPECT_EQ(placeAt({100, 0, 0}), Vec3(100, -100, 0));
    // Half the card is 300 x 100. With the margins its centre may go from -960 + 10 + 300 = -650
    // to 960 - 20 - 300 = 640, and from -540 + 50 + 100 = -390 to 540 - 100 = 440.
    EXPECT_EQ(placeAt({-900, -500, 0}), Vec3(-650, -390, 0));
    EXPECT_EQ(placeAt({900, 700, 0}), Vec3(640, 440, 0));
    // The taken corner is the upper left one, right to -560 and down to 240. The card takes the
    // shorter way out: here 60 down rather than 240 aside, in the next case 40 aside rather than
    // 260 down.
    EXPECT_EQ(placeAt({-500, 300, 0}), Vec3(-500, 140, 0)) << "from below what lies in the corner";
    EXPECT_EQ(placeAt({-300, 500, 0}), Vec3(-260, 400, 0)) << "or from beside it";
    // The offset returns to the one it was loaded with, so earlier corrections do not add up.
    EXPECT_EQ(placeAt({0, 0, 0}), Vec3(0, -100, 0));
}

TEST(StaysInView, keeps_the_signs_of_one_thing_apart) {
    UiScene scene;  // 1920 x 1080
    const Ref<Object> screen = scene.Load(R"({"id": "screen", "components": [{"is": "Panel"}], "children": [
        {"id": "shed", "children": [
         {"id": "buttons", "pos": [0, -200, 0], "components": [{"is": "Widget", "set": {"width": 300, "height": 100}}, {"is": "StaysInView"}]},
         {"id": "clock", "pos": [0, -80, 0], "components": [{"is": "Widget", "set": {"width": 300, "height": 100}}, {"is": "StaysInView"}]},
         {"id": "name", "pos": [0, 100, 0], "components": [{"is": "Widget", "set": {"width": 300, "height": 100}}, {"is": "StaysInView"}]}]}]})")
                                   [0];
    const Ref<Object> shed = screen->FindChild("shed");
    const List<Ref<StaysInView>> signs = shed->GetAllInChildren<StaysInView>();
    const auto placeAt = [&](float height) {
        shed->SetLocalPosition({0, height, 0});
        scene.Frame();
        // Runs after the frame and over all signs together, as one sign alone cannot know of the
        // others.
        StaysInView::KeepApart(signs);
        std::vector<float> heights;
        for (const Ref<StaysInView>& sign : signs)
            heights.push_back(height + sign->GetObject().GetLocalPosition().y);
        return heights;
    };
    EXPECT_THAT(placeAt(0), ElementsAre(-200, -80, 100));
    // Signs 100 high end up 108 apart, a gap of 8, and the outermost stops at 458, which leaves 32
    // to the border. They keep their order from bottom to top, at the upper border as well.
    EXPECT_THAT(placeAt(-500), ElementsAre(-458, -350, -242));
    EXPECT_THAT(placeAt(600), ElementsAre(242, 350, 458));
}

TEST(StaysInView, hangs_elsewhere_when_the_screen_ends_before_it) {
    UiScene scene;  // 1920 x 1080
    const Ref<Object> screen = scene.Load(R"({"id": "screen", "components": [{"is": "Panel"}], "children": [
        {"id": "plot", "children": [{"id": "buttons", "components": [
          {"is": "Widget", "set": {"width": 300, "height": 100}}, {"is": "StaysInView"}]}]}]})")[0];
    const Ref<Object> plot = screen->FindChild("plot"), buttons = plot->FindChild("buttons");
    // The first place is preferred, the second is for when the first does not fit. At -400 the
    // buttons would hang at -550, below the screen, so they go to 200; at -300 they fit at -450
    // and return.
    buttons->Get<StaysInView>()->HangAt({0, -150, 0}, {0, 200, 0});
    // The first entry spells out the pair, from which the type of the bare braces follows.
    for (const auto& [height, place] : {std::pair(0.f, -150.f), {-400.f, 200.f}, {-300.f, -150.f}}) {
        plot->SetLocalPosition({0, height, 0});
        scene.Frame();
        EXPECT_EQ(buttons->GetLocalPosition().y, place) << height;
    }
}

}  // namespace rovane
