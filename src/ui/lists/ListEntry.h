#pragma once

#include <any>
#include <functional>
#include <type_traits>

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

/// What one cell of a list shows: a copy of the screen's own entry, of whatever type. None when the screen
/// has none there.
using ListEntry = std::any;

/// Sets every widget of a cell from its entry. A cell has shown others before, and may be filled twice.
using FillCell = std::function<void(const Ref<Object>& cell, const ListEntry& entry)>;

/// Hears the taps on cells.
using ClickCell = std::function<void(const Ref<Object>& cell)>;

template <class T>
ListEntry ToEntry(const T& value) {
    if constexpr (std::is_constructible_v<bool, T> && std::is_class_v<T>)
        if (!value) return {};
    return value;
}

template <class T>
List<ListEntry> ToEntries(const List<T>& values) {
    List<ListEntry> entries = List<ListEntry>::Empty();
    entries.Items().reserve(std::size_t(values.Count()));
    for (const T& value : values) entries.Add(ToEntry(value));
    return entries;
}

/// Lets a list whose entries are T fill its cells by `fill(cell, const T& entry)`.
template <class T, class Fill>
FillCell FillFrom(Fill fill) {
    return [fill = std::move(fill)](const Ref<Object>& cell, const ListEntry& entry) {
        if (entry.has_value())
            fill(cell, std::any_cast<const T&>(entry));
        else
            fill(cell, T());
    };
}

}  // namespace rovane
