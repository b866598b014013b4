#pragma once

#include <string>

#include "core/Enum.h"
#include "core/Shared.h"

namespace rovane {

struct BlueprintData;
struct WeaponData;

/// What the lists of weapons and vehicles are ordered by. Vehicles know the first two.
ENUM(SortType, Level, Rarity, Type, Offense, Defense)

SortType GetNextSort(SortType order);     // for the button that goes through them
std::string GetSortText(SortType order);  // for its label

/// For Sort: Sort(weapons, WeaponOrder{SortType::Rarity}).
struct WeaponOrder {
    SortType order;
    int operator()(const Shared<WeaponData>& a, const Shared<WeaponData>& b) const;
};
struct BlueprintOrder {
    SortType order;
    int operator()(const Shared<BlueprintData>& a, const Shared<BlueprintData>& b) const;
};

}  // namespace rovane
