/*
 * Shows a long list with a fixed set of cells that change ends as the view scrolls, each showing
 * the entry `firstIndex` plus its place. A derived list sets `layout`, then hands its entries to
 * ShowEntries, which fills all cells. Later KeepUp compares the outer cells with the view and has
 * MoveWindow refill just those that change ends. Places are compared along `layout.forward`, so
 * the same code serves both directions.
 */
#include "ui/lists/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "core/Format.h"
#include "core/Numbers.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Ui.h"

namespace rovane {

constexpr int ReserveCells = 6;  // beyond the end of the view

void ListCell::Describe(Class<ListCell>& c) {
    METHOD(GetIndex);
}

// --- the view

RecyclingList::Layout RecyclingList::MeasureView(int pitch) const {
    const Ref<Panel> panel = scrollView->GetPanel();
    const ClipRegion view = panel->GetFinalClip();
    const bool isHorizontal = scrollView->movement == ScrollView::Movement::Horizontal;
    Layout made;
    made.home = view.center - panel->clipOffset;
    made.forward = isHorizontal ? Vec2(1, 0) : Vec2(0, -1);
    made.length = isHorizontal ? view.size.x : view.size.y;
    made.pitch = made.groupPitch = float(pitch);
    // A vertical view 500 long with a pitch of 110 gets Floor(5.54) * 3 + 1 = 16 cells and a
    // reserve of 250 + 660 = 910.
    made.cellCount = Floor(made.length / made.pitch + 1) * 3 + (isHorizontal ? 2 : 1);
    made.reserve = Truncate(made.length * 0.5f + ReserveCells * made.pitch);
    return made;
}

// Forward is down in a vertical list while y grows upwards, so an extent from 100 to 600 becomes a
// box with its lower edge at -600 and a height of 500.
void RecyclingList::ShowExtent() {
    if (data.IsEmpty()) return scrollView->SetContentBounds({});
    const Vec2 size = scrollView->GetPanel()->GetFinalClip().size, extent = GetExtent();
    const float length = extent.y - extent.x;
    // Across, the content is as wide as the view, so that nothing moves it there.
    if (layout.forward.x > 0)
        scrollView->SetContentBounds({extent.x, layout.home.y - size.y / 2, length, size.y});
    else
        scrollView->SetContentBounds({layout.home.x - size.x / 2, -extent.y, size.x, length});
}

// --- cells

/// Somebody has destroyed it.
static bool IsLost(const Ref<ListCell>& cell) {
    return !cell || cell->GetObject().IsDying();
}

// `place` may be at most one past the last cell; Refill keeps to this by going upwards. A lost
// cell is replaced in its own slot, so the others keep their entries.
ListCell& RecyclingList::GetCell(int place) {
    if (place < cells.Count() && !IsLost(cells[place])) return *cells[place];
    const Ref<ListCell> sample = GetSample();
    Object& original = sample->GetObject();
    if (!original.IsDormant()) original.SetActive(false);
    const Ref<Object> made = Instantiate(&original, &scrollView->GetObject());
    made->SetLocalScale(Vec3(1));
    if (place == cells.Count()) cells.Add(nullptr);
    cells[place] = made->Get<ListCell>();
    return *cells[place];
}

// The index is set before the fill function runs, which can therefore ask the cell for it. A place
// past the last entry keeps its cell, hidden and unfilled, until entries reach it.
void RecyclingList::FillAt(int place) {
    const int index = firstIndex + place;
    const Ref<ListCell> cell = &GetCell(place);
    const Ref<Object> object = &cell->GetObject();
    object->SetLocalPosition(PlaceOf(index));
    object->SetActive(index < data.Count());
    cell->SetIndex(index);
    cell->OnUpdateData = fillCell;
    if (clickCell)
        Ui::Listen(object)->onClick.Set(this, [this](const Ref<Object>& tapped) { OnItemClick(tapped); });
    if (index < data.Count()) cell->OnUpdateData(object, data[index]);
}

// Surplus cells go from the end; filling the rest also makes missing ones. `firstIndex`, `data`
// and `fillCell` must be set by then.
void RecyclingList::Refill(int cellCount) {
    while (cells.Count() > cellCount) {
        if (cells.Last()) Destroy(&cells.Last()->GetObject());
        cells.RemoveAt(cells.Count() - 1);
    }
    for (int place = 0; place < cellCount; ++place) {
        FillAt(place);
        cells[place]->GetObject().name = GetCellName() + Format("{0:000}", place);
    }
}

void RecyclingList::SetEntries(PooledList<ListEntry> entries) {
    data = std::move(entries);
    ShowExtent();
}

void RecyclingList::ShowEntries(PooledList<ListEntry> entries, FillCell fill, int cellCount) {
    fillCell = std::move(fill);
    firstIndex = 0;
    SetEntries(std::move(entries));
    Refill(cellCount);
    scrollView->ResetPosition();
}

void RecyclingList::ShowSelection(ListCell& cell) {
    const Ref<Toggle> toggle = cell.GetObject().GetInChildren<Toggle>(true);
    const bool isSelected = cell.GetIndex() == selectedIndex;
    // A recycled cell still has the toggle state of its former entry; one that is right already is
    // left alone.
    if (toggle && toggle->isOn != isSelected) toggle->Set(isSelected);
}

// --- keeping up with the view

float RecyclingList::Along(int index) const {
    return Dot(Vec2(PlaceOf(index)), layout.forward);
}

/// Cells from one end go to the other, and show the entries that come next there.
void RecyclingList::MoveWindow(int groups) {
    const int unseen = data.Count() - firstIndex - layout.cellCount;
    // Rounded up, so that a last group that is not full comes in too: 11 unseen entries in groups
    // of 3 allow (11 + 2) / 3 = 4 groups.
    const int most = unseen > 0 ? (unseen + layout.group - 1) / layout.group : 0;
    const int by = std::clamp(groups, -(firstIndex / layout.group), most) * layout.group;
    // A jump may go farther than there are cells: by 20 with 16 cells, 16 are refilled and
    // `firstIndex` still grows by 20.
    const int moved = std::min(std::abs(by), cells.Count());
    std::vector<Ref<ListCell>>& all = cells.Items();
    std::rotate(all.begin(), by > 0 ? all.begin() + moved : all.end() - moved, all.end());
    firstIndex += by;
    const int start = by > 0 ? cells.Count() - moved : 0;
    for (int place = start; place < start + moved; ++place) {
        FillAt(place);
        ShowSelection(*cells[place]);
    }
}

void RecyclingList::KeepUp() {
    if (cells.IsEmpty()) return;
    if (std::any_of(cells.begin(), cells.end(), IsLost)) Refill(cells.Count());
    const Ref<Panel> panel = scrollView->GetPanel();
    const float middle = Dot(panel->GetFinalClip().center, layout.forward);
    if (const MoveDirection now = scrollView->GetMoveDirection(); now != MoveDirection::None) direction = now;
    const bool lies = layout.forward.x > 0;
    const float lean = direction == (lies ? MoveDirection::Left : MoveDirection::Up)      ? layout.lean
                       : direction == (lies ? MoveDirection::Right : MoveDirection::Down) ? -layout.lean
                                                                                          : 0;
    // A reserve of 910 with a lean of 0.2 becomes 1092 on one side and 728 on the other.
    const int ahead = Truncate(layout.reserve * (1 + lean)), behind = Truncate(layout.reserve * (1 - lean));

    // One group at a time, so that no frame has much to fill.
    const auto lacksNext = [&](int first) {
        const int next = first + layout.cellCount;
        return next < data.Count() && Along(next - 1) - middle < ahead;
    };
    const auto lacksPrevious = [&](int first) {
        return first >= layout.group && Along(first) - middle > -behind;
    };
    // In a small view both ends lack cells; then the next notice would undo what this one does.
    if (lacksNext(firstIndex)) {
        if (!lacksPrevious(firstIndex + layout.group)) MoveWindow(1);
    } else if (lacksPrevious(firstIndex) && !lacksNext(firstIndex - layout.group)) {
        MoveWindow(-1);
    }

    // Content may also be thrown fast, or jump: half a view of cells lies ready on each side.
    const float half = layout.pitch / 2;
    // From the far edge of the last cell to half a view past the view's edge. With the middle at
    // 1000, a length of 500, a pitch of 110 and the last cell at 1200 it is 1500 - 1200 - 55 =
    // 245, so three single cells move.
    const float missingNext = middle + layout.length - Along(firstIndex + layout.cellCount - 1) - half;
    const float missingPrevious = Along(firstIndex) - half - middle + layout.length;
    if (missingNext > 0)
        MoveWindow(Ceil(missingNext / layout.groupPitch));
    else if (missingPrevious > 0)
        MoveWindow(-Ceil(missingPrevious / layout.groupPitch));
}

// --- hooks

void RecyclingList::Describe(Class<RecyclingList>& c) {
    FIELD(scrollView).Needed();
    FIELD(ItemSize).Range(1, 10'000);
    METHOD(GetDataCount);
    METHOD(GetCellCount);
    METHOD(GetFirstIndex);
    METHOD(GetSelectedIndex);
}

}  // namespace rovane
