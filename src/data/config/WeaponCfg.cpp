/*
 * Derives a weapon's level stats from a shared stat set and computes its damage per second,
 * besides registering the keys of weapons, stats and effects. GetStatFromRarity asks OtherConfig
 * for the rarity's rate and lets ApplyPerk build a raised copy of each level. CalculateDPS then
 * reads those raised levels together with the linked AllStats, so both must be in place before it
 * is called.
 */
#include "data/config/WeaponCfg.h"

#include <cmath>

#include "core/Host.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"

namespace rovane {

// Works on a clone, so the level it is called on stays as it was. At a rate of 1.25, a damage of
// 15 becomes 18.75 and is cut to 18, while a threshold of 10 stays at 12.5.
Shared<LevelStats> LevelStats::ApplyPerk(float rate) const {
    Shared<LevelStats> raised = Clone();
    raised->Damage = std::floor(Damage * rate);
    raised->HP = std::floor(HP * rate);
    raised->BlockGunDamageThreshold = BlockGunDamageThreshold * rate;
    return raised;
}

List<Shared<LevelStats>> LevelStats::GetStatFromRarity(const List<Shared<LevelStats>>& originStats,
                                                       RarityType rarity) {
    const float rate = Single<GameConfig>().OtherCfg->GetRarityPerkRate(rarity);
    // Copies the list, then swaps each entry for a raised one. Several weapons share one stat set;
    // raising it in place would raise it again for the next weapon.
    List<Shared<LevelStats>> raised = originStats.Copy();
    for (Shared<LevelStats>& each : raised) each = each->ApplyPerk(rate);
    return raised;
}

// Copies member by member onto fresh stats, so a field added to AllStats starts at its default in
// every clone until it gets a line here. AnimReloadTime, for one, is 1 in a clone whatever the
// source holds.
Shared<AllStats> AllStats::Clone() const {
    Shared<AllStats> copy = New<AllStats>();
    copy->RateOfFire = RateOfFire;
    copy->Range = Range;
    copy->AimTime = AimTime;
    copy->BeamWidth = BeamWidth;
    copy->AmmoClip = AmmoClip;
    copy->Reloadtime = Reloadtime;
    copy->AOERange = AOERange;
    copy->AOEMaxTarget = AOEMaxTarget;
    copy->AOERangeMin = AOERangeMin;
    copy->AOEDamageMin = AOEDamageMin;
    copy->RangeMin = RangeMin;
    copy->AmmoReloadPhase = AmmoReloadPhase;
    copy->ReloadDelayTime = ReloadDelayTime;
    copy->Armor = Armor;
    return copy;
}

// The alias is needed because the member WeaponType hides the enum of the same name inside this
// class. Shields count as melee; a new melee type must be added to this list.
bool WeaponCfg::IsMelee() const {
    using Kind = rovane::WeaponType;
    return WeaponType == Kind::SWORD || WeaponType == Kind::BLUNT || WeaponType == Kind::SPEAR ||
           WeaponType == Kind::DAGGER || WeaponType == Kind::SHIELD;
}

// Needs an attack time above 0, as the damage is divided by it.
float WeaponCfg::CalculateDPS(int level, bool isSimpleDPS) const {
    float time = GetAtkTime();
    const float clip = float(AllStats->AmmoClip);
    // Averages one reload over the shots of a clip: 0.5 s an attack, 10 shots and a 2 s reload
    // make (0.5 * 10 + 2) / 10 = 0.7 s, so 35 damage gives 50 a second instead of 70. The clip
    // check also keeps a clip of 0 from becoming the divisor.
    if (!isSimpleDPS && clip >= 1) time = (time * clip + AllStats->Reloadtime) / clip;
    return AtLevel(LevelStats, level)->Damage / time;
}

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
    // A stat set must bring its levels, since weapons derive theirs from it.
    FIELD(LevelStats).Needed();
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
    FIELD(Visual2DName).Naming(Names::Sprite);
    FIELD(Visual3DName);
    FIELD(StatConfigName);
    FIELD(EffectName);
    FIELD(Effect2Name);
    FIELD(ListSpecial);
    FIELD(ListCacheParticles);
    FIELD(WeaponType);
    FIELD(AllStats);
    // Not marked as needed, unlike in WeaponStatCfg, because a weapon's levels come from its stat
    // set.
    FIELD(LevelStats);
    FIELD(Effect);
    FIELD(UpgradeCodeName);
    FIELD(Value);
}

}  // namespace rovane
