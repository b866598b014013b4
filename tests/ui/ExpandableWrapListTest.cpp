/*
 * Scrolls, taps and refills a list that shows many entries with a few reused cells, and checks
 * where the rows end up. The fixture builds the view, an inactive sample row and the list; Show
 * fills it with numbers, Scroll moves it, and Rows turns the visible cells back into readable
 * text. The view is centred on the origin, so a tap at height 0 hits what lies 250 below its upper
 * edge. Scroll does not keep the content within its bounds, so tests that overshoot call
 * RestrictNow afterwards.
 */
#include "ui/lists/ExpandableWrapList.h"

#include <map>

#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/Toggle.h"

namespace rovane {

/// Rows of 100 in a view 500 high; 80 more below the unfolded one.
struct ExpandableListTest : testing::Test {
    TestUi ui;
    Ref<ScrollView> view;
    Ref<ExpandableWrapList> list;

    ExpandableListTest() {
        const Ref<Object> object = &ui.MakeWidget<Panel>("list", {0, 0}, {400, 500})->GetObject();
        view = object->Add<ScrollView>();
        view->movement = ScrollView::Movement::Vertical;
        const Ref<Object> sample = &ui.MakeWidget<Sprite>("sample", {0, 0}, {400, 100}, object)->GetObject();
        // The sample is only a pattern for the cells and must not count as a row itself.
        sample->SetActive(false);
        sample->Add<Label>();
        sample->Add<Toggle>();
        const Ref<ExpandableListItem> item = sample->Add<ExpandableListItem>();
        item->ScaleObj = NewObject("details", sample);
        list = object->Add<ExpandableWrapList>();
        list->scrollView = view;
        list->SampleItem = item;
        list->ItemSize = 100;
        list->ItemExtend = 80;
    }
    void Show(int count) {
        List<int> numbers = List<int>::Empty();
        for (int i = 0; i < count; ++i) numbers.Add(i);
        list->FillList(numbers, [](const Ref<Object>& cell, int number) {
            cell->Get<Label>()->text = std::to_string(number);
        });
        ui.Frame();
    }
    void Scroll(float way) {
        view->MoveRelative({0, way, 0});
        ui.Frame();
    }
    /// Each row in sight from the top, with its distance from the view's upper edge: "3 at 20", unfolded "3+
    /// at 20".
    std::vector<std::string> Rows() const {
        // Cells are reused, so their order among the children says nothing about the order on
        // screen. Using the rounded distance as the key sorts them from top to bottom.
        std::map<int, std::string> found;
        for (const Ref<Object>& cell : view->GetObject().Children()) {
            // Positions are those of the cell's centre, hence the 50 for half a row: with the
            // upper edge at 250, a cell at 200 is 0 away from it.
            const float top = view->GetPanel()->GetRect().YMax() - cell->GetLocalPosition().y - 50;
            if (!cell->IsActive() || top <= -100 || top >= 500) continue;
            const bool isUnfolded = cell->FindChild("details")->GetLocalScale().y > 0;
            EXPECT_EQ(cell->Get<Toggle>()->isOn, isUnfolded);
            found[int(std::lround(top))] =
                cell->Get<Label>()->text + (isUnfolded ? "+ at " : " at ") + std::to_string(std::lround(top));
        }
        std::vector<std::string> rows;
        for (const auto& [place, row] : found) rows.push_back(row);
        return rows;
    }
};

using testing::ElementsAre;

TEST_F(ExpandableListTest, the_unfolded_row_keeps_its_room_while_cells_go_round) {
    // Enough entries that the cells have to be reused on the way. The tap lands 250 below the
    // edge, in row 2, whose 80 extra push row 3 from 300 to 380.
    Show(500);
    ui.Tap({0, 0});
    const auto unfolded = ElementsAre("0 at 0", "1 at 100", "2+ at 200", "3 at 380", "4 at 480");
    EXPECT_THAT(Rows(), unfolded);
    const int cells = list->GetCellCount();

    // Out of sight and back, slowly and at once, from both sides.
    for (const float way : {90.0f, 700.0f, 20'000.0f}) {
        for (int i = 0; i < 30; ++i) Scroll(way);
        EXPECT_GT(list->GetFirstIndex(), 2);
        for (int i = 0; i < 30; ++i) Scroll(-way);
        EXPECT_THAT(Rows(), unfolded) << way;
        view->RestrictNow();
    }
    // Scrolling must move the existing cells about and not add new ones.
    EXPECT_EQ(list->GetCellCount(), cells);

    // 100 rows of 100 and the 80 of the unfolded row 2 bring row 100 exactly to the edge.
    Scroll(10'080);
    EXPECT_THAT(Rows(), ElementsAre("100 at 0", "101 at 100", "102 at 200", "103 at 300", "104 at 400"));
    ui.Tap({0, 0});  // another one, while the first is out of sight
    // Row 2 folds above the view and the content there gets 80 shorter, yet row 100 has to stay at
    // 0.
    EXPECT_THAT(Rows(), ElementsAre("100 at 0", "101 at 100", "102+ at 200", "103 at 380", "104 at 480"));
    ui.Advance(0.5f);  // or it would be a double tap
    ui.Tap({0, 0});
    EXPECT_THAT(Rows(), ElementsAre("100 at 0", "101 at 100", "102 at 200", "103 at 300", "104 at 400"));
    Scroll(-50'000);
    view->RestrictNow();
    EXPECT_THAT(Rows(), ElementsAre("0 at 0", "1 at 100", "2 at 200", "3 at 300", "4 at 400"));
}

TEST_F(ExpandableListTest, what_unfolds_below_the_view_comes_into_sight) {
    Show(6);
    view->MoveRelative({0, 100, 0});
    // Hits 450 below the edge, in row 5 at 400. Unfolded it would end at 580, so the list moves up
    // by 80 and row 1 goes from 0 to -80.
    ui.Tap({0, -200});
    ui.Advance(2);
    EXPECT_THAT(Rows(), ElementsAre("1 at -80", "2 at 20", "3 at 120", "4 at 220", "5+ at 320"));
    // Row 5 now covers 320 to 420, and this tap at 350 folds it. The content ends earlier, so the
    // view has to come back by the same 80.
    ui.Tap({0, -100});
    ui.Advance(2);
    EXPECT_THAT(Rows(), ElementsAre("1 at 0", "2 at 100", "3 at 200", "4 at 300", "5 at 400"));
}

TEST_F(ExpandableListTest, a_refill_unfolds_the_same_entry) {
    Show(100);
    ui.Tap({0, 100});
    // The refill is shorter than the view, and the unfolded entry is kept by its index, 1, through
    // this and the next one.
    Show(3);
    EXPECT_THAT(Rows(), ElementsAre("0 at 0", "1+ at 100", "2 at 280"));
    Show(100);
    EXPECT_THAT(Rows(), ElementsAre("0 at 0", "1+ at 100", "2 at 280", "3 at 380", "4 at 480"));
    EXPECT_EQ(list->GetSelectedIndex(), 1);
}

}  // namespace rovane
