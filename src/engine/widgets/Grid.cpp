/*
 * Lays children out in rows, in equal cells for Grid and in fitted columns and rows for Table.
 * Both Reposition methods take the cells from GetCells, the column count from GetColumns, and move
 * each cell through Place, at once or by a spring. While enabled, a grid is entered in the shared
 * Layout.
 */
#include "engine/widgets/Grid.h"

#include <algorithm>

#include "core/Host.h"
#include "engine/widgets/DragItem.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Spring.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/Widget.h"

namespace rovane {

List<Ref<Object>> Grid::GetCells() const {
    List<Ref<Object>> cells = List<Ref<Object>>::Empty();
    const auto isCarried = [](const Object& cell) {
        // A carried item leaves no gap. While nothing is carried, the lookup of the component is
        // spared.
        const Ref<DragItem> item = DragItem::Dragged().IsEmpty() ? nullptr : cell.Get<DragItem>();
        return item && item->isDragging;
    };
    for (const Ref<Object>& child : GetObject().Children())
        if (child->IsActiveSelf() && !isCarried(*child)) cells.Add(child);
    if (order == Order::Name)
        Sort(cells, [](const Ref<Object>& a, const Ref<Object>& b) { return a->name.compare(b->name); });
    // Without a `compare` the children keep their own order.
    if (order == Order::Custom && compare) Sort(cells, compare);
    return cells;
}

int Grid::GetColumns(int cells) const {
    // Room for 650 units with cells of 200 gives 3 columns; room for less than one cell still
    // gives 1, as 0 would mean a single row.
    const int fitting = wraps ? std::max(1, int(Widget::RoomAbove(GetObject()).width / cellWidth)) : columns;
    return fitting > 0 ? std::min(fitting, cells) : cells;
}

void Grid::Place(const Ref<Object>& cell, Vec2 position) const {
    const Vec3 target(position, cell->GetLocalPosition().z);
    if (smoothing > 0 && cell->IsActive()) {
        Spring::Begin(cell, target, smoothing);
        return;
    }
    // A spring still running from an earlier layout would pull the cell away again.
    if (const Ref<Spring> spring = cell->Get<Spring>()) spring->SetEnabled(false);
    cell->SetLocalPosition(target);
}

void Grid::Reposition() {
    isRepositionDue = false;
    const List<Ref<Object>> cells = GetCells();
    if (cells.IsEmpty()) return;
    const int across = GetColumns(cells.Count());
    // Rounded up: 7 cells, 3 across, make (7 + 2) / 3 = 3 rows.
    const int rows = (cells.Count() + across - 1) / across;
    const Vec2 share = ShareOf(pivot);
    // With a share of 0.5, 3 columns of 200 begin at -300, so the first cell's middle lies at
    // -200. Rows go down from `top`.
    const float left = -share.x * across * cellWidth, top = (1 - share.y) * rows * cellHeight;
    for (int i = 0; i < cells.Count(); ++i)
        Place(cells[i], {left + (i % across + 0.5f) * cellWidth, top - (i / across + 0.5f) * cellHeight});
}

void Grid::OnEnable() {
    Single<Layout>().Add(*this);
}

void Grid::OnCreate() {
    // Marks the first layout as due.
    isRepositionDue = true;
}

void Grid::OnDisable() {
    Single<Layout>().Remove(*this);
}

void Grid::Describe(Class<Grid>& c) {
    FIELD(columns).Range(0, 1000);
    FIELD(wraps);
    FIELD(cellWidth).Range(0, 10'000);
    FIELD(cellHeight).Range(0, 10'000);
    FIELD(pivot);
    FIELD(order);
    FIELD(smoothing).Range(0, 999);
    FIELD(isRepositionDue);
    METHOD(Reposition);
}
COMPONENT(Grid);

void Table::Reposition() {
    isRepositionDue = false;
    const List<Ref<Object>> cells = GetCells();
    if (cells.IsEmpty()) return;
    const int across = GetColumns(cells.Count());
    // The cell size is the least that a column or row gets; larger widgets widen it.
    std::vector<float> widths(std::size_t(across), cellWidth);
    std::vector<float> heights(std::size_t((cells.Count() + across - 1) / across), cellHeight);
    for (int i = 0; i < cells.Count(); ++i) {
        const Ref<Widget> frame = Widget::FrameOf(*cells[i]);
        const Vec2 size = frame ? frame->GetSize() * Vec2(cells[i]->GetLocalScale()) : Vec2(0);
        float &width = widths[std::size_t(i % across)], &height = heights[std::size_t(i / across)];
        width = std::max(width, size.x);
        height = std::max(height, size.y);
    }

    // Begins one gap short, since there is one gap fewer than columns: widths 100 and 150 with a
    // gap of 10 make -10 + 110 + 160 = 260.
    Vec2 total{-gap.x, -gap.y};
    for (float width : widths) total.x += width + gap.x;
    for (float height : heights) total.y += height + gap.y;
    const Vec2 share = ShareOf(pivot);
    Vec2 corner{-share.x * total.x, (1 - share.y) * total.y};
    for (int i = 0; i < cells.Count(); ++i) {
        const int column = i % across;
        const float height = heights[std::size_t(i / across)];
        // Each row starts again at the left edge; `corner.y` moves down only after the last
        // column.
        if (column == 0) corner.x = -share.x * total.x;
        // The widget fills its place from the middle, wherever on it the object stands.
        const Ref<Widget> frame = Widget::FrameOf(*cells[i]);
        const Vec2 middle = frame ? frame->GetRect().Center() * Vec2(cells[i]->GetLocalScale()) : Vec2(0);
        Place(cells[i], Vec2(corner.x + widths[std::size_t(column)] / 2, corner.y - height / 2) - middle);
        corner.x += widths[std::size_t(column)] + gap.x;
        if (column == across - 1) corner.y -= height + gap.y;
    }
}

void Table::Describe(Class<Table>& c) {
    c.Base<Grid>();
    FIELD(gap);
}
COMPONENT(Table);

}  // namespace rovane
