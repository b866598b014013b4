#pragma once

#include "core/ChanceRoll.h"
#include "data/Enums.h"
#include "data/config/WeaponCfg.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

/// A weapon's numbers in this battle. What it has thrown shares them, and may outlive it. Seconds and metres.
struct WeaponInfo {
    float Damage = 0;
    float RateOfFire = 1;  // from the start of one shot to the next
    float Range = 0;
    float RangeMin = 0;
    float AimTime = 0;
    int AmmoClip = 0;        // 0: never runs dry
    int AmoReloadPhase = 0;  // cartridges that one reload adds; below 1 the whole clip
    float DelayBetweenReload = 0.2f;
    float ReloadTime = 0;
    float AOERange = 0;  // splash; of a shotgun the spread in degrees
    float AOERangeMin = 0;
    float AOEDamageMin = 0;  // percent at the end of a shotgun's range
    int MaxTargetAOE = 0;    // the first victim counts
    float BeamWidth = 0;
    rovane::WeaponType weaponType = rovane::WeaponType::SWORD;
    LayerMask TargetMask;
    float Accuration = 1;  // 0 to 1: chance to hit
    float ProjectTileSpeed = 25;
    float TimeTrajectory = 0;  // 0: follows from the speed
    bool NoGravity = false;
    float OffsetY = 0.2f;
    float NoiseRange = 0;  // of what it throws
    int HudCfgIdx = 0;     // style of its damage numbers
    Shared<WeaponEffectConfig> EffectConfig;
    Shared<ChanceRoll> EffectRandom;

    bool IsGun() const;  // what armour against bullets stops

    static void Describe(Class<WeaponInfo>& c);
};

}  // namespace rovane
