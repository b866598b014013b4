/*
 * Moves a vehicle's crew between seats, ground and holding posts, and works out what a death among
 * them means. Deploying and recalling are opposite passes over listSoliders: one changes soldiers
 * to GETOUT, the other to BACKINCAR, and IsOnVehicle with the soldier's state tells who still has
 * to move. Seat ties each soldier to his place in the current layout and is shared by deploying,
 * hiding and release from a zone. A holding zone can block the vehicle once, hand out posts and
 * later let go, and holdingTrigger and holdBlockApplied carry that between calls.
 */
#include "app/SoundManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/GameManager.h"
#include "battle/scripting/triggers/HoldingVehicleTrigger.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "data/config/VehicleCfg.h"
#include "engine/navigation/NavAgent.h"

// How a vehicle's crew gets in and out or is lost, and what a zone that holds the vehicle makes of it.
// Letting out and calling back run in every frame for every vehicle: they look, and act only on who is not
// yet where he belongs.
namespace rovane {

// The living are counted afresh, not subtracted one by one, so a repeated call for the same death
// does no harm to the number. An empty list counts as a lost crew.
void VehicleUnit::OnSoldierDied(const Ref<SoliderBase>&) {
    int living = 0;
    for (const Ref<SoliderBase>& soldier : listSoliders)
        if (soldier && !soldier->IsDead()) ++living;
    IsAllSoldierDied = living < 1;
    if (IsAllSoldierDied) {  // nobody is left to build walls, or to be waited for
        ClearPendingWalls();
        LeaveHoldingAsLost();
        // Only WAIT_SOLIDERS and FORWARD count as underway, so a parked vehicle keeps its state
        // when its crew is lost.
        if (vehicleControl && vehicleControl->IsUnderway()) Stop();
    }
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnCrewChange(ID, living);

    const Ref<GameManager> battle = GameManager::Instance();
    // In these cases the loss of the last soldier ends the unit itself, and the battle's own check
    // for lost vehicles is passed over.
    if (IsInvisible || (battle && battle->isNewPvPMode)) {
        if (IsAllSoldierDied) Die();
        return;
    }
    if (!battle) return;
    // Asked after each death, while the lost events below need the whole crew gone.
    battle->CheckAllVehiclesLost();
    if (IsAllSoldierDied) battle->FireVehicleLostEvents();
}

// The order of the tests matters. A soldier in GETHOLD is out even if his object is inactive; any
// other inactive one counts as aboard, which covers a crew hidden with its vehicle. One in
// BACKINCAR is still on his way, even with IsOnVehicle set.
bool VehicleUnit::IsAboard(const SoliderBase& soldier) {
    const UnitState state = soldier.GetState();
    if (state == UnitState::GETHOLD) return false;
    if (!soldier.IsActiveAndEnabled()) return true;
    return state == UnitState::GETIN || (soldier.IsOnVehicle && state != UnitState::BACKINCAR);
}

// True only when no living soldier is outside, so also for an empty or dead crew. The call that
// sends somebody back still returns false; the caller has to ask again until he is in.
bool VehicleUnit::RecallSoldiers() {
    bool isReady = true;
    for (const Ref<SoliderBase>& soldier : listSoliders) {
        if (!soldier || soldier->IsDead() || IsAboard(*soldier)) continue;
        isReady = false;
        // He still counts as missing, but entering the state again in each frame would restart his
        // return.
        if (soldier->GetState() == UnitState::BACKINCAR) continue;
        soldier->StopHolding();  // or a gun would fire on without him, and he find no post again
        soldier->ChangeState(UnitState::BACKINCAR);
    }
    return isReady;
}

void VehicleUnit::Seat(SoliderBase& soldier) {
    if (!vehicleLayout) return;
    const int seat = soldier.SoliderSlotIdx;
    soldier.AssignToVehicle(this, vehicleLayout->GetSeat(seat), vehicleLayout->GetSeatAnchor(seat));
}

bool VehicleUnit::HasSaddle() const {
    return vehicleCfg && vehicleCfg->HasSaddle();
}

// Sorts the living into three kinds: builders are only seated, those who can fight on the move
// stay in their seats unless the vehicle has a saddle, and the others are let out. Whoever is
// already on foot and heading back is turned round.
void VehicleUnit::DeploySoldiers() {
    const bool carriesBuilders = IsWallBuilder();
    for (const Ref<SoliderBase>& soldier : listSoliders) {
        if (!soldier || soldier->IsDead()) continue;
        if (carriesBuilders) {  // they leave for a wall
            Seat(*soldier);
            continue;
        }
        // Takes back the lower or higher value that SetMovingAccuracy set for the drive.
        if (soldier->isCanAttackMove && soldier->unitWeapon) soldier->unitWeapon->SetAccuracy(1);
        if (soldier->IsOnVehicle) {
            soldier->GetObject().SetActive(true);
            Seat(*soldier);
            if (soldier->isCanAttackMove && !HasSaddle())
                StaySeated(*soldier);
            else
                LetOut(*soldier);
        }
        // Read only now, since LetOut may just have changed it; a state taken before would send
        // the same soldier to GETOUT twice.
        const UnitState state = soldier->GetState();
        const bool isOnItsWay = state == UnitState::BACKINCAR || state == UnitState::GETIN;
        if (!soldier->IsOnVehicle && isOnItsWay) soldier->ChangeState(UnitState::GETOUT);
    }
}

// With his agent off, navigation does not pull him from the seat while he is put back on it.
void VehicleUnit::StaySeated(SoliderBase& soldier) {
    if (soldier.navAgent) soldier.navAgent->SetEnabled(false);
    if (soldier.origTrans) soldier.GetObject().SetPosition(soldier.origTrans->GetPosition());
}

void VehicleUnit::LetOut(SoliderBase& soldier) {
    if (SoundManager::instance) SoundManager::instance->PlayAtPoint("Door"_sound, GetObject().GetPosition());
    if (!soldier.isCanAttackMove) soldier.GetObject().SetParent(nullptr);
    // Cleared so that the next DeploySoldiers leaves him alone; otherwise the door would sound and
    // he would leap in every frame.
    soldier.IsOnVehicle = false;
    if (soldier.navAgent && soldier.origTrans) {
        soldier.navAgent->movesObject = soldier.navAgent->turnsObject = true;  // he may come from a gun
        soldier.navAgent->SetEnabled(true);
        const Vec3 seat = soldier.origTrans->GetPosition();
        // If the agent cannot be placed at the seat, he is set on the nearest ground within 20
        // that his own agent type can use. If there is none either, he stays where he is.
        if (!soldier.navAgent->Warp(seat)) {
            const Nav::Filter filter{soldier.navAgent->agentType};
            if (const std::optional<Vec3> ground = Nav::FindNearest(seat, 20, filter))
                soldier.GetObject().SetPosition(*ground);
        }
        // Comes after the placing: his object is already at its new place, and only the visual
        // starts from the seat.
        if (soldier.unitVisual) soldier.unitVisual->LeapFrom(seat);
    }
    soldier.ChangeState(UnitState::GETOUT);
}

// The setting is in percent: 75 becomes an accuracy of 0.75. It lasts until DeploySoldiers sets 1
// again.
void VehicleUnit::SetMovingAccuracy() {
    if (!vehicleCfg) return;
    for (const Ref<SoliderBase>& soldier : listSoliders)
        if (soldier && soldier->isCanAttackMove && soldier->unitWeapon)
            soldier->unitWeapon->SetAccuracy(float(vehicleCfg->AccurationMoving) / 100);
}

// Unlike RecallSoldiers, this does not ask IsAboard, so seated soldiers are put into BACKINCAR too
// and count as missing until they leave that state.
void VehicleUnit::ReturnSoldiersToCar() {
    for (const Ref<SoliderBase>& soldier : listSoliders) {
        if (!soldier || soldier->IsDead() || soldier->GetState() == UnitState::BACKINCAR) continue;
        soldier->StopHolding();
        soldier->ChangeState(UnitState::BACKINCAR);
    }
}

void VehicleUnit::SeatAllSoldiers() {
    for (const Ref<SoliderBase>& soldier : listSoliders)
        if (soldier) Seat(*soldier);
}

// The crew is seated before anything is switched off, so that each one already belongs to his seat
// when the vehicle is shown again.
void VehicleUnit::HideWithSoldiers() {
    SeatAllSoldiers();
    for (const Ref<SoliderBase>& soldier : listSoliders)
        if (soldier && !soldier->IsDead()) soldier->GetObject().SetActive(false);
    GetObject().SetActive(false);
}

void VehicleUnit::ShowWithSoldiers() {
    GetObject().SetActive(true);
    // Those in GETIN stay hidden, as they are inside already; the dead are left as they were.
    for (const Ref<SoliderBase>& soldier : listSoliders)
        if (soldier && !soldier->IsDead() && soldier->GetState() != UnitState::GETIN)
            soldier->GetObject().SetActive(true);
}

bool VehicleUnit::HasLayouts() const {
    return !IsInvisible && !IsWallBuilder();  // people on foot, and builders, leave from no seats
}

void VehicleUnit::SwitchLayout(ELayoutVehicle layout) {
    if (!HasLayouts()) return;
    if (vehicleLayout) vehicleLayout->SetLayout(layout);
    // Only a stopped vehicle waits for its crew to change places; one that is driving keeps its
    // order and merely gets the new layout.
    if (vehicleControl && vehicleControl->GetState() == VehicleMoveState::STOP)
        vehicleControl->SetState(VehicleMoveState::WAIT_SOLIDERS_SWITCH_LAYOUT);
}

// --- Held by a zone

void VehicleUnit::SetHoldingTrigger(const Ref<HoldingVehicleTrigger>& trigger) {
    holdingTrigger = trigger;
    CheckHoldingBlock();
}

// Runs at most once per hold: the flag stays set until ReleaseHolding clears it, so calling this
// again does not start the time anew. A time of zero or less means no block.
void VehicleUnit::CheckHoldingBlock() {
    if (!holdingTrigger || holdBlockApplied || holdingTrigger->TimeBlockVehicle <= 0) return;
    holdBlockApplied = true;
    SetRepair(1, holdingTrigger->TimeBlockVehicle);
}

// Pairs posts and soldiers in list order, and next never goes back, so nobody gets two posts. With
// two posts and a crew of one dead and two fit men, the first post goes to the second man and the
// second post to the third. Surplus posts stay empty, and surplus soldiers keep their old orders.
void VehicleUnit::AssignHoldingPosts() {
    if (!holdingTrigger) return;
    int next = 0;
    const auto canTakePost = [](const Ref<SoliderBase>& soldier) {
        // He would have to leave his gun to take a post, so he is passed over.
        const bool fightsFromSeat = soldier && soldier->isCanAttackMove && soldier->IsOnVehicle;
        return soldier && !soldier->IsDead() && !fightsFromSeat;
    };
    for (const Ref<Object>& post : holdingTrigger->HoldingPos) {
        if (!post) continue;
        while (next < listSoliders.Count() && !canTakePost(listSoliders[next])) ++next;
        if (next == listSoliders.Count()) return;
        const Ref<SoliderBase> soldier = listSoliders[next++];
        // Set before StartHolding, so that he has his post when the holding begins.
        soldier->holdingTrans = post;
        if (holdingTrigger->SoldierHoldAtPos) soldier->StartHolding();
        soldier->SetCanAttacking(!holdingTrigger->SoldierDontAttack);
        soldier->SetCanChasing(!holdingTrigger->SoldierHoldAtPos);
    }
}

void VehicleUnit::UnblockHolding() {
    if (holdingTrigger && holdingTrigger->SoldierHoldAtPos && holdingTrigger->UnholdWhenUnblockVehicle)
        ReleaseHolding(holdingTrigger);
}

// Does nothing unless the given zone is the one that holds the vehicle now, so a zone left earlier
// cannot free it from the next.
void VehicleUnit::ReleaseHolding(const Ref<HoldingVehicleTrigger>& trigger) {
    if (!trigger || holdingTrigger != trigger) return;
    // The zone ends what they do at their posts, so it is forgotten only then.
    for (const Ref<SoliderBase>& soldier : listSoliders.Copy())
        if (soldier) soldier->StopHolding();
    if (holdingTrigger != trigger) return;  // the scene has let go or held it anew meanwhile
    // Lets the next zone block the vehicle again.
    holdBlockApplied = false;
    holdingTrigger = nullptr;
    for (const Ref<SoliderBase>& soldier : listSoliders.Copy()) {
        if (!soldier) continue;
        Seat(*soldier);
        soldier->SetCanAttacking(true);
        soldier->SetCanChasing(true);
    }
}

// The zone hears of the loss only while it is active and has this very vehicle as the one that
// entered.
void VehicleUnit::LeaveHoldingAsLost() {
    if (holdingTrigger && holdingTrigger->IsActiveAndEnabled() &&
        holdingTrigger->vehicleEntered == Ref<VehicleUnit>(this))
        holdingTrigger->OnVehicleLost();
}

void VehicleUnit::HoldSoldier(const Ref<SoliderBase>& soldier) {
    if (holdingTrigger) holdingTrigger->HoldSoldier(soldier);
}

void VehicleUnit::ReleaseHeldSoldier(const Ref<SoliderBase>& soldier) {
    if (holdingTrigger) holdingTrigger->ReleaseSoldier(soldier);
}

}  // namespace rovane
