#pragma once

#include "ui/lists/RecyclingList.h"
#include "ui/lists/WrapListItem.h"

namespace rovane {

/// How a WrapList lays out its cells: in one row or column, in a grid, or in pages side by side.
ENUM(WrapType, List, Grid, PageGrid)

/// The list of the game's screens. Stands on the object of its ScrollView.
///
///     WList->Init(mails, [](const Ref<Object>& cell, const Shared<MailInfo>& mail) {
///         cell->Get<MailItem>()->Set(mail);
///     });
class WrapList final : public RecyclingList {
public:
    // --- From the template. Sizes are distances from cell to cell; `ItemSize` is for a List.
    Ref<WrapListItem> sampleItem;  // hidden; every cell is a copy of it
    rovane::WrapType WrapType = rovane::WrapType::List;
    int ItemWidth = 100;
    int ItemHeight = 100;
    int NumCell = 2;  // of a Grid: cells across the way it scrolls; of a PageGrid: columns of a page
    Event<> onChangePage;

    // --- Entries. `fill(cell, entry)` sets every widget of a cell, which has shown others before.

    /// Shows other entries from their start. `click(cell)` hears taps; `selectFirst` taps the first one.
    template <class T, class Fill>
    void Init(const List<T>& entries, Fill fill, ClickCell click = nullptr, bool selectFirst = false) {
        Begin(ToEntries(entries), FillFrom<T>(std::move(fill)), std::move(click), selectFirst);
    }
    /// The same list with other entries, of the same type: the view stays where it is.
    template <class T>
    void UpdateData(const List<T>& entries) {
        Renew(ToEntries(entries));
    }
    /// One entry alone; seen at once if a cell shows it.
    template <class T>
    void UpdateItemData(int index, const T& entry) {
        if constexpr (requires { entry == nullptr; })
            if (entry == nullptr) return;
        Replace(index, ListEntry(entry));
    }
    /// Takes a cell out, and its entry. The object stays where it is: it is the caller's now.
    void RemoveItem(const Ref<WrapListItem>& cell);

    void Reposition();   // fills all cells anew
    void RefitToView();  // when the view has changed its size: a template may fit `NumCell` to it
    void ScrollToFirstItem();
    void OnItemClick(const Ref<Object>& cell) override;

    // --- Pages of a PageGrid, from 0
    int GetPageCount() const;
    int GetCurrentPage() const { return currentPage; }
    int GetItemsPerPage() const { return itemsPerPage; }
    float GetPageWidth() const { return layout.groupPitch; }
    float GetFirstPageCenterX() const { return layout.home.x; }
    Vec3 GetPagePosition(int page) const;  // of the view's object when it shows that page
    /// Which page belongs to a place of the view's object: more than a quarter of a page on, the next one.
    int GetPageAtPosition(Vec3 position) const;
    int GetPageAtPosition() const;
    void SetCurrentPage(int page);  // says so, without moving the view
    void NextPage();
    void PrevPage();

    void OnEnable() override;
    void OnStart() override;
    static void Describe(Class<WrapList>& c);

private:
    void Begin(PooledList<ListEntry> entries, FillCell fill, ClickCell click, bool selectFirst);
    void Renew(PooledList<ListEntry> entries);
    void Replace(int index, ListEntry entry);
    void SetUpLayout();
    void ComeBack();
    void GoToPage(int page);

    Ref<ListCell> GetSample() const override { return sampleItem; }
    const char* GetCellName() const override { return "WrapListItem"; }
    Vec3 PlaceOf(int index) const override;
    Vec2 GetExtent() const override;

    bool AutoGridCellByViewSize = false;  // `NumCell` follows from the size of the view
    int currentPage = 0;
    int itemsPerPage = 2;
    int rowsPerPage = 1;
};

}  // namespace rovane
