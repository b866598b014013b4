/*
 * Carries out a mission's orders to the vehicles by looking them up in the unit register at each
 * call, so nothing is remembered here between calls. Orders for one vehicle go by its position,
 * the others walk the register. Repairs and hiding of a single vehicle are also reported to the
 * battle screen if there is one. Changing sides works on units of the enemy rather than on
 * vehicles.
 */
#include "battle/scripting/switches/VehicleSwitches.h"

#include "app/SoundManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/ColumnSpawn.h"
#include "battle/control/UnitRegister.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

Ref<VehicleSwitches> VehicleSwitches::Instance() {
    // Searched for at each call and not stored, so no reference outlives the scene.
    return Scenes::Find<VehicleSwitches>();
}

// --- locks

void VehicleSwitches::LockVehicle(int position) {
    // The single forms wrap the position in a list, so the count from 1 is converted in one place,
    // FindLivingAt.
    LockVehicles({position});
}

void VehicleSwitches::UnLockVehicle(int position) {
    UnlockVehicles({position});
}

void VehicleSwitches::LockVehicles(List<int> positions) {
    for (const Ref<VehicleUnit>& vehicle : FindLivingAt(positions)) vehicle->vehicleControl->Lock();
}

void VehicleSwitches::UnlockVehicles(List<int> positions) {
    for (const Ref<VehicleUnit>& vehicle : FindLivingAt(positions)) vehicle->vehicleControl->Unlock();
}

void VehicleSwitches::LockAllVehicles() {
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle) vehicle->vehicleControl->Lock();
}

void VehicleSwitches::UnLockAllVehicles() {
    // Narrower than locking: a vehicle that is not the player's, or has no crew, stays as it is.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && Column::IsPlayerVehicle(*vehicle) && vehicle->IsManned())
            vehicle->vehicleControl->Unlock();
}

// Turns positions counted from 1 into register places counted from 0: {1, 3} looks up places 0 and
// 2. Unknown or dead vehicles are left out, so the result may be shorter than the input, or empty.
VehicleList VehicleSwitches::FindLivingAt(const List<int>& positions) {
    VehicleList found = VehicleList::Empty();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    for (const int position : positions)
        if (const Ref<VehicleUnit> vehicle = units->FindVehicleAt(position - 1);
            vehicle && !vehicle->IsDead())
            found.Add(vehicle);
    return found;
}

// --- what else a level does to them

void VehicleSwitches::SetRepairVehicle(int position, bool repair) {
    // At 10000 seconds, close to three hours, the repair in practice lasts until a call with
    // repair set to false.
    constexpr float UntilItIsEnded = 10000;
    // The position is used as it is, counted from 0, unlike in the lock calls.
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicleAt(position);
    if (!vehicle || vehicle->IsDead()) return;
    vehicle->SetRepair(repair ? 1 : 0, UntilItIsEnded);
    // The sound marks only the start of a repair, and is skipped where no sound manager exists.
    if (repair && SoundManager::instance)
        SoundManager::instance->PlayAtPoint("Hammer"_sound, vehicle->GetObject().GetPosition());
    // The screen knows vehicles by ID, not by their position in the column.
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnVehicleRepair(vehicle->ID, repair);
}

void VehicleSwitches::SetRepairAllVehicle() {
    // Ends by itself after 3 seconds, and neither plays the sound nor tells the screen.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle) vehicle->SetRepair(1, 3);
}

void VehicleSwitches::HideVehicle(int position) {
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicleAt(position);
    if (!vehicle) return;
    // The vehicle and its crew are hidden even when there is no screen to tell.
    vehicle->HideWithSoldiers();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->HideVehicle(vehicle->ID);
}

void VehicleSwitches::UnHideVehicle(int position) {
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicleAt(position);
    if (!vehicle) return;
    vehicle->ShowWithSoldiers();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->UnHideVehicle(vehicle->ID);
}

void VehicleSwitches::TurnOnVehicleRevealer() {
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && !vehicle->IsDead())
            if (const auto revealer = vehicle->GetObject().Get<FogOfWarRevealer>()) revealer->Active();
}

void VehicleSwitches::TurnOffVehicleRevealer() {
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle)
            if (const auto revealer = vehicle->GetObject().Get<FogOfWarRevealer>()) revealer->Deactive();
}

void VehicleSwitches::SetAlliedEnemy(bool isAllied) {
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits()) {
        const ZombieBase* const enemy = dynamic_cast<ZombieBase*>(unit.Get());
        // Accepts both sides, so that units which changed over earlier are found again on the way
        // back.
        if (!enemy || !(enemy->IsZombie() || enemy->IsAllied())) continue;
        if (!IsSoldier(enemy->ZombieType)) continue;
        // Type and layer must change together: CountUnitTrigger, for one, goes by the type, while
        // BoxTrigger goes by the layer.
        unit->unitType = isAllied ? UnitType::ALLIED : UnitType::ZOMBIE;
        unit->GetObject().SetLayer(GetLayer(isAllied ? "Solider" : "Zombie"));
    }
}

void VehicleSwitches::ReplaceSoldierWeapon(int vehicleIndex, int seat, const std::string& weaponName,
                                           int level) {
    // Runs as a routine of this component, so the call may return before the change is complete.
    Run(ColumnSpawn::ReplaceSoldierWeapon(vehicleIndex, seat, weaponName, level));
}

void VehicleSwitches::Describe(Class<VehicleSwitches>& c) {
    METHOD(LockVehicle);
    METHOD(UnLockVehicle);
    METHOD(LockVehicles);
    METHOD(UnlockVehicles);
    METHOD(LockAllVehicles);
    METHOD(UnLockAllVehicles);
    METHOD(SetRepairVehicle);
    METHOD(SetRepairAllVehicle);
    METHOD(HideVehicle);
    METHOD(UnHideVehicle);
    METHOD(TurnOnVehicleRevealer);
    METHOD(TurnOffVehicleRevealer);
    METHOD(TurnOnAlliedEnemy);
    METHOD(TurnOffAlliedEnemy);
    METHOD(ReplaceSoldierWeapon);
}
COMPONENT(VehicleSwitches);

}  // namespace rovane
