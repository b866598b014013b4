/*
 * Gathers the units once, then kills them one by one from a routine.
 */
#include "battle/scripting/switches/KillUnitHelper.h"

namespace rovane {

UnitList KillUnitHelper::GetUnits() const {
    // The root wins over the list when both are set.
    return UnitRoot ? UnitRoot->GetAllInChildren<UnitBase>() : listUnits.Copy();
}

Routine KillUnitHelper::KillRoutine() {
    const UnitList units = GetUnits();
    co_await NextFrame();
    for (int i = 0; i < units.Count(); ++i) {
        // A unit may have died or gone during the frames before its turn.
        if (!units[i] || units[i]->IsDead()) continue;
        units[i]->Die();
        co_await NextFrame();
    }
}

void KillUnitHelper::Describe(Class<KillUnitHelper>& c) {
    FIELD(UnitRoot);
    FIELD(listUnits);
    METHOD(KillUnits);
}
COMPONENT(KillUnitHelper);

}  // namespace rovane
