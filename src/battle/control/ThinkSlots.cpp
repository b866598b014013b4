/*
 * Spreads units over slots whose timers run out at different moments, so that each Step wakes only
 * the slots that are due. Adding puts a unit in a slot, Step counts the timers down, and Think
 * calls the units of a due slot and then clears out the gaps that Remove has left.
 */
#include "battle/control/ThinkSlots.h"

#include <algorithm>

#include "battle/units/UnitBase.h"
#include "engine/scene/World.h"

namespace rovane {

ThinkSlots::ThinkSlots(int count, float interval) : interval(interval), slots(std::size_t(count)) {
    // 14 slots over 0.35 seconds start 0.025 apart.
    for (int i = 0; i < count; ++i) slots[std::size_t(i)].timer = float(i) * (interval / float(count));
}

void ThinkSlots::AddToLeastLoaded(const Ref<UnitBase>& unit) {
    const auto isLighter = [](const Slot& a, const Slot& b) { return a.load < b.load; };
    // Among equals the first slot wins.
    Add(unit, int(std::min_element(slots.begin(), slots.end(), isLighter) - slots.begin()));
}

void ThinkSlots::AddInTurn(const Ref<UnitBase>& unit) {
    Add(unit, next);
    next = (next + 1) % int(slots.size());
}

void ThinkSlots::Add(const Ref<UnitBase>& unit, int slot) {
    unit->GapIndex = slot;
    slots[std::size_t(slot)].units.push_back(unit);
    ++slots[std::size_t(slot)].load;
}

void ThinkSlots::Remove(const Ref<UnitBase>& unit) {
    for (Slot& slot : slots)
        for (Ref<UnitBase>& entry : slot.units)
            if (entry == unit) {
                // Only blanked: this may run inside Think's loop, where erasing would shift the
                // entries and skip one.
                entry = nullptr;
                --slot.load;
                return;
            }
}

void ThinkSlots::Step(float seconds) {
    for (Slot& slot : slots) {
        slot.timer -= seconds;
        if (slot.timer > 0) continue;
        // Adding keeps the lateness, so the rhythm does not drift.
        slot.timer += interval;
        Think(slot);
    }
}

/// A thought can kill units and bring new ones: entries stay in place meanwhile.
void ThinkSlots::Think(Slot& slot) {
    // By index, since a newcomer may make the vector move its storage.
    for (std::size_t i = 0; i < slot.units.size(); ++i)
        if (const Ref<UnitBase> unit = slot.units[i]) Guarded(*unit, "TickAI", [&] { unit->TickAI(); });
    std::erase(slot.units, nullptr);
    slot.load = int(slot.units.size());  // also without those who were destroyed and never left
}

}  // namespace rovane
