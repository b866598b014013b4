#pragma once

#include "battle/control/ColumnControl.h"
#include "core/Vec.h"
#include "engine/scene/Event.h"

namespace rovane {

class AlliedSoliderBase;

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
class UnitSpawner : public ColumnControl {
public:
    bool InvisibleVehicle = false;    // the column is on foot: its vehicles neither show nor draw zombies
    float ForceRangeFogRevealer = 0;  // above 0: how far vehicles lift the fog
    List<Ref<Object>> VehicleSpawnPoints = List<Ref<Object>>::Empty();  // one for each vehicle

    Ref<VehicleUnit> SpawnVehicle(const std::string& vehicleName, Vec3 position, Quat rotation);
    Ref<Object> SpawnZombie(const ZombieSpawn& spawn);
    Ref<ZombieBase> SpawnEnemySoldier(const ZombieSpawn& spawn);  // for EnemyMelee and EnemyRange
    Ref<AlliedSoliderBase> SpawnAlliedSoldier(const AlliedSoldierSpawn& spawn);

    Ref<Object> SpawnNpc(const NpcSpawn& spawn);

    /// A new weapon for the soldier on this seat, or a new soldier where nobody lives there.
    void ReplaceSoldierWeapon(int vehicleIndex, int seat, const std::string& weaponName, int level);

    static void Describe(Class<UnitSpawner>& c);
};

}  // namespace rovane
