/*
 * Checks the places that anchors, grids and tables work out, against numbers that can be followed
 * by hand. Anchored widgets are compared by the rectangle they cover on the canvas, cells by the
 * local position of their objects. Layout runs either in a frame or at once through UpdateAnchors
 * and Reposition. Screen size and safe margins are shared beyond a single test, so a test that
 * changes them puts them back at its end.
 */
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TestUi.h"

using namespace rovane;

namespace {

// Rounding to whole numbers lets places be compared as text without tripping over small float
// errors. The first two numbers are the lower left corner.
std::string Print(const Rect& rect) {
    return Format("{0:0} {1:0} {2:0} {3:0}", rect.x, rect.y, rect.width, rect.height);
}

/// Where a widget lies on the canvas.
std::string PlaceOf(const TestUi& ui, const Ref<Widget>& widget) {
    return Print(widget->GetRectIn(*ui.root));
}

}  // namespace

TEST(Anchors, hold_the_sides_that_are_given_and_leave_the_others) {
    // An anchor side is a share of the parent's extent plus an offset. The box spans x -200 to 200
    // and y -100 to 100, so left {0, 14} gives -200 + 14 = -186, and top {0.25, 0} gives -100 + 50
    // = -50. With one side given the widget keeps its size and moves; with both it is stretched
    // between them.
    const struct {
        Anchor anchor;
        Pivot pivot;
        const char* expected;  // x, y, width, height
    } cases[] = {
        {{}, Pivot::Center, "40 20 100 50"},
        {{.left = {0, 14}}, Pivot::Center, "-186 20 100 50"},
        {{.right = {1, -14}}, Pivot::Center, "86 20 100 50"},
        {{.left = {0, 10}, .right = {1, -10}}, Pivot::Center, "-190 20 380 50"},
        {{.left = {0.5f, 0}, .top = {1, 0}}, Pivot::Center, "0 50 100 50"},
        {{.bottom = {0, -230}}, Pivot::Center, "40 -330 100 50"},
        {{.bottom = {0, 0}, .top = {0.25f, 0}}, Pivot::Center, "40 -100 100 50"},
        {{.left = {0, 14}}, Pivot::TopRight, "-186 -5 100 50"},
        {{.left = {1, 50}, .right = {1, 0}}, Pivot::Center, "250 20 0 50"},  // crossed sides leave nothing
    };
    for (const auto& each : cases) {
        TestUi ui;
        const Ref<Widget> box = ui.MakeWidget<Widget>("box", {0, 0}, {400, 200});
        const Ref<Widget> inner = ui.MakeWidget<Widget>("inner", {90, 45}, {100, 50}, &box->GetObject());
        // The pivot decides which point of the widget lies at {90, 45}. With TopRight the lower
        // side is at 45 - 50 = -5, and a left anchor leaves that alone.
        inner->pivot = each.pivot;
        inner->anchor = each.anchor;
        inner->UpdateAnchors();
        EXPECT_EQ(PlaceOf(ui, inner), each.expected);
    }
}

TEST(Anchors, follow_the_size_of_parent_and_screen_but_not_what_moves_the_widget) {
    TestUi ui;
    const Ref<Widget> box = ui.Make<Widget>("box");
    box->anchor = {.left = {0, 32}, .right = {1, -32}, .bottom = {0, 0}, .top = {1, 0}};
    const Ref<Widget> inner = ui.MakeWidget<Widget>("inner", {0, 0}, {100, 100}, &box->GetObject());
    inner->anchor = {.right = {1, 0}};
    ui.Frame();
    // The box goes first, because the inner widget is placed by the box's size. The box ends at
    // 960 - 32 = 928, which puts the inner left side at 828.
    box->UpdateAnchors();
    inner->UpdateAnchors();
    EXPECT_EQ(PlaceOf(ui, inner), "828 -50 100 100");

    // Neither parent nor screen changes here, so the anchor must not pull the widget back.
    inner->GetObject().SetLocalPosition({0, 300, 0});
    ui.Frame();
    EXPECT_EQ(PlaceOf(ui, inner), "-50 250 100 100");

    // Half of 2400 is 1200, so the right side comes to 1168 and the left to 1068. The height of
    // 300 set by hand survives, as no vertical side is anchored.
    Screen::SetSize(2400, 1080);
    ui.Frame();
    EXPECT_EQ(PlaceOf(ui, inner), "1068 250 100 100");

    // The root has no margin of 32, so the right side now meets 1200.
    inner->GetObject().SetParent(ui.root);
    ui.Frame();
    EXPECT_EQ(PlaceOf(ui, inner), "1100 250 100 100");

    // Without its anchors the widget stays at 1100 even though the screen shrinks to its former
    // size.
    inner->DetachAnchors();
    Screen::SetSize(1920, 1080);
    ui.Frame();
    EXPECT_EQ(PlaceOf(ui, inner), "1100 250 100 100");
}

TEST(Anchors, of_a_scrolled_panel_hold_its_window_and_not_its_object) {
    TestUi ui;
    const Ref<Panel> panel = ui.MakeWidget<Panel>("view", {0, 0}, {400, 200});
    panel->anchor = {.left = {0, 0}};
    panel->GetObject().SetLocalPosition({-300, 0, 0});
    // The clip offset cancels the object's shift, so the visible window is centred at 0. Anchoring
    // puts that window's centre at -960 + 200 = -760, and the object must stay 300 to the left of
    // it, at -1060.
    panel->clipOffset = {300, 0};
    panel->UpdateAnchors();
    EXPECT_EQ(Print(panel->GetRectIn(*ui.root)), "-960 -100 400 200");
    EXPECT_EQ(panel->GetObject().GetLocalPosition().x, -960 + 200 - 300);
}

TEST(Panel, that_constrains_keeps_anchored_content_clear_of_notches) {
    TestUi ui;
    // The screen begins at -960, so a notch of 90 moves the left side of the usable region to
    // -870.
    Screen::SetSafeMargins({.left = 90});
    const Ref<Panel> panel = ui.Make<Panel>("safe");
    panel->clipping = Panel::Clipping::Constrain;
    const Ref<Widget> inner = ui.MakeWidget<Widget>("inner", {0, 0}, {100, 100}, &panel->GetObject());
    inner->anchor = {.left = {0, 0}};
    inner->UpdateAnchors();
    EXPECT_EQ(PlaceOf(ui, inner), "-870 -50 100 100");

    // This region begins at -500, well clear of the notch, so the margin no longer matters.
    panel->baseClip = {.center = {0, 0}, .size = {1000, 1080}};
    inner->UpdateAnchors();
    EXPECT_EQ(PlaceOf(ui, inner), "-500 -50 100 100");
    Screen::SetSafeMargins({});
}

TEST(Grid, places_cells_row_by_row_around_its_pivot) {
    // Zero columns means a single row without end. In the BottomRight case two rows of two make
    // 200 by 80, so the first cell lies at -200 + 50 = -150 and 80 - 20 = 60.
    const struct {
        int cells, columns;
        Pivot pivot;
        Vec2 first, last;
    } cases[] = {
        {5, 2, Pivot::TopLeft, {50, -20}, {50, -100}},
        {5, 0, Pivot::TopLeft, {50, -20}, {450, -20}},
        {3, 0, Pivot::Center, {-100, 0}, {100, 0}},
        {4, 0, Pivot::Left, {50, 0}, {350, 0}},
        {4, 2, Pivot::BottomRight, {-150, 60}, {-50, 20}},
        {1, 3, Pivot::Center, {0, 0}, {0, 0}},  // a row that is not full is only as wide as it is
    };
    for (const auto& each : cases) {
        TestUi ui;
        const Ref<Grid> grid = ui.Make<Grid>("grid");
        grid->columns = each.columns;
        grid->cellWidth = 100;
        grid->cellHeight = 40;
        grid->pivot = each.pivot;
        for (int i = 0; i < each.cells; ++i) NewObject("cell", &grid->GetObject());
        ui.Frame();
        const std::vector<Ref<Object>>& cells = grid->GetObject().Children();
        EXPECT_EQ(Vec2(cells.front()->GetLocalPosition()), each.first) << each.cells << " " << each.columns;
        EXPECT_EQ(Vec2(cells.back()->GetLocalPosition()), each.last) << each.cells << " " << each.columns;
    }
}

TEST(Grid, skips_hidden_and_destroyed_cells_and_sorts_the_others) {
    TestUi ui;
    const Ref<Grid> grid = ui.Make<Grid>("grid");
    grid->cellWidth = 100;
    std::vector<Ref<Object>> cells;
    for (const char* name : {"c", "hidden", "a", "gone", "b"})
        cells.push_back(NewObject(name, &grid->GetObject()));
    cells[1]->SetActive(false);
    Destroy(cells[3]);
    // Puts each visible cell's letter at the index of its column: x 150 gives index 1. A gap left
    // for the hidden or destroyed cell would show as a wrong order.
    const auto order = [&] {
        std::string names(3, ' ');
        for (const Ref<Object>& cell : grid->GetObject().Children())
            if (cell->IsActiveSelf()) names[std::size_t(cell->GetLocalPosition().x / 100)] = cell->name[0];
        return names;
    };
    grid->Reposition();
    EXPECT_EQ(order(), "cab");
    grid->order = Grid::Order::Name;
    grid->Reposition();
    EXPECT_EQ(order(), "abc");
    grid->order = Grid::Order::Custom;
    // Comparing b with a instead of a with b turns the order round.
    grid->compare = [](Ref<Object> a, Ref<Object> b) { return b->name.compare(a->name); };
    grid->Reposition();
    EXPECT_EQ(order(), "cba");
}

TEST(Grid, with_smoothing_lets_cells_slide) {
    TestUi ui;
    const Ref<Grid> grid = ui.Make<Grid>("grid");
    const Ref<Object> cell = NewObject("cell", &grid->GetObject());
    grid->Reposition();
    const float place = cell->GetLocalPosition().x;
    grid->pivot = Pivot::TopRight;
    grid->smoothing = 10;
    // With one cell, going from the left to the right pivot mirrors its x. After one frame it must
    // be strictly between the two places, and at the end exactly at the new one.
    grid->Reposition();
    ui.Frame();
    EXPECT_LT(cell->GetLocalPosition().x, place);
    EXPECT_GT(cell->GetLocalPosition().x, -place);
    ui.Advance(2);
    EXPECT_EQ(cell->GetLocalPosition().x, -place);
}

TEST(Table, gives_rows_and_columns_the_size_of_their_widgets) {
    TestUi ui;
    const Ref<Table> table = ui.Make<Table>("table");
    table->columns = 2;
    table->gap = {10, 10};
    for (const Vec2 size : {Vec2(100, 20), Vec2(40, 60), Vec2(60, 30)})
        ui.MakeWidget<Widget>("cell", {0, 0}, size, &table->GetObject());
    // The first column is as wide as its widest widget, 100, and the first row as high as its
    // highest, 60. The second column's centre is then 100 + 10 + 20 = 130, and the second row's
    // -(60 + 10 + 15) = -85.
    table->Reposition();
    const auto placeOf = [&](int i) {
        return Vec2(table->GetObject().Children()[std::size_t(i)]->GetLocalPosition());
    };
    EXPECT_EQ(placeOf(0), Vec2(50, -30));
    EXPECT_EQ(placeOf(1), Vec2(130, -30));
    EXPECT_EQ(placeOf(2), Vec2(50, -85));
}
