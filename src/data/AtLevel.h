#pragma once

#include "core/List.h"

namespace rovane {

/// The entry of a table whose index is the level. Levels come from the service and may lie outside: those
/// get the nearest entry, or none when the table is empty.
template <class T>
T AtLevel(const List<T>& table, int level) {
    if (table.IsEmpty()) return T();
    return table[level < 0 ? 0 : level < table.Count() ? level : table.Count() - 1];
}

}  // namespace rovane
