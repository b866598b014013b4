/*
 * Puts timed effects on a unit, counts them down and turns them into slowing or damage. AddEffect
 * lets slows and damage over time compete by strength, keeps stuns and the like side by side, and
 * deals the effect's own damage at once. UpdateEffects then ticks the shared mListEffect and drops
 * what has run below zero. An effect does nothing in Tick until AddEffect has activated it.
 */
#include "battle/units/UnitEffect.h"

#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"

namespace rovane {

// Works on a clone, so a caller such as AddDoT may hand in a local config. Duration counts down
// while Config->Duration keeps the full time.
UnitEffect::UnitEffect(const EffectConfig& config) : Config(config.Clone()), Duration(config.Duration) {}

void UnitEffect::Tick(float seconds) {
    if (!IsActive) return;
    Duration -= seconds;
    elapsed += seconds;
    if (!OwnerUnit || OwnerUnit->IsDead()) return;
    if (GetEffectType() == EffectType::DoT) TickDoT();
    if (GetEffectType() == EffectType::Slow) TickSlow();
}

void UnitEffect::TickSlow() {
    if (Duration > 0) return;
    // Inactive from here on, so Tick cannot take the same slow off twice.
    IsActive = false;
    OwnerUnit->RemoveSlow(Config->Param1);
}

void UnitEffect::TickDoT() {
    // Param1 is the pause between two hits. With 0.5 and ticks of 0.2 the hit comes at 0.6, and
    // the reset to 0 drops the extra 0.1.
    if (Duration <= 0 || elapsed <= Config->Param1) return;
    elapsed = 0;
    if (OwnerUnit->unitHealth)
        OwnerUnit->unitHealth->TakeDamage(Config->Damage, true, nullptr, 0, EPoolTextSize::Small);
}

// --- Several on one unit

namespace {

const UnitEffect* FindRunning(const List<Shared<UnitEffect>>& effects, EffectType type) {
    for (const Shared<UnitEffect>& effect : effects)
        if (effect->GetEffectType() == type && effect->Duration > 0) return effect.Get();
    return nullptr;
}

void RemoveAll(List<Shared<UnitEffect>>& effects, EffectType type) {
    std::erase_if(effects.Items(),
                  [&](const Shared<UnitEffect>& effect) { return effect->GetEffectType() == type; });
}

}  // namespace

void UnitBase::AddEffect(const Shared<UnitEffect>& effect) {
    if (isDead) return;
    effect->IsActive = true;
    switch (effect->GetEffectType()) {
        case EffectType::Slow: AddSlow(effect); break;
        case EffectType::DoT: AddDoT(effect); break;
        case EffectType::Stun:
        case EffectType::Pierce:
        case EffectType::PureDam:
        case EffectType::Crit: mListEffect.Add(effect); break;
    }
    if (effect->GetEffectType() == EffectType::Stun) ChangeState(UnitState::STUN);
    effect->OwnerUnit = this;
    TakeEffectDamage(*effect);  // also from one that a stronger one has kept off
}

void UnitBase::AddSlow(const Shared<UnitEffect>& effect) {
    const UnitEffect* const running = FindRunning(mListEffect, EffectType::Slow);
    // A weaker slow is refused, an equal one replaces the running one and so renews its time:
    // against 30, 20 is refused and 30 accepted.
    if (running && running->Config->Param1 > effect->Config->Param1) return;
    // A running slow must be undone before its entry goes, since no tick will do it afterwards.
    // One that has run out has undone itself in TickSlow.
    for (const Shared<UnitEffect>& other : mListEffect)
        if (other->GetEffectType() == EffectType::Slow && other->Duration > 0)
            RemoveSlow(other->Config->Param1);
    RemoveAll(mListEffect, EffectType::Slow);
    mListEffect.Add(effect);
    ApplySlow(effect->Config->Param1);
}

void UnitBase::AddDoT(const Shared<UnitEffect>& effect) {
    const UnitEffect* const running = FindRunning(mListEffect, EffectType::DoT);
    // Here an equal one is refused, and the running one keeps its remaining time.
    if (running && running->Config->Damage >= effect->Config->Damage) return;
    RemoveAll(mListEffect, EffectType::DoT);
    mListEffect.Add(effect);
    if (effect->Config->Param3 <= 0) return;
    // The slow that comes along lasts as long as the damage and goes through AddEffect, so a
    // stronger running slow keeps it off.
    EffectConfig slow;
    slow.Type = EffectType::Slow;
    slow.Duration = effect->Duration;
    slow.Param1 = effect->Config->Param3;
    AddEffect(New<UnitEffect>(slow));
}

void UnitBase::TakeEffectDamage(const UnitEffect& effect) {
    float damage = effect.Config->Damage;
    if (damage <= 0 || !unitHealth) return;
    const EffectType type = effect.GetEffectType();
    damage = LimitEffectDamage(type, damage);
    const Ref<UnitWeapon> weapon = effect.WeaponSrc;
    if (weapon && weapon->IsGunWeapon()) {
        // Of 30 with BlockBulletDamage 10 and BulletProof 50, first 20 and then 10 remain. The
        // floor of 1 comes before the percentage, so 8 ends as 0.5.
        if (unitHealth->BlockBulletDamage > 0) {
            damage -= unitHealth->BlockBulletDamage;
            if (damage <= 0) damage = 1;
        }
        if (unitHealth->BulletProof > 0) damage *= (100 - unitHealth->BulletProof) / 100;
    }
    if (weapon) SetLastAttacker(weapon->myUnitBase);
    unitHealth->TakeDamage(damage, true, weapon ? weapon->myUnitBase : nullptr,
                           weapon ? weapon->wInfo->HudCfgIdx : 0,
                           type == EffectType::Crit  ? EPoolTextSize::Big
                           : type == EffectType::DoT ? EPoolTextSize::Small
                                                     : EPoolTextSize::Normal);
}

void UnitBase::UpdateEffects(float seconds) {
    // A tick may kill the unit, which clears the list.
    for (int i = 0; i < mListEffect.Count(); ++i) {
        // The copy keeps the effect alive through its own tick, even when the list is cleared
        // under it.
        const Shared<UnitEffect> effect = mListEffect[i];
        effect->Tick(seconds);
    }
    std::erase_if(mListEffect.Items(), [](const Shared<UnitEffect>& effect) { return effect->Duration < 0; });
}

bool UnitBase::IsStunned() const {
    for (const Shared<UnitEffect>& effect : mListEffect)
        if (effect->GetEffectType() == EffectType::Stun) return effect->Duration > 0;
    return false;
}

float UnitBase::GetDoTDamage() const {
    const UnitEffect* const running = FindRunning(mListEffect, EffectType::DoT);
    return running ? running->Config->Damage : 0;
}

}  // namespace rovane
