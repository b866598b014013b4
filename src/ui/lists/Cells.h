#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Listener;

/// So many shown cells below a grid, which lays itself out: those that are there are used again, the missing
/// ones are copies of `sample` (none: of the first cell), the surplus is hidden. A used cell still shows what
/// it did before, so set every widget of it.
///
///     const List<Ref<ShopCard>> cards = ShowCells<ShopCard>(CardGrid, offers.Count());
///     for (int i = 0; i < offers.Count(); ++i) cards[i]->Set(offers[i]);
List<Ref<Object>> ShowCells(const Ref<Object>& grid, int count, Ref<Object> sample = nullptr);

/// The touches of a cell that is tapped as a whole: the icon in it no longer tells of itself.
Ref<Listener> ListenToCell(const Ref<Object>& cell);

template <class T>
List<Ref<T>> ShowCells(const Ref<Object>& grid, int count, const Ref<Object>& sample = nullptr) {
    List<Ref<T>> cells = List<Ref<T>>::Empty();
    for (const Ref<Object>& cell : ShowCells(grid, count, sample)) cells.Add(cell->Get<T>());
    return cells;
}

}  // namespace rovane
