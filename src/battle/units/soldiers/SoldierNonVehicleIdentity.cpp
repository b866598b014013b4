/*
 * Registers the component and declares its two mark references as fields that have to be set.
 */
#include "battle/units/soldiers/SoldierNonVehicleIdentity.h"

#include "engine/render/GroundMark.h"

namespace rovane {

void SoldierNonVehicleIdentity::Describe(Class<SoldierNonVehicleIdentity>& c) {
    FIELD(spGrpSoldier).Needed();
    FIELD(spSelectedSolider).Needed();
}
COMPONENT(SoldierNonVehicleIdentity);

}  // namespace rovane
