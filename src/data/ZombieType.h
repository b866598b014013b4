#pragma once

#include "core/Enum.h"

namespace rovane {

/// Every enemy of a battle: the dead, soldiers and vehicles. Their names are keys of the table "Zombie" and
/// of templates, and scenes may hold their numbers: a new one comes last.
ENUM(ZombieType,
     Zombie,              //
     ZomBoom,             // bursts beside vehicles and walls
     ZomDog,              //
     ZomTank,             // throws stones, and pins down whom it hits
     ZomBull,             // charges
     ZombieBulletProof,   // padded
     EnemyMelee,          // a soldier
     EnemyRange,          // a soldier with a gun
     ZombieRange,         // spits
     ZomRat,              // a swarm
     ZomBulletProofTank,  //
     EnemyVehicle)

/// They fight with a weapon of the table "Weapon", which their spawner names.
constexpr bool IsSoldier(ZombieType kind) {
    return kind == ZombieType::EnemyMelee || kind == ZombieType::EnemyRange;
}

/// Many bodies with one life.
constexpr bool IsSwarm(ZombieType kind) {
    return kind == ZombieType::ZomRat;
}

}  // namespace rovane
