/*
 * Keeps a list of the units inside an area and puts an effect on them according to its type.
 * PureDam strikes at the moment of entering; Slow is applied on entering and renewed while the
 * unit stays; DoT comes in passes that OnFrame starts. SetEffect is for areas made by a weapon,
 * the others take their values from the scene. The area may be used again after it was disabled,
 * so OnEnable resets its clock and its list.
 */
#include "battle/scripting/triggers/TriggerEffect.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/physics/Collider.h"

namespace rovane {

constexpr float TickInterval = 0.1f;
constexpr float SlowTime = 0.5f;  // a slow lasts so much longer than the stay

void TriggerEffect::SetEffect(const EffectConfig& effect, LayerMask mask, float duration, int sourceTeam) {
    // A copy of its own, so that later changes to the caller's effect do not reach this area.
    Effect = effect.Clone();
    TargetMask = mask;
    Duration = duration;
    SourceTeamID = sourceTeam;
    isOfWeapon = true;
}

void TriggerEffect::OnEnable() {
    elapsed = 0;
    // Below 0 makes the next step act at once instead of waiting for a whole interval.
    effectTimer = -1;
    unitsInside.Clear();  // who used the area up was noted after it went off
}

void TriggerEffect::OnDisable() {
    unitsInside.Clear();
}

void TriggerEffect::OnTriggerEnter(Collider& other) {
    const Ref<UnitBase> unit = other.GetObject().Get<UnitBase>();
    // A unit that is already listed is not let in twice, and without an Effect nobody is.
    if (unit && Effect && TargetMask.Has(other.GetObject().GetLayer()) && !unitsInside.Contains(unit))
        OnUnitEnter(unit);
}

void TriggerEffect::OnTriggerExit(Collider& other) {
    if (TargetMask.Has(other.GetObject().GetLayer())) unitsInside.Remove(other.GetObject().Get<UnitBase>());
}

void TriggerEffect::OnUnitEnter(const Ref<UnitBase>& unit) {
    if (TriggerOnce && Effect->Type == EffectType::PureDam) GetObject().SetActive(false);
    // The source's own team is never listed, so the later steps need not ask about teams.
    if (unit->TeamID == SourceTeamID) return;
    unitsInside.Add(unit);
    if (Effect->Type == EffectType::PureDam) Strike(unit);
    if (Effect->Type == EffectType::Slow) Apply(unit, SlowTime, 0);
}

void TriggerEffect::Strike(const Ref<UnitBase>& unit) const {
    const auto* const soldier = dynamic_cast<const SoliderBase*>(unit.Get());
    // A living soldier aboard a vehicle is spared, unless that vehicle is invisible.
    const bool isSheltered = soldier && !soldier->IsDead() && soldier->IsOnVehicle && soldier->OwnerVehicle &&
                             !soldier->OwnerVehicle->IsInvisible;
    if (!isSheltered && unit->unitHealth) unit->unitHealth->TakeDamage(Effect->Damage, true);
}

void TriggerEffect::Apply(const Ref<UnitBase>& unit, float duration, float damage) {
    const Shared<UnitEffect> effect = New<UnitEffect>(*Effect);
    effect->Duration = duration;
    effect->Config->Damage = damage;
    effect->ObjSrc = &GetObject();
    if (source) unit->SetLastAttacker(source);
    unit->AddEffect(effect);
}

void TriggerEffect::OnFrame() {
    tickTimer += Time::Delta();
    if (tickTimer >= TickInterval) {
        // The time really gone by is passed on, not the nominal 0.1: after a long frame of 0.25 s
        // the step is 0.25, and the effect timers do not fall behind.
        const float step = tickTimer;
        tickTimer = 0;
        // The list is asked first, because Effect may be null as long as nobody has been let in.
        if (!unitsInside.IsEmpty() && Effect->Type == EffectType::Slow) SlowStep(step);
        if (!unitsInside.IsEmpty() && Effect->Type == EffectType::DoT) DamageOverTimeStep(step);
    }
    elapsed += Time::Delta();
    if (Duration > 0 && elapsed >= Duration) ObjectPoolManager::Despawn(&GetObject());
}

void TriggerEffect::SlowStep(float step) {
    // The first step starts from 0.5, so 0.5 + 0.1 acts at once; after that it takes another 0.5 s
    // of steps.
    effectTimer = (effectTimer < 0 ? SlowTime : effectTimer) + step;
    if (effectTimer < SlowTime) return;
    effectTimer = 0;
    ForgetLost();
    // Backwards, so that a unit that drops out at its turn does not shift those still to come.
    for (int i = unitsInside.Count(); i-- > 0;) Apply(Ref<UnitBase>(unitsInside[i]), SlowTime, 0);
}

void TriggerEffect::DamageOverTimeStep(float step) {
    // Param1 is both the time between two passes and the duration of the effect that each pass
    // gives.
    effectTimer = (effectTimer < 0 ? Effect->Param1 : effectTimer) + step;
    if (effectTimer < Effect->Param1) return;
    effectTimer = 0;
    Run(DamageOverTimePass());
}

/// A few a frame: a horde in the fire must not cost a hitch.
Routine TriggerEffect::DamageOverTimePass() {
    constexpr int batchSize = 3;
    ForgetLost();
    const Ref<GameManager> battle = GameManager::Instance();
    // Only an area placed in the scene grows with the battle's level; for a weapon's it would
    // count twice.
    const bool isScaled = battle && battle->ScaleDesignUnitByZombieLevel && !isOfWeapon;
    const float scale = isScaled ? battle->GetZombieLevelScale() : 1;
    // The pass is spread over frames in which units come and go, so it walks a copy and asks again
    // before each one whether it is alive and still inside.
    const List<Ref<UnitBase>> burning = unitsInside.Copy();
    for (int i = burning.Count(), count = 0; i-- > 0;) {
        if (!burning[i] || !burning[i]->IsAlive() || !unitsInside.Contains(burning[i])) continue;
        Apply(burning[i], Effect->Param1, Effect->Damage * scale);
        // Only units that were really burnt count: 7 of them take three frames, with 3, 3 and 1.
        if (++count % batchSize == 0) co_await NextFrame();
    }
}

void TriggerEffect::ForgetLost() {
    // Takes out units that are gone or dead, so that they do not stay listed while no exit is
    // reported for them.
    std::erase_if(unitsInside.Items(), [](const Ref<UnitBase>& unit) { return !unit || !unit->IsAlive(); });
}

void TriggerEffect::Describe(Class<TriggerEffect>& c) {
    FIELD(Effect);
    FIELD(TargetMask);
    FIELD(TriggerOnce);
    FIELD(Duration);
    FIELD(SourceTeamID);
}
COMPONENT(TriggerEffect);

}  // namespace rovane
