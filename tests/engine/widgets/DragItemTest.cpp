/*
 * Plays drags on a centred row of three cards and checks which steps they go through, where they
 * lie meanwhile and where they end up. TestUi supplies the finger: Drag presses and moves but does
 * not lift, so a test can look at the carried card before Lift drops it. The Card overrides write
 * each step into one shared string before calling DragItem, and Steps() hands that string out and
 * empties it. Cards go home over several frames, so tests let time pass before they compare
 * places.
 */
#include "engine/widgets/DragItem.h"

#include "engine/widgets/DragScroll.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"

using namespace rovane;

namespace {

/// Writes down its steps.
class Card final : public DragItem {
public:
    // Shared by the cards and by copies made during a drag, so the steps stand in the order they
    // happened. It outlives a test, which is why the fixture clears it first.
    static inline std::string steps;
    void OnClone(Ref<Object> source) override {
        steps += "clone:" + source->name + " ";
        DragItem::OnClone(source);
    }
    void OnDragDropStart() override {
        steps += "start ";
        DragItem::OnDragDropStart();
    }
    // The surface is null when nothing lies under the finger, so it is checked before its name is
    // read.
    void OnDragDropRelease(Ref<Object> surface) override {
        steps += "release:" + (surface ? surface->name : "none") + " ";
        DragItem::OnDragDropRelease(surface);
    }
    void OnDragDropEnd() override {
        steps += "end ";
        DragItem::OnDragDropEnd();
    }
    static void Describe(Class<Card>& c) { c.Base<DragItem>(); }
};
COMPONENT(Card);

/// A list of three cards, side by side, and a slot above them.
struct DragItemTest : testing::Test {
    TestUi ui;
    Ref<Grid> grid;
    std::vector<Ref<Card>> cards;

    DragItemTest() {
        Card::steps.clear();
        // The slot covers y from 200 to 400, so drags that end at {0, 300} end on it.
        const Ref<Widget> slot = ui.MakeWidget<Widget>("slot", {0, 300}, {200, 200});
        HitArea::Ensure(slot->GetObject());
        grid = ui.Make<Grid>("grid");
        grid->cellWidth = grid->cellHeight = 100;
        grid->pivot = Pivot::Center;
        for (int i = 0; i < 3; ++i) {
            const Ref<Sprite> face =
                ui.MakeWidget<Sprite>(Format("card{0}", i), {0, 0}, {90, 90}, &grid->GetObject());
            cards.push_back(face->GetObject().Add<Card>());
        }
        // The frame lets the grid lay out its cells at x -100, 0 and 100. A press at {0, 0}
        // therefore hits cards[1].
        ui.Frame();
    }
    // The place is relative to the card's current parent, which for a card at home is the grid.
    Vec2 PlaceOf(int i) const { return Vec2(cards[std::size_t(i)]->GetObject().GetLocalPosition()); }
    // Taking the text out means that each expectation covers only the steps since the last call.
    std::string Steps() { return std::exchange(Card::steps, ""); }
};

}  // namespace

TEST_F(DragItemTest, is_dropped_on_what_lies_under_the_finger_and_goes_home) {
    ui.Drag({0, 0}, {0, 300});
    EXPECT_EQ(Steps(), "start ");
    EXPECT_TRUE(cards[1]->isDragging);
    EXPECT_EQ(DragItem::Dragged().Count(), 1);
    EXPECT_NEAR(PlaceOf(1).y, 300, 0.1f);
    ui.Lift();
    EXPECT_EQ(Steps(), "release:slot end ");
    EXPECT_EQ(DragItem::Dragged().Count(), 0);
    ui.Advance(2);
    EXPECT_EQ(PlaceOf(0), Vec2(-100, 0));
    EXPECT_EQ(PlaceOf(1), Vec2(0, 0));
    EXPECT_EQ(PlaceOf(2), Vec2(100, 0));
    EXPECT_FALSE(cards[1]->GetObject().Get<Panel>());  // among the others again
}

TEST_F(DragItemTest, leaves_a_gap_that_its_grid_closes_while_it_is_carried) {
    ui.Drag({0, 0}, {0, 300});
    ui.Advance(2);
    // Two cells of 100 are left, so the centred row is 200 wide and their centres lie at -50 and
    // 50.
    EXPECT_EQ(PlaceOf(0), Vec2(-50, 0));
    EXPECT_EQ(PlaceOf(2), Vec2(50, 0));
}

TEST_F(DragItemTest, a_copy_is_carried_in_its_place_and_destroyed) {
    cards[1]->cloneOnDrag = true;
    ui.Drag({0, 0}, {0, 300});
    EXPECT_EQ(Steps(), "clone:card1 start ");
    // The copy is asked of the original and must be fetched while it lives; the handle then shows
    // after the drop that it is gone.
    const Ref<DragItem> copy = cards[1]->GetCopy();
    ASSERT_TRUE(copy);
    EXPECT_NEAR(copy->GetObject().GetLocalPosition().y, 300, 0.1f);
    EXPECT_EQ(PlaceOf(1), Vec2(0, 0));
    EXPECT_FALSE(cards[1]->isDragging || cards[1]->isPressed);
    // The copy is not a child of the grid, so the grid has no fourth cell to lay out.
    EXPECT_EQ(grid->GetObject().Children().size(), 3u);
    ui.MoveTo({0, 0});  // back over where it came from
    ui.Lift();
    EXPECT_EQ(Steps(), "release:card1 end ");
    EXPECT_TRUE(copy.IsGone());
}

TEST_F(DragItemTest, refuses_a_drag_that_begins_the_wrong_way) {
    // Vertical accepts a way that is mostly sideways, 30 up for 100 across, but not 20 up.
    // PressAndHold refuses any of these moves when they come at once.
    const struct {
        DragItem::Restriction restriction;
        Vec2 way;
        bool begins;
    } cases[] = {
        {DragItem::Restriction::None, {100, 20}, true},
        {DragItem::Restriction::Horizontal, {100, 100}, true},
        {DragItem::Restriction::Horizontal, {20, 100}, false},
        {DragItem::Restriction::Vertical, {100, 30}, true},
        {DragItem::Restriction::Vertical, {100, 20}, false},
        {DragItem::Restriction::PressAndHold, {100, 100}, false},
    };
    for (const auto& each : cases) {
        cards[1]->restriction = each.restriction;
        ui.Drag({0, 0}, each.way, 3);
        EXPECT_EQ(cards[1]->isDragging, each.begins)
            << NameOf(each.restriction) << each.way.x << "," << each.way.y;
        // The card has to be back at {0, 0} before the next case presses there.
        ui.Lift();
        ui.Advance(2);
    }
    cards[1]->isInteractable = false;
    ui.Drag({0, 0}, {0, 300});
    EXPECT_FALSE(cards[1]->isDragging);
}

TEST_F(DragItemTest, comes_loose_when_held_and_is_let_go_without_a_move) {
    cards[1]->restriction = DragItem::Restriction::PressAndHold;
    ui.Press({0, 0});
    // The hold time lies between 0.3 and 0.5: the first wait is too short, and the second
    // completes it with the finger still in place.
    ui.Advance(0.3f);
    EXPECT_FALSE(cards[1]->isDragging);
    ui.Advance(0.2f);
    EXPECT_TRUE(cards[1]->isDragging);
    ui.Lift();
    // The carried card does not count as its own surface. Even if the gap has closed, its
    // neighbours at -50 and 50 are 90 wide and leave x from -5 to 5 free, so the release gets
    // null.
    EXPECT_EQ(Steps(), "start release:none end ");
    EXPECT_FALSE(cards[1]->isDragging);
}

TEST_F(DragItemTest, scrolls_its_list_until_it_comes_loose) {
    const Ref<Panel> window = ui.MakeWidget<Panel>("window", {0, -300}, {250, 100});
    const Ref<ScrollView> view = window->GetObject().Add<ScrollView>();
    grid->GetObject().SetParent(&window->GetObject(), false);
    grid->GetObject().SetLocalPosition(Vec3(0));
    // The cards span 290 in a window of 250, so a pull of 60 would run past the end of a
    // restricted list and not be followed in full.
    view->isRestricted = false;
    cards[1]->restriction = DragItem::Restriction::Vertical;
    ui.Frame();
    // Scrolling moves the window's own object, so its x tells how far the list has gone.
    const auto scrolled = [&] { return window->GetObject().GetLocalPosition().x; };
    const float start = scrolled();
    ui.Drag({0, -300}, {-60, -300});
    // A sideways drag is against the card's restriction and goes to the list, which follows all
    // 60. The upward drag below frees the card and leaves the list where it was.
    EXPECT_FALSE(cards[1]->isDragging);
    EXPECT_NEAR(scrolled(), start - 60, 0.1f);
    ui.Lift();
    view->ResetPosition();
    ui.Drag({0, -300}, {0, 300});
    EXPECT_TRUE(cards[1]->isDragging);
    EXPECT_NEAR(scrolled(), start, 0.1f);
    ui.Lift();
    ui.Advance(2);
    ui.Drag({0, -300}, {600, -180});  // to a far place
    EXPECT_TRUE(cards[1]->isDragging);
    // World places count half of the 1080 screen height as 1, so 540 turns them into canvas units:
    // 600 on the canvas is about 1.11 in the world. Whatever the list scrolled before, the card
    // must lie under the finger.
    const Vec3 place = cards[1]->GetObject().GetPosition() * 540.0f;
    EXPECT_NEAR(place.x, 600, 1);
    EXPECT_NEAR(place.y, -180, 1);
}

TEST_F(DragItemTest, the_only_card_of_a_list_comes_back_to_its_beginning) {
    const Ref<Panel> window = ui.MakeWidget<Panel>("window", {0, -300}, {600, 100});
    window->GetObject().Add<ScrollView>();
    grid->GetObject().SetParent(&window->GetObject(), false);
    grid->GetObject().SetLocalPosition(Vec3(0));
    for (const int other : {0, 2}) Destroy(&cards[std::size_t(other)]->GetObject());
    cards[1]->restriction = DragItem::Restriction::Vertical;
    // The grid first has to centre the one card that is left; only then is its place worth
    // remembering.
    ui.Advance(1);
    const Vec3 start = cards[1]->GetObject().GetPosition();
    const Vec2 place = Vec2(start) * 540.0f;
    ui.Drag(place, place + Vec2(700, 80));
    EXPECT_TRUE(cards[1]->isDragging);
    ui.Advance(1);  // the list has come to rest meanwhile
    ui.Lift();
    ui.Advance(3);
    // World units again: 0.01 is 5.4 on the canvas.
    EXPECT_LT(Distance(cards[1]->GetObject().GetPosition(), start), 0.01f);
}

TEST_F(DragItemTest, does_not_take_its_list_along_when_it_is_dropped) {
    const Ref<Panel> window = ui.MakeWidget<Panel>("window", {0, 0}, {600, 100});
    window->GetObject().Add<ScrollView>()->contentPivot = Pivot::Center;
    grid->GetObject().SetParent(&window->GetObject(), false);
    ui.Frame();
    // The card comes back from far outside a window that is 100 high. If the list treated it as
    // content on the way, this place would change.
    const Vec3 start = window->GetObject().GetLocalPosition();
    ui.Drag({0, 0}, {250, 300});
    ui.Lift();
    ui.Advance(2);
    EXPECT_EQ(window->GetObject().GetLocalPosition(), start);
}

TEST_F(DragItemTest, a_hint_drives_a_real_item_by_its_steps) {
    cards[0]->cloneOnDrag = true;
    // The press is far from the cards, which end at x 145, so no drag starts by itself. The card
    // borrows this touch and its steps are called by hand in the order of a real drag: start,
    // move, release.
    ui.Press({600, 0});  // somewhere else
    cards[0]->touch = Ui::GetTouch();
    cards[0]->OnDragStart();
    cards[0]->OnDragDropMove({0, 50});
    const Ref<DragItem> copy = cards[0]->GetCopy();
    ASSERT_TRUE(copy);
    // The move is a distance and not a target: the copy goes from y 0 to 50.
    EXPECT_NEAR(copy->GetObject().GetLocalPosition().y, 50, 0.1f);
    cards[0]->OnDragDropRelease(ui.root);
    ui.Frame();
    EXPECT_TRUE(copy.IsGone());
}
