/*
 * Entries are found by comparing units, so one that is absent or forgotten simply reads as 0
 * seconds left.
 */
#include "battle/zombies/TargetMemory.h"

#include <algorithm>

namespace rovane {

// Holds the unit by reference, so use the result only while that reference lives.
static auto IsOf(const Ref<UnitBase>& unit) {
    return [&unit](const auto& entry) { return entry.unit == unit; };
}

void TargetMemory::Remember(const Ref<UnitBase>& unit, float seconds) {
    if (std::none_of(entries.begin(), entries.end(), IsOf(unit))) entries.push_back({unit, seconds});
}

void TargetMemory::Forget(const Ref<UnitBase>& unit) {
    std::erase_if(entries, IsOf(unit));
}

float TargetMemory::GetTimeLeft(const Ref<UnitBase>& unit) const {
    const auto entry = std::find_if(entries.begin(), entries.end(), IsOf(unit));
    return entry == entries.end() ? 0 : entry->seconds;
}

}  // namespace rovane
