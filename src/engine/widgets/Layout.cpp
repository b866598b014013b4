#include "engine/widgets/Layout.h"

#include <algorithm>
#include <utility>

#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace rovane {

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
    AddOnce(newViews, view);
}
void Layout::Remove(ScrollView& view) {
    std::erase(newViews, &view);
}

void Layout::Run() {
    // A grid's Reposition is open to game code, which may switch others on and off.
    ++pass;
    for (std::size_t i = 0; i < anchored.size(); ++i) anchored[i]->RefreshAnchors(pass);
    for (std::size_t i = 0; i < grids.size(); ++i) {
        Grid& grid = *grids[i];
        const float width = grid.wraps ? Widget::RoomAbove(grid.GetObject()).width : 0;
        if (grid.isRepositionDue || width != grid.roomWidth) {
            grid.roomWidth = width;
            grid.Reposition();
        }
    }
    for (ScrollView* view : std::exchange(newViews, {}))
        if (!view->wasPlaced) view->ResetPosition();
    // What lay in its view does so again when the window has got another shape.
    if (const Vec2 canvas = Screen::GetCanvasSize(); std::exchange(shape, canvas) != canvas)
        for (const Ref<ScrollView>& view : Scenes::FindAll<ScrollView>()) view->RestrictNow();
}

}  // namespace rovane
