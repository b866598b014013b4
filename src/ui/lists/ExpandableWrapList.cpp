/*
 * Lays out a recycling list in which at most one entry is unfolded and takes ItemExtend more room.
 * Begin measures the view and fills the cells; a tap changes selectedIndex, from which places,
 * folds and extent are then worked out again. Taps may also move top, the place of entry 0, so
 * positions have to come from PlaceOf.
 */
#include "ui/lists/ExpandableWrapList.h"

#include "engine/widgets/Panel.h"
#include "engine/widgets/Toggle.h"
#include "ui/show/BattleStarBar.h"

namespace rovane {

Vec3 ExpandableWrapList::PlaceOf(int index) const {
    // The unfolded entry keeps its place and those after it move down. With top 0, size 100,
    // extension 50 and entry 1 unfolded, entry 1 is at -100 and entry 2 at -250.
    const bool isBelow = selectedIndex >= 0 && index > selectedIndex;
    return {layout.home.x, top - float(index * ItemSize) - float(isBelow ? ItemExtend : 0), 0};
}

Vec2 ExpandableWrapList::GetExtent() const {
    // Measured downwards, hence the sign; top is the middle of entry 0, so its upper edge lies
    // half a pitch higher.
    const float start = -top - layout.pitch / 2;
    const bool isUnfolded = selectedIndex >= 0 && selectedIndex < data.Count();
    return {start, start + float(data.Count() * ItemSize) + float(isUnfolded ? ItemExtend : 0)};
}

void ExpandableWrapList::ShowSelection(ListCell& cell) {
    RecyclingList::ShowSelection(cell);
    if (auto& item = static_cast<ExpandableListItem&>(cell); item.ScaleObj)
        item.OnToggleChanged(item.GetIndex() == selectedIndex);
}

void ExpandableWrapList::Begin(PooledList<ListEntry> entries, FillCell fill, ClickCell click) {
    layout = MeasureView(ItemSize);
    layout.lean = 0.5f;
    // With a length of 600 and a pitch of 100 the first entry is centred 250 above home.y.
    top = layout.home.y + (layout.length - layout.pitch) / 2;
    clickCell = click ? std::move(click) : [](const Ref<Object>&) {};  // the list itself needs the taps
    const int needed = std::min(layout.cellCount, entries.Count());
    ShowEntries(std::move(entries), std::move(fill), needed);
    for (const Ref<ListCell>& cell : cells) ShowSelection(*cell);
}

void ExpandableWrapList::UpdateData() {
    Refill(cells.Count());
}

void ExpandableWrapList::OnItemClick(const Ref<Object>& cell) {
    const Ref<ExpandableListItem> item = cell->Get<ExpandableListItem>();
    // Calls a copy, since the handler may begin the list anew and replace clickCell while it runs.
    // For the same reason the cell's place is looked up afterwards.
    if (const ClickCell tell = clickCell) tell(cell);
    const int place = item ? cells.IndexOf(item) : -1;
    if (place < 0) return;  // it has left the list for this tap
    const Ref<Toggle> toggle = cell->Get<Toggle>();
    // A cell without a toggle unfolds at each tap.
    const bool isUnfolded = !toggle || toggle->isOn;

    // Must run before selectedIndex changes. With size 100, extension 50, top 0 and entry 1
    // unfolded, entry 3 is at -350, so top becomes -50; if entry 4 unfolds next, entry 3 is still
    // at -50 - 300 = -350.
    top = PlaceOf(firstIndex).y + float(firstIndex * ItemSize);  // what stands above it stays there
    selectedIndex = isUnfolded ? item->GetIndex() : -1;
    for (int i = 0; i < cells.Count(); ++i) {
        cells[i]->GetObject().SetLocalPosition(PlaceOf(firstIndex + i));
        ShowSelection(*cells[i]);
    }
    ShowExtent();
    if (isUnfolded)
        BringIntoSight(*cell);
    else
        scrollView->Settle();
}

/// What has just unfolded below the end of the view.
void ExpandableWrapList::BringIntoSight(const Object& cell) {
    const Ref<Panel> panel = scrollView->GetPanel();
    const float end = cell.GetLocalPosition().y - layout.pitch / 2 - float(ItemExtend);
    // Above 0 when the unfolded part ends below the view: a lower edge at -300 and an end at -340
    // leave 40 hidden, and the offset goes down by 40.
    const float hidden = panel->GetFinalClip().center.y - layout.length / 2 - end;
    if (hidden > 0) BattleStarBar::ScrollPanelBy(scrollView, {0, panel->clipOffset.y - hidden, 0}, true);
}

void ExpandableWrapList::OnFrame() {
    KeepUp();
}

void ExpandableWrapList::Describe(Class<ExpandableWrapList>& c) {
    c.Base<RecyclingList>();
    FIELD(SampleItem).Needed();
    FIELD(ItemExtend).Range(0, 10'000);
    METHOD(UpdateData);
}
COMPONENT(ExpandableWrapList);

}  // namespace rovane
