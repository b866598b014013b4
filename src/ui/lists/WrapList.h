#pragma once

#include "engine/widgets/ScrollView.h"
#include "ui/lists/WrapListItem.h"

namespace rovane {

/// How a WrapList lays out its cells: in one row or column, in a grid, or in pages side by side.
ENUM(WrapType, List, Grid, PageGrid)
ENUM(WrapDirection, Horizontal, Vertical)

/// Shows any number of entries with a fixed number of cells, about three views of them: what leaves one end
/// of the view comes in again at the other. Stands on the ScrollView's object or anywhere else; the cells
/// become children of the view.
///
///     WList->Init(mails, [](const Ref<Object>& cell, const Shared<MailInfo>& mail) {
///         cell->Get<MailItem>()->Set(mail);
///     });
class WrapList final : public Component {
public:
    // --- From the template. The sizes are distances from cell to cell.
    Ref<ScrollView> scrollView;
    Ref<WrapListItem> sampleItem;  // hidden; every cell is a copy of it
    rovane::WrapType WrapType = rovane::WrapType::List;
    int ItemSize = 110;  // of a List, the way it scrolls
    int ItemWidth = 100;
    int ItemHeight = 100;
    int NumCell = 2;  // of a Grid: across the way it scrolls; of a PageGrid: columns of a page
    Event<> onChangePage;

    // --- Entries. `fill(cell, entry)` sets every widget of a cell, `click(cell)` hears its taps.

    /// Shows other entries from their start. `selectFirst` taps the first one.
    template <class T, class Fill>
    void Init(const List<T>& data, Fill fill, ClickCell click = nullptr, bool selectFirst = false) {
        Begin(ToEntries(data), FillFrom<T>(std::move(fill)), std::move(click), selectFirst);
    }
    /// The same list with other entries, of the same type: the view stays where it is.
    template <class T>
    void UpdateData(const List<T>& data) {
        Renew(ToEntries(data));
    }
    /// One entry alone; shown at once if its cell is there.
    template <class T>
    void UpdateItemData(int index, const T& entry) {
        Replace(index, ToEntry(entry));
    }
    /// Takes out a cell with its entry. The object stays where it is: it is the caller's now.
    void RemoveItem(const Ref<WrapListItem>& cell);

    void Reposition();   // fills all cells anew
    void RefitToView();  // after the view's size has changed, if the template fits `NumCell` to it
    void ScrollToFirstItem();
    void OnItemClick(const Ref<Object>& cell);

    int GetDataCount() const { return data.Count(); }
    int GetCellCount() const { return cells.Count(); }
    int GetFirstIndex() const { return firstIndex; }        // the entry of the first cell
    int GetSelectedIndex() const { return selectedIndex; }  // -1: none

    // --- Pages of a PageGrid, from 0
    int GetPageCount() const;
    int GetCurrentPage() const { return currentPage; }
    int GetItemsPerPage() const { return itemsPerPage; }
    float GetPageWidth() const { return float(ItemWidth * NumCell); }
    float GetFirstPageCenterX() const;
    Vec3 GetPagePosition(int page) const;  // of the view's object when it shows that page
    /// The page for a place of the view's object: a quarter of a page on, the next one.
    int GetPageAtPosition(Vec3 position) const;
    int GetPageAtPosition() const;
    void SetCurrentPage(int page);  // says so, without moving the view
    void NextPage();
    void PrevPage();

    void OnEnable() override;
    void OnStart() override;
    void OnDestroy() override;
    static void Describe(Class<WrapList>& c);

private:
    void Begin(List<ListEntry> entries, FillCell fill, ClickCell click, bool selectFirst);
    void Renew(List<ListEntry> entries);
    void Replace(int index, ListEntry entry);

    List<Ref<WrapListItem>> cells;  // cell k shows entry `firstIndex` + k
    List<ListEntry> data;
    int firstIndex = 0;
    int selectedIndex = -1;
    int currentPage = 0;
    int itemsPerPage = 2;
};

}  // namespace rovane
