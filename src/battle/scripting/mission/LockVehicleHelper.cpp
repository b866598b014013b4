/*
 * Passes its list of vehicles on to the battle's shared switches, and keeps no state of its own.
 */
#include "battle/scripting/mission/LockVehicleHelper.h"

#include "battle/scripting/switches/VehicleSwitches.h"

namespace rovane {

// The numbers go on as they are listed, from 1, with no shift to 0. Without the switches nothing
// happens.
void LockVehicleHelper::SetLockVehicle() {
    if (const Ref<VehicleSwitches> switches = VehicleSwitches::Instance())
        switches->LockVehicles(ListVehicle);
}

void LockVehicleHelper::UnlockVehicle() {
    if (const Ref<VehicleSwitches> switches = VehicleSwitches::Instance())
        switches->UnlockVehicles(ListVehicle);
}

void LockVehicleHelper::Describe(Class<LockVehicleHelper>& c) {
    FIELD(ListVehicle).Needed();
    METHOD(SetLockVehicle);
    METHOD(UnlockVehicle);
}
COMPONENT(LockVehicleHelper);

}  // namespace rovane
