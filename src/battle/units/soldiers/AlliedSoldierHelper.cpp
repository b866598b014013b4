/*
 * Sends the living soldiers of a spawner to one object's place, as a patrol of a single point.
 */
#include "battle/units/soldiers/AlliedSoldierHelper.h"

#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "battle/units/soldiers/AlliedSoliderSpawner.h"

namespace rovane {

void AlliedSoldierHelper::MoveToTarget() {
    if (!spawner || !targetMove) return;
    const Vec3 there = targetMove->GetPosition();
    for (const Ref<AlliedSoliderBase>& soldier : spawner->GetSoldiers()) {
        if (!soldier || !soldier->IsAlive()) continue;
        // Has to come before the change of state: it sets the patrol index back to 0, without
        // which a finished patrol would drop straight to IDLE.
        soldier->SetupPatrol({there}, there, false, false, 0);
        soldier->ChangeState(UnitState::PATROLING);
    }
}

void AlliedSoldierHelper::Describe(Class<AlliedSoldierHelper>& c) {
    FIELD(spawner).Needed();
    FIELD(targetMove).Needed();
    METHOD(MoveToTarget);
}
COMPONENT(AlliedSoldierHelper);

}  // namespace rovane
