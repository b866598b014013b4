/*
 * Carries what units have in common from entering the battle to leaving it. StartRoutine waits for
 * the battle and then calls InitUnit, which resets the live state, registers the unit and allows
 * TickAI to run. Thinking happens in TickAI, while effects and pins run down in OnFrame, and both
 * stop at death. Speed changes multiply into speedEff, which ApplySpeed hands to the agent. Die
 * may be called repeatedly but takes effect once, until InitUnit revives the unit.
 */
#include "battle/units/UnitBase.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitPlaces.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Host.h"
#include "core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "ui/tools/DebugLog.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

namespace {

/// Design pieces never think, and a level makes them harder.
constexpr UnitKinds DesignKinds{UnitType::WALL, UnitType::TARGET, UnitType::OBSTACLE};

// Kinds that end in break have no fixed priority and keep what the scene gave.
int GetPriorityOf(UnitType kind, int scenePriority) {
    switch (kind) {
        case UnitType::WALL: return 1;
        case UnitType::VEHICLE: return 2;
        case UnitType::SOLIDER:
        case UnitType::ALLIED: return 3;
        case UnitType::TARGET: return 9;
        case UnitType::NONE:
        case UnitType::ZOMBIE:
        case UnitType::OBSTACLE:
        case UnitType::TRU: break;
    }
    return scenePriority;
}

// Used only where the scene left TeamID below 0. NONE stays at -1, while soldiers, vehicles,
// allies and mounted guns share team 0.
int GetTeamOf(UnitType kind) {
    switch (kind) {
        case UnitType::NONE: return -1;
        case UnitType::ZOMBIE: return 10;
        case UnitType::WALL: return 1;
        case UnitType::TARGET: return 2;
        case UnitType::OBSTACLE: return 3;
        case UnitType::SOLIDER:
        case UnitType::VEHICLE:
        case UnitType::ALLIED:
        case UnitType::TRU: break;
    }
    return 0;
}

}  // namespace

void UnitBase::OnCreate() {
    // Weapon, animation and visual may sit on inactive children; health and agent are looked for
    // on this object alone.
    if (!unitWeapon) unitWeapon = GetObject().GetInChildren<UnitWeapon>(true);
    if (!unitAnimation) unitAnimation = GetObject().GetInChildren<UnitAnimation>(true);
    if (!unitVisual) unitVisual = GetObject().GetInChildren<UnitVisual>(true);
    if (!unitHealth) unitHealth = GetObject().Get<UnitHealth>();
    if (!navAgent) navAgent = GetObject().Get<NavAgent>();
}

Routine UnitBase::StartRoutine() {
    co_await Until([] { return BattleState::IsBattleOn(); });
    InitUnit();
}

void UnitBase::InitUnit() {
    const Ref<GameManager> battle = GameManager::Instance();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (units) units->RegisterUnit(this);
    // A reused unit must not bring effects, pins or slowness from its last life.
    mListEffect.Clear();
    pinTimers.clear();
    speedEff = 1;
    isDead = false;
    initFinished = true;
    if (units) unitID = units->NextUnitId();
    Priority = GetPriorityOf(unitType, Priority);
    if (unitType == UnitType::OBSTACLE && GetObject().GetLayer() != LayerIds::Zombie)
        GetObject().SetLayer(LayerIds::Zombie);
    if (battle && battle->ScaleDesignUnitByZombieLevel && DesignKinds.Has(unitType) && unitHealth &&
        !isScaled) {
        const float scale = battle->GetZombieLevelScale();
        unitHealth->MaxHP *= scale;
        unitHealth->HP *= scale;
        // Without this mark each new entry would multiply again: at a scale of 2, 100 hit points
        // would become 200, then 400.
        isScaled = true;  // a lure enters the battle each time it lands
    }
    if (unitVisual) unitVisual->InitUnit();
    if (unitAnimation) unitAnimation->InitUnit();
    if (units) AICycleClockConfig = units->GetThinkInterval(*this);
    if (TeamID < 0) TeamID = GetTeamOf(unitType);
}

void UnitBase::OnFrame() {
    if (isDead) return;
    const float seconds = Time::Delta();
    if (!mListEffect.IsEmpty()) UpdateEffects(seconds);
    // Pins that have run out stay in the list and are ignored by IsPinned, until they are renewed,
    // released or cleared by InitUnit.
    for (Pin& pin : pinTimers)
        if (pin.seconds > 0) pin.seconds -= seconds;
}

void UnitBase::OnMoved() {
    Single<UnitPlaces>().Forget();
}

// --- Thinking

void UnitBase::TickAI() {
    if (initFinished && !isDead && !DesignKinds.Has(unitType) && IsActiveAndEnabled()) RunStateStep();
}

void UnitBase::RunStateStep() {
    // May change currentState, so it has to come before the switch.
    UpdateDecision();
    switch (currentState) {
        case UnitState::IDLE: return UpdateIdle();
        case UnitState::PATROLING: return UpdatePatroling();
        case UnitState::CHASING: return UpdateChasing();
        case UnitState::FIGHTING: return UpdateFighting();
        case UnitState::STUCKING: return UpdateStucking();
        case UnitState::BACKINCAR: return UpdateBackInCar();
        case UnitState::GETIN: return UpdateGetIn();
        case UnitState::GETOUT: return UpdateGetOut();
        case UnitState::STUN:
            // Drops the path on every stunned step, so the unit does not walk on to its old goal
            // once the stun ends.
            if (navAgent) navAgent->ResetPath();
            return UpdateStun();
        case UnitState::HOLDING: return UpdateHolding();
        case UnitState::GETHOLD: return UpdateGetHold();
    }
}

void UnitBase::ChangeState(UnitState state) {
    // Outside the battle the call is dropped entirely, so the state stays as it was and callers
    // cannot count on the change.
    if (!BattleState::IsBattleOn()) return;
    currentState = state;
    if (unitAnimation) unitAnimation->SetStunned(state == UnitState::STUN);
    ShowStunEffect(state);
}

void UnitBase::ShowStunEffect(UnitState state) {
    const bool isStunned = state == UnitState::STUN;
    // Made at the first stun and then kept hidden for the next; OnDestroy gives it back to the
    // pool.
    if (isStunned && !stunEffect && unitVisual && !unitVisual->FX_Stun.empty())
        stunEffect =
            ObjectPoolManager::Spawn("FX1/Prefabs/" + unitVisual->FX_Stun, Vec3(0), {}, &GetObject());
    if (stunEffect) stunEffect->SetActive(isStunned);
}

void UnitBase::UpdateStun() {
    const bool isStunned = IsStunned();
    // The same line halts and releases the agent: the step that finds the stun over clears
    // isStopped before going to IDLE.
    if (navAgent) navAgent->isStopped = isStunned;
    if (!isStunned) ChangeState(UnitState::IDLE);
}

// --- Moving

void UnitBase::MoveToPoint(Vec3 point) {
    if (!navAgent || !navAgent->IsActiveAndEnabled() || !CanChasing) return;
    if (navAgent->IsOnMesh())
        navAgent->SetDestination(point);
    else
        DebugLog::Log("Khong nam tren navmesh");
}

void UnitBase::ApplySpeed() {
    if (navAgent && navAgent->IsActiveAndEnabled()) navAgent->speed = speedEff * currentSpeed;
}

// Factors multiply: 0.5 makes 1 into 1.5, and -0.2 then makes that 1.2. A factor of -1 would leave
// 0, which no later factor could raise. The product is kept even while the agent is disabled.
void UnitBase::AddSpeedFactor(float factor) {
    speedEff *= 1 + factor;
    ApplySpeed();
}

void UnitBase::ApplySlow(float percent) {
    AddSpeedFactor(-std::clamp(percent, 1.0f, 99.0f) / 100);
}

void UnitBase::RemoveSlow(float percent) {
    const float slow = std::clamp(percent, 1.0f, 99.0f);
    // Works out the factor that cancels the slow: 20 percent left 0.8, and 20 / 0.8 / 100 = 0.25
    // gives 0.8 * 1.25 = 1. The clamp matches ApplySlow, so 100 counts as 99 in both, and it keeps
    // the divisor above zero.
    AddSpeedFactor(slow / (1 - slow / 100) / 100);
}

// Holds one pin for each attacker, who must not be null. A new time replaces the old one instead
// of adding to it: 3 seconds left and a call with 2 makes 2.
void UnitBase::SetPinTimer(const Ref<UnitBase>& attacker, float seconds) {
    const auto pin = std::find_if(pinTimers.begin(), pinTimers.end(),
                                  [&](const Pin& one) { return one.attacker == attacker->unitID; });
    if (pin == pinTimers.end()) {
        if (seconds > 0) pinTimers.push_back({attacker->unitID, seconds});
    } else if (seconds > 0) {
        pin->seconds = seconds;
    } else {
        pinTimers.erase(pin);
    }
}

bool UnitBase::IsPinned() const {
    return std::any_of(pinTimers.begin(), pinTimers.end(), [](const Pin& pin) {
        if (pin.seconds <= 0) return false;
        const Ref<UnitRegister> units = UnitRegister::Instance();
        const Ref<UnitBase> attacker = units ? units->FindUnitById(pin.attacker) : nullptr;
        // A dead or unregistered attacker holds nobody, even if seconds are left on its pin.
        return attacker && !attacker->isDead;
    });
}

// --- The end

void UnitBase::Die() {
    if (isDead) return;
    // Set before anything else, so that a nested call to Die returns at once and listeners already
    // see the unit as dead.
    isDead = true;
    if (navAgent && navAgent->IsActiveAndEnabled() && navAgent->IsOnMesh()) navAgent->isStopped = true;
    mListEffect.Clear();
    if (const Ref<UnitRegister> units = UnitRegister::Instance()) units->UnregisterUnit(this);
    if (unitAnimation) {
        // Ends the stun first, so that its flag does not compete with the death animation.
        unitAnimation->SetStunned(false);
        unitAnimation->PlayDie();
    }
    if (stunEffect) stunEffect->SetActive(false);
    if (unitWeapon) unitWeapon->StopRoutines();
    // Whoever stands on it falls with it.
    for (const Ref<UnitBase>& carried : GetObject().GetAllInChildren<UnitBase>())
        if (carried && carried.Get() != this && !carried->isDead) carried->Die();
    Remove();
    deathListeners.Fire();
    // Emptied after firing, so a unit that is reused does not call the listeners of its last life.
    deathListeners.Clear();
}

// Walls, vehicles, obstacles and mounted guns vanish at once behind their effect; people and
// targets are destroyed after a delay.
void UnitBase::Remove() {
    const Ref<Object> object = &GetObject();
    switch (unitType) {
        case UnitType::ZOMBIE: return;  // goes back to its pool by itself
        case UnitType::WALL:
        case UnitType::VEHICLE:
        case UnitType::OBSTACLE:
        case UnitType::TRU:
            if (unitVisual && !unitVisual->FX_Die.empty())
                ObjectPoolManager::SpawnTimed("FX1/Prefabs/" + unitVisual->FX_Die, object->GetPosition(),
                                              object->GetRotation(), 2);
            return Destroy(object);
        case UnitType::NONE:
        case UnitType::SOLIDER:
        case UnitType::TARGET:
        case UnitType::ALLIED: return Destroy(object, 3);
    }
}

void UnitBase::OnDestroy() {
    if (stunEffect) ObjectPoolManager::Despawn(stunEffect);
}

void UnitBase::Describe(Class<UnitBase>& c) {
    FIELD(unitType);
    FIELD(TeamID);
    FIELD(Priority);
    FIELD(currentSpeed).Range(0, 100);
    FIELD(BodyRadius).Range(0, 20);
    FIELD(HighPriorityForSolider);
    FIELD(HighPriorityForZombie);
    FIELD(CanAttacking);
    FIELD(CanChasing);
    FIELD(unitWeapon);
    FIELD(unitHealth);
    FIELD(unitAnimation);
    FIELD(unitVisual);
    FIELD(navAgent);
    // The fields from here on are live values, set by the battle and not by a template.
    FIELD(currentState).ReadOnly();
    FIELD(target).ReadOnly();
    FIELD(unitID).ReadOnly();
    FIELD(speedEff).ReadOnly();
    FIELD(logMessage).ReadOnly();
    METHOD(Die);
    METHOD(IsDead);
}
COMPONENT(UnitBase);

}  // namespace rovane
