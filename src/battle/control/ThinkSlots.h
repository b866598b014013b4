#pragma once

#include <vector>

#include "core/List.h"
#include "core/Ref.h"

namespace rovane {

class UnitBase;

/// Lets a crowd think in turn: every unit once in a cycle, a few of them at a time.
class ThinkSlots {
public:
    ThinkSlots(int count, float interval);

    const float interval;  // seconds from one thought of a unit to its next

    /// The first slot is due at once, the others follow at even distances.
    void Start();
    void AddToLeastLoaded(UnitBase& unit);
    void AddInTurn(UnitBase& unit);
    void Remove(const UnitBase& unit);  // nothing when it is not here
    void Step(float seconds);
    int GetLoad(int slot) const;

private:
    struct Slot {
        float timer = 0;  // seconds until it is due
        std::vector<Ref<UnitBase>> units;
    };
    void Add(UnitBase& unit, int slot);
    void Think(Slot& slot);

    std::vector<Slot> slots;
    int next = 0;
};

}  // namespace rovane
