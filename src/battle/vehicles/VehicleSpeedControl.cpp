/*
 * Sets the vehicle's speed anew at each physics step, lowered by a percentage while a zombie is in
 * range.
 */
#include "battle/vehicles/VehicleSpeedControl.h"

#include "battle/vehicles/VehicleUnit.h"

namespace rovane {

void VehicleSpeedControl::OnCreate() {
    vehicle = GetObject().Get<VehicleUnit>();
}

void VehicleSpeedControl::OnPhysicsStep() {
    if (RangeSlowDownNearZombie <= 0 || SlowDownPercent <= 0 || !vehicle || vehicle->IsDead()) return;
    const bool isClear = vehicle->FindUnitsInRadius(RangeSlowDownNearZombie, {UnitType::ZOMBIE}).IsEmpty();
    // Starts from currentSpeed, which stays untouched, so the slowdown does not add up: 30 percent
    // gives 0.7 of it at every step.
    vehicle->SetMoveSpeed(vehicle->currentSpeed * (isClear ? 1 : (100 - SlowDownPercent) / 100));
}

void VehicleSpeedControl::Describe(Class<VehicleSpeedControl>& c) {
    FIELD(RangeSlowDownNearZombie).Range(0, 100);
    FIELD(SlowDownPercent).Range(0, 100);
}
COMPONENT(VehicleSpeedControl);

}  // namespace rovane
