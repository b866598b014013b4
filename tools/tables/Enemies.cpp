#include "Curves.h"
#include "Tables.h"
#include "data/config/ZombieCfg.h"

namespace rovane::tables {

namespace {

using enum ZombieType;

/// At level 1. Seconds and metres.
struct Row {
    ZombieType type;
    float hp, damage, between;  // between two attacks
    float speed, haste;         // walking, and how much faster in a chase
    float sight, reach;
    float padding = 0, blocks = 0;  // percent of a gun hit that does nothing, after this much was taken off
};

const Row enemies[] = {
    {Zombie, 48, 4, 1.5f, 1.3f, 1.5f, 14, 1.3f},
    {ZomBoom, 40, 30, 1.5f, 1.6f, 1.5f, 14, 1.3f},  // the damage of its blast
    {ZomDog, 35, 5, 0.9f, 2.6f, 1.6f, 20, 1.3f},
    {ZomTank, 600, 26, 2.4f, 1, 1.3f, 18, 2.2f},
    {ZomBull, 260, 18, 1.8f, 1.2f, 2.8f, 22, 1.6f},
    {ZombieBulletProof, 70, 6, 1.5f, 1.2f, 1.4f, 14, 1.3f, 60, 4},
    {EnemyMelee, 0, 0, 0, 2.3f, 1.2f, 18, 0},  // these two fight with their weapons' numbers
    {EnemyRange, 0, 0, 0, 2.3f, 1.2f, 20, 0},
    {ZombieRange, 45, 7, 2.4f, 1.3f, 1.3f, 16, 9},
    {ZomRat, 200, 14, 0.8f, 2.4f, 1.3f, 14, 1.4f},
    {ZomBulletProofTank, 700, 28, 2.4f, 0.9f, 1.3f, 18, 2.2f, 50, 6},
    {EnemyVehicle, 350, 4, 0.5f, 3.5f, 1.2f, 26, 11, 30, 3},
};

Shared<ZombieCfg> Make(const Row& row) {
    const Shared<ZombieCfg> enemy = New<ZombieCfg>();
    enemy->AttackRange = row.reach;
    enemy->CloseRange = 5;
    enemy->LOSRange = row.sight;
    enemy->Speed = row.speed;
    enemy->ChasingSpeedEff = row.haste;
    enemy->TimeRememberStuckAttacker = 2;
    enemy->TimeStartStuck = 3;
    enemy->RateOfFire = row.between;
    enemy->AtkAnimTime = 0.5f;
    enemy->ReduceNavAgentRadiusRange = 4;
    enemy->LevelStats = ByLevel(EnemyLevels, [&](int level) {
        const Shared<ZombieLevelStats> stats = New<ZombieLevelStats>();
        stats->HP = Grown(row.hp, level);
        stats->Damage = Grown(row.damage, level);
        stats->BulletProof = row.padding;
        stats->BlockBulletDamage = Grown(row.blocks, level);  // or better guns would forget about it
        return stats;
    });
    return enemy;
}

}  // namespace

void MakeEnemies(Texts& texts) {
    Dict<Shared<ZombieCfg>> table;
    for (const Row& row : enemies) table.Set(NameOf(row.type), Make(row));
    table["ZomBoom"]->RangeBoom = 2.2f;
    table["ZomBoom"]->ExplosionRadius = 3.5f;
    table["ZomBoom"]->ListCacheParticles = {"FX_ZomBoom_Explosion"};
    table["ZomRat"]->MaxNumberOfRat = 10;
    table["ZomRat"]->RatMutipleDOTDamage = 2;
    texts.Set("Zombie", WriteReadable(table));
}

}  // namespace rovane::tables
