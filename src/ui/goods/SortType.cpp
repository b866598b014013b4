/*
 * Steps through the sort orders, names them, and compares weapons or blueprints by the chosen one.
 * The two order structs only pass each pair on to the matching comparison in GameConfig.
 */
#include "ui/goods/SortType.h"

#include "core/Texts.h"
#include "data/GameConfig.h"

namespace rovane {

SortType GetNextSort(SortType order) {
    // Defense is 4, so after it comes (4 + 1) % 5 = 0, which is Level. An order added behind
    // Defense would never be reached until this bound is moved.
    return SortType((int(order) + 1) % (int(SortType::Defense) + 1));
}

std::string GetSortText(SortType order) {
    return L("GUI_" + std::string(NameOf(order)));
}

int WeaponOrder::operator()(const Shared<WeaponData>& a, const Shared<WeaponData>& b) const {
    switch (order) {
        case SortType::Level: return GameConfig::CompareWeaponsByLevel(a, b);
        case SortType::Rarity: return GameConfig::CompareWeaponsByRarity(a, b);
        case SortType::Type: return GameConfig::CompareWeaponsByType(a, b);
        case SortType::Offense: return GameConfig::CompareWeaponsByOffense(a, b);
        case SortType::Defense: return GameConfig::CompareWeaponsByDefense(a, b);
    }
    // Reached only with a value outside the enum; all weapons then count as equal.
    return 0;
}

int BlueprintOrder::operator()(const Shared<BlueprintData>& a, const Shared<BlueprintData>& b) const {
    switch (order) {
        case SortType::Level: return GameConfig::CompareBlueprintsByLevel(a, b);
        case SortType::Rarity: return GameConfig::CompareBlueprintsByRarity(a, b);
        case SortType::Type: return GameConfig::CompareBlueprintsByType(a, b);
        case SortType::Offense: return GameConfig::CompareBlueprintsByOffense(a, b);
        case SortType::Defense: return GameConfig::CompareBlueprintsByDefense(a, b);
    }
    return 0;
}

}  // namespace rovane
