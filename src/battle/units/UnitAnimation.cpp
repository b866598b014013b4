/*
 * Writes a unit's movement, state and single moves into its animators. FindUnit collects them from
 * the children on enabling and on start, and everything else goes through that list, so an empty
 * list makes the calls harmless no-ops. Flags go through SetBool and one-time moves through
 * SetTrigger; both pass over inactive animators unless told otherwise. Death also spawns an effect
 * from the pool, at once or after a delay.
 */
#include "battle/units/UnitAnimation.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CommonUtils.h"
#include "core/Maths.h"
#include "core/Numbers.h"
#include "core/Random.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {

namespace {

// The strings must match the parameter names in the animator controllers.
constexpr AnimId Attack("attack"), AttackSpec("attack_spec"), AttackSpeed("attack_speed"),
    Reloading("reloading"), ReloadSpeed("reload_speed"), DieId("die"), Speed("speed"), MaxSpeed("max_speed"),
    Charge("charge"), CycleOffset("cycle_offset"), Fighting("fighting"), WalkId("walk"), Patrol("patrol"),
    Stunning("stunning"), Stun("stun"), GetHit("get_hit"), Spawn("spawn"), HitId("hit"), Rarity("rarity"),
    Acting("acting"), ActionType("action_type"), GunAtk("gun_atk");

bool IsActive(const Ref<Animator>& animator) {
    return animator && animator->GetObject().IsActive();
}

}  // namespace

void UnitAnimation::OnStart() {
    FindUnit();
}

/// A body out of the pool has got another unit.
void UnitAnimation::OnEnable() {
    FindUnit();
}

void UnitAnimation::FindUnit() {
    // Without a unit among the parents the earlier one is kept; the animator list is rebuilt in
    // either case.
    if (const Ref<UnitBase> unit = GetObject().GetInParents<UnitBase>()) unitBase = unit;
    AnimatorList.Clear();
    if (!unitBase) return;
    const auto* const zombie = dynamic_cast<const ZombieBase*>(unitBase.Get());
    const Ref<UnitWeapon> weapon = GetObject().GetInChildren<UnitWeapon>();
    // A gun may have an animator of its own, which has to move along with the soldier's. Other
    // units use just the first animator found.
    const bool hasGun = unitBase->IsSoldierOrAllied() && weapon && weapon->IsGunWeapon();
    if ((zombie && IsSwarm(zombie->ZombieType)) || hasGun)
        // Each rat, or soldier and gun. A swarm out of the pool shows its rats only later.
        AnimatorList = GetObject().GetAllInChildren<Animator>(true);
    else if (const Ref<Animator> body = GetObject().GetInChildren<Animator>())
        AnimatorList.Add(body);
    InitUnit();
}

// Needs a filled AnimatorList, so FindUnit calls it last; UnitBase::InitUnit calls it again on
// each entry into battle. The random offset lets bodies with the same clip start at different
// points of it.
void UnitAnimation::InitUnit() {
    const Shared<WeaponCfg> weapon =
        unitBase && unitBase->unitWeapon ? unitBase->unitWeapon->GetWeaponCfg() : Shared<WeaponCfg>();
    for (const Ref<Animator>& animator : AnimatorList) {
        if (!animator) continue;
        animator->SetFloat(CycleOffset, Random::Float(0, 0.5f));
        if (weapon) animator->SetInt(Rarity, int(weapon->Rarity));
    }
}

// Takes the speed that the agent really has, not the one asked for, so a blocked unit does not run
// on the spot. It overwrites what SetSpeed was given earlier in the frame.
void UnitAnimation::OnLateFrame() {
    if (!unitBase || !unitBase->navAgent) return;
    const NavAgent& agent = *unitBase->navAgent;
    SetSpeed(Length(agent.GetVelocity()), agent.speed);
}

// --- What the unit is doing

void UnitAnimation::SetBool(AnimId id, bool value, bool alsoInactive) {
    for (const Ref<Animator>& animator : AnimatorList)
        if (animator && (alsoInactive || IsActive(animator))) animator->SetBool(id, value);
}

void UnitAnimation::SetTrigger(AnimId id, bool alsoInactive) {
    for (const Ref<Animator>& animator : AnimatorList)
        if (animator && (alsoInactive || IsActive(animator))) animator->SetTrigger(id);
}

void UnitAnimation::SetSpeed(float speed, float maxSpeed) {
    for (const Ref<Animator>& animator : AnimatorList) {
        if (!IsActive(animator)) continue;
        animator->SetFloat(Speed, speed);
        animator->SetFloat(MaxSpeed, maxSpeed);
    }
}

void UnitAnimation::SetCharge(bool value) {
    SetBool(Charge, value);
}
void UnitAnimation::SetWalk(bool value) {
    SetBool(WalkId, value);
}
void UnitAnimation::SetPatrol(bool value) {
    SetBool(Patrol, value);
}
void UnitAnimation::SetFighting(bool value) {
    SetBool(Fighting, value);
}
void UnitAnimation::SetGetHit(bool value) {
    SetBool(GetHit, value);
}
void UnitAnimation::SetGunAttack(bool value) {
    // Reaches inactive animators as well, since the gun or its soldier may be hidden when firing
    // starts or stops.
    SetBool(GunAtk, value, true);
}

void UnitAnimation::SetReloading(bool isReloading, float speed) {
    // The speed goes in before the flag, so the reload starts at the right pace. When reloading
    // ends the old speed is left alone.
    if (isReloading)
        for (const Ref<Animator>& animator : AnimatorList)
            if (IsActive(animator)) animator->SetFloat(ReloadSpeed, speed);
    SetBool(Reloading, isReloading);
}

void UnitAnimation::SetStunned(bool isStunned) {
    // The trigger starts the stun and the flag holds it; ending it needs only the flag.
    if (isStunned) SetTrigger(Stun);
    SetBool(Stunning, isStunned);
}

// --- Single moves

void UnitAnimation::PlaySpawn() {
    SetTrigger(Spawn, true);
}
void UnitAnimation::PlayHit() {
    SetTrigger(HitId);
}

void UnitAnimation::PlayAttack(float speed) {
    const int bodies = AnimatorList.Count();
    // With several bodies only a random share strikes. Of 5 rats at 0.8, 4 do; 3 give 2.4, which
    // rounds to 2; a soldier and his gun give 1.6, so both still move. Exact halves go to the even
    // number: 5 at 0.5 is 2.5, so 2. An inactive body that is picked is not replaced by another.
    if (bodies > 1 && AttackNumber < 1) {
        for (const int index :
             CommonUtils::PickDistinctRandom(bodies, RoundHalfEven(AttackNumber * float(bodies))))
            if (IsActive(AnimatorList[index])) AnimatorList[index]->SetTrigger(Attack);
        return;
    }
    for (const Ref<Animator>& animator : AnimatorList)
        if (IsActive(animator)) animator->SetFloat(AttackSpeed, std::max(speed, 1.0f));
    SetTrigger(Attack);
}

void UnitAnimation::PlaySpecialAttack(float speed) {
    for (const Ref<Animator>& animator : AnimatorList)
        if (IsActive(animator)) animator->SetFloat(AttackSpeed, std::max(speed, 1.0f));
    SetTrigger(AttackSpec);
}

void UnitAnimation::PlayAction(UnitPose pose) {
    // None only ends the action and leaves the weapon as it is; StopAction also brings the weapon
    // back.
    if (int(pose) < 1) return SetBool(Acting, false, true);
    ShowWeapon(false);
    // The kind of action is set before the flag, so that the animator does not enter the pose of
    // the previous one.
    for (const Ref<Animator>& animator : AnimatorList)
        if (animator) animator->SetInt(ActionType, int(pose));
    SetBool(Acting, true, true);
}

void UnitAnimation::StopAction() {
    ShowWeapon(true);
    SetBool(Acting, false, true);
}

// One acting animator is enough; an empty list counts as not acting.
bool UnitAnimation::IsActing() const {
    return std::ranges::any_of(
        AnimatorList, [](const Ref<Animator>& animator) { return animator && animator->GetBool(Acting); });
}

void UnitAnimation::ShowWeapon(bool isShown) {
    const Ref<UnitVisual> visual = unitBase ? unitBase->unitVisual : nullptr;
    if (!visual) return;
    if (visual->weaponMesh) visual->weaponMesh->SetActive(isShown);
    if (visual->arrow) visual->arrow->SetActive(isShown);
}

void UnitAnimation::PlayDie() {
    SetTrigger(DieId);
    // The death trigger above goes out in any case; only the effect needs an enabled unit, a
    // visible body and a name.
    if (!unitBase || !unitBase->IsActiveAndEnabled()) return;
    const Ref<UnitVisual> visual = unitBase->unitVisual;
    if (!visual || !visual->IsShown() || visual->FX_Die.empty()) return;
    if (visual->DelayFXDie > 0)
        Run(SpawnDieEffectLater(visual->DelayFXDie, visual->FX_Die, visual->ChestBond));
    else
        SpawnDieEffect(visual->FX_Die, visual->ChestBond);
}

// Takes name and anchor by value because references could be gone by the time the wait is over.
// The unit is checked again afterwards, in SpawnDieEffect.
Routine UnitAnimation::SpawnDieEffectLater(float seconds, std::string name, Ref<Object> anchor) {
    co_await Seconds(seconds);
    SpawnDieEffect(name, anchor);
}

void UnitAnimation::SpawnDieEffect(const std::string& name, const Ref<Object>& anchor) {
    if (!unitBase) return;
    Vec3 place = anchor ? anchor->GetPosition() : unitBase->GetObject().GetPosition();
    // Height is fixed near the ground, even when the anchor is a chest; only x and z come from it.
    place.y = 0.3f;
    const Ref<Object> effect = ObjectPoolManager::SpawnTimedIfNoneNear(
        "FX1/Prefabs/" + name, place, unitBase->GetObject().GetRotation(), 2, 5);
    if (effect) effect->SetLocalScale(Vec3(1));
}

void UnitAnimation::Describe(Class<UnitAnimation>& c) {
    FIELD(unitBase);
    // At 1 PlayAttack skips the random choice and triggers every active body.
    FIELD(AttackNumber).Range(0, 1);
}
COMPONENT(UnitAnimation);

}  // namespace rovane
