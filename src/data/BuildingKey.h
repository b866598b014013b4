#pragma once

#include "core/CodeName.h"

namespace rovane {

/// The key of a building's row, as the program's code says it itself:
///
///     user.FindBuilding("B_Farm"_building)
///
/// A plain text like those of CodeName; `rovane --check` reports those that the table does not have.
struct BuildingKey {
    explicit BuildingKey(const char* name) : name(name), next(first) { first = this; }

    const char* const name;
    const BuildingKey* const next;
    static inline constinit const BuildingKey* first = nullptr;
};

template <Letters name>
inline const BuildingKey KnownBuilding{name.all};

template <Letters name>
constexpr const char* operator""_building() {
    static_cast<void>(&KnownBuilding<name>);
    return name.all;
}

}  // namespace rovane
