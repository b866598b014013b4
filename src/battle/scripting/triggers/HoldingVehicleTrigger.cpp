/*
 * Watches a box for a manned vehicle that has come to rest, notes it in vehicleEntered and
 * registers itself with that vehicle. From then on the vehicle is the one to be told when the
 * place lets go, while HoldSoldier and ReleaseSoldier handle the soldiers at the posts and fire
 * the scene's events. The place is free whenever vehicleEntered is null: after the vehicle drives
 * out, is lost, or the trigger is disabled. How often it was entered is counted apart from that
 * and goes back only through Reopen.
 */
#include "battle/scripting/triggers/HoldingVehicleTrigger.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/scripting/AreaHighlight.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/physics/BoxCollider.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

void HoldingVehicleTrigger::OnCreate() {
    boxCollider = GetObject().Get<BoxCollider>();
}

void HoldingVehicleTrigger::OnEnable() {
    ShowHighlights();
}

void HoldingVehicleTrigger::ShowHighlights() {
    // Both OnEnable and Reopen come here, so a highlight that is already shown must not be made
    // twice.
    if (ShowVisualHightLight && boxCollider && !highlightObject)
        highlightObject = ShowAreaHighlight(*boxCollider);
    if (goCustomHightLight) goCustomHightLight->SetActive(true);
}

void HoldingVehicleTrigger::OnDisable() {
    const Ref<VehicleUnit> held = vehicleEntered;
    // Cleared before the release, so that whatever the release sets off already finds the place
    // empty.
    vehicleEntered = nullptr;
    if (held) held->ReleaseHolding(this);
    HideHighlights();
}

void HoldingVehicleTrigger::HideHighlights() {
    if (highlightObject) ObjectPoolManager::Despawn(highlightObject);
    highlightObject = nullptr;
    if (goCustomHightLight) goCustomHightLight->SetActive(false);
}

// Checked for as long as a vehicle stays, not just as it enters, because it usually settles some
// time after that.
void HoldingVehicleTrigger::OnTriggerStay(Collider& other) {
    if (boxCollider && !vehicleEntered) TryHoldVehicle(other);
}

void HoldingVehicleTrigger::TryHoldVehicle(Collider& other) {
    if (other.GetObject().GetLayer() != LayerIds::Vehicle) return;
    const BoxCollider* const box = dynamic_cast<const BoxCollider*>(&other);
    if (TriggerWhenFullVehicleStopIn && !(box && IsBoxInside(*boxCollider, *box))) return;
    const Ref<VehicleUnit> vehicle = other.GetObject().Get<VehicleUnit>();
    if (!vehicle || !vehicle->IsAlive() || !vehicle->IsManned() || !vehicle->vehicleControl) return;
    // Whoever still slides or turns may leave again, and would be held for nothing.
    if (!vehicle->vehicleControl->HasSettled()) return;

    // Noted even if TriggerOnce has been used up: a later vehicle still occupies the place, and
    // HoldAllTrigger counts it, but it gets no holding and no onEnter.
    vehicleEntered = vehicle;
    VehicleIndex = vehicle->VIndex + 1;
    if (TriggerOnce && enterCount > 0) return;
    ++enterCount;
    if (TriggerOnce && TurnOffHighLightOnEnter) HideHighlights();
    vehicle->SetHoldingTrigger(this);
    if (DelayOnEnter > 0)
        Run(EnterRoutine(DelayOnEnter));
    else
        onEnter.Fire();
}

/// Its middle and its four corners.
bool HoldingVehicleTrigger::IsBoxInside(const Collider& zone, const BoxCollider& box) const {
    // Corners are taken in the box's own space and then turned into the world's. For a size of 2,
    // 3, 6 around 0 they are (-1, -1.5, -3), (1, 1.5, 3), (1, -1.5, -3) and (-1, 1.5, 3): the low
    // edge at one end and the high edge at the other.
    const Vec3 center = box.GetCenter(), half = box.GetSize() * 0.5f, side(box.GetSize().x, 0, 0);
    for (const Vec3 point :
         {center, center - half, center + half, center - half + side, center + half - side})
        if (!zone.GetBounds().Contains(box.GetObject().ToWorld(point))) return false;
    return true;
}

Routine HoldingVehicleTrigger::EnterRoutine(float delay) {
    co_await Seconds(delay);
    onEnter.Fire();
}

void HoldingVehicleTrigger::OnTriggerExit(Collider& other) {
    const Ref<VehicleUnit> held = vehicleEntered;
    // Another vehicle that brushes the box and leaves must not free the place.
    if (!held || &held->GetObject() != &other.GetObject()) return;
    vehicleEntered = nullptr;
    // Without the flag the place is free for the next one, yet this vehicle is not told to let go.
    if (UnregisterTriggerOnExit) held->ReleaseHolding(this);
}

void HoldingVehicleTrigger::OnVehicleLost() {
    // The events run while vehicleEntered still names the lost vehicle, so they can read it. It is
    // cleared afterwards only if they have not put another one in its place.
    const Ref<VehicleUnit> lost = vehicleEntered;
    onVehicleDie.Fire();
    if (vehicleEntered == lost) vehicleEntered = nullptr;
}

void HoldingVehicleTrigger::Reopen() {
    // Lets a TriggerOnce place fire again, but a vehicle that is still noted here has to go first.
    enterCount = 0;
    ShowHighlights();
}

void HoldingVehicleTrigger::HoldSoldier(const Ref<SoliderBase>& soldier) {
    // Set before the event fires, as the scene reads it from there. The soldier must not be null
    // here, unlike in ReleaseSoldier.
    soliderGetHold = soldier;
    if (HideSoliderWhenHold)
        soldier->GetObject().SetActive(false);
    else if (HoldingAction != UnitPose::None && soldier->unitAnimation)
        soldier->unitAnimation->PlayAction(HoldingAction);
    onSoliderGetHold.Fire();
}

void HoldingVehicleTrigger::ReleaseSoldier(const Ref<SoliderBase>& soldier) {
    soliderGetHold = soldier;
    // Without a soldier the event still fires, and soliderGetHold is then null.
    if (soldier) {
        if (SoldierDontAttack) soldier->SetCanAttacking(true);
        if (soldier->unitAnimation) soldier->unitAnimation->StopAction();
    }
    onSoliderUnHold.Fire();
}

void HoldingVehicleTrigger::UnLockVehicle() {
    if (vehicleEntered) vehicleEntered->SetRepair(0, 0);
}

void HoldingVehicleTrigger::Describe(Class<HoldingVehicleTrigger>& c) {
    FIELD(TriggerOnce);
    FIELD(HoldingPos);
    FIELD(HoldingAction);
    FIELD(SoldierDontAttack);
    FIELD(SoldierHoldAtPos);
    FIELD(HideSoliderWhenHold);
    FIELD(TimeBlockVehicle).Range(0, 10'000);
    FIELD(UnholdWhenUnblockVehicle);
    FIELD(DelayOnEnter).Range(0, 10'000);
    FIELD(onEnter);
    FIELD(onSoliderGetHold);
    FIELD(onSoliderUnHold);
    FIELD(onVehicleDie);
    FIELD(UnregisterTriggerOnExit);
    FIELD(ShowVisualHightLight);
    FIELD(goCustomHightLight);
    FIELD(TurnOffHighLightOnEnter);
    FIELD(TriggerWhenFullVehicleStopIn);
    FIELD(vehicleEntered).ReadOnly();
    FIELD(soliderGetHold).ReadOnly();
    FIELD(VehicleIndex).ReadOnly();
    METHOD(UnLockVehicle);
    METHOD(Reopen);
    METHOD(HideHighlights);
}
COMPONENT(HoldingVehicleTrigger);

}  // namespace rovane
