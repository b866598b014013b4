// Shots at a place: turrets, weapons that the player aims, and whatever is thrown.

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "app/pools/ObjectPoolManager.h"
#include "battle/projectiles/ProjectTile.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Maths.h"
#include "core/Time.h"

namespace rovane {

// The point only steers what is shown. Who gets hit is decided by where the object stands and
// faces once the waiting is over, so a unit that walks in meanwhile can take the shot.
Routine UnitWeapon::AttackRoutine(Vec3 point) {
    if (wInfo->AimTime > 0) co_await Seconds(wInfo->AimTime);
    const bool hasEffect = RollEffect();
    PlayAttackAnimation(hasEffect);
    const bool isVeryFast = wInfo->RateOfFire < 0.2f;
    // The wait takes at most 0.8 of RateOfFire: with AtkAnimTime 0.5 and RateOfFire 1 it is 0.5
    // seconds, with RateOfFire 0.5 it is 0.4.
    const float hitDelay = std::min(AtkAnimTime > 0 ? AtkAnimTime : 0.8f, 0.8f * wInfo->RateOfFire);
    if (isVeryFast) co_await NextFrame();
    for (float passed = 0; !isVeryFast && !hitEventReceived && passed <= hitDelay; passed += Time::Delta()) {
        ShowFlight(point);
        co_await NextFrame();
    }
    MakeNoise();
    DropFiringEffect();
    ShowShot(point);

    const Vec3 place = GetObject().GetPosition(), forward = GetObject().GetForward();
    const float half = wInfo->Range / 2;
    hitUnits.clear();
    // The centre lies half the range ahead and the box reaches as far both ways: for Range 10 it
    // runs from the weapon to 10 in front.
    FindInBox(Vec3(place.x, 0.5f, place.z) + forward * half, {wInfo->BeamWidth / 2, 0.5f, half},
              Facing(forward));
    std::erase_if(hitUnits, [](const Ref<UnitBase>& unit) { return unit->IsDead() || !unit->unitHealth; });
    // Leaves before TakeCartridge, and StopFiring clears the cooldown, so a shot that finds nobody
    // costs neither ammunition nor waiting. A miss further down does cost a cartridge.
    if (hitUnits.empty()) co_return StopFiring();
    const Ref<UnitBase> victim = hitUnits[FindNearestHit()];
    TakeCartridge();
    if (!Misses()) HitWithSplash(victim, hasEffect);
    if (isVeryFast) co_await NextFrame();
    EndShot();
}

Routine UnitWeapon::BeamRoutine(Vec3 point) {
    TurnTo(point);
    if (wInfo->AimTime > 0) co_await Seconds(wInfo->AimTime);
    const bool hasEffect = RollEffect();
    if (myUnitBase && myUnitBase->unitAnimation) {
        PlayAttackAnimation(hasEffect);
        co_await WaitForHitEvent(nullptr, false);
        // Without the hit event the shot is broken off before any noise or cartridge. A weapon
        // whose unit has no animation skips this wait and fires right after aiming.
        if (!hitEventReceived) co_return StopFiring();
    }
    MakeNoise();
    ShowShot(point);
    TakeCartridge();
    hitUnits.clear();
    FindInBeam(point);
    if (!Misses()) StrikeBeam(hasEffect);
    EndShot();
}

void UnitWeapon::StrikeBeam(bool hasEffect) {
    if (!hasEffect) return StrikeNearest(1, false);
    // EffectConfig is read only once an effect has been rolled; the line above has already
    // returned otherwise.
    if (wInfo->EffectConfig->Effect->Type == EffectType::Pierce) return Pierce(false);
    // Index and copied reference stay usable even if applying an effect makes hitUnits grow and
    // move its elements.
    for (std::size_t i = 0; i < hitUnits.size(); ++i) ApplyEffect(Ref<UnitBase>(hitUnits[i]));
}

// --- Thrown things

Routine UnitWeapon::ProjectileRoutine(Vec3 point) {
    BeginShot(nullptr);
    float left = wInfo->AimTime;
    // Runs at least once, even with AimTime 0, because Throw takes its direction from the body's
    // facing.
    do {
        co_await NextFrame();
        TurnTo(point);
        left -= Time::Delta();
    } while (left > 0);
    if (myUnitBase && myUnitBase->unitAnimation) myUnitBase->unitAnimation->PlayAttack(1);
    PlayAttackSound();
    MakeNoise();
    TakeCartridge();
    Throw(point);
    EndShot();
}

void UnitWeapon::Throw(Vec3 point) {
    const Ref<Object> made = ProjectTilePrefab ? ObjectPoolManager::Spawn(ProjectTilePrefab) : nullptr;
    const Ref<ProjectTile> thrown = made ? made->Get<ProjectTile>() : nullptr;
    if (!thrown) return;
    const Object& own = GetObject();
    const WeaponInfo& info = *wInfo;
    made->SetPosition(own.GetPosition());
    thrown->source = myUnitBase;
    thrown->wInfo = wInfo;
    thrown->weapon = this;
    const Vec3 start = own.GetPosition() + own.GetUp() * info.OffsetY;
    if (info.NoGravity) {
        // Flies the full Range straight ahead, whatever the distance to the point. Range 20 at
        // ProjectTileSpeed 10 takes 2 seconds; a TimeTrajectory of 1 makes the speed 20 instead.
        const float time = info.TimeTrajectory > 0 ? info.TimeTrajectory : info.Range / info.ProjectTileSpeed;
        return thrown->Launch(start, own.GetForward(), info.Range / time, time, 1);
    }
    Vec3 way = point - own.GetPosition();
    way.y = 0;
    const float flat = Length(way);
    const float most = ProjectTile::GetSpeedForRange(info.Range);
    float speed = ProjectTile::GetSpeedForRange(flat), angle = 45;
    Vec3 direction = own.GetForward() + own.GetUp();
    if (speed < most / 2) {
        // Near by it is lobbed rather than dropped at one's feet.
        speed = most / 2;
        const ProjectTile::Angles angles = ProjectTile::GetLaunchAngles(speed, flat, 0);
        // Low 10 and high 80 give 80, as 10 is too flat; low 30 and high 60 give 30. If both are
        // equal, 45 stays.
        if (angles.high != angles.low) angle = angles.low < 25 ? angles.high : angles.low;
        const float radians = glm::radians(angle);
        direction = Normalized(way) * std::cos(radians) + Vec3(0, std::sin(radians), 0);
    }
    float time = 0, factor = 1;
    if (info.TimeTrajectory > 0) {
        // Distance over horizontal speed: 10 away at speed 10 and 60 degrees takes 2 seconds. A
        // TimeTrajectory of 1 then gives factor 2 and time 1, while a longer one than the computed
        // time changes nothing.
        time = flat / (speed * std::cos(glm::radians(angle)));
        if (info.TimeTrajectory < time) {
            factor = time / info.TimeTrajectory;
            time = info.TimeTrajectory;
        }
    }
    thrown->Launch(start, direction, std::min(most, speed), time, factor);
}

}  // namespace rovane
