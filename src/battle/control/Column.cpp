/*
 * Keeps which of the player's vehicles are selected and which take orders now, and shows both on
 * the vehicles and on the battle screen. A tap or button clears the old frames through DeselectAll
 * and then sets the new selection through Choose or SetAllSelected. FollowChanges compares every
 * player vehicle with `heldBack`, so that nobody has to report a lock or its end. Selecting all
 * also binds the vehicles to one speed, and FindLast reads that binding to tell for whom a
 * travelling team still waits.
 */
#include "battle/control/Column.h"

#include <algorithm>

#include "battle/BattleScreen.h"
#include "battle/control/FormationLayout.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/player/BattleVehicleData.h"
#include "engine/render/GroundMark.h"

namespace rovane {

namespace {

/// With vehicles that nobody sees, their soldiers show what is selected.
void ShowSoldierMarks(const VehicleUnit& vehicle, bool isShown) {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->InvisibleVehicle) return;
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders) {
        // The dead are passed over only when marks are shown: whoever fell while selected must
        // still lose his.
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

// --- Who belongs to it

bool Column::IsPlayerVehicle(const VehicleUnit& vehicle) {
    return vehicle.TeamID == 0;
}

// `vehicleControl` is tested before it is asked, so whoever comes from GetPlayerVehicles or
// FindMember surely has one, and their callers use it untested.
bool Column::TakesOrders(const VehicleUnit& vehicle) {
    return IsPlayerVehicle(vehicle) && !vehicle.isPvpDefVehicle && vehicle.IsActiveAndEnabled() &&
           vehicle.vehicleControl && !vehicle.vehicleControl->RefusesOrders();
}

// Built anew at each call, in the register's order. FindColumnPlace takes the first one's way as
// that of the whole column.
Column::Vehicles Column::GetPlayerVehicles() const {
    Vehicles members = Vehicles::Empty();
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && TakesOrders(*vehicle) && !vehicle->IsWallBuilder()) members.Add(vehicle);
    return members;
}

/// Who takes no orders any more wears no frame, and gets it back with them.
void Column::FollowChanges() {
    if (selectedVehicle && !selectedVehicle->IsManned()) Choose(nullptr);  // nobody in it hears him
    const Ref<BattleScreen> screen = BattleScreen::Find();
    bool hasChanged = false;
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles()) {
        if (!vehicle || !IsPlayerVehicle(*vehicle) || !vehicle->vehicleControl) continue;
        const bool isFree = TakesOrders(*vehicle);
        // Goes on only where something has changed. Free and not in `heldBack`, or held and in it,
        // is the state of the last frame; free and still in it has just come back, held and not in
        // it has just dropped out.
        if (isFree != heldBack.Contains(vehicle)) continue;
        if (isFree)
            heldBack.Remove(vehicle);
        else
            heldBack.Add(vehicle);
        // The frame comes off whoever is held back, selected or not, but returns only to one that
        // is still selected.
        if (!isFree || IsSelected(vehicle)) ShowSelected(*vehicle, isFree);
        // A vehicle without a crew stays in `heldBack`, but neither locks its button nor rebuilds
        // the formation: UpdateLayout drops its slot at the next order.
        if (!vehicle->IsManned()) continue;  // lost
        hasChanged = true;
        if (!screen) continue;
        if (isFree)
            screen->UnLockVehicle(vehicle->ID);
        else
            screen->LockVehicle(vehicle->ID);
    }
    // Once after the loop, however many have changed in this frame.
    if (hasChanged) RebuildFormation();
}

// --- Selection

void Column::SetAllSelected(bool isSelected) {
    allSelected = isSelected;
    if (isSelected) return MatchSpeed();
    // Goes over all the player's vehicles, not only those that take orders: one held back now
    // would otherwise keep the column's speed.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && IsPlayerVehicle(*vehicle)) vehicle->ClearSpeedOverride();
}

/// All drive as fast as the slowest of them.
void Column::MatchSpeed() {
    const Vehicles members = GetPlayerVehicles();
    // Only a start above the speeds to compare: with 6, 4 and 9, all three get 4.
    float speed = 1000;
    for (const Ref<VehicleUnit>& vehicle : members) speed = std::min(speed, vehicle->currentSpeed);
    for (const Ref<VehicleUnit>& vehicle : members) vehicle->OverrideSpeed(speed);
}

void Column::DeselectAll() {
    SetAllSelected(false);
    // Of those that take no orders now, too: nobody else would ever unmark them.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && IsPlayerVehicle(*vehicle) && vehicle->vehicleControl) ShowSelected(*vehicle, false);
}

void Column::SelectVehicle(const Ref<VehicleUnit>& vehicle) {
    // Choosing the selected one again changes nothing here, unlike in ToggleVehicleSelection.
    if (!vehicle || vehicle == selectedVehicle || !vehicle->IsManned()) return;
    DeselectAll();
    Choose(vehicle);
}

void Column::ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle) {
    if (vehicle && !vehicle->IsManned()) return;  // it would wear the frame and obey nobody
    DeselectAll();
    // DeselectAll leaves `selectedVehicle` as it was, so a second tap can still be told from a
    // first one. A null vehicle ends the selection too.
    Choose(vehicle == selectedVehicle ? nullptr : vehicle);
}

/// Its button wears a padlock, and it stands still whatever he taps.
static void SayWhyItStays(const VehicleUnit& vehicle) {
    constexpr float ReadingTime = 3;
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->OnShowGameMessage(vehicle.IsStunned() ? L("Event_Stunned"_text) : L("Event_AtWork"_text),
                                  ReadingTime);
}

// One that takes no orders is selected all the same, but gets a message in place of a frame;
// FollowChanges gives it the frame once it is free. For null, the screen gets an empty ID.
void Column::Choose(const Ref<VehicleUnit>& vehicle) {
    selectedVehicle = vehicle;
    if (vehicle && TakesOrders(*vehicle))
        ShowSelected(*vehicle, true);
    else if (vehicle)
        SayWhyItStays(*vehicle);
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->On3DVehicleSelectedToGUI(vehicle ? vehicle->ID : "", vehicle && vehicle->IsWallBuilder());
}

void Column::SelectVehicleFromHud(const std::string& vehicleId) {
    if (const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(vehicleId))
        ToggleVehicleSelection(vehicle);
}

void Column::SelectAllVehicles() {
    // Read before DeselectAll clears it, else the button could never switch the column off.
    const bool isOn = allSelected;
    if (isOn && Scenes::GetActive() == "C1L0") return;  // the first lesson is about the column
    DeselectAll();
    const Vehicles members = GetPlayerVehicles();
    if (!isOn && !members.IsEmpty()) {
        selectedVehicle = nullptr;
        SetAllSelected(true);
        for (const Ref<VehicleUnit>& vehicle : members) ShowSelected(*vehicle, true);
        SyncLayoutToVehicles();
        // The old shape is kept if it can still be drawn where the vehicles stand; otherwise it is
        // made anew from their places.
        if (!columnLayout || !columnLayout->HasNoOverlap() || !DrawOutline()) RebuildFormation();
    }
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->On3DSelectAllVehicle(isOn ? Vehicles(nullptr) : members);
}

bool Column::IsSelected(const Ref<VehicleUnit>& vehicle) const {
    return allSelected ? !vehicle->IsWallBuilder() : selectedVehicle == vehicle;
}

void Column::SwitchVehicleLayout(const std::string& vehicleId, ELayoutVehicle layout) {
    if (const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(vehicleId))
        vehicle->SwitchLayout(layout);
}

// Null while all are selected, since `selectedVehicle` is empty then.
Shared<BattleVehicleData> Column::GetCurrentVehicleData() const {
    for (const Shared<BattleVehicleData>& record : GameManager::Instance()->ListVehicleData)
        if (selectedVehicle && record && record->ID == selectedVehicle->ID) return record;
    return nullptr;
}

// --- Ready to leave

Ref<VehicleUnit> Column::FindLast(int team) const {
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles()) {
        const bool isTravelling = vehicle && vehicle->TeamID == team && vehicle->speedOverridden;
        if (!isTravelling || !vehicle->IsManned() || !vehicle->IsActiveAndEnabled()) continue;
        // A vehicle whose order SendToPlaces has not given yet counts as waiting too; otherwise
        // those ordered first could leave before the last ones had heard of it.
        if (vehicle->vehicleControl->IsPreparing() || HasTurnToCome(*vehicle)) return vehicle;
    }
    return nullptr;
}

void Column::Describe(Class<Column>& c) {
    FIELD(selectedVehicle).ReadOnly();
    FIELD(allSelected).ReadOnly();
    METHOD(SelectAllVehicles);
    METHOD(SwitchVehicleLayout);
}
COMPONENT(Column);

}  // namespace rovane
