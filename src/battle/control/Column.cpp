#include "battle/control/Column.h"

#include <algorithm>

#include "battle/BattleScreen.h"
#include "battle/control/FormationLayout.h"
#include "battle/control/GameManager.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/render/GroundMark.h"

namespace rovane {

namespace {

bool IsOwn(const Ref<VehicleUnit>& vehicle) {
    return vehicle && vehicle->TeamID == 0 && vehicle->vehicleControl;
}

/// It lives, and somebody is left to drive it.
bool IsFit(const VehicleUnit& vehicle) {
    return !vehicle.IsDead() && !vehicle.IsAllSoldierDied;
}

/// With vehicles that nobody sees, their soldiers show what is selected.
void ShowSoldierMarks(const VehicleUnit& vehicle, bool isShown) {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->InvisibleVehicle) return;
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders) {
        if (!soldier || (isShown && soldier->IsDead())) continue;
        if (const Ref<GroundMark> mark = soldier->GetSelectedMarkSprite())
            mark->GetObject().SetActive(isShown);
    }
}

void ShowSelected(const VehicleUnit& vehicle, bool isSelected) {
    if (isSelected)
        vehicle.vehicleControl->Select();
    else
        vehicle.vehicleControl->Deselect();
    ShowSoldierMarks(vehicle, isSelected);
}

}  // namespace

Ref<Column> Column::Instance() {
    return Scenes::Find<Column>();
}

// --- Selection

const Column::Vehicles& Column::RefreshSelection() {
    selection.Clear();
    if (const Ref<GameManager> battle = GameManager::Instance())
        for (const Ref<VehicleUnit>& vehicle : battle->GetPlayerVehicles())
            if (IsOwn(vehicle) && IsFit(*vehicle)) selection.Add(vehicle);
    return selection;
}

void Column::SetAllSelected(bool isSelected) {
    allSelected = isSelected;
    RefreshSelection();
    if (isSelected) return MatchSpeed();
    if (const Ref<GameManager> battle = GameManager::Instance())
        for (const Ref<VehicleUnit>& vehicle : battle->GetVehicles())
            if (IsOwn(vehicle)) vehicle->ClearSpeedOverride();
}

/// All drive as fast as the slowest of them.
void Column::MatchSpeed() {
    float speed = 1000;
    for (const Ref<VehicleUnit>& vehicle : selection) speed = std::min(speed, vehicle->currentSpeed);
    for (const Ref<VehicleUnit>& vehicle : selection) vehicle->OverrideSpeed(speed);
}

void Column::DeselectAll() {
    SetAllSelected(false);
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle) return;
    // Of those that take no orders now, too: nobody else would ever unmark them.
    for (const Ref<VehicleUnit>& vehicle : battle->GetVehicles())
        if (IsOwn(vehicle)) ShowSelected(*vehicle, false);
}

void Column::SelectVehicle(const Ref<VehicleUnit>& vehicle) {
    if (!vehicle || vehicle == selectedVehicle) return;
    DeselectAll();
    Choose(vehicle);
}

void Column::ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle) {
    DeselectAll();
    Choose(vehicle == selectedVehicle ? nullptr : vehicle);
}

void Column::Choose(const Ref<VehicleUnit>& vehicle) {
    selectedVehicle = vehicle;
    if (vehicle) ShowSelected(*vehicle, true);
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->OnVehicleSelected3D(vehicle ? vehicle->ID : "", vehicle && vehicle->IsWallBuilder());
}

void Column::CreateFormation() {
    const bool isOn = allSelected;
    if (isOn && Scenes::GetActive() == "C1L0") return;  // the first lesson is about the column
    DeselectAll();
    if (!isOn && !selection.IsEmpty()) {
        selectedVehicle = nullptr;
        SetAllSelected(true);
        for (const Ref<VehicleUnit>& vehicle : selection) ShowSelected(*vehicle, true);
        SyncLayoutToVehicles();
        if (!columnLayout || !columnLayout->HasNoOverlap() || !DrawOutline()) RebuildFormation();
    }
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->OnAllVehiclesSelected3D(isOn ? Vehicles(nullptr) : selection);
}

bool Column::IsSelected(const Ref<VehicleUnit>& vehicle) const {
    return allSelected || selectedVehicle == vehicle;
}

// --- Who belongs to it

void Column::Leave(const Vehicles& vehicles) {
    const Ref<BattleScreen> screen = BattleScreen::Find();
    for (const Ref<VehicleUnit>& vehicle : vehicles) {
        if (!IsOwn(vehicle)) continue;
        ShowSelected(*vehicle, false);
        if (screen) screen->LockVehicle(vehicle->ID);
    }
    if (const Ref<GameManager> battle = GameManager::Instance())
        std::erase_if(battle->GetPlayerVehicles().Items(),
                      [&](const Ref<VehicleUnit>& vehicle) { return vehicles.Contains(vehicle); });
    RebuildFormation();
}

void Column::Return(const Vehicles& vehicles) {
    const Ref<GameManager> battle = GameManager::Instance();
    const Ref<BattleScreen> screen = BattleScreen::Find();
    for (const Ref<VehicleUnit>& vehicle : vehicles) {
        if (!IsOwn(vehicle) || !IsFit(*vehicle)) continue;
        if (battle && !battle->GetPlayerVehicles().Contains(vehicle))
            battle->GetPlayerVehicles().Add(vehicle);
        if (IsSelected(vehicle)) ShowSelected(*vehicle, true);
        if (screen) screen->UnLockVehicle(vehicle->ID);
    }
    RebuildFormation();
}

// --- Ready to leave

Ref<VehicleUnit> Column::FindLast(int team) const {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle) return nullptr;
    for (const Ref<VehicleUnit>& vehicle : battle->GetVehicles()) {
        const bool isTravelling = vehicle && vehicle->TeamID == team && vehicle->speedOverridden;
        if (!isTravelling || !IsFit(*vehicle) || !vehicle->IsActiveAndEnabled()) continue;
        if (vehicle->vehicleControl->IsPreparing() || HasTurnToCome(*vehicle)) return vehicle;
    }
    return nullptr;
}

void Column::Describe(Class<Column>& c) {
    FIELD(selectedVehicle).ReadOnly();
    FIELD(allSelected).ReadOnly();
}
COMPONENT(Column);

}  // namespace rovane
