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
    float speed, haste;         // walking, and times that in a chase
    float sight, reach;
    float movement, hit;            // seconds of its animator: a whole blow, and when it lands
    float padding = 0, blocks = 0;  // percent of a gun hit that does nothing, after this much was taken off
};

// clang-format off
const Row enemies[] = {
    //                   hp  damage every  speed haste  sight reach  movement  padding
    {Zombie,             48,   4,   1.5,   1.3,  1.5,   14,   1.3,   0.7, 0.3},
    {ZomBoom,            40,  30,   1.5,   1.6,  1.5,   14,   1.3,   0.5, 0.25},  // the damage of its blast
    {ZomDog,             35,   5,   0.9,   2.6,  1.6,   20,   1.3,   0.5, 0.2},
    {ZomTank,           600,  26,   2.4,   1,    1.3,   18,   2.2,   1.2, 0.6},
    {ZomBull,           260,  18,   1.8,   1.2,  2.8,   22,   1.6,   0.7, 0.28},
    {ZombieBulletProof,  70,   6,   1.5,   1.2,  1.4,   14,   1.3,   0.7, 0.3,   60, 4},
    {EnemyMelee,          0,   0,   0,     2.3,  1.2,   18,   0,     0.6, 0.25},  // these two fight with the
    {EnemyRange,          0,   0,   0,     2.3,  1.2,   20,   0,     0.4, 0.06},  // numbers of their weapons
    {ZombieRange,        45,   7,   2.4,   1.3,  1.3,   16,   9,     0.8, 0.4},
    {ZomRat,            200,  14,   0.8,   2.4,  1.3,   14,   1.4,   0.4, 0.16},
    {ZomBulletProofTank, 700, 28,   2.4,   0.9,  1.3,   18,   2.2,   1.2, 0.6,   50, 6},
    {EnemyVehicle,      350,   4,   0.5,   3.5,  1.2,   26,  11,     0.5, 0.1,   30, 3},
};
// clang-format on

Shared<ZombieCfg> Make(const Row& row) {
    const Shared<ZombieCfg> enemy = New<ZombieCfg>();
    enemy->AttackRange = row.reach;
    enemy->CloseRange = 5;
    enemy->LOSRange = row.sight;
    enemy->Speed = row.speed;
    enemy->ChasingSpeedEff = row.haste - 1;  // it is added to 1
    enemy->TimeRememberStuckAttacker = 2;
    enemy->TimeStartStuck = 3;
    enemy->RateOfFire = row.between;
    enemy->AtkAnimTime = row.movement;
    enemy->AnimGetHitTime = row.hit;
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
    table["ZomBoom"]->RangeBoom = 2.2f;        // as near as it comes
    table["ZomBoom"]->ExplosionRadius = 3.5f;  // as far as it hurts
    table["ZomBoom"]->ListCacheParticles = {"FX_ZomBoom_Explosion"};
    table["ZomRat"]->MaxNumberOfRat = 10;
    table["ZomRat"]->RatMutipleDOTDamage = 2;
    texts.Set("Zombie", WriteReadable(table));
}

}  // namespace rovane::tables
