#pragma once

#include "core/Class.h"
#include "data/ZombieType.h"

namespace rovane {

/// One level of an enemy.
struct ZombieLevelStats {
    float HP = 0;
    float Damage = 0;
    float BulletProof = 0;
    float BlockDamage = 0;  // read by nothing
    float BlockBulletDamage = 0;

    static void Describe(Class<ZombieLevelStats>& c);
};

/// One kind of enemy. Seconds and metres.
struct ZombieCfg {
    ZombieType ZomType = ZombieType::Zombie;  // from the table's key
    List<std::string> ListCacheParticles;
    float AttackRange = 0;
    float CloseRange = 0;
    float LOSRange = 0;
    float RageValue = 0;
    float Speed = 0;
    float ChasingSpeedEff = 0;
    float TimeRememberActtacker = 0;
    float TimeRememberStuckAttacker = 0;
    float TimeStartStuck = 0;
    float RateOfFire = 0;
    float AtkAnimTime = 0;
    float AnimGetHitTime = 0.2f;
    float RangeBoom = 0;        // an enemy this near makes it burst
    float ExplosionRadius = 0;  // which hurts all this near
    float ReduceNavAgentRadiusRange = 0;
    int MaxNumberOfRat = 0;
    float RatMutipleDOTDamage = 0;
    List<Shared<ZombieLevelStats>> LevelStats;

    static void Describe(Class<ZombieCfg>& c);
};

}  // namespace rovane
