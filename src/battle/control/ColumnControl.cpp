/*
 * Carries out what a level or the battle's screen asks of the vehicles that its base class holds:
 * locks, repair, hiding, fog revealers, and the side on which enemy soldiers stand. A position or
 * ID is first turned into a vehicle, then the vehicle is changed, and then the screen or the
 * column is told, if there is one. The public lock calls differ only in how they gather their
 * list; all of them end in Lock or Unlock.
 */
#include "battle/control/ColumnControl.h"

#include "app/SoundManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "data/player/BattleVehicleData.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

// --- locks

void ColumnControl::LockVehicle(int position) {
    LockVehicles({position});
}

void ColumnControl::UnLockVehicle(int position) {
    UnlockVehicles({position});
}

void ColumnControl::LockVehicles(List<int> positions) {
    Lock(FindLivingAt(positions));
}

void ColumnControl::UnlockVehicles(List<int> positions) {
    Unlock(FindLivingAt(positions));
}

void ColumnControl::LockAllVehicles() {
    // Hands over the register's list as it is, empty entries included, which is why Lock tests
    // each one.
    Lock(vehicles);
}

void ColumnControl::UnLockAllVehicles() {
    VehicleList manned = VehicleList::Empty();
    // One whose soldiers have all died stays locked, even if the vehicle itself is not dead.
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle && !vehicle->IsDead() && !vehicle->IsAllSoldierDied && IsPlayerVehicle(*vehicle))
            manned.Add(vehicle);
    Unlock(manned);
}

void ColumnControl::Lock(const VehicleList& list) {
    for (const Ref<VehicleUnit>& vehicle : list)
        if (vehicle) vehicle->vehicleControl->Lock();
    if (const Ref<Column> column = Column::Instance()) column->Leave(list);
}

// Expects a list without empty entries; both ways into it, FindLivingAt and UnLockAllVehicles,
// leave them out.
void ColumnControl::Unlock(const VehicleList& list) {
    for (const Ref<VehicleUnit>& vehicle : list) vehicle->vehicleControl->Unlock();
    if (const Ref<Column> column = Column::Instance()) column->Return(list);
}

VehicleList ColumnControl::FindLivingAt(const List<int>& positions) const {
    VehicleList found = VehicleList::Empty();
    // Turns the count from 1 into the count from 0: position 1 looks for 0, and position 0 looks
    // for -1, which finds nobody. A position given twice puts its vehicle on the list twice.
    for (const int position : positions)
        if (const Ref<VehicleUnit> vehicle = FindVehicleAt(position - 1); vehicle && !vehicle->IsDead())
            found.Add(vehicle);
    return found;
}

// --- what else a level does to them

void ColumnControl::SetRepairVehicle(int position, bool repair) {
    constexpr float UntilItIsEnded = 10000;
    // Taken as it is, without the step down that locks make: LockVehicle(1) and
    // SetRepairVehicle(0, true) mean the same vehicle.
    const Ref<VehicleUnit> vehicle = FindVehicleAt(position);
    if (!vehicle || vehicle->IsDead()) return;
    vehicle->SetRepair(repair ? 1 : 0, UntilItIsEnded);
    // The hammer is heard only when the repair begins; the screen hears of its end, too.
    if (repair && SoundManager::instance)
        SoundManager::instance->PlayAtPoint("Hammer", vehicle->GetObject().GetPosition());
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnVehicleRepair(vehicle->ID, repair);
}

// Neither plays the hammer nor tells the screen, unlike SetRepairVehicle.
void ColumnControl::SetRepairAllVehicle() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle) vehicle->SetRepair(1, 3);
}

void ColumnControl::HideVehicle(int position) {
    const Ref<VehicleUnit> vehicle = FindVehicleAt(position);
    if (!vehicle) return;
    vehicle->HideWithSoldiers();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->HideVehicle(vehicle->ID);
    // It leaves only `playerVehicles`. In `vehicles` it stays, or UnHideVehicle could not find it
    // by its position.
    playerVehicles.Remove(vehicle);
}

void ColumnControl::UnHideVehicle(int position) {
    const Ref<VehicleUnit> vehicle = FindVehicleAt(position);
    if (!vehicle) return;
    vehicle->ShowWithSoldiers();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->UnHideVehicle(vehicle->ID);
    // Without the second test, a vehicle shown twice in a row would stand in the list twice.
    if (IsPlayerVehicle(*vehicle) && !playerVehicles.Contains(vehicle)) playerVehicles.Add(vehicle);
}

void ColumnControl::TurnOnVehicleRevealer() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle && !vehicle->IsDead())
            if (const auto revealer = vehicle->GetObject().Get<FogOfWarRevealer>()) revealer->Active();
}

// The dead are included here, though TurnOnVehicleRevealer passes them over: a revealer that was
// on when its vehicle died can still be switched off.
void ColumnControl::TurnOffVehicleRevealer() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle)
            if (const auto revealer = vehicle->GetObject().Get<FogOfWarRevealer>()) revealer->Deactive();
}

void ColumnControl::SetAlliedEnemy(bool isAllied) {
    for (const Ref<UnitBase>& unit : GetAllUnits()) {
        const ZombieBase* const enemy = dynamic_cast<ZombieBase*>(unit.Get());
        // Both sides are let through, because those who changed sides in one call must be found
        // again by the call that brings them back.
        if (!enemy || !(enemy->IsZombie() || enemy->IsAllied())) continue;
        // Only these two kinds change sides; other zombies and allies stay what they are.
        if (enemy->ZombieType != ZombieType::EnemyMelee && enemy->ZombieType != ZombieType::EnemyRange)
            continue;
        // Side and layer change together: ALLIED goes with the layer "Solider", ZOMBIE with
        // "Zombie". A repeated call sets the same values again.
        unit->unitType = isAllied ? UnitType::ALLIED : UnitType::ZOMBIE;
        unit->GetObject().SetLayer(GetLayer(isAllied ? "Solider" : "Zombie"));
    }
}

// --- selection

void ColumnControl::SelectAllVehicles() {
    if (const Ref<Column> column = Column::Instance()) column->CreateFormation();
}

void ColumnControl::SelectVehicleFromHud(const std::string& vehicleId) {
    const Ref<Column> column = Column::Instance();
    const Ref<VehicleUnit> vehicle = FindVehicle(vehicleId);
    // An unknown ID must stop here: ToggleVehicleSelection takes a null vehicle as an order to
    // select nothing.
    if (column && vehicle) column->ToggleVehicleSelection(vehicle);
}

void ColumnControl::OnVehicleSelected3D(const std::string& vehicleId, bool isBuildVeh) {
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->On3DVehicleSelectedToGUI(vehicleId, isBuildVeh);
}

void ColumnControl::OnAllVehiclesSelected3D(const VehicleList& list) {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->On3DSelectAllVehicle(list);
}

void ColumnControl::SwitchVehicleLayout(const std::string& vehicleId, ELayoutVehicle layout) {
    if (const Ref<VehicleUnit> vehicle = FindVehicle(vehicleId)) vehicle->SwitchLayout(layout);
}

Shared<BattleVehicleData> ColumnControl::GetCurrentVehicleData() const {
    const Ref<Column> column = Column::Instance();
    // Without a column nobody is selected, and the search below ends with null.
    const Ref<VehicleUnit> selected = column ? column->GetSelectedVehicle() : nullptr;
    for (const Shared<BattleVehicleData>& record : ListVehicleData)
        if (selected && record && record->ID == selected->ID) return record;
    return nullptr;
}

Ref<VehicleUnit> ColumnControl::FindVehicleAt(int position) const {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (position >= 0 && vehicle && vehicle->VIndex == position) return vehicle;
    return nullptr;
}

// Finds dead vehicles, too; whoever needs a living one must ask for that himself.
Ref<VehicleUnit> ColumnControl::FindVehicle(const std::string& vehicleId) const {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle && vehicle->ID == vehicleId) return vehicle;
    return nullptr;
}

void ColumnControl::Describe(Class<ColumnControl>& c) {
    c.Base<UnitRegister>();
    FIELD(ListVehicleData);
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
    METHOD(SelectAllVehicles);
    METHOD(SwitchVehicleLayout);
}

}  // namespace rovane
