#pragma once

#include "battle/units/UnitBase.h"

namespace rovane {

/// Ends a set of units, one a frame: those below an object, or those of its list.
class KillUnitHelper final : public Component {
public:
    Ref<Object> UnitRoot;
    UnitList listUnits = UnitList::Empty();

    void KillUnits() { Run(KillRoutine()); }
    UnitList GetUnits() const;

    static void Describe(Class<KillUnitHelper>& c);

private:
    Routine KillRoutine();
};

}  // namespace rovane
