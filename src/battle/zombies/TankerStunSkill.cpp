/*
 * This scans once a second for a vehicle in range, then starts two routines side by side: one
 * plays the throw and deals its damage half a second later, the other keeps the zombie's agent off
 * for a second. The flag thrown is set before either runs and is not reset here, so the attempt is
 * spent even if nothing is hit.
 */
#include "battle/zombies/TankerStunSkill.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/GeneralAI.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {

static constexpr UnitKinds ThrowTargetKinds{UnitType::VEHICLE};
static constexpr UnitKinds ThrowHitKinds{UnitType::VEHICLE, UnitType::ALLIED, UnitType::SOLIDER};

void TankerStunSkill::OnStart() {
    const OtherConfig::GeneralAICfg& config = *GetGeneralAI();
    stunTime = config.ZombieTankThrowStun;
    throwDamage = config.ZomebieTankThrowDamage;
    throwRadius = config.ZombieTankThrowAOE;
    throwRange = config.ZombieTankThrowRange;
    zombie = GetObject().Get<ZombieBase>();
}

void TankerStunSkill::OnFrame() {
    if (thrown || !zombie || !zombie->IsAlive()) return;
    scanClock += Time::Delta();
    if (scanClock < 1) return;
    scanClock = 0;
    const Ref<UnitBase> vehicle = zombie->FindNearestUnit(throwRange, ThrowTargetKinds);
    if (!vehicle) return;
    thrown = true;
    Run(ThrowRoutine(vehicle));
    Run(HoldStillRoutine(1));
}

Routine TankerStunSkill::HoldStillRoutine(float seconds) {
    const Ref<NavAgent> agent = zombie->navAgent;
    if (!agent) co_return;
    agent->SetEnabled(false);
    co_await Seconds(seconds);
    // The zombie may have died during the wait, and its Die turns the agent off; turning it on
    // again would let a dead body move.
    if (agent && zombie->IsAlive()) agent->SetEnabled(true);
}

Routine TankerStunSkill::ThrowRoutine(Ref<UnitBase> vehicle) {
    if (zombie->unitWeapon) zombie->unitWeapon->Attack(nullptr);
    if (zombie->unitAnimation) zombie->unitAnimation->PlaySpecialAttack(1);
    GetObject().LookAlong(vehicle->GetObject().GetPosition() - GetObject().GetPosition());
    co_await Seconds(0.5f);
    // The vehicle may have vanished in the half second; then nobody is hurt and no effect appears.
    if (!vehicle) co_return;

    // Read after the wait, so the blow lands where the vehicle is now, not where it was when the
    // zombie turned to it.
    const Vec3 place = vehicle->GetObject().GetPosition();
    const UnitList hit = zombie->FindUnitsInRadius(place, throwRadius, ThrowHitKinds).Copy();
    if (hit.IsEmpty()) co_return;
    for (const Ref<UnitBase>& unit : hit) {
        if (!unit) continue;
        if (unit->unitHealth) unit->unitHealth->TakeDamage(throwDamage, true, zombie);
        // Soldiers and allied units in the radius only take the damage; the stun is for vehicles.
        if (auto* const held = dynamic_cast<VehicleUnit*>(unit.Get())) held->Stun(stunTime);
    }
    ObjectPoolManager::SpawnTimed("FX1/Prefabs/FX_ZomTank_atk5_Impact"_template, place, {}, 2);
}

void TankerStunSkill::Describe(Class<TankerStunSkill>&) {}
COMPONENT(TankerStunSkill);

}  // namespace rovane
