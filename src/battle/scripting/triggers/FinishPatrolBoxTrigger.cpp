#include "battle/scripting/triggers/FinishPatrolBoxTrigger.h"

#include "engine/physics/Collider.h"

namespace rovane {

void FinishPatrolBoxTrigger::OnTriggerEnter(Collider& other) {
    // By name: zombies and people on foot both have a patrol, and nothing else in common.
    if (TargetMask.Has(other.GetObject().GetLayer())) other.GetObject().Send("NextPatrolPoint");
}

void FinishPatrolBoxTrigger::Describe(Class<FinishPatrolBoxTrigger>& c) {
    FIELD(TargetMask).Needed();
}
COMPONENT(FinishPatrolBoxTrigger);

}  // namespace rovane
