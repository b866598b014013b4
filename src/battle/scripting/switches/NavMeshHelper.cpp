/*
 * Reads the target's position once, at the call, so the agent does not follow a target that moves
 * on afterwards.
 */
#include "battle/scripting/switches/NavMeshHelper.h"

#include "engine/navigation/NavAgent.h"

namespace rovane {

void NavMeshHelper::SetDestinationTarget(const Ref<Object>& target) {
    const Ref<NavAgent> agent = GetObject().Get<NavAgent>();
    if (agent && target) agent->SetDestination(target->GetPosition());
}

void NavMeshHelper::Describe(Class<NavMeshHelper>& c) {
    METHOD(SetDestinationTarget);
}
COMPONENT(NavMeshHelper);

}  // namespace rovane
