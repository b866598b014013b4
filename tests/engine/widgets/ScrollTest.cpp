/*
 * Scrolls a list of ten cells by finger, wheel, bar and spring and checks where it comes to rest.
 * Scrolling moves the window's object together with its cells while the clip moves the other way,
 * so the object's y is the distance scrolled and the window's rectangle must stay where it is.
 * Coasting, springing and centring take several frames, so tests let time pass after Lift before
 * they read the final place.
 */
#include "engine/widgets/Button.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/DragScroll.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"

using namespace rovane;

namespace {

/// A window 300 high over ten cells of 100, the first at its top.
struct ScrollTest : testing::Test {
    TestUi ui;
    Ref<Panel> window;
    Ref<ScrollView> view;
    std::vector<Ref<Sprite>> cells;

    ScrollTest() {
        window = ui.MakeWidget<Panel>("view", {0, 0}, {400, 300});
        view = window->GetObject().Add<ScrollView>();
        view->movement = ScrollView::Movement::Vertical;
        // The first cell spans y 50 to 150 and so touches the window's top, and cells[1] lies at
        // {0, 0}, where many tests press. The content is 1000 high with 300 in sight, which leaves
        // 700 to scroll.
        for (int i = 0; i < 10; ++i)
            cells.push_back(
                ui.MakeWidget<Sprite>("cell", {0, 100 - 100 * i}, {400, 100}, &window->GetObject()));
        ui.Frame();
    }
    /// How far the content has gone up.
    float Scrolled() const { return window->GetObject().GetLocalPosition().y; }
    // The window is 400 by 300 around the origin, so its corner stays at -200, -150 however far
    // the object has moved.
    void ExpectWindowInPlace() const {
        const Rect seen = window->GetRectIn(*ui.root);
        EXPECT_NEAR(seen.x, -200, 0.01f);
        EXPECT_NEAR(seen.y, -150, 0.01f);
    }
};

}  // namespace

TEST_F(ScrollTest, content_follows_the_finger_and_the_window_stays) {
    int clipMoves = 0;
    // Counts the moves of the clip, which has to follow the content step by step during the drag
    // and not just once at its end.
    window->onClipMove.Set(window, [&] { ++clipMoves; });
    ui.Drag({0, -100}, {50, 60});
    EXPECT_NEAR(Scrolled(), 160, 0.01f);
    EXPECT_GT(clipMoves, 5);
    ExpectWindowInPlace();
}

TEST_F(ScrollTest, a_flick_coasts_by_the_rule_of_momentum_and_stays_inside) {
    // Forty more cells give the flick room to coast: its end is at 5000 - 300 = 4700.
    for (int i = 10; i < 50; ++i)
        ui.MakeWidget<Sprite>("cell", {0, 100 - 100 * i}, {400, 100}, &window->GetObject());
    // Seven screen heights a second.
    ui.Press({0, -140});
    for (int i = 1; i <= 7; ++i) ui.MoveTo({0, -140 + 252 * i});
    EXPECT_GT(view->GetMomentum().y, 0.3f);
    EXPECT_EQ(view->GetMoveDirection(), MoveDirection::Up);
    ui.Lift();

    const float thrown = view->GetMomentum().y, before = Scrolled();
    ui.Frame();
    EXPECT_NEAR(Scrolled() - before, thrown * 540 * 1.713f, 1);  // what 33 ms at strength 9 travel
    // At strength 9 each millisecond leaves 0.991 of the speed, and 0.991 to the power of 33 is
    // 0.742.
    EXPECT_NEAR(view->GetMomentum().y, thrown * 0.742f, 0.001f);
    for (int i = 0; i < 90; ++i) {
        ui.Frame();
        EXPECT_LE(Scrolled(), 4700 + 90.5f);  // 5000 of content, 300 in sight
    }
    EXPECT_EQ(view->GetMoveDirection(), MoveDirection::None);
    // Rest means that the place is exactly equal after another frame, not merely close.
    const float rest = Scrolled();
    ui.Frame();
    EXPECT_EQ(Scrolled(), rest);

    view->StopMomentum();
    // This puts the content 100 before its end. The three moves add 90, so the flick that follows
    // must run into the end and settle on it.
    view->MoveRelative({0, 4600 - rest, 0});
    ui.Press({0, -140});
    for (int i = 1; i <= 3; ++i) ui.MoveTo({0, -140 + 30 * i});
    ui.Lift();
    ui.Advance(3);
    EXPECT_NEAR(Scrolled(), 4700, 0.01f);  // it would have gone farther
    ExpectWindowInPlace();
}

TEST_F(ScrollTest, what_is_pulled_beyond_its_end_follows_half_the_way_and_springs_back) {
    ui.Drag({0, 100}, {0, -100});
    // Of the 200 pulled, only about half is followed, because the content is already at its
    // beginning.
    EXPECT_LT(Scrolled(), -90);
    EXPECT_GT(Scrolled(), -130);
    ui.Lift();
    ui.Advance(1.5f);
    EXPECT_NEAR(Scrolled(), 0, 0.01f);

    // With this effect the content does not leave its range at all, so the same pull moves
    // nothing.
    view->dragEffect = ScrollView::DragEffect::Momentum;
    ui.Drag({0, 100}, {0, -100});
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
}

TEST_F(ScrollTest, a_press_stops_what_coasts) {
    ui.Press({0, -100});
    for (int i = 1; i <= 4; ++i) ui.MoveTo({0, -100 + 50 * i});
    ui.Lift();
    ui.Frame();
    // The place is read right after the press. Neither holding nor lifting may bring the old
    // momentum back.
    ui.Press({0, 0});
    const float place = Scrolled();
    ui.Frame();
    ui.Lift();
    ui.Frame();
    EXPECT_EQ(Scrolled(), place);
}

TEST_F(ScrollTest, a_tap_that_stops_rushing_content_taps_nothing) {
    int taps = 0, finished = 0;
    // Every cell gets a button, so a tap would be counted whichever cell has slid under the
    // finger.
    for (const Ref<Sprite>& cell : cells) cell->GetObject().Add<Button>()->onClick.Add(cell, [&] { ++taps; });
    view->onDragFinished.Add(view, [&] { ++finished; });
    ui.Press({0, -100});
    for (int i = 1; i <= 4; ++i) ui.MoveTo({0, -100 + 50 * i});
    ui.Lift();
    EXPECT_TRUE(view->IsRushing());
    ui.Tap({0, 0});
    EXPECT_EQ(taps, 0);
    // The flick brings one finish and the tap that stops it another, although the tap itself moves
    // nothing.
    EXPECT_EQ(finished, 2) << "it has to come to rest anew";
    // Once the content is at rest, the same tap goes through to a button.
    ui.Advance(1);
    ui.Tap({0, 0});
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollTest, a_button_in_a_list_is_tapped_or_scrolls_never_both) {
    int taps = 0;
    const Ref<Button> button = cells[1]->GetObject().Add<Button>();
    button->onClick.Add(button, [&] { ++taps; });
    // The cell moves along with the finger, which therefore lifts over the same button it pressed.
    // Only the drag rules the tap out.
    ui.Drag({0, 0}, {0, 40});
    ui.Lift();
    EXPECT_EQ(taps, 0);
    EXPECT_GT(Scrolled(), 39);
    ui.Advance(1);
    // Brings cells[1] back to {0, 0}, where the tap expects it.
    view->ResetPosition();
    ui.Tap({0, 0});
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollTest, a_reset_shows_the_side_where_the_content_begins) {
    view->contentPivot = Pivot::BottomLeft;
    view->ResetPosition();
    EXPECT_NEAR(Scrolled(), 700, 0.01f);
    // Cells 0 and 1 span y -50 to 150. To touch the window's lower side at -150 they have to go
    // down by 100.
    for (std::size_t i = 2; i < cells.size(); ++i) cells[i]->GetObject().SetActive(false);
    view->ResetPosition();
    EXPECT_NEAR(Scrolled(), -100, 0.01f);  // two cells are left: they lie at the window's lower side
    view->contentPivot = Pivot::TopLeft;
    view->RestrictNow();
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
    ExpectWindowInPlace();

    // With no cell in sight the reset has nothing to measure. When cells[3] appears, its top is at
    // -150 and has to rise by 300 to meet the window's top at 150.
    for (const Ref<Sprite>& cell : cells) cell->GetObject().SetActive(false);
    view->ResetPosition();
    cells[3]->GetObject().SetActive(true);
    ui.Frame();
    EXPECT_NEAR(Scrolled(), 300, 0.01f) << "what comes later begins there, too";
}

TEST_F(ScrollTest, a_view_that_grows_with_the_screen_shows_nothing_before_the_first_cell) {
    // Leaves 390 free below and above, which on a height of 1080 is the window's usual 300.
    window->anchor = {.bottom = {0, 390}, .top = {1, -390}};
    window->UpdateAnchors();
    // The screen changes once while the window is active and once while it is not, so the second
    // round has to catch up when the window is shown again.
    for (const bool isSeenMeanwhile : {true, false}) {
        window->GetObject().SetActive(isSeenMeanwhile);
        Screen::SetSize(1440, 1080);
        ui.Frame();
        window->GetObject().SetActive(true);
        ui.Frame();
        EXPECT_NEAR(cells[0]->GetRectIn(*ui.root).YMax(), window->GetRectIn(*ui.root).YMax(), 0.01f);
        Screen::SetSize(1920, 1080);
        ui.Frame();
        view->ResetPosition();
    }
}

TEST_F(ScrollTest, content_keeps_its_place_when_the_window_gets_its_shape_back) {
    window->anchor = {.bottom = {0, 390}, .top = {1, -390}};
    window->UpdateAnchors();
    // Tells how much of the content lies above the window's top, which should equal the distance
    // scrolled in either shape.
    const auto hidden = [&] {
        return cells[0]->GetRectIn(*ui.root).YMax() - window->GetRectIn(*ui.root).YMax();
    };
    for (const float scrolled : {0.f, 250.f}) {
        view->ResetPosition();
        view->MoveRelative({0, scrolled, 0});
        for (const Vec2 shape : {Vec2(1440, 1080), Vec2(1920, 1080)}) {
            Screen::SetSize(int(shape.x), int(shape.y));
            ui.Frame();
            EXPECT_NEAR(hidden(), scrolled, 0.01f) << shape.x;
        }
    }
}

TEST_F(ScrollTest, a_view_that_is_reset_when_it_comes_back_begins_at_the_start) {
    window->anchor = {.bottom = {0, 390}, .top = {1, -390}};
    window->UpdateAnchors();
    for (const Vec2 shape : {Vec2(1440, 1080), Vec2(1920, 1080)}) {
        window->GetObject().SetActive(false);
        Screen::SetSize(int(shape.x), int(shape.y));
        ui.Frame();
        window->GetObject().SetActive(true);
        // The reset comes before the first frame after the window is shown again, and its result
        // has to hold once that frame has run.
        view->ResetPosition();
        ui.Frame();
        EXPECT_NEAR(cells[0]->GetRectIn(*ui.root).YMax(), window->GetRectIn(*ui.root).YMax(), 0.01f)
            << shape.x;
    }
}

TEST_F(ScrollTest, a_cell_scrolls_the_view_it_is_told_or_none) {
    const Ref<DragScroll> scroll = cells[1]->GetObject().Add<DragScroll>();
    // The component finds the view above it when it is added. Setting it to null afterwards means
    // that dragging the cell scrolls nothing.
    EXPECT_EQ(scroll->scrollView, view);
    scroll->scrollView = nullptr;
    ui.Drag({0, 0}, {0, 40});
    ui.Lift();
    EXPECT_EQ(Scrolled(), 0);
    scroll->scrollView = view;
    ui.Drag({0, 0}, {0, 40});
    EXPECT_NEAR(Scrolled(), 40, 0.01f);
    // Switching it off has to let go of the view as well, or the view would still count as pressed
    // while the finger is down.
    scroll->SetEnabled(false);  // in the middle of the drag
    ui.MoveTo({0, 90});
    EXPECT_FALSE(view->IsPressed());
    ui.Lift();
}

TEST_F(ScrollTest, a_bar_shows_the_place_and_moves_it) {
    view->verticalBar = ui.MakeWidget<ScrollBar>("bar", {300, 0}, {20, 300});
    // 350 of the 700 that can be scrolled is a position of 0.5, and 300 in sight of 1000 is a
    // share of 0.3.
    view->MoveRelative({0, 350, 0});
    EXPECT_FLOAT_EQ(view->verticalBar->GetPosition(), 0.5f);
    EXPECT_FLOAT_EQ(view->verticalBar->GetShare(), 0.3f);
    int finished = 0;
    view->verticalBar->onDragFinished.Add(view, [&] { ++finished; });
    // The thumb takes 0.3 of the bar's 300, which leaves a way of 210. Moving 30 along it scrolls
    // 30 / 210 * 700 = 100, from 350 to 450, and the 80 sideways count for nothing.
    ui.Drag({300, 0}, {380, -30});
    ui.Lift();
    EXPECT_NEAR(Scrolled(), 450, 0.1f);
    EXPECT_EQ(window->GetObject().GetLocalPosition().x, 0);
    EXPECT_EQ(finished, 1);
}

TEST_F(ScrollTest, centring_picks_the_nearest_child_and_one_can_be_chosen) {
    const Ref<CenterOnChild> center = window->GetObject().Add<CenterOnChild>();
    std::string heard;
    center->onCenter.Add(center, [&](Ref<Object> child) { heard = child->name; });
    for (int i = 0; i < 10; ++i) cells[std::size_t(i)]->GetObject().name = Format("{0}", i);
    ui.Advance(2);
    EXPECT_EQ(heard, "1");
    // Cell 6 lies at 100 - 600 = -500, so it takes 500 to bring it to the middle.
    center->CenterOn(&cells[6]->GetObject());
    ui.Advance(2);
    EXPECT_NEAR(Scrolled(), 500, 0.01f);

    // A slow drag of a little more than half a cell goes on to the next one.
    ui.Drag({0, -50}, {0, 10}, 40);
    // Holding still lets the momentum die away, so the place alone decides: 560 is nearer to cell
    // 7 at 600 than to cell 6 at 500.
    for (int i = 0; i < 20; ++i) ui.Frame();
    ui.Lift();
    ui.Advance(2);
    EXPECT_EQ(heard, "7");
    EXPECT_NEAR(Scrolled(), 600, 0.01f);

    // Neither the wheel nor a flick leads back from the last one.
    InputFeed::MovePointer(TestUi::ToScreen({0, 0}));
    // The first turn leads to the last child, and the second finds none beyond it and must stay
    // there.
    for (int i = 0; i < 2; ++i) {
        InputFeed::Turn(-1);
        ui.Advance(2);
        EXPECT_EQ(heard, "9");
    }
    ui.Drag({0, -50}, {0, 0}, 4);
    ui.Lift();
    ui.Advance(2);
    EXPECT_EQ(heard, "9");

    center->SetEnabled(false);
    // Once disabled, the component must leave no paging hook behind in the view.
    EXPECT_FALSE(view->centerOnPage);
}

TEST_F(ScrollTest, a_panel_spring_scrolls_and_says_when_it_has_arrived) {
    int clipMoves = 0, finished = 0;
    window->onClipMove.Set(window, [&] { ++clipMoves; });
    PanelSpring::Begin(&window->GetObject(), {0, 200, 0}, 8)->onFinished.Set(window, [&] { ++finished; });
    ui.Frame();
    // The spring sets off in its first frame. It has to end at exactly 200 and report its arrival
    // once, moving the clip along on the way.
    EXPECT_GT(Scrolled(), 20);
    ui.Advance(2);
    EXPECT_EQ(Scrolled(), 200);
    EXPECT_EQ(finished, 1);
    EXPECT_GT(clipMoves, 10);
    ExpectWindowInPlace();
}
