/*
 * Gives registered vehicles a noise component, or takes it away again. The four public methods go
 * through the unit register with the same helper and differ only in the change they make and in
 * whether the ID list picks the vehicles. No record is kept of who was made loud: removal goes by
 * what it finds on the vehicle.
 */
#include "battle/vehicles/AddNoiseToVehicleManager.h"

#include "battle/control/UnitRegister.h"
#include "battle/units/UnitNoise.h"
#include "battle/vehicles/VehicleUnit.h"

namespace rovane {

namespace {

// Without a register nothing happens, and empty entries are skipped, so a change can rely on its
// vehicle.
template <class Change>
void ForEachVehicle(Change change) {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (!units) return;
    for (const Ref<VehicleUnit>& vehicle : units->GetVehicles())
        if (vehicle) change(*vehicle);
}

// A vehicle without noise is passed over. Unlike AddNoise this does not ask whether the vehicle is
// dead, so a wreck can be silenced too.
void RemoveNoise(const VehicleUnit& vehicle) {
    if (const Ref<UnitNoise> noise = vehicle.GetObject().Get<UnitNoise>()) Destroy(Ref<Component>(noise));
}

}  // namespace

void AddNoiseToVehicleManager::AddNoise(const VehicleUnit& vehicle) const {
    if (vehicle.IsDead()) return;
    const Ref<UnitNoise> noise = vehicle.GetObject().Add<UnitNoise>();
    noise->Range = NoiseRange;
    noise->isOn = true;
}

// An empty list matches no vehicle, so both methods "with ID" then do nothing.
bool AddNoiseToVehicleManager::IsListed(const VehicleUnit& vehicle) const {
    return ListIDVehicle.Contains(vehicle.ID);
}

void AddNoiseToVehicleManager::AddToAll() {
    ForEachVehicle([&](const VehicleUnit& vehicle) { AddNoise(vehicle); });
}
void AddNoiseToVehicleManager::AddToVehicleWithID() {
    ForEachVehicle([&](const VehicleUnit& vehicle) {
        if (IsListed(vehicle)) AddNoise(vehicle);
    });
}
void AddNoiseToVehicleManager::RemoveAllNoise() {
    ForEachVehicle(RemoveNoise);
}
void AddNoiseToVehicleManager::RemoveNoiseWithID() {
    ForEachVehicle([&](const VehicleUnit& vehicle) {
        if (IsListed(vehicle)) RemoveNoise(vehicle);
    });
}

void AddNoiseToVehicleManager::Describe(Class<AddNoiseToVehicleManager>& c) {
    FIELD(NoiseRange).Range(0, 1000);
    FIELD(ListIDVehicle);
    METHOD(AddToAll);
    METHOD(AddToVehicleWithID);
    METHOD(RemoveAllNoise);
    METHOD(RemoveNoiseWithID);
}
COMPONENT(AddNoiseToVehicleManager);

}  // namespace rovane
