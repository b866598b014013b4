/*
 * Names the fields of an enemy's table row and of its level records for the class description, so
 * that each field is known there by its name. A row carries its levels in LevelStats, the one
 * field marked as needed.
 */
#include "data/config/ZombieCfg.h"

namespace rovane {

void ZombieLevelStats::Describe(Class<ZombieLevelStats>& c) {
    FIELD(HP);
    FIELD(Damage);
    FIELD(BulletProof);
    FIELD(BlockDamage);
    FIELD(BlockBulletDamage);
}

void ZombieCfg::Describe(Class<ZombieCfg>& c) {
    FIELD(ZomType);
    FIELD(ListCacheParticles);
    FIELD(AttackRange);
    FIELD(CloseRange);
    FIELD(LOSRange);
    FIELD(RageValue);
    FIELD(Speed);
    FIELD(ChasingSpeedEff);
    FIELD(TimeRememberActtacker);
    FIELD(TimeRememberStuckAttacker);
    FIELD(TimeStartStuck);
    FIELD(RateOfFire);
    FIELD(AtkAnimTime);
    FIELD(AnimGetHitTime);
    FIELD(RangeBoom);
    FIELD(ExplosionRadius);
    FIELD(ReduceNavAgentRadiusRange);
    FIELD(MaxNumberOfRat);
    FIELD(RatMutipleDOTDamage);
    FIELD(LevelStats).Needed();
}

}  // namespace rovane
