#include "battle/control/ColumnControl.h"

#include "battle/BattleScreen.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "data/player/BattleVehicleData.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

namespace {

void RebuildFormation() {
    if (const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance()) touch->RebuildFormation();
}

void ShowLocked(const VehicleUnit& vehicle) {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) {
        vehicle.vehicleControl->Deselect();
        screen->LockVehicle(vehicle.ID);
    }
}

bool IsSelected(const Ref<VehicleUnit>& vehicle) {
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    return touch && (touch->IsAllSelected() || touch->GetSelectedVehicle() == vehicle);
}

}  // namespace

// --- locks

void ColumnControl::LockVehicle(int position) {
    LockVehicles({position});
}

void ColumnControl::UnLockVehicle(int position) {
    UnlockVehicles({position});
}

void ColumnControl::LockVehicles(List<int> positions) {
    for (const int position : positions) {
        const Ref<VehicleUnit> vehicle = FindVehicleAt(position - 1);
        if (!vehicle || vehicle->IsDead()) continue;
        vehicle->vehicleControl->Lock();
        playerVehicles.Remove(vehicle);
        RebuildFormation();
        ShowLocked(*vehicle);
    }
}

void ColumnControl::UnlockVehicles(List<int> positions) {
    for (const int position : positions) {
        const Ref<VehicleUnit> vehicle = FindVehicleAt(position - 1);
        if (vehicle && !vehicle->IsDead()) Unlock(vehicle);
    }
}

void ColumnControl::LockAllVehicles() {
    for (const Ref<VehicleUnit>& vehicle : vehicles) {
        if (!vehicle) continue;
        vehicle->vehicleControl->Lock();
        ShowLocked(*vehicle);
    }
    playerVehicles.Clear();
    RebuildFormation();
}

void ColumnControl::UnLockAllVehicles() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle && !vehicle->IsDead() && !vehicle->IsAllSoldierDied && IsPlayerVehicle(*vehicle))
            Unlock(vehicle);
    RebuildFormation();
}

void ColumnControl::Unlock(const Ref<VehicleUnit>& vehicle) {
    vehicle->vehicleControl->Unlock();
    ReturnToPlayer(vehicle);
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) {
        if (IsSelected(vehicle)) vehicle->vehicleControl->Select();
        screen->UnLockVehicle(vehicle->ID);
    }
}

void ColumnControl::ReturnToPlayer(const Ref<VehicleUnit>& vehicle) {
    if (IsPlayerVehicle(*vehicle) && !playerVehicles.Contains(vehicle)) playerVehicles.Add(vehicle);
}

// --- what else a level does to them

void ColumnControl::SetRepairVehicle(int position, bool repair) {
    constexpr float UntilItIsEnded = 10000;
    const Ref<VehicleUnit> vehicle = FindVehicleAt(position);
    if (!vehicle || vehicle->IsDead()) return;
    if (repair)
        playerVehicles.Remove(vehicle);
    else
        ReturnToPlayer(vehicle);
    vehicle->SetRepair(repair ? 1 : 0, UntilItIsEnded);
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnVehicleRepair(vehicle->ID, repair);
}

void ColumnControl::SetRepairAllVehicle() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle) vehicle->SetRepair(1, 3);
}

void ColumnControl::HideVehicle(int position) {
    const Ref<VehicleUnit> vehicle = FindVehicleAt(position);
    if (!vehicle) return;
    vehicle->HideWithSoldiers();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->HideVehicle(vehicle->ID);
    playerVehicles.Remove(vehicle);
}

void ColumnControl::UnHideVehicle(int position) {
    const Ref<VehicleUnit> vehicle = FindVehicleAt(position);
    if (!vehicle) return;
    vehicle->ShowWithSoldiers();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->UnHideVehicle(vehicle->ID);
    ReturnToPlayer(vehicle);
}

void ColumnControl::TurnOnVehicleRevealer() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle && !vehicle->IsDead())
            if (const auto revealer = vehicle->GetObject().Get<FogOfWarRevealer>()) revealer->Active();
}

void ColumnControl::TurnOffVehicleRevealer() {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle)
            if (const auto revealer = vehicle->GetObject().Get<FogOfWarRevealer>()) revealer->Deactive();
}

void ColumnControl::SetAlliedEnemy(bool isAllied) {
    for (const Ref<UnitBase>& unit : GetAllUnits()) {
        const ZombieBase* const enemy = dynamic_cast<ZombieBase*>(unit.Get());
        if (!enemy || !(enemy->IsZombie() || enemy->IsAllied())) continue;
        if (enemy->ZombieType != ZombieType::EnemyMelee && enemy->ZombieType != ZombieType::EnemyRange)
            continue;
        unit->unitType = isAllied ? UnitType::ALLIED : UnitType::ZOMBIE;
        unit->GetObject().SetLayer(GetLayer(isAllied ? "Solider" : "Zombie"));
    }
}

// --- selection

void ColumnControl::SelectAllVehicles() {
    if (const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance()) touch->CreateFormation();
}

void ColumnControl::SelectVehicleFromHud(const std::string& vehicleId) {
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    const Ref<VehicleUnit> vehicle = FindVehicle(vehicleId);
    if (touch && vehicle) touch->ToggleVehicleSelection(vehicle);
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
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    const Ref<VehicleUnit> selected = touch ? touch->GetSelectedVehicle() : nullptr;
    for (const Shared<BattleVehicleData>& record : ListVehicleData)
        if (selected && record && record->ID == selected->ID) return record;
    return nullptr;
}

Ref<VehicleUnit> ColumnControl::FindVehicleAt(int position) const {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (position >= 0 && vehicle && vehicle->VIndex == position) return vehicle;
    return nullptr;
}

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
