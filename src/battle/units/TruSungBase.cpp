/*
 * Runs a mounted gun that idles until a soldier takes it over, then picks zombies inside its cone
 * and fires along its barrel. Thinking steps only set aimDirection; OnFrame turns the barrel
 * towards it, so aim and barrel can differ for a while. SwitchToFightState and SwitchOffFight hand
 * the gunner over and back, and both end in ChangeState. The muzzle effect is taken from the pool
 * on creation and merely shown or hidden until the gun is destroyed.
 */
#include "battle/units/TruSungBase.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/CodeName.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"

namespace rovane {

static constexpr UnitKinds TurretTargets{UnitType::ZOMBIE};

void TruSungBase::OnCreate() {
    UnitBase::OnCreate();
    aimDirection = GetBarrel().GetForward();
    if (!gunParPrefab) return;
    gunEffect = ObjectPoolManager::Spawn(gunParPrefab, Vec3(0), {}, &GetBarrel());
    ShowFire(false);
}

Routine TruSungBase::StartRoutine() {
    co_await UnitBase::StartRoutine();
    // Rest is the way the object itself faces, not its barrel, and it is the axis of the cone in
    // ChooseTarget.
    restDirection = aimDirection = GetObject().GetForward();
    const Ref<GameManager> battle = GameManager::Instance();
    // UnitBase::InitUnit leaves TRU out of the kinds it scales, so the gun does it here. Damage
    // must be raised before it is copied into the weapon below: at a scale of 1.5, 20 becomes 30
    // in both places.
    if (battle && battle->ScaleDesignUnitByZombieLevel) {
        const float scale = battle->GetZombieLevelScale();
        Damage *= scale;
        if (unitHealth) unitHealth->HP *= scale;
        if (unitHealth) unitHealth->MaxHP *= scale;
    }
    if (!unitWeapon) co_return;
    WeaponInfo& info = *unitWeapon->wInfo;
    info.RateOfFire = RateOfFire;
    info.Range = Range;
    info.BeamWidth = Beam;
    info.Damage = Damage;
}

// Closes a share of the remaining turn in each frame: 4 * 0.02 s gives 8 percent. The clamp keeps
// a frame longer than 0.25 s from turning past the aim.
void TruSungBase::OnFrame() {
    constexpr float TurnSpeed = 4;
    if (TurretTrans)
        TurretTrans->SetRotation(
            Nlerp(TurretTrans->GetRotation(), Facing(aimDirection), Clamp01(TurnSpeed * Time::Delta())));
    UnitBase::OnFrame();
}

void TruSungBase::OnDestroy() {
    if (gunEffect) ObjectPoolManager::Despawn(gunEffect);
    UnitBase::OnDestroy();
}

// --- Its gunner

void TruSungBase::SwitchToFightState(const Ref<SoliderBase>& soldier) {
    gunner = soldier;
    ShowUnmanned(false);
    SetEnabled(true);  // a scene may leave it out of the fight until somebody comes
    if (soldier && soldier->navAgent) {
        // The agent must let go of the soldier before he becomes a child of the barrel, or it
        // would go on placing and turning him itself.
        soldier->navAgent->movesObject = soldier->navAgent->turnsObject = false;
        soldier->GetObject().SetParent(&GetBarrel());
        soldier->AddDeathListener(this, [this] { OnGunnerDied(); });
    }
    ChangeState(UnitState::FIGHTING);
}

// Nothing here takes the listener off a soldier who leaves, so the death of a former gunner
// arrives too. Only a current gunner who is dead stops the gun.
void TruSungBase::OnGunnerDied() {
    if (gunner && gunner->IsDead()) SwitchOffFight();
}

void TruSungBase::SwitchOffFight() {
    // Only a soldier still in GETHOLD is handed back; one in another state keeps his parent and
    // stays in gunner.
    if (const Ref<SoliderBase> soldier = gunner; soldier && soldier->GetState() == UnitState::GETHOLD) {
        if (soldier->navAgent) soldier->navAgent->movesObject = soldier->navAgent->turnsObject = true;
        soldier->GetObject().SetParent(nullptr);
        soldier->GetObject().SetActive(true);
        gunner = nullptr;
        soldier->StopHolding();
        // CeaseFire below reaches the soldier through gunner, which is already null, so his firing
        // pose is ended directly.
        if (soldier->unitAnimation) soldier->unitAnimation->SetGunAttack(false);
    }
    ShowUnmanned(true);
    CeaseFire();
    ChangeState(UnitState::IDLE);
}

void TruSungBase::ShowUnmanned(bool isFree) const {
    if (unmanned) unmanned->SetActive(isFree);
}

// --- Shooting

void TruSungBase::ShowFire(bool isFiring) const {
    if (gunEffect) gunEffect->SetActive(isFiring);
    if (gunner && gunner->unitAnimation) gunner->unitAnimation->SetGunAttack(isFiring);
}

void TruSungBase::CeaseFire() {
    ShowFire(false);
    if (unitWeapon) unitWeapon->Attack(nullptr);
}

void TruSungBase::UpdateIdle() {
    aimDirection = restDirection;
}

void TruSungBase::UpdateFighting() {
    target = ChooseTarget();
    if (!HasLiveTarget()) return CeaseFire();
    if (TurretTrans) {
        Vec3 way = target->GetObject().GetPosition() - GetObject().GetPosition();
        // Without the height the barrel turns only sideways.
        way.y = 0;
        aimDirection = Normalized(way);
    }
    // Along the barrel, wherever that has got to.
    if (unitWeapon)
        unitWeapon->FireAt(GetBarrel().GetPosition() + GetBarrel().GetForward() * unitWeapon->GetRange());
    ShowFire(true);
}

Ref<UnitBase> TruSungBase::ChooseTarget() {
    constexpr float WorthTurning = 0.1f;
    const Vec3 here = GetObject().GetPosition();
    const auto distance = [&](const UnitBase& unit) {
        return Distance(unit.GetObject().GetPosition(), here);
    };
    Ref<UnitBase> nearest;
    bool seesTarget = false;
    for (const Ref<UnitBase>& zombie : FindUnitsInRadius(Range, TurretTargets)) {
        // Angle is the whole cone, so each side gets half: 90 allows less than 45 degrees off
        // restDirection.
        if (!zombie->IsAlive() || !HasLineOfFire(*zombie) ||
            rovane::Angle(zombie->GetObject().GetPosition() - here, restDirection) >= Angle / 2)
            continue;
        if (zombie == target) seesTarget = true;
        if (!nearest || distance(*zombie) < distance(*nearest)) nearest = zombie;
    }
    // Keeps the old target unless another is nearer by more than 0.1, so that the barrel does not
    // swing between two at almost equal distance. With the target at 10.05 and the nearest at 10
    // it stays; at 10.2 it changes. seesTarget also ensures that neither pointer is null here.
    return seesTarget && distance(*target) - distance(*nearest) <= WorthTurning ? target : nearest;
}

bool TruSungBase::HasLineOfFire(const UnitBase& unit) const {
    static const LayerMask cover = LayerMask::Of({"ObstacleGunFire"});
    constexpr Vec3 Chest{0, 1, 0};
    return !Physics::IsBlocked(GetObject().GetPosition() + Chest, unit.GetObject().GetPosition() + Chest,
                               cover);
}

void TruSungBase::Die() {
    if (IsDead()) return;
    // Comes before UnitBase::Die, which kills the units among its children: a gunner in GETHOLD is
    // off the barrel by then. It also shows the unmanned marker, which the next line hides again.
    SwitchOffFight();
    ShowUnmanned(false);
    ObjectPoolManager::SpawnTimed("FX1/Prefabs/FX_MISC_TruSung_Explosion"_template, GetObject().GetPosition(),
                                  GetObject().GetRotation(), 3);
    UnitBase::Die();
}

void TruSungBase::Describe(Class<TruSungBase>& c) {
    c.Base<UnitBase>();
    FIELD(TurretTrans);
    FIELD(Damage);
    FIELD(RateOfFire).Range(0, 100);
    FIELD(Range).Range(0, 100);
    // At 0 no zombie passes the cone test; at 360 only one exactly behind fails it.
    FIELD(Angle).Range(0, 360);
    FIELD(Beam).Range(0, 20);
    FIELD(unmanned);
    FIELD(gunParPrefab);
    METHOD(SwitchToFightState);
    METHOD(SwitchOffFight);
}
COMPONENT(TruSungBase);

}  // namespace rovane
