// One routine for each way to shoot at a unit. They share their steps, and differ in when the shot hits,
// whom, and who hears it.

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "battle/BoxOverlapHelper.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Random.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/physics/Physics.h"

namespace rovane {

namespace {

constexpr float NoiseTime = 0.2f;  // seconds that a shot is heard
constexpr float VeryFast = 0.2f;   // seconds between shots, below which no animation keeps up
constexpr UnitKinds SplashKinds{UnitType::ZOMBIE};

float GetSquaredDistance(const UnitBase& unit, Vec3 point) {
    const Vec3 way = unit.GetObject().GetPosition() - point;
    return Dot(way, way);
}

}  // namespace

// --- Steps that they share

bool UnitWeapon::IsOwnerAlive() const {
    return myUnitBase && !myUnitBase->IsDead();
}

/// The unit that the shot was begun on: one that has died may be back as another.
bool UnitWeapon::IsStillTarget(const Ref<UnitBase>& target) const {
    return IsOwnerAlive() && target && !target->IsDead() && target->unitID == targetUnitID;
}

// Stricter than IsStillTarget: a target that has been switched off does not count either.
bool UnitWeapon::IsActiveTarget(const Ref<UnitBase>& target) const {
    return IsStillTarget(target) && target->IsActiveAndEnabled();
}

// Turns towards the target until AimTime has passed, and waits at least one frame even if that is
// 0. It also returns when the owner dies or the target is gone, without telling which, so the
// routines check the target again afterwards.
Routine UnitWeapon::Aim(Ref<UnitBase> target) {
    float left = wInfo->AimTime;
    co_await NextFrame();
    while (IsOwnerAlive() && target) {
        TurnTo(target->GetObject().GetPosition());
        left -= Time::Delta();
        if (left <= 0) break;
        co_await NextFrame();
    }
}

// Waits the plain AnimGetHitTime, whatever the speed of the animation. It too ends early when
// either side dies, and leaves it to the caller to find out.
Routine UnitWeapon::WaitForHitTime(Ref<UnitBase> target) {
    for (float passed = 0; passed < AnimGetHitTime && target && target->IsAlive() && IsOwnerAlive();
         passed += Time::Delta())
        co_await NextFrame();
}

/// The answer is the speed of the animation, from which the moment of the hit follows.
float UnitWeapon::PlayAttackAnimation(bool isSpecial) {
    // Cleared before the animation starts, so that an event left from the last shot cannot set off
    // this one.
    hitEventReceived = arrowReleased = false;
    const Ref<UnitAnimation> animation = myUnitBase ? myUnitBase->unitAnimation : nullptr;
    if (!animation) return 1;
    const auto* const zombie = dynamic_cast<const ZombieBase*>(myUnitBase.Get());
    const bool isSwarm = zombie && IsSwarm(zombie->ZombieType) && !isSpecial;
    // The animation is fitted into the time between shots: 1.2 seconds with a RateOfFire of 0.6
    // plays at speed 2. A swarm's ordinary attack uses RateOfFire as the speed itself.
    const float speed = isSwarm ? wInfo->RateOfFire : AtkAnimTime / wInfo->RateOfFire;
    if (isSpecial)
        animation->PlaySpecialAttack(speed);
    else
        animation->PlayAttack(speed);
    // Never below 1, so a slowed animation does not put off the hit: at 0.5 the routines still
    // wait AnimGetHitTime and no longer.
    return std::max(speed, 1.0f);
}

void UnitWeapon::MakeNoise() {
    if (unitNoise) unitNoise->EnableFor(NoiseTime);
}

void UnitWeapon::TakeCartridge() {
    // A weapon whose AmmoClip is 0 counts no cartridges.
    if (wInfo->AmmoClip > 0) --ammoInClip;
}

bool UnitWeapon::RollMiss() {
    // With 0.8 about a fifth of the shots miss; from 1 up nothing is rolled.
    return wInfo->Accuration < 1 && Random::Float(0, 1) > wInfo->Accuration;
}

/// Says so where it can be seen.
bool UnitWeapon::Misses() {
    if (!RollMiss()) return false;
    if (IsSeen()) ShowText(L("MissLabel"_text));
    return true;
}

// Called in each frame before the hit. The release swaps the effect once for a new one towards the
// point, and clearing the flag makes the following calls merely steer it.
void UnitWeapon::ShowFlight(Vec3 point) {
    if (arrowReleased) {
        DropFiringEffect();
        SpawnFiringEffect(point);
        arrowReleased = false;
    } else if (firingEffect) {
        AimFiringEffect(point);
    }
}

// An effect takes the place of the damage, splash included. Otherwise the victim is hit first, and
// if that kills him nobody around him is hurt.
void UnitWeapon::HitWithSplash(const Ref<UnitBase>& victim, bool hasEffect) {
    if (hasEffect) return ApplyEffect(victim);
    victim->unitHealth->TakeHitFrom(*this);
    if (wInfo->AOERange <= 0 || !victim || victim->IsDead() || !myUnitBase) return;
    // Whoever dies of it changes the lists that are searched.
    const UnitList& near =
        myUnitBase->FindUnitsInRadius(victim->GetObject().GetPosition(), wInfo->AOERange, SplashKinds);
    hitUnits.assign(near.begin(), near.end());
    // The victim is counted already, so a MaxTargetAOE of 4 leaves three for the others.
    int count = 1;
    for (std::size_t i = 0; i < hitUnits.size(); ++i) {
        const Ref<UnitBase> unit = hitUnits[i];
        if (!unit || unit == victim || unit->TeamID == myUnitBase->TeamID || !unit->unitHealth) continue;
        unit->unitHealth->TakeHitFrom(*this);
        if (++count >= wInfo->MaxTargetAOE) break;
    }
}

// Adds to hitUnits without clearing it, so the caller decides what the list starts with. A unit
// with several colliders enters once, and MostHits limits how many colliders are seen.
void UnitWeapon::FindInBox(Vec3 centre, Vec3 halfSize, Quat rotation) {
    std::array<Ref<Collider>, MostHits> hits;
    const int count = BoxOverlapHelper::OverlapBox(centre, halfSize, hits, rotation, wInfo->TargetMask);
    for (int i = 0; i < count; ++i) {
        const Ref<UnitBase> unit = hits[std::size_t(i)]->GetObject().Get<UnitBase>();
        if (unit && std::find(hitUnits.begin(), hitUnits.end(), unit) == hitUnits.end())
            hitUnits.push_back(unit);
    }
}

void UnitWeapon::FindInBeam(Vec3 towards) {
    const Vec3 place = GetObject().GetPosition();
    const float half = wInfo->Range / 2;
    // The box begins at the weapon and reaches as far as Range: with 10, its centre lies 5 ahead
    // and its half length is 5. It is raised by 0.5, half its height, so that it stands on the
    // ground.
    FindInBox(place + GetObject().GetForward() * half + Vec3(0, 0.5f, 0), {wInfo->BeamWidth / 2, 0.5f, half},
              Facing(towards - place));
}

// Needs a list that is not empty, for 0 is also its answer when there is nothing to compare.
std::size_t UnitWeapon::FindNearestHit() const {
    const Vec3 place = GetObject().GetPosition();
    std::size_t nearest = 0;
    for (std::size_t i = 1; i < hitUnits.size(); ++i)
        if (GetSquaredDistance(*hitUnits[i], place) < GetSquaredDistance(*hitUnits[nearest], place))
            nearest = i;
    return nearest;
}

/// A shot that was aimed at a place does not tell the victim who shot.
void UnitWeapon::StrikeNearest(int count, bool isAimed) {
    while (count-- > 0 && !hitUnits.empty()) {
        const std::size_t nearest = FindNearestHit();
        const Ref<UnitBase> unit = hitUnits[nearest];
        hitUnits.erase(hitUnits.begin() + std::ptrdiff_t(nearest));
        if (!unit || !unit->unitHealth) continue;
        if (isAimed) {
            unit->unitHealth->TakeHitFrom(*this);
        } else {
            unit->SetLastAttacker(myUnitBase);
            unit->unitHealth->TakeWeaponHit(*wInfo, 0, nullptr);
        }
    }
}

// --- Blades, clubs, pistols, rifles

Routine UnitWeapon::AttackRoutine(Ref<UnitBase> target) {
    co_await Aim(target);
    if (!IsActiveTarget(target)) co_return StopFiring();
    // Rolled before the animation, because an effect has one of its own.
    const bool hasEffect = RollEffect();
    PlayAttackSound();
    // The hit moves with the animation: 0.5 seconds at speed 2 become 0.25.
    const float hitTime = AnimGetHitTime / PlayAttackAnimation(hasEffect);
    const auto* const zombie = dynamic_cast<const ZombieBase*>(myUnitBase.Get());
    // This kind holds its target for the full length of the attack, counted at normal speed.
    if (zombie && zombie->ZombieType == ZombieType::ZomTank) target->SetPinTimer(myUnitBase, AtkAnimTime);

    if (IsMelee()) ShowOnce(target->GetObject().GetPosition());

    // Such a weapon skips the wait for the animation. It gets one frame before the hit and one
    // after it instead.
    const bool isVeryFast = wInfo->RateOfFire < VeryFast;
    if (isVeryFast) co_await NextFrame();
    for (float passed = 0; !isVeryFast && passed < hitTime && target && target->IsAlive() && IsOwnerAlive();
         passed += Time::Delta()) {
        // An animation that lets go of no arrow must not keep it.
        if (arrowBond && passed >= 0.3f && !firingEffect) arrowReleased = true;
        ShowFlight(target->GetObject().GetPosition());
        TurnTo(target->GetObject().GetPosition());
        co_await NextFrame();
    }

    // Comes before the target is checked, so a shot whose target has just died is still heard, and
    // no arrow stays on the string.
    MakeNoise();
    DropFiringEffect();
    // From here on a target that is merely switched off is still hit, unlike at the start of the
    // shot.
    if (!IsStillTarget(target)) co_return StopFiring();
    ShowShot(target->GetObject().GetPosition());
    // Taken before the roll, so a miss costs a cartridge too. A shot that was broken off above
    // costs none.
    TakeCartridge();
    if (!Misses()) HitWithSplash(target, hasEffect);
    if (isVeryFast) co_await NextFrame();
    EndShot();
}

// --- Bows: nobody hears them

Routine UnitWeapon::SilentRoutine(Ref<UnitBase> target) {
    co_await Aim(target);
    if (!IsActiveTarget(target)) co_return StopFiring();
    // The first shot removes the noise for good. The reference is emptied with it, so later shots
    // skip this and MakeNoise would do nothing.
    if (unitNoise) {
        unitNoise->SetOn(false);
        Destroy(unitNoise);
        unitNoise = nullptr;
    }
    PlayAttackSound();
    const bool hasEffect = RollEffect();
    const float hitTime = AnimGetHitTime / PlayAttackAnimation(hasEffect);
    for (float passed = 0; passed < hitTime && target && target->IsAlive() && IsOwnerAlive();
         passed += Time::Delta()) {
        ShowFlight(target->GetObject().GetPosition());
        TurnTo(target->GetObject().GetPosition());
        co_await NextFrame();
    }
    DropFiringEffect();
    // Asked again because the wait also ends when either of them dies.
    if (!IsActiveTarget(target)) co_return StopFiring();
    TakeCartridge();
    if (!Misses()) HitWithSplash(target, hasEffect);
    EndShot();
}

// --- Shotguns: the farther, the wider and weaker

Routine UnitWeapon::ShotgunRoutine(Ref<UnitBase> target) {
    co_await Aim(target);
    if (!IsActiveTarget(target)) co_return StopFiring();
    const bool hasEffect = RollEffect();
    // The speed is not used: WaitForHitTime below counts the plain time. The ordinary animation is
    // played even if the shot has an effect.
    PlayAttackAnimation(false);
    PlayAttackSound();
    co_await WaitForHitTime(target);
    MakeNoise();
    if (!IsActiveTarget(target)) co_return StopFiring();
    ShowShot(target->GetObject().GetPosition());
    TakeCartridge();
    if (!Misses()) {
        if (hasEffect)
            ApplyEffect(target);
        else
            Blast(target);
    }
    EndShot();
}

// Splits the weapon's damage between the target and those around it: what distance takes from the
// one goes to the others. Near the muzzle the target gets all of it.
void UnitWeapon::Blast(const Ref<UnitBase>& target) {
    const WeaponInfo& info = *wInfo;
    const Vec3 there = target->GetObject().GetPosition();
    const float distance = Distance(there, GetObject().GetPosition());
    const float least = info.Damage * info.AOEDamageMin / 100;
    const float fading = info.Range - info.AOERangeMin;
    // 0 up to AOERangeMin and 1 at Range. If the two leave no room between them, it jumps from 0
    // to 1 at AOERangeMin, which also avoids dividing by 0.
    const float share =
        fading > 0 ? Clamp01((distance - info.AOERangeMin) / fading) : float(distance > info.AOERangeMin);
    // With Damage 100, AOEDamageMin 20, AOERangeMin 2 and Range 10, a target at 6 has a share of
    // 0.5 and takes 20 + 80 * 0.5 = 60.
    const float damage = least + (info.Damage - least) * (1 - share);
    if (damage <= 0) return;  // 0 would mean the weapon's whole damage
    // How many may be hit, the target included. Damage of 100 with 40 for the target gives 2.5,
    // rounded up to 3.
    const std::size_t most = std::size_t(std::max(Ceil(info.Damage / damage), 1));

    target->unitHealth->TakeHitFrom(*this, damage);
    const float rest = info.Damage - damage;
    if (rest <= 0 || info.AOERange <= 0) return;
    std::array<Ref<Collider>, MostHits> hits;
    // AOERange is an angle in degrees here, so the circle grows with the distance: 30 degrees at 6
    // make a radius of 3.
    const float radius = distance * std::sin(glm::radians(info.AOERange));
    const int count = Physics::OverlapSphere(there, radius, info.TargetMask, hits);
    // The target stands first so that the search does not add it again; the loop that deals out
    // the rest starts behind it.
    hitUnits.assign(1, target);
    for (int i = 0; i < count && hitUnits.size() < most; ++i) {
        const Ref<UnitBase> unit = hits[std::size_t(i)]->GetObject().Get<UnitBase>();
        if (unit && !unit->IsDead() && unit->TeamID != myUnitBase->TeamID &&
            std::find(hitUnits.begin(), hitUnits.end(), unit) == hitUnits.end())
            hitUnits.push_back(unit);
    }
    // A rest of 60 gives two others 30 each. A single one would get 60 but is held to the target's
    // 40, so nobody is hurt more than the target. The 1 avoids dividing by 0 when nobody else is
    // near.
    const float each = std::min(rest / float(std::max<std::size_t>(hitUnits.size() - 1, 1)), damage);
    for (std::size_t i = 1; i < hitUnits.size(); ++i)
        if (hitUnits[i] && hitUnits[i]->unitHealth) hitUnits[i]->unitHealth->TakeHitFrom(*this, each);
}

// --- Submachine guns: somebody in the crowd gets it, the stout ones first

/// The moment that the animation tells. One that was broken off never does.
Routine UnitWeapon::WaitForHitEvent(Ref<UnitBase> target, bool hasTarget) {
    // The caller reads hitEventReceived to learn whether the moment came. The wait is given up
    // after twice AtkAnimTime, or when the owner or, if hasTarget says that there is one, the
    // target dies.
    hitEventReceived = false;
    for (float passed = 0; !hitEventReceived && IsOwnerAlive() && passed <= 2 * AtkAnimTime &&
                           (!hasTarget || (target && !target->IsDead()));
         passed += Time::Delta())
        co_await NextFrame();
}

Routine UnitWeapon::SmgRoutine(Ref<UnitBase> target) {
    co_await Aim(target);
    if (!IsActiveTarget(target)) co_return StopFiring();
    const bool hasEffect = RollEffect();
    PlayAttackAnimation(false);
    PlayAttackSound();
    const bool isVeryFast = wInfo->RateOfFire < VeryFast;
    if (isVeryFast) {
        co_await NextFrame();
    } else {
        co_await WaitForHitEvent(target, true);
        // Without the event there was no shot: no noise, no cartridge, no hit.
        if (!hitEventReceived) co_return StopFiring();
    }
    MakeNoise();
    if (!IsActiveTarget(target)) co_return StopFiring();
    ShowShot(target->GetObject().GetPosition());
    TakeCartridge();
    // The victim may be another than the target, or nobody, in which case the cartridge is spent
    // for nothing. An effect goes to the target regardless.
    const Ref<UnitBase> victim = PickInCrowd(target->GetObject().GetPosition());
    if (!Misses()) {
        if (hasEffect)
            ApplyEffect(target);
        else if (victim && victim->unitHealth)
            victim->unitHealth->TakeHitFrom(*this);
    }
    if (isVeryFast) co_await NextFrame();
    EndShot();
}

// Draws one unit from a box round the centre, weighted by the size of its body. Answers null if
// the box holds no living enemy or the draw falls on nobody.
Ref<UnitBase> UnitWeapon::PickInCrowd(Vec3 centre) {
    const OtherConfig::SMGOtherConfig& config = Single<GameConfig>().OtherCfg->SMGOtherCfg;
    const Vec3 size(config.SMGHitBoxSizeX, config.SMGHitBoxSizeY, config.SMGHitBoxSizeZ);
    hitUnits.clear();
    FindInBox(centre, size * 0.5f, GetObject().GetRotation());
    std::erase_if(hitUnits, [this](const Ref<UnitBase>& unit) {
        return unit->IsDead() || (myUnitBase && unit->TeamID == myUnitBase->TeamID);
    });
    // The first entry that the body is large enough for counts, so the order of HitBySizes
    // matters: a small radius standing first would also catch the stout. A body below all entries
    // has chance 0.
    const auto getChance = [&](const UnitBase& unit) {
        for (const OtherConfig::SMGOtherConfig::HitBySizeCfg& entry : config.HitBySizes)
            if (entry.BodyRadius <= unit.BodyRadius) return entry.HitChance;
        return 0.0f;
    };
    float sum = 0;
    for (const Ref<UnitBase>& unit : hitUnits) sum += getChance(*unit);
    if (hitUnits.empty()) return nullptr;
    const bool isDense = int(hitUnits.size()) >= config.NumTargetHitForSure;
    // In a dense crowd the draw stays within the sum, so somebody is hit. Otherwise each unit adds
    // 100 to the span: chances of 30 and 50 fill 80 of 200, and three draws in five hit nobody. A
    // draw of 70 passes the first, leaves 40, and hits the second.
    float left = Random::Float(0, isDense ? sum : 100 * float(hitUnits.size()));
    for (const Ref<UnitBase>& unit : hitUnits) {
        const float chance = getChance(*unit);
        if (chance >= left) return unit;
        left -= chance;
    }
    return nullptr;
}

// --- Nailers: whoever stands first in the line

Routine UnitWeapon::BeamRoutine(Ref<UnitBase> target) {
    co_await Aim(target);
    if (!IsActiveTarget(target)) co_return StopFiring();
    PlayAttackSound();
    const bool hasEffect = RollEffect();
    // Without an animation there is nothing to wait for, and the shot hits at once.
    if (myUnitBase->unitAnimation) {
        PlayAttackAnimation(hasEffect);
        co_await WaitForHitTime(target);
    }
    MakeNoise();
    if (!IsActiveTarget(target)) co_return StopFiring();
    ShowShot(target->GetObject().GetPosition());
    TakeCartridge();
    // The target is in the list whether or not the box touches it, and the filter below spares it,
    // so there is somebody to strike even if the line is otherwise empty.
    hitUnits.assign(1, target);
    FindInBeam(target->GetObject().GetPosition());
    std::erase_if(hitUnits, [&](const Ref<UnitBase>& unit) {
        return unit != target && unit->TeamID == myUnitBase->TeamID;
    });
    EndShot();
    if (Misses()) co_return;
    // The nearest in the line takes the hit, even if the shot was meant for somebody behind him.
    if (!hasEffect) co_return StrikeNearest(1, true);
    ApplyEffect(target);
    // The target gets the effect first; a piercing one then goes on through the line, where the
    // target is still listed.
    if (wInfo->EffectConfig->Effect->Type == EffectType::Pierce) Pierce(true);
}

// Param1 says how many are struck, rounded down: 3.7 with five in the line strikes three. 0, a
// negative number or more than there are means all of them.
void UnitWeapon::Pierce(bool isAimed) {
    const int all = int(hitUnits.size()), most = Floor(wInfo->EffectConfig->Effect->Param1);
    StrikeNearest(most > 0 && most < all ? most : all, isAimed);
}

}  // namespace rovane
