#pragma once

#include "engine/widgets/ScrollView.h"
#include "ui/tools/ExpandableListItem.h"

namespace rovane {

/// A column of any number of entries with a fixed number of cells. One entry at a time can be unfolded; the
/// cells below it make room.
class ExpandableWrapList final : public Component {
public:
    Ref<ScrollView> scrollView;
    Ref<ExpandableListItem> SampleItem;  // hidden; every cell is a copy of it
    int ItemSize = 110;                  // from cell to cell
    int ItemExtend = 90;                 // more below the unfolded one

    /// Shows these entries from their start; the one that was unfolded still is.
    template <class T, class Fill>
    void FillList(const List<T>& entries, Fill fill, ClickCell click = nullptr) {
        Begin(ToEntries(entries), FillFrom<T>(std::move(fill)), std::move(click));
    }
    void UpdateData();  // fills all cells anew
    void OnItemClick(const Ref<Object>& cell);

    void ListStepForwardVertical();
    void ListStepBackVertical();

    int GetCellCount() const { return cells.Count(); }
    int GetFirstIndex() const { return firstIndex; }        // the entry of the first cell
    int GetSelectedIndex() const { return selectedIndex; }  // the unfolded entry; -1: none

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<ExpandableWrapList>& c);

private:
    void Begin(List<ListEntry> entries, FillCell fill, ClickCell click);

    List<Ref<ExpandableListItem>> cells = List<Ref<ExpandableListItem>>::Empty();
    List<ListEntry> data = List<ListEntry>::Empty();
    int firstIndex = 0;
    int selectedIndex = -1;
};

}  // namespace rovane
