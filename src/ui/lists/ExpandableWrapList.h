#pragma once

#include "ui/lists/ExpandableListItem.h"
#include "ui/lists/RecyclingList.h"

namespace rovane {

/// A column in which one entry at a time can be unfolded; the cells below it make room. A tap on a cell
/// switches its toggle, which says whether it is unfolded.
class ExpandableWrapList final : public RecyclingList {
public:
    Ref<ExpandableListItem> SampleItem;  // hidden; every cell is a copy of it
    int ItemExtend = 90;                 // the room below the unfolded cell

    /// Shows these entries from their start. The one that was unfolded still is.
    template <class T, class Fill>
    void FillList(const List<T>& entries, Fill fill, ClickCell click = nullptr) {
        Begin(ToEntries(entries), FillFrom<T>(std::move(fill)), std::move(click));
    }
    void UpdateData();  // fills all cells anew
    void OnItemClick(const Ref<Object>& cell) override;

    void ListStepForwardVertical() { MoveWindow(1); }
    void ListStepBackVertical() { MoveWindow(-1); }

    void OnFrame() override;
    static void Describe(Class<ExpandableWrapList>& c);

private:
    void Begin(PooledList<ListEntry> entries, FillCell fill, ClickCell click);
    void BringIntoSight(const Object& cell);

    Ref<ListCell> GetSample() const override { return SampleItem; }
    const char* GetCellName() const override { return "WrapListExpandItem"; }
    Vec3 PlaceOf(int index) const override;
    Vec2 GetExtent() const override;
    void ShowSelection(ListCell& cell) override;

    float top = 0;  // of the first entry's place
};

}  // namespace rovane
