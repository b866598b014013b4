#pragma once

#include "battle/units/UnitBase.h"

namespace rovane {

/// For how long a zombie still thinks of somebody; each unit stands in it once.
class TargetMemory {
public:
    void Remember(const Ref<UnitBase>& unit, float seconds);  // keeps the time of one that is known
    void Forget(const Ref<UnitBase>& unit);
    bool Has(const Ref<UnitBase>& unit) const { return GetTimeLeft(unit) > 0; }
    float GetTimeLeft(const Ref<UnitBase>& unit) const;  // 0: forgotten
    void Clear() { entries.clear(); }
    /// Calls `forgotten` with each one whose time is over.
    template <class F>
    void Step(float seconds, F forgotten) {
        for (std::size_t i = 0; i < entries.size();) {
            entries[i].seconds -= seconds;
            if (entries[i].seconds > 0) {
                ++i;
                continue;
            }
            const Ref<UnitBase> unit = entries[i].unit;
            entries.erase(entries.begin() + std::ptrdiff_t(i));
            forgotten(unit);
        }
    }

private:
    struct Entry {
        Ref<UnitBase> unit;
        float seconds;  // left
    };
    std::vector<Entry> entries;
};

}  // namespace rovane
