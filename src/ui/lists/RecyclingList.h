#pragma once

#include "engine/widgets/ScrollView.h"
#include "ui/lists/ListCell.h"

namespace rovane {

/// Shows any number of entries with a fixed number of cells, about three views of them: what leaves one end
/// of the view comes in again at the other. What the kinds of lists have in common.
class RecyclingList : public Component {
public:
    Ref<ScrollView> scrollView;  // the cells become children of its object
    int ItemSize = 110;          // from cell to cell

    int GetDataCount() const { return data.Count(); }
    int GetCellCount() const { return cells.Count(); }
    int GetFirstIndex() const { return firstIndex; }        // the entry of the first cell
    int GetSelectedIndex() const { return selectedIndex; }  // -1: none

    virtual void OnItemClick(const Ref<Object>& cell) = 0;

    static void Describe(Class<RecyclingList>& c);

protected:
    /// What follows from the size of the view.
    struct Layout {
        Vec2 home{0, 0};         // the middle of the view over unscrolled content
        Vec2 forward{0, -1};     // the way the list goes on
        float length = 0;        // of the view that way
        float pitch = 100;       // from cell to cell
        int group = 1;           // cells that change their end together
        float groupPitch = 100;  // from group to group
        int cellCount = 12;
        int reserve = 0;  // a group changes its end when the last cell is nearer than this to the middle
        float lean = 0;   // how much more it is on the side to which the view moves
        bool operator==(const Layout&) const = default;
    };
    /// For a view that shows cells of this pitch in one row or column.
    Layout MeasureView(int pitch) const;

    /// Other entries, from their start. `cellCount`: as many cells are there afterwards.
    void ShowEntries(PooledList<ListEntry> entries, FillCell fill, int cellCount);
    void SetEntries(PooledList<ListEntry> entries);
    void Refill(int cellCount);   // where the list stands
    void ShowExtent();            // tells the view how far it can scroll
    void KeepUp();                // with the view
    void MoveWindow(int groups);  // so many of them change their end, as far as there are entries
    void FillAt(int place);

    virtual Ref<ListCell> GetSample() const = 0;
    virtual const char* GetCellName() const = 0;
    virtual Vec3 PlaceOf(int index) const = 0;  // of an entry's cell
    virtual Vec2 GetExtent() const = 0;         // from where to where all entries go, along `forward`
    virtual void ShowSelection(ListCell& cell);

    Layout layout;
    List<Ref<ListCell>> cells = List<Ref<ListCell>>::Empty();  // cell k shows entry `firstIndex` + k
    PooledList<ListEntry> data;                                // none before the first ones
    ClickCell clickCell;
    int firstIndex = 0;
    int selectedIndex = -1;

private:
    ListCell& GetCell(int place);  // a new one if it is missing
    float Along(int index) const;

    FillCell fillCell;
    MoveDirection direction = MoveDirection::Down;  // in which the content was last thrown
};

}  // namespace rovane
