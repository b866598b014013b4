/*
 * Fires onVerified when VerifyTeamID gets a unit whose TeamID equals its own; null and other teams
 * do nothing.
 */
#include "battle/units/TeamIDHelper.h"

#include "battle/units/UnitBase.h"

namespace rovane {

void TeamIDHelper::VerifyTeamID(Ref<UnitBase> unit) {
    if (unit && unit->TeamID == TeamID) onVerified.Fire();
}

void TeamIDHelper::Describe(Class<TeamIDHelper>& c) {
    FIELD(TeamID);
    FIELD(onVerified);
    METHOD(VerifyTeamID);
}
COMPONENT(TeamIDHelper);

}  // namespace rovane
