/*
 * Matches a grid's children to a wanted count by using, copying and hiding them, and lets a cell
 * take taps as a whole. The children are listed once, before copies are added, so that list holds
 * only the old ones.
 */
#include "ui/lists/Cells.h"

#include "engine/widgets/Grid.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Ui.h"

namespace rovane {

List<Ref<Object>> ShowCells(const Ref<Object>& grid, int count, Ref<Object> sample) {
    const std::vector<Ref<Object>> present = grid->Children();
    // An empty grid has no first cell to copy, so it needs a sample as soon as count is above 0.
    if (!sample && !present.empty()) sample = present[0];
    List<Ref<Object>> cells = List<Ref<Object>>::Empty();
    for (int i = 0; i < count; ++i) {
        if (i < int(present.size())) {
            cells.Add(present[std::size_t(i)]);
        } else {
            cells.Add(Instantiate(sample, grid));
            cells.Last()->SetLocalScale(Vec3(1));
        }
        cells.Last()->SetActive(true);
    }
    // With 5 children and a count of 3, those at 3 and 4 are hidden and kept for a later call.
    for (int i = cells.Count(); i < int(present.size()); ++i) present[std::size_t(i)]->SetActive(false);
    if (const Ref<Grid> layout = grid->Get<Grid>()) {
        layout->Reposition();
        layout->isRepositionDue = true;  // again when they are filled: a table's cells differ in size
    }
    return cells;
}

Ref<Listener> ListenToCell(const Ref<Object>& cell) {
    // Comes before the loop, so that the cell has an area of its own, the one that stays enabled.
    HitArea::Ensure(*cell);
    for (const Ref<HitArea>& area : cell->GetAllInChildren<HitArea>(true))
        area->SetEnabled(&area->GetObject() == cell.Get());
    return Ui::Listen(cell);
}

}  // namespace rovane
