/*
 * Sets a soldier up, keeps track of who attacks it, and picks whom it fights. OnCreate has to run
 * before AssignToVehicle, which colours the marker made there, and AssignToVehicle before
 * InitFromConfig if the vehicle's bonuses are to count. ChooseTarget gathers candidates by the
 * kind of weapon, takes the best one it can see, and otherwise may borrow a mate's target. The
 * state code stores that answer in target, which OnFrame uses to turn the soldier. Die reports the
 * loss to the vehicle and the battle and takes the soldier off the mesh.
 */
#include "battle/units/soldiers/SoliderBase.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/SoldierNonVehicleIdentity.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Time.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/GroundMark.h"
#include "engine/resources/Resources.h"

namespace rovane {

using Line = DongThuocTinhCfg::ELoaiDong;
using LineTarget = DongThuocTinhCfg::ETarget;

// --- From its creation to its first step onto the ground

void SoliderBase::OnCreate() {
    UnitBase::OnCreate();
    const Ref<GameManager> battle = GameManager::Instance();
    // The marker is for soldiers of a battle with invisible vehicles, allied ones excepted. An
    // existing one is not made twice.
    if (IsAllied() || identityMarker || !battle || !battle->InvisibleVehicle) return;
    const Ref<Object> marker = Resources::Load<Object>("SoldierNonVehicleIdentity"_template);
    if (!marker) return;
    identityMarker = Instantiate(marker, &GetObject())->Get<SoldierNonVehicleIdentity>();
    if (!identityMarker) return;
    // Both marks start hidden; AssignToVehicle turns on the group's once there is a vehicle to
    // take the colour from.
    identityMarker->spSelectedSolider->GetObject().SetActive(false);
    identityMarker->spGrpSoldier->GetObject().SetActive(false);
}

// Leaves out the base's start and clears initOnEnable instead, so that the next OnEnable does it.
// An OnEnable that comes before this routine finds the flag still set and does nothing.
Routine SoliderBase::StartRoutine() {
    initOnEnable = false;
    if (unitWeapon) hasMinRange = unitWeapon->wInfo->RangeMin > 0;
    co_await NextFrame();
}

/// A soldier of the column is made in its vehicle and hidden there; it joins the battle when it is let out.
void SoliderBase::OnEnable() {
    if (!initOnEnable) Run(DeferredStartRoutine());
}

// The flag is set again after the base's start has finished, so later times of being switched off
// and on do not repeat it.
Routine SoliderBase::DeferredStartRoutine() {
    co_await UnitBase::StartRoutine();
    initOnEnable = true;
}

void SoliderBase::OnDestroy() {
    UnitBase::OnDestroy();
    if (unitAnimation) unitAnimation->StopAction();
    // The visual is handed to the pool manager rather than destroyed along with the soldier.
    if (unitVisual) ObjectPoolManager::Despawn(&unitVisual->GetObject());
}

// Takes everything from the weapon's record and the soldier's data: hit points, ranges, noise, and
// the weapon itself with the vehicle's bonuses. He begins as seated, whichever way he fights.
void SoliderBase::InitFromConfig(const Shared<WeaponCfg>& weapon, const Shared<BattleSoliderData>& data,
                                 bool canAttackMove) {
    const AllStats& stats = *weapon->AllStats;
    isMeleeUnit = weapon->IsMelee();
    // Bonuses are fractions, asked for by the kind of weapon, so isMeleeUnit has to be set before.
    // Without a vehicle they are 0.
    const auto getBonus = [&](Line line) {
        const LineTarget kind = isMeleeUnit ? LineTarget::Melee : LineTarget::Range;
        return OwnerVehicle ? OwnerVehicle->GetAttributeBonus(int(line), int(kind)) : 0;
    };
    if (unitHealth) {
        unitHealth->Armor = stats.Armor;
        const Shared<LevelStats> level = AtLevel(weapon->LevelStats, data->Level);
        const float strength = level ? level->HP : unitHealth->MaxHP;
        // A strength of 200, a bonus of 0.1 and a BuffHP of 30 give 200 + 20 + 30 = 250. If the
        // record has no such level, the hit points already set are the strength.
        unitHealth->HP = strength + strength * getBonus(Line::HP) + float(data->BuffHP);
        unitHealth->MaxHP = unitHealth->HP;
        data->MaxHP = unitHealth->MaxHP;
    }
    ProtectRange = stats.ProtectRange;
    MaxChasingRange = stats.MaxChasingRange;
    if (navAgent) navAgent->SetEnabled(true);
    // Guns alone get a noise, and it stays off until a shot turns it on. A component that is there
    // already is used again.
    if (!isMeleeUnit && stats.NoiseRange > 0) {
        Ref<UnitNoise> noise = GetObject().Get<UnitNoise>();
        if (!noise) noise = GetObject().Add<UnitNoise>();
        noise->SetOn(false);
        noise->Range = stats.NoiseRange;
    }
    isCanAttackMove = canAttackMove;
    IsOnVehicle = true;
    if (unitWeapon) {
        unitWeapon->InitFromConfig(weapon, BattleWeaponData(data->WeaponName, data->Level));
        unitWeapon->ResetAmmo();
        WeaponInfo& info = *unitWeapon->wInfo;
        // Applied after the weapon has got its values, as shares of them. RateOfFire is the time
        // between shots, so a bonus shortens it: 0.5 with a bonus of 0.2 becomes 0.4.
        info.Damage += info.Damage * getBonus(Line::Damage);
        info.RateOfFire -= info.RateOfFire * getBonus(Line::RateOfFire);
        hasMinRange = info.RangeMin > 0;
    }
    targetKinds = EnemyKinds;
    configured = true;
}

void SoliderBase::AssignToVehicle(const Ref<VehicleUnit>& vehicle, const Ref<Object>& seat,
                                  const Ref<Object>& post) {
    OwnerVehicle = vehicle;
    origTrans = seat;
    holdingTrans = post;
    // A copy of the place at this moment; the walking code reads holdingTrans, which may move.
    if (post) holdingPos = post->GetPosition();
    if (!vehicle || !vehicle->IsInvisible || !identityMarker) return;
    const List<Color>& colors = GameConfig::VehicleColorsSpec();
    identityMarker->spGrpSoldier->GetObject().SetActive(true);
    // A negative index counts as 0, and the colours start over when they run out: with 4 of them,
    // index 6 takes colour 2.
    identityMarker->spGrpSoldier->color = colors[std::max(vehicle->VIndex, 0) % colors.Count()];
}

Ref<GroundMark> SoliderBase::GetGroupSprite() const {
    return identityMarker ? identityMarker->spGrpSoldier : nullptr;
}

Ref<GroundMark> SoliderBase::GetSelectedMarkSprite() const {
    return identityMarker ? identityMarker->spSelectedSolider : nullptr;
}

// The check at the top keeps a dead soldier from being reported twice. Allied ones are told to
// their vehicle but not counted by the battle.
void SoliderBase::Die() {
    if (IsDead()) return;
    UnitBase::Die();
    if (OwnerVehicle) OwnerVehicle->OnSoldierDied(this);
    if (!IsAllied())
        if (const Ref<GameManager> battle = GameManager::Instance()) battle->OnSoldierDied();
    configured = false;
    if (navAgent && navAgent->IsActiveAndEnabled()) {
        navAgent->ResetPath();
        navAgent->SetEnabled(false);
    }
}

// --- What goes on around it

void SoliderBase::OnFrame() {
    if (!BattleState::IsBattleOn()) return;
    UnitBase::OnFrame();
    FaceTarget();
    ForgetAttackers();
    if (unitVisual) IsBehindDoor() ? unitVisual->Hide() : unitVisual->Show();
}

// Turns him towards his target while he stands still. A passenger who does not fight from his seat
// keeps the seat's direction, and above a speed of 0.1 (0.01 squared) he is left to his walk.
void SoliderBase::FaceTarget() {
    if (IsDead() || !HasLiveTarget() || (IsOnVehicle && !isCanAttackMove)) return;
    const Vec3 velocity = navAgent ? navAgent->GetVelocity() : Vec3(0);
    if (Dot(velocity, velocity) >= 0.01f) return;
    Vec3 way = target->GetObject().GetPosition() - GetObject().GetPosition();
    way.y = 0;
    // Right above or below the target there is no direction to turn to.
    if (way == Vec3(0)) return;
    // Covers a share of the remaining turn in each frame, about a fifteenth at 60 frames a second,
    // so it slows down towards the end.
    GetObject().SetRotation(Nlerp(GetObject().GetRotation(), Facing(way), 4 * Time::Delta()));
}

// A known attacker gets his full time again instead of a second entry.
void SoliderBase::RememberAttacker(const Ref<UnitBase>& attacker) {
    for (Attacker& known : AttackerList)
        if (known.unit == attacker) return void(known.seconds = maxTimeRememberAttacker);
    AttackerList.push_back({attacker, maxTimeRememberAttacker});
}

/// Once a second the memory fades by the time of one frame, so it lasts long in a calm battle.
void SoliderBase::ForgetAttackers() {
    attackerClock += Time::Delta();
    if (attackerClock < 1) return;
    attackerClock = 0;
    // At 60 frames a second, the default 2.5 seconds shrink by a sixtieth per pass and last about
    // 150 seconds. Attackers who are gone or dead drop out at the next pass regardless.
    std::erase_if(AttackerList, [](Attacker& attacker) {
        attacker.seconds -= Time::Delta();
        return attacker.seconds <= 0 || !attacker.unit || !attacker.unit->IsAlive();
    });
}

void SoliderBase::AddEffect(const Shared<UnitEffect>& effect) {
    if (!IsOnVehicle) UnitBase::AddEffect(effect);  // a vehicle keeps off stuns and slows
}

// The first in the vehicle's list wins, not the nearest. A mate with a live target of his own is
// left to deal with it.
Ref<SoliderBase> SoliderBase::FindMateUnderAttack() const {
    if (!OwnerVehicle) return nullptr;
    for (const Ref<SoliderBase>& mate : OwnerVehicle->listSoliders)
        if (mate && mate.Get() != this && !mate->HasLiveTarget() && mate->IsUnderAttack()) return mate;
    return nullptr;
}

Ref<SoliderBase> SoliderBase::FindFightingMate() const {
    if (!OwnerVehicle) return nullptr;
    for (const Ref<SoliderBase>& mate : OwnerVehicle->listSoliders)
        if (mate && mate.Get() != this && mate->currentState == UnitState::FIGHTING) return mate;
    return nullptr;
}

// --- Whom to fight

Ref<UnitBase> SoliderBase::ChooseTarget() {
    // The target is cleared here because DecideToFight takes an empty answer as a reason to keep
    // the old one.
    if (!CanAttacking) {
        target = nullptr;
        return nullptr;
    }
    FindCandidates();
    if (const Ref<UnitBase> best = PickBestTarget()) return best;
    // A borrowed target may be out of his own reach, so he asks for one only if he may chase and
    // has nobody alive to fight.
    return HasLiveTarget() || !CanChasing ? nullptr : BorrowTarget();
}

// Starts from an empty list, so a gunner without a weapon or a blade without a vehicle's collider
// finds nobody. The result is copied, since PickBestTarget takes entries out.
void SoliderBase::FindCandidates() {
    candidates.Clear();
    const auto take = [this](const UnitList& found) {
        candidates.Items().assign(found.begin(), found.end());
    };
    // An allied blade looks round its guarded point, any other round the vehicle's box, so those
    // guard the vehicle wherever they stand.
    if (isMeleeUnit) {
        // A blade guards the ground that it has been given.
        const Ref<BoxCollider> box = OwnerVehicle ? OwnerVehicle->GetBoxCollider() : nullptr;
        if (IsAllied())
            take(FindUnitsInRadius(GetGuardedPoint(), ProtectRange, targetKinds));
        else if (box)
            take(FindUnitsInRadius(*box, ProtectRange, targetKinds));
    } else if (unitWeapon) {
        const WeaponInfo& weapon = *unitWeapon->wInfo;
        // A weapon with a minimum range is offered zombies but no obstacles, and of those just the
        // ones with no friend within RangeMin.
        if (hasMinRange)
            take(FindUnitsClearOfTeamUnits(weapon.Range, ZombieKinds, weapon.RangeMin, FriendKinds));
        else
            take(FindUnitsInRadius(std::max(weapon.Range, 0.0f), targetKinds));
    }
}

// The soldier's own place, unless a derived class names another.
Vec3 SoliderBase::GetGuardedPoint() const {
    return GetObject().GetPosition();
}

/// The most wanted; of equals the last one. A gun needs to see it, which is asked only of who would be
/// chosen.
Ref<UnitBase> SoliderBase::PickBestTarget() {
    // Each round finds the best of those left. If it is out of sight it is struck out and the
    // search repeats, so the list shrinks until someone visible or nobody remains. Blades take the
    // best without asking for sight.
    while (true) {
        Ref<UnitBase> best;
        for (const Ref<UnitBase>& candidate : candidates)
            if (candidate->TeamID != TeamID && (!best || IsBetterTarget(best, candidate))) best = candidate;
        if (!best || isMeleeUnit || HasLineOfSight(*best)) return best;
        candidates.Remove(best);
    }
}

/// With nobody in sight it helps a mate who fights, unless its throw would hit friends.
Ref<UnitBase> SoliderBase::BorrowTarget() {
    const Ref<SoliderBase> mate = FindFightingMate();
    if (!mate || !mate->HasLiveTarget()) return nullptr;
    // The distance to friends is measured round the mate's target, where the throw would land.
    const bool isClear = !hasMinRange || IsClearOfUnits(std::max(unitWeapon->wInfo->RangeMin, 0.0f),
                                                        FindUnitsOfKinds(FriendKinds), *mate->target);
    return isClear ? mate->target : nullptr;
}

// Compares step by step, and the first difference decides: wanted obstacles, then soldiers and
// allies, then zombies, and last the distance. A zombie 20 away thus beats a plain obstacle 2
// away.
bool SoliderBase::IsBetterTarget(const Ref<UnitBase>& current, const Ref<UnitBase>& candidate) const {
    if (!current || !candidate) return false;
    const auto isWanted = [](const UnitBase& unit) {
        return unit.unitType == UnitType::OBSTACLE && unit.HighPriorityForSolider;
    };
    // Checked first, so of two wanted obstacles the one found earlier stays, however near the
    // other is.
    if (isWanted(*current)) return false;
    if (isWanted(*candidate)) return true;
    if (current->IsSoldierOrAllied() != candidate->IsSoldierOrAllied()) return candidate->IsSoldierOrAllied();
    if (current->IsZombie() != candidate->IsZombie()) return candidate->IsZombie();
    const Vec3 place = GetObject().GetPosition();
    const Vec3 there = current->GetObject().GetPosition() - place;
    const Vec3 other = candidate->GetObject().GetPosition() - place;
    return Dot(other, other) <= Dot(there, there);
}

void SoliderBase::Describe(Class<SoliderBase>& c) {
    c.Base<UnitBase>();
    FIELD(maxTimeRememberAttacker).Range(0, 1000);
    FIELD(MaxChasingRange).Range(0, 1000);
    FIELD(ProtectRange).Range(0, 1000);
    FIELD(isCanAttackMove).ReadOnly();
    FIELD(IsOnVehicle).ReadOnly();
    FIELD(SoliderSlotIdx).ReadOnly();
    METHOD(SetCanChasing);
    METHOD(SetCanAttacking);
    METHOD(StartHolding);
    METHOD(StopHolding);
}
COMPONENT(SoliderBase);

}  // namespace rovane
