/*
 * Asks the battle's shared vehicle switches to change a soldier's weapon, and does nothing without
 * them.
 */
#include "battle/scripting/mission/ReplaceWeaponHelper.h"

#include "battle/scripting/switches/VehicleSwitches.h"

namespace rovane {

void ReplaceWeaponHelper::ReplaceWeapon() {
    // Scenes count both slots from 1 and the switches from 0, so vehicle 2, soldier 1 goes on as 1
    // and 0.
    if (const Ref<VehicleSwitches> switches = VehicleSwitches::Instance())
        switches->ReplaceSoldierWeapon(VehicleSlot - 1, SoldierSlot - 1, WeaponName, Level);
}

void ReplaceWeaponHelper::Describe(Class<ReplaceWeaponHelper>& c) {
    FIELD(VehicleSlot).Needed().Range(1, 100);
    FIELD(SoldierSlot).Needed().Range(1, 100);
    FIELD(WeaponName).Needed();
    FIELD(Level);
    METHOD(ReplaceWeapon);
}
COMPONENT(ReplaceWeaponHelper);

}  // namespace rovane
