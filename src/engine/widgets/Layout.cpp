/*
 * Places what depends on the size of something else, once per Run: first anchors, then grids, then
 * scroll views. Grids need the width that the anchors have settled, and the views come after both.
 * The lists hold plain pointers, so whatever is added must be removed before it is destroyed.
 */
#include "engine/widgets/Layout.h"

#include <algorithm>
#include <utility>

#include "engine/render/Screen.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace rovane {

// Adding twice has no effect, so a single Remove is enough.
template <class T>
static void AddOnce(std::vector<T*>& list, T& item) {
    if (std::find(list.begin(), list.end(), &item) == list.end()) list.push_back(&item);
}

void Layout::Add(Widget& widget) {
    AddOnce(anchored, widget);
}
void Layout::Remove(Widget& widget) {
    std::erase(anchored, &widget);
}
void Layout::Add(Grid& grid) {
    AddOnce(grids, grid);
}
void Layout::Remove(Grid& grid) {
    std::erase(grids, &grid);
}

void Layout::Add(ScrollView& view) {
    AddOnce(views, view);
}
void Layout::Remove(ScrollView& view) {
    std::erase(views, &view);
}

void Layout::Run() {
    // A grid's Reposition is open to game code, which may switch others on and off.
    ++pass;
    // Counting by index holds when a list grows during the loop, where an iterator would become
    // invalid.
    for (std::size_t i = 0; i < anchored.size(); ++i) anchored[i]->RefreshAnchors(pass);
    for (std::size_t i = 0; i < grids.size(); ++i) {
        Grid& grid = *grids[i];
        // A grid that does not wrap compares 0 with 0 and ignores changes of width.
        const float width = grid.wraps ? Widget::RoomAbove(grid.GetObject()).width : 0;
        if (grid.isRepositionDue || width != grid.roomWidth) {
            grid.roomWidth = width;
            grid.Reposition();
        }
    }
    const Vec2 canvas = Screen::GetCanvasSize();
    for (std::size_t i = 0; i < views.size(); ++i) {
        ScrollView& view = *views[i];
        // The new canvas is stored and the former one compared.
        const bool isReshaped = std::exchange(view.canvas, canvas) != canvas;
        if (!view.wasPlaced)
            view.ResetPosition();
        else if (isReshaped)
            view.FollowEdge();
        view.edge = view.FindEdge();
    }
}

}  // namespace rovane
