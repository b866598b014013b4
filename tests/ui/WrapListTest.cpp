/*
 * Scrolls lists of many numbers that are shown with a small set of reused cells, and checks which
 * number stands at chosen points of the view. ListOfNumbers builds the view, fills it and reads
 * the labels of the active cells, so a wrong or missing cell shows as a wrong number or as -1.
 * PagesTest adds paging on top, with drags, flicks and the wheel, and counts the page changes that
 * the list reports. A plain MoveRelative is read at once, while animated moves need ui.Advance
 * first.
 */
#include "ui/lists/WrapList.h"

#include <cmath>

#include "core/Random.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/Toggle.h"
#include "ui/lists/WrapListCenterOnChild.h"

namespace rovane {

/// A list of numbers in a view of its own. Cells touch each other.
struct ListOfNumbers {
    TestUi ui;
    Ref<ScrollView> view;
    Ref<WrapList> list;
    Vec2 size, cellSize;

    // By default a column of cells 100 high in a view 500 high: five entries fill it, with their
    // middles at 200, 100, 0, -100 and -200.
    struct Shape {
        WrapType type = WrapType::List;
        ScrollView::Movement movement = ScrollView::Movement::Vertical;
        Vec2 size{400, 500};
        Vec2 cell{400, 100};
        int across = 1;
    };
    explicit ListOfNumbers(const Shape& shape) : size(shape.size), cellSize(shape.cell) {
        const Ref<Panel> panel = ui.MakeWidget<Panel>("list", {100, 50}, size);
        const Ref<Object> object = &panel->GetObject();
        view = object->Add<ScrollView>();
        view->movement = shape.movement;
        const Ref<Sprite> sample = ui.MakeWidget<Sprite>("sample", {0, 0}, cellSize, object);
        sample->GetObject().SetActive(false);
        sample->GetObject().Add<Label>();
        sample->GetObject().Add<Toggle>();
        // The list is added while its object is inactive, and the object is switched on once the
        // fields are set, so nothing that runs on activation meets a half-filled list.
        object->SetActive(false);
        list = object->Add<WrapList>();
        list->scrollView = view;
        list->sampleItem = sample->GetObject().Add<WrapListItem>();
        list->WrapType = shape.type;
        list->ItemSize = int(shape.movement == ScrollView::Movement::Vertical ? cellSize.y : cellSize.x);
        list->ItemWidth = int(cellSize.x);
        list->ItemHeight = int(cellSize.y);
        list->NumCell = shape.across;
        object->SetActive(true);
    }

    static List<int> Numbers(int count, int first = 0) {
        List<int> numbers = List<int>::Empty();
        for (int i = 0; i < count; ++i) numbers.Add(first + i);
        return numbers;
    }
    void Show(int count, ClickCell click = nullptr, bool selectFirst = false) {
        list->Init(Numbers(count), Write, click, selectFirst);
        ui.Frame();
    }
    static void Write(const Ref<Object>& cell, int number) {
        cell->Get<Label>()->text = std::to_string(number);
    }

    /// The shown cell at a point of the screen, from the view's middle.
    Ref<Object> CellAt(Vec2 point) const {
        for (const Ref<Object>& cell : view->GetObject().Children()) {
            // The view's object moves and its clip shifts the other way, so a cell's place in the
            // view is its local position less the clip's centre.
            const Vec2 middle = Vec2(cell->GetLocalPosition()) - view->GetPanel()->GetFinalClip().center;
            const Vec2 way = point - middle;
            // Both comparisons are strict, so a point on the border of two touching cells hits
            // neither. First() therefore looks one unit inside the corner.
            if (cell->IsActive() && std::abs(way.x) < cellSize.x / 2 && std::abs(way.y) < cellSize.y / 2)
                return cell;
        }
        return nullptr;
    }
    int NumberAt(Vec2 point) const {
        const Ref<Object> cell = CellAt(point);
        return cell ? std::stoi(cell->Get<Label>()->text) : -1;
    }
    int First() const { return NumberAt({1 - size.x / 2, size.y / 2 - 1}); }
    static Vec2 OnScreen(Vec2 point) { return point + Vec2(100, 50); }
};

using Movement = ScrollView::Movement;

/// However the content is moved, no place of the view is empty or shows a wrong entry.
TEST(WrapList, shows_every_entry_with_the_same_few_cells) {
    struct Case {
        const char* name;
        ListOfNumbers::Shape shape;
        int perLine;  // entries from one row or column to the next
        int cells;
    };
    const Case cases[] = {
        {"column", {}, 1, 19},
        {"row", {WrapType::List, Movement::Horizontal, {600, 200}, {150, 200}}, 1, 17},
        {"one cell in sight", {WrapType::List, Movement::Vertical, {400, 90}, {400, 100}}, 1, 4},
        {"grid", {WrapType::Grid, Movement::Vertical, {600, 500}, {200, 150}, 3}, 3, 36},
        {"broad grid", {WrapType::Grid, Movement::Vertical, {1000, 900}, {100, 100}, 10}, 10, 300},
        {"grid that lies", {WrapType::Grid, Movement::Horizontal, {700, 400}, {100, 200}, 2}, 2, 48},
        {"pages", {WrapType::PageGrid, Movement::Horizontal, {600, 200}, {200, 200}, 3}, 1, 9},
        {"pages of one", {WrapType::PageGrid, Movement::Horizontal, {600, 300}, {600, 300}, 1}, 1, 3},
    };
    constexpr int count = 1999;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ListOfNumbers numbers(each.shape);
        numbers.Show(count);
        const bool lies = each.shape.movement == Movement::Horizontal;
        const float length = lies ? numbers.size.x : numbers.size.y;
        const float pitch = lies ? numbers.cellSize.x : numbers.cellSize.y;
        float scrolled = 0;
        for (int move = 0; move < 300; ++move) {
            // Small steps, throws, and now and then a leap.
            const float most = move % 40 == 39 ? 40'000.0f : move % 7 == 0 ? length : 60.0f;
            // The bias of 0.3 carries the content onwards for 200 moves and back for the last 100.
            // Where most is 60, a forward step lies between -42 and 78.
            const float way = Random::Float(-most, most) + (move < 200 ? 0.3f : -0.3f) * most;
            // A positive way leads on through the entries: the content goes left in a row and up
            // in a column. The clip's offset has the opposite sign, hence the minus for y below.
            numbers.view->MoveRelative(lies ? Vec3(-way, 0, 0) : Vec3(0, way, 0));
            numbers.view->RestrictNow();
            const Vec2 offset = numbers.view->GetPanel()->clipOffset;
            scrolled = lies ? offset.x : -offset.y;
            for (float at = 1; at < length; at += pitch / 3) {
                // The line under this point, times the entries per line. In the grid of three with
                // a pitch of 150, a place 301 along gives int(2.006) * 3, so entry 6.
                const int first = int((scrolled + at) / pitch) * each.perLine;
                const Vec2 point = lies ? Vec2(at - length / 2, numbers.size.y / 2 - 1)
                                        : Vec2(1 - numbers.size.x / 2, length / 2 - at);
                if (first < count) {
                    ASSERT_EQ(numbers.NumberAt(point), first) << "at " << scrolled + at;
                }
            }
        }
        EXPECT_EQ(numbers.list->GetCellCount(), each.cells);
    }
}

TEST(WrapList, a_selected_entry_stays_selected_out_of_sight) {
    ListOfNumbers numbers({});
    std::vector<int> taps;
    const auto note = [&](const Ref<Object>& cell) { taps.push_back(std::stoi(cell->Get<Label>()->text)); };
    numbers.Show(1000, note, true);
    EXPECT_THAT(taps, testing::ElementsAre(0));
    EXPECT_TRUE(numbers.CellAt({0, 200})->Get<Toggle>()->isOn);

    // A tap on the selected entry takes the selection away but still calls the click handler,
    // which is why 0 stands twice in taps below.
    numbers.ui.Tap(numbers.OnScreen({0, 200}));  // off
    EXPECT_EQ(numbers.list->GetSelectedIndex(), -1);
    numbers.ui.Tap(numbers.OnScreen({0, 0}));
    EXPECT_THAT(taps, testing::ElementsAre(0, 0, 2));
    EXPECT_EQ(numbers.list->GetSelectedIndex(), 2);

    const auto shown = [&] {
        std::vector<int> on;
        for (const Ref<Object>& cell : numbers.view->GetObject().Children())
            if (cell->IsActive() && cell->Get<Toggle>()->isOn)
                on.push_back(std::stoi(cell->Get<Label>()->text));
        return on;
    };
    // The scroll goes to 2,500, to 32,500 and back to 2,500. Entry 2 lies between 200 and 300, so
    // a cell that is reused elsewhere must not keep its mark.
    for (const float way : {2500.0f, 30'000.0f, -30'000.0f}) {
        numbers.view->MoveRelative({0, way, 0});
        EXPECT_THAT(shown(), testing::IsEmpty()) << way;
    }
    numbers.view->MoveRelative({0, -2400, 0});
    EXPECT_THAT(shown(), testing::ElementsAre(2));

    // What stands above it goes: it is the same entry that is selected.
    const Ref<Object> taken = numbers.CellAt({0, 200});
    // At a scroll of 100 the top cell is entry 1. Once it leaves the data, the number 2 moves from
    // index 2 to 1, and the selected index has to follow.
    numbers.list->RemoveItem(taken->Get<WrapListItem>());
    Destroy(taken);
    EXPECT_EQ(numbers.list->GetSelectedIndex(), 1);
    EXPECT_THAT(shown(), testing::ElementsAre(2));

    numbers.Show(1000, note);
    EXPECT_THAT(shown(), testing::IsEmpty()) << "another list, nothing selected";
}

TEST(WrapList, a_filter_leaves_the_view_where_something_is_to_be_seen) {
    ListOfNumbers numbers({});
    numbers.Show(1000);
    numbers.view->MoveRelative({0, 20'000, 0});
    ASSERT_EQ(numbers.First(), 200);

    numbers.list->UpdateData(ListOfNumbers::Numbers(900, 5000));
    EXPECT_EQ(numbers.First(), 5200) << "the view stays";
    numbers.list->UpdateItemData(201, 7);
    EXPECT_EQ(numbers.NumberAt({0, 100}), 7);
    numbers.list->UpdateItemData(0, 8);  // out of sight

    // Eight entries are 800 high in a view of 500, so the scroll can be 300 at most. That puts
    // index 3, the number 13, on top and 17 at the bottom.
    numbers.list->UpdateData(ListOfNumbers::Numbers(8, 10));
    numbers.ui.Advance(1);
    EXPECT_EQ(numbers.First(), 13) << "its end";
    EXPECT_EQ(numbers.NumberAt({0, -200}), 17);
    numbers.list->UpdateData(ListOfNumbers::Numbers(2, 20));
    numbers.ui.Advance(1);
    EXPECT_EQ(numbers.First(), 20);
    EXPECT_EQ(numbers.NumberAt({0, 0}), -1);
    numbers.list->UpdateData(List<int>::Empty());
    EXPECT_EQ(numbers.First(), -1);
    numbers.list->UpdateData(ListOfNumbers::Numbers(1000));
    EXPECT_EQ(numbers.First(), 0);
}

TEST(WrapList, a_destroyed_cell_is_replaced) {
    ListOfNumbers numbers({});
    numbers.Show(1000);
    const int cells = numbers.list->GetCellCount();
    // The first round scrolls in the same frame as the Destroy, the second after a frame has
    // passed. Each goes on by three entries, so the middle shows 5, then 8.
    for (int i = 0; i < 2; ++i) {
        Destroy(numbers.CellAt({0, 0}));
        if (i == 1) numbers.ui.Frame();
        numbers.view->MoveRelative({0, 300, 0});
        EXPECT_EQ(numbers.NumberAt({0, 0}), 5 + 3 * i);
        EXPECT_EQ(numbers.NumberAt({0, 200}), 3 + 3 * i);
    }
    EXPECT_EQ(numbers.list->GetCellCount(), cells);
}

TEST(WrapList, starts_anew_when_it_is_shown_again) {
    ListOfNumbers numbers({});
    numbers.Show(1000);
    numbers.view->MoveRelative({0, 20'000, 0});
    // Switching the object off and on drops the scroll at once, with no frame between.
    // ScrollToFirstItem further down is given time to travel.
    numbers.view->GetObject().SetActive(false);
    numbers.view->GetObject().SetActive(true);
    EXPECT_EQ(numbers.First(), 0);
    numbers.view->MoveRelative({0, 20'000, 0});
    numbers.list->ScrollToFirstItem();
    numbers.ui.Advance(2);
    EXPECT_EQ(numbers.First(), 0);
}

/// Pages of three by two cells in a somewhat wider view.
struct PagesTest : testing::Test, ListOfNumbers {
    Ref<WrapListCenterOnChild> centring;
    int turns = 0;

    // Three columns by two rows make 6 entries a page, so 180 entries fill pages 0 to 29. A page
    // is 600 wide in a view of 700, which leaves 50 at either side.
    PagesTest() : ListOfNumbers({WrapType::PageGrid, Movement::Horizontal, {700, 400}, {200, 200}, 3}) {
        centring = view->GetObject().Add<WrapListCenterOnChild>();
        Show(180);
        list->onChangePage.Set(list, [this] { ++turns; });
    }
    /// From where the finger lets go, the view comes to rest.
    void Flick(float way, int frames) {
        ui.Drag(OnScreen({0, 0}), OnScreen({way, 0}), frames);
        ui.Lift();
        ui.Advance(2);
    }
    void ExpectPage(int page) {
        EXPECT_EQ(list->GetCurrentPage(), page);
        EXPECT_EQ(NumberAt({-200, 100}), page * 6);
        EXPECT_EQ(NumberAt({200, -100}), page * 6 + 5);
        // The object starts at x = 100 and goes left by 600 a page, so page 2 rests at 100 - 1200
        // = -1100.
        EXPECT_NEAR(view->GetObject().GetLocalPosition().x, 100 - 600 * page, 0.5f);
    }
};

TEST_F(PagesTest, a_drag_over_a_quarter_turns_the_page) {
    ExpectPage(0);
    // A quarter of a page is 150, so 100 falls short and the view goes back, while 200 turns the
    // page. Sixty frames keep the finger slow, unlike a flick.
    Flick(-100, 60);
    ExpectPage(0);
    Flick(-200, 60);
    ExpectPage(1);
    Flick(-200, 60);
    ExpectPage(2);
    Flick(200, 60);
    ExpectPage(1);
    EXPECT_EQ(turns, 3);
}

TEST_F(PagesTest, a_short_flick_turns_one_page_and_a_hard_one_many) {
    Flick(-250, 3);
    ExpectPage(1);
    // This throw carries ten pages, from 1 to 11. Two more of that reach would lead to 31, but the
    // view stops at 29, the last page.
    Flick(-1400, 3);
    ExpectPage(11);
    Flick(-1400, 3);
    Flick(-1400, 3);
    ExpectPage(29);
    for (int i = 0; i < 4; ++i) list->PrevPage();
    Flick(1400, 3);
    ExpectPage(15);  // counted from the page in sight
    centring->MultiPageMomentum = 0;
    Flick(-1400, 3);
    EXPECT_LT(list->GetCurrentPage(), 20);
}

TEST_F(PagesTest, a_finger_that_slips_a_little_turns_no_page) {
    list->NextPage();
    ui.Advance(2);
    turns = 0;
    Flick(-60, 60);
    Flick(60, 60);
    ExpectPage(1);
    EXPECT_EQ(turns, 0);
}

TEST_F(PagesTest, a_turn_of_the_wheel_turns_one_page_and_leaves_none_half_in_sight) {
    const auto turn = [this](float clicks) {
        for (int i = 0; i < 3; ++i) {
            InputFeed::Turn(clicks);
            ui.Frame();
        }
        ui.Advance(2);
    };
    InputFeed::MovePointer(TestUi::ToScreen(OnScreen({0, 0})));
    turn(1);
    ExpectPage(0);
    turn(-1);
    ExpectPage(1);
    turn(-8);
    ExpectPage(2);
    turn(1);
    ExpectPage(1);
    // On a touchpad a finger slips a little, or goes on.
    turn(0.3f);
    ExpectPage(1);
    turn(-0.3f);
    ExpectPage(1);
    // Over three frames 0.4 adds up to 1.2 and turns the page, where the 0.9 of the two turns
    // before was too little.
    turn(-0.4f);
    ExpectPage(2);
}

TEST_F(PagesTest, a_tap_holds_a_turning_page_up_and_does_not_turn_it_back) {
    list->NextPage();
    ui.Advance(0.1f);
    ui.Press(OnScreen({0, 0}));
    const float halted = view->GetObject().GetLocalPosition().x;
    // Page 1 rests at -500, so a place above -450 shows that the press caught the page on its way.
    EXPECT_GT(halted, -450);
    ui.Advance(0.5f);
    EXPECT_EQ(view->GetObject().GetLocalPosition().x, halted);
    ui.Lift();
    ui.Advance(2);
    ExpectPage(1);
    EXPECT_EQ(turns, 1);
}

TEST_F(PagesTest, pages_end_where_the_entries_do) {
    list->PrevPage();
    EXPECT_EQ(turns, 0);
    centring->CenterOn(29);
    ui.Advance(2);
    turns = 0;
    list->NextPage();
    EXPECT_EQ(turns, 0);
    centring->CenterOn(30);
    // A page past the last one is answered with -1, and the view stays where it was.
    EXPECT_EQ(centring->CenteredPage(), -1);
    ExpectPage(29);

    // Twenty entries need four pages, the last with 18 and 19 alone, so the view has to come back
    // from page 29 to page 3.
    list->UpdateData(Numbers(20));
    ui.Advance(2);
    EXPECT_EQ(list->GetCurrentPage(), 3);
    EXPECT_EQ(NumberAt({-200, 100}), 18);
    list->UpdateData(List<int>::Empty());
    EXPECT_EQ(list->GetPageCount(), 1);
}

}  // namespace rovane
