/*
 * Places the recycled cells in a line, a grid or pages, and keeps the selection and the current
 * page. Begin sets up the layout, takes the entries and may tap the first cell; from then on the
 * movement of the view's clip drives KeepUp. Changes to the entries go through Reposition, which
 * refills the cells, and ComeBack, which returns the view from beyond a shortened list. All places
 * depend on `layout`, so SetUpLayout has to run before cells are filled.
 */
#include "ui/lists/WrapList.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Numbers.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/Toggle.h"
#include "ui/show/BattleStarBar.h"

namespace rovane {

constexpr float PageSpring = 8;
constexpr float PageTurn = 0.25f;  // of a page: a drag that goes farther turns it

void WrapListItem::Describe(Class<WrapListItem>& c) {
    c.Base<ListCell>();
}
COMPONENT(WrapListItem);

// --- the layout

void WrapList::SetUpLayout() {
    const Ref<Panel> panel = scrollView->GetPanel();
    panel->onClipMove.Set(this, [this] { KeepUp(); });
    const bool isHorizontal = scrollView->movement == ScrollView::Movement::Horizontal;
    if (WrapType == WrapType::List) {
        layout = MeasureView(ItemSize);
        layout.lean = 0.2f;
        return;
    }

    layout = MeasureView(isHorizontal ? ItemWidth : ItemHeight);
    const Vec2 size = panel->GetFinalClip().size;
    // At least one even in a view narrower than a cell, because PlaceOf divides by these counts. A
    // width of 350 holds three columns of 100.
    const int columns = std::max(1, Floor(size.x / float(ItemWidth)));
    const int rows = std::max(1, Floor(size.y / float(ItemHeight)));
    if (WrapType == WrapType::Grid) {
        if (AutoGridCellByViewSize) NumCell = isHorizontal ? rows : columns;
        layout.group = NumCell;
        layout.cellCount = Floor(layout.length / layout.pitch + 1) * NumCell * 3;
        layout.reserve /= NumCell;
        layout.lean = 0.2f;
        return;
    }

    if (!isHorizontal) {
        layout.cellCount = 12;
        return Log::Warning(GetObject().name + ": pages need a view that scrolls sideways");
    }
    if (AutoGridCellByViewSize) NumCell = columns;
    rowsPerPage = rows;
    itemsPerPage = NumCell * rows;
    layout.group = itemsPerPage;
    // Pages as wide as the view: nothing of the next one is to be seen.
    if (AutoGridCellByViewSize) layout.pitch = size.x / float(NumCell);
    // In a view 350 wide, three columns of 100 are spread to 116.7 each, so a page measures 350;
    // without the automatic fit it stays 300.
    layout.groupPitch = layout.pitch * float(NumCell);
    layout.cellCount = 3 * itemsPerPage;
    layout.reserve = Truncate(layout.groupPitch);
}

Vec3 WrapList::PlaceOf(int index) const {
    // With a length of 500 and a pitch of 100 this is -200, so entry 3 of a List lies 100 past the
    // home.
    const float start = (layout.pitch - layout.length) / 2;  // the first cell touches the view's edge
    const Vec2 home = layout.home;
    switch (WrapType) {
        case WrapType::List: return Vec3(home + layout.forward * (start + float(index) * layout.pitch), 0);
        case WrapType::Grid: {
            const Vec2 across = layout.forward.x > 0 ? Vec2(0, -ItemHeight) : Vec2(ItemWidth, 0);
            const float line = float(index / NumCell),
                        place = float(index % NumCell) - float(NumCell - 1) / 2;
            return Vec3(home + layout.forward * (start + line * layout.pitch) + across * place, 0);
        }
        case WrapType::PageGrid: {
            // Entry 10 with 3 columns and 2 rows: page 1, row 3 % 2 = 1, column 1 - 1 = 0, so the
            // middle of the lower row on the second page.
            const int page = index / itemsPerPage, row = index / NumCell % rowsPerPage;
            const float column = float(index % NumCell) - float(NumCell - 1) / 2;
            return {home.x + layout.pitch * column + GetPageWidth() * float(page),
                    home.y + float(ItemHeight) * (float(rowsPerPage - 1) / 2 - float(row)), 0};
        }
    }
    return {};
}

Vec2 WrapList::GetExtent() const {
    const float start = Dot(layout.home, layout.forward) - layout.length / 2;
    // Each page comes to rest in the middle of the view, also when the view is wider.
    if (WrapType == WrapType::PageGrid)
        return {start, start + layout.length + GetPageWidth() * float(GetPageCount() - 1)};
    const int groups = (data.Count() + layout.group - 1) / layout.group;
    return {start, start + float(groups) * layout.groupPitch};
}

// --- entries

void WrapList::Begin(PooledList<ListEntry> entries, FillCell fill, ClickCell click, bool selectFirst) {
    // The layout comes first, as the cell count and all places depend on it. `clickCell` must be
    // set before ShowEntries, because FillAt attaches the tap handler only if there is one.
    SetUpLayout();
    clickCell = std::move(click);
    selectedIndex = selectFirst ? 0 : -1;
    currentPage = 0;
    for (const Ref<ListCell>& cell : cells)
        if (const Ref<Toggle> toggle = cell ? cell->GetObject().GetInChildren<Toggle>(true) : nullptr)
            toggle->Set(false, true);
    const int needed =
        WrapType == WrapType::List ? std::min(layout.cellCount, entries.Count()) : layout.cellCount;
    ShowEntries(std::move(entries), std::move(fill), needed);

    if (!selectFirst || !clickCell || WrapType == WrapType::PageGrid || data.IsEmpty()) return;
    const Ref<Object> first = &cells[0]->GetObject();
    const ClickCell tell = clickCell;  // it may fill the list anew
    tell(first);
    if (const Ref<Toggle> toggle = first ? first->Get<Toggle>() : nullptr) toggle->Set(true);
}

// Does nothing before the first entries. The fill function, the first index and the selection
// stay; cells past the end of a shorter list are hidden before ComeBack moves the view.
void WrapList::Renew(PooledList<ListEntry> entries) {
    if (!data) return;
    SetEntries(std::move(entries));
    Reposition();
    ComeBack();
}

void WrapList::Replace(int index, ListEntry entry) {
    if (index < 0 || index >= data.Count()) return;
    data[index] = std::move(entry);
    if (index >= firstIndex && index < firstIndex + cells.Count()) FillAt(index - firstIndex);
}

// The cell leaves `cells` before the refill, which would otherwise use it again, and loses its tap
// handler, so that the caller's object no longer reports here.
void WrapList::RemoveItem(const Ref<WrapListItem>& cell) {
    const int place = cells.IndexOf(cell), index = firstIndex + place;
    if (place < 0 || index >= data.Count()) return;
    cells.RemoveAt(place);
    if (const Ref<Listener> listener = cell->GetObject().Get<Listener>()) listener->onClick.Remove(this);
    data.RemoveAt(index);
    if (selectedIndex == index)
        selectedIndex = -1;
    else if (selectedIndex > index)
        --selectedIndex;
    ShowExtent();
    Reposition();
    ComeBack();
}

/// From where a shorter list has nothing to show any more.
void WrapList::ComeBack() {
    if (WrapType != WrapType::PageGrid)
        scrollView->Settle();
    else if (currentPage >= GetPageCount())
        GoToPage(GetPageCount() - 1);
}

void WrapList::Reposition() {
    if (data) Refill(layout.cellCount);
}

void WrapList::RefitToView() {
    if (!scrollView || !AutoGridCellByViewSize) return;
    // Taken before the new layout changes `itemsPerPage`: page 2 with 6 entries a page starts at
    // entry 12, which at 4 a page is on page 3.
    const int entry = currentPage * itemsPerPage;
    SetUpLayout();
    if (!data) return;
    // MoveWindow steps in whole groups, so the first index must be a multiple of the new group: 6
    // becomes 4 in groups of 4.
    firstIndex -= firstIndex % layout.group;
    ShowExtent();
    Reposition();
    if (WrapType == WrapType::PageGrid) {
        SetCurrentPage(entry / itemsPerPage);
        scrollView->MoveRelative(GetPagePosition(currentPage) - scrollView->GetObject().GetLocalPosition());
    } else {
        scrollView->Settle();
    }
    KeepUp();
}

void WrapList::ScrollToFirstItem() {
    if (cells.IsEmpty()) return;
    SetCurrentPage(0);
    BattleStarBar::ScrollPanelBy(scrollView, Vec3(0), true);  // unscrolled, the view shows the first entry
}

void WrapList::OnItemClick(const Ref<Object>& cell) {
    const Ref<WrapListItem> item = cell->Get<WrapListItem>();
    if (const ClickCell tell = clickCell) tell(cell);
    if (!item || !cells.Contains(item)) return;  // it has left the list for this tap
    const Ref<Toggle> toggle = cell->Get<Toggle>();
    // Read after the callback, which may have changed the toggle. A cell without one counts as
    // selected; one turned off clears the selection.
    selectedIndex = !toggle || toggle->isOn ? item->GetIndex() : -1;
}

// --- pages

int WrapList::GetPageCount() const {
    // Rounds up: 12 entries at 6 a page make 11 / 6 + 1 = 2 pages, 13 make 3.
    return data ? (data.Count() - 1) / itemsPerPage + 1 : 0;
}

// Later pages lie to the right, so the object goes left: with a page width of 350, page 2 puts it
// 700 left of its place for page 0.
Vec3 WrapList::GetPagePosition(int page) const {
    const Vec2 home = Vec2(scrollView->GetObject().GetLocalPosition()) + scrollView->GetPanel()->clipOffset;
    return {home.x - GetPageWidth() * float(page), home.y, 0};
}

// From page 1, a place of 1.3 pages gives 2, 1.2 stays at 1 and 0.7 goes to 0. The ends are
// settled first, so a drag past the last page still gives the last.
int WrapList::GetPageAtPosition(Vec3 position) const {
    const float page = (GetPagePosition(0).x - position.x) / GetPageWidth();
    const int last = GetPageCount() - 1;
    if (page <= 0) return 0;
    if (page >= float(last)) return last;
    if (page < float(currentPage) - PageTurn) return Floor(page);
    if (page > float(currentPage) + PageTurn) return Ceil(page);
    return currentPage;
}

int WrapList::GetPageAtPosition() const {
    return GetPageAtPosition(scrollView->GetObject().GetLocalPosition());
}

void WrapList::SetCurrentPage(int page) {
    if (WrapType != WrapType::PageGrid) return;
    currentPage = page;
    onChangePage.Fire();
}

// The page counts as changed at once, while the spring has yet to move the view, so listeners of
// onChangePage already read the new number.
void WrapList::GoToPage(int page) {
    currentPage = page;
    PanelSpring::Begin(&scrollView->GetObject(), GetPagePosition(page), PageSpring);
    onChangePage.Fire();
}

void WrapList::NextPage() {
    if (currentPage < GetPageCount() - 1) GoToPage(currentPage + 1);
}

void WrapList::PrevPage() {
    if (currentPage > 0) GoToPage(currentPage - 1);
}

// --- hooks

void WrapList::OnEnable() {
    if (!data) return scrollView->ResetPosition();
    const Layout before = layout;
    SetUpLayout();  // hidden, the view may not have had its size
    // A list that stands at its start with the same layout keeps its cells as they are.
    if (firstIndex > 0 || layout != before) {
        firstIndex = 0;
        ShowExtent();
        Reposition();
    }
    scrollView->ResetPosition();
    if (currentPage != 0) SetCurrentPage(0);
}

void WrapList::OnStart() {
    if (!data) SetUpLayout();
}

void WrapList::Describe(Class<WrapList>& c) {
    c.Base<RecyclingList>();
    FIELD(sampleItem).Needed();
    FIELD(WrapType);
    FIELD(ItemWidth).Range(1, 10'000);
    FIELD(ItemHeight).Range(1, 10'000);
    FIELD(NumCell).Range(1, 100);
    FIELD(AutoGridCellByViewSize);
    FIELD(onChangePage);
    METHOD(Reposition);
    METHOD(RefitToView);
    METHOD(ScrollToFirstItem);
    METHOD(GetPageCount);
    METHOD(GetCurrentPage);
    METHOD(NextPage);
    METHOD(PrevPage);
}
COMPONENT(WrapList);

}  // namespace rovane
