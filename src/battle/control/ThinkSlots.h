#pragma once

#include <vector>

#include "core/Ref.h"

namespace rovane {

class UnitBase;

/// Lets a crowd think in turn: each unit once in `interval` seconds, a few of them at a time.
class ThinkSlots {
public:
    /// The first slot is due at once, the others follow at even distances.
    ThinkSlots(int count, float interval);

    const float interval;

    void AddToLeastLoaded(const Ref<UnitBase>& unit);
    void AddInTurn(const Ref<UnitBase>& unit);
    void Remove(const Ref<UnitBase>& unit);  // nothing when it is not here
    void Step(float seconds);

private:
    struct Slot {
        float timer = 0;  // seconds until it is due
        int load = 0;
        std::vector<Ref<UnitBase>> units;  // none where one has left
    };
    void Add(const Ref<UnitBase>& unit, int slot);
    static void Think(Slot& slot);

    std::vector<Slot> slots;
    int next = 0;
};

}  // namespace rovane
