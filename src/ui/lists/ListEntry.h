#pragma once

#include <any>
#include <functional>

#include "core/Pools.h"
#include "engine/scene/Object.h"

namespace rovane {

/// What one cell of a list shows: a copy of the screen's own entry, of whatever type.
using ListEntry = std::any;

/// Sets every widget of a cell from its entry: the cell has shown others before.
using FillCell = std::function<void(const Ref<Object>& cell, const ListEntry& entry)>;

/// Hears the taps on cells.
using ClickCell = std::function<void(const Ref<Object>& cell)>;

template <class T>
PooledList<ListEntry> ToEntries(const List<T>& values) {
    PooledList<ListEntry> entries(values.Count());
    for (const T& value : values) entries.Add(ListEntry(value));
    return entries;
}

/// `fill(cell, entry)` for entries of type T.
template <class T, class Fill>
FillCell FillFrom(Fill fill) {
    return [fill = std::move(fill)](const Ref<Object>& cell, const ListEntry& entry) mutable {
        fill(cell, std::any_cast<const T&>(entry));
    };
}

}  // namespace rovane
