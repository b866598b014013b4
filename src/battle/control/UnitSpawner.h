#pragma once

#include "core/Vec.h"
#include "data/ZombieType.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class AlliedSoliderBase;
class VehicleUnit;
class ZombieBase;

/// An enemy to be made. Its kind gives the numbers, its name, if there is one, another body.
struct ZombieSpawn {
    ZombieType type = ZombieType::Zombie;
    std::string ZombieName;
    Vec3 position{0};
    Quat rotation;
    List<Vec3> patrolPoints;
    bool loopPatrol = false;
    bool mustFinishPatrol = false;  // looks for nobody until it has arrived
    std::string WeaponName;         // soldiers need one; others keep their own without it
    int WeaponLevel = 0;
    std::string VisualGroupName;  // of a soldier; empty: the look that its weapon's template has
};

/// A soldier of the level to be made, who fights for the player.
struct AlliedSoldierSpawn {
    std::string WeaponName;
    int WeaponLevel = 0;
    Vec3 position{0};
    Quat rotation;
    Vec3 holdPosition{0};
    List<Vec3> patrolPoints;
    bool loopPatrol = false;
    bool holdInProtectRange = false;
    float LOSRange = 0;
    std::string VisualGroupName;
};

/// Somebody who only walks through the battle.
struct NpcSpawn {
    Vec3 position{0};
    Quat rotation;
    List<Vec3> patrolPoints;
    EventList finishEvents;  // when he has arrived
    std::string VisualGroupName;
    bool dieAtEndPatrol = false;
    bool loopPatrol = false;
    bool canPatrol = true;
};

/// Puts new units into the battle, equipped from the tables. They register themselves when they start. Each
/// failure is logged and answered with none.
namespace UnitSpawner {

Ref<VehicleUnit> SpawnVehicle(const std::string& vehicleName, Vec3 position, Quat rotation);
Ref<Object> SpawnZombie(const ZombieSpawn& spawn);
Ref<ZombieBase> SpawnEnemySoldier(const ZombieSpawn& spawn);  // for EnemyMelee and EnemyRange
Ref<AlliedSoliderBase> SpawnAlliedSoldier(const AlliedSoldierSpawn& spawn);
Ref<Object> SpawnNpc(const NpcSpawn& spawn);

}  // namespace UnitSpawner
}  // namespace rovane
