#include "data/config/WeaponCfg.h"

namespace rovane {

void LevelStats::Describe(Class<LevelStats>& c) {
    FIELD(Damage);
    FIELD(HP);
    FIELD(BlockGunDamageThreshold);
}

void AllStats::Describe(Class<AllStats>& c) {
    FIELD(RateOfFire);
    FIELD(Range);
    FIELD(RangeMin);
    FIELD(NoiseRange);
    FIELD(AimTime);
    FIELD(AnimAttackTime);
    FIELD(AnimReloadTime);
    FIELD(AnimGetHitTime);
    FIELD(BeamWidth);
    FIELD(AmmoClip);
    FIELD(AmmoReloadPhase);
    FIELD(ReloadDelayTime);
    FIELD(Reloadtime);
    FIELD(AOERange);
    FIELD(AOERangeMin);
    FIELD(AOEDamageMin);
    FIELD(AOEMaxTarget);
    FIELD(ProtectRange);
    FIELD(MaxChasingRange);
    FIELD(Armor);
    FIELD(ItemCount);
    FIELD(FiringParticle);
    FIELD(FiringParticleSpec);
}

void WeaponStatCfg::Describe(Class<WeaponStatCfg>& c) {
    FIELD(AllStats);
    FIELD(LevelStats);
}

void EffectConfig::Describe(Class<EffectConfig>& c) {
    FIELD(Type);
    FIELD(Duration);
    FIELD(Damage);
    FIELD(Param1);
    FIELD(Param2);
    FIELD(Param3);
}

void RandomConfig::Describe(Class<RandomConfig>& c) {
    FIELD(Dist);
    FIELD(Chance);
    FIELD(DoLechXacSuatToiDa);
    FIELD(MaxPowerLevelVariance);
}

void WeaponEffectConfig::Describe(Class<WeaponEffectConfig>& c) {
    FIELD(Effect);
    FIELD(Rand);
    FIELD(AOERadius);
    FIELD(AOEMaxTarget);
    FIELD(AOEAngle);
    FIELD(ParImpact);
}

void WeaponCfg::Describe(Class<WeaponCfg>& c) {
    FIELD(CodeName);
    FIELD(Rarity);
    FIELD(DmgHudConfigIdx);
    FIELD(Visual2DName);
    FIELD(Visual3DName);
    FIELD(StatConfigName);
    FIELD(EffectName);
    FIELD(Effect2Name);
    FIELD(ListSpecial);
    FIELD(ListCacheParticles);
    FIELD(WeaponType);
    FIELD(AllStats);
    FIELD(LevelStats);
    FIELD(Effect);
    FIELD(UpgradeCodeName);
    FIELD(Value);
}

}  // namespace rovane
