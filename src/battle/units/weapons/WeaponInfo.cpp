/*
 * Tells from a weapon's type, and for projectiles from their numbers, whether it counts as a gun,
 * and lists its fields for the engine.
 */
#include "battle/units/weapons/WeaponInfo.h"

namespace rovane {

bool WeaponInfo::IsGun() const {
    switch (weaponType) {
        case WeaponType::HANDGUN:
        case WeaponType::SHOTGUN:
        case WeaponType::BEAM:
        case WeaponType::SMG: return true;
        // A projectile counts as a bullet only when it flies without gravity and has no splash:
        // with an AOERange of 3 it does not.
        case WeaponType::PROJECT_TILE: return AOERange == 0 && NoGravity;
        default: return false;
    }
}

// EffectConfig and EffectRandom are not listed: SetEffect fills them.
void WeaponInfo::Describe(Class<WeaponInfo>& c) {
    FIELD(Damage);
    FIELD(RateOfFire).Range(0.01, 1000);
    FIELD(Range);
    FIELD(RangeMin);
    FIELD(AimTime);
    FIELD(AmmoClip);
    FIELD(AmoReloadPhase);
    FIELD(DelayBetweenReload);
    FIELD(ReloadTime);
    FIELD(AOERange);
    FIELD(AOERangeMin);
    FIELD(AOEDamageMin);
    FIELD(MaxTargetAOE);
    FIELD(BeamWidth);
    FIELD(weaponType);
    FIELD(TargetMask);
    FIELD(Accuration).Range(0, 1);
    FIELD(ProjectTileSpeed);
    FIELD(TimeTrajectory);
    FIELD(NoGravity);
    FIELD(OffsetY);
    FIELD(NoiseRange);
    FIELD(HudCfgIdx);
}

}  // namespace rovane
