/*
 * Builds units from the config tables in a fixed order: look up the config, make the body, attach
 * the weapon, then hand over level, stats and patrol. Vehicles and both sorts of soldier are
 * instantiated from loaded assets, while zombies, NPCs and the soldiers' weapon models come from
 * the object pools. Enemies of both sorts go through SetUpEnemy and, when they have a weapon
 * config, ArmEnemy. Vehicles and enemies read settings from the GameManager without a test, so one
 * must exist before they are spawned.
 */
#include "battle/control/UnitSpawner.h"

#include "app/BaseManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/control/SoldierEquipment.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/npc/NPCBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/VehicleEffect.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Log.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/ZombieCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/navigation/NavAgent.h"

namespace rovane::UnitSpawner {

namespace {

/// With the numbers of its weapon in place of its kind's.
void ArmEnemy(const ZombieBase& enemy, const Shared<WeaponCfg>& weapon, const ZombieSpawn& spawn) {
    // Without a weapon part nothing is changed, and the HP of its kind stays as well.
    if (!enemy.unitWeapon) return;
    enemy.unitWeapon->InitFromConfig(weapon, BattleWeaponData(spawn.WeaponName, spawn.WeaponLevel));
    enemy.unitWeapon->ResetAmmo();
    const Shared<LevelStats> stats = AtLevel(weapon->LevelStats, spawn.WeaponLevel);
    // Overwrites the HP that the kind's config gave, so ArmEnemy has to run after SetUpEnemy. A
    // level without stats leaves the HP alone.
    if (enemy.unitHealth && stats) enemy.unitHealth->HP = enemy.unitHealth->MaxHP = stats->HP;
}

void SetUpEnemy(ZombieBase& enemy, const ZombieCfg& config, int level, const ZombieSpawn& spawn) {
    if (enemy.navAgent) enemy.navAgent->SetEnabled(false);
    enemy.bornFromSpawner = true;
    // The last argument tells the unit whether its spawn names a weapon.
    enemy.Setup(config, *AtLevel(config.LevelStats, level), spawn.patrolPoints, spawn.loopPatrol,
                !spawn.WeaponName.empty());
    enemy.canFindTargetAndAttack = !spawn.mustFinishPatrol;
}

/// Vehicles that only give their crew a place to walk around.
std::string GetInvisibleProfile(int seats) {
    // Two and four seats have their own profile; any other number, 3 for instance, gets the one
    // for six.
    return seats == 2 ? "InviVeh2" : seats == 4 ? "InviVeh4" : "InviVeh6";
}

}  // namespace

Ref<VehicleUnit> SpawnVehicle(const std::string& vehicleName, Vec3 position, Quat rotation) {
    const auto& vehicles = Single<GameConfig>().m_vehicleCfg;
    Shared<VehicleCfg> config = vehicles.Find(vehicleName);
    if (!config) return nullptr;
    const GameManager& battle = *GameManager::Instance();
    std::string profile = config->ProfileName;
    if (battle.InvisibleVehicle) {
        // The seats are read from the real vehicle before its config is replaced. From here on the
        // config is that of the invisible profile, and so is the speed set below.
        profile = GetInvisibleProfile(config->Count);
        config = vehicles.Find(profile);
    }
    const Ref<BaseManager> app = BaseManager::Instance();
    const Ref<Object> body = app->LoadAsset<Object>("Prefabs/Vehicle/Profiles/" + profile);
    // An invisible vehicle has no model, so a missing one is a failure only for visible ones.
    const Ref<Object> model = config && !battle.InvisibleVehicle
                                  ? app->LoadAsset<Object>("Prefabs/Vehicle/Models/" + config->CodeName)
                                  : nullptr;
    // All parts are tested before anything is instantiated, so a failure leaves nothing behind in
    // the scene.
    if (!config || !body || (!model && !battle.InvisibleVehicle)) {
        Log::Error("Fail load vehicle " + vehicleName);
        return nullptr;
    }

    const Ref<Object> object = Instantiate(body, position, rotation);
    // The requested name, also when the body is an invisible profile.
    object->name = vehicleName;
    const Ref<FogOfWarRevealer> revealer = object->Get<FogOfWarRevealer>();
    // Zero or less keeps the radius of the body's own template.
    if (revealer && battle.ForceRangeFogRevealer > 0) revealer->radius = battle.ForceRangeFogRevealer;
    const Ref<VehicleUnit> vehicle = object->Get<VehicleUnit>();
    vehicle->SetVehicleCfg(config);
    vehicle->currentSpeed = config->Speed;
    vehicle->IsInvisible = battle.InvisibleVehicle;
    // The model hangs below the centre of mass, which belongs to the body, so the body has to be
    // made first.
    if (model) vehicle->vehicleVisualEffect = Instantiate(model, vehicle->CenterOfMass)->Get<VehicleEffect>();
    return vehicle;
}

Ref<AlliedSoliderBase> SpawnAlliedSoldier(const AlliedSoldierSpawn& spawn) {
    const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(spawn.WeaponName);
    // Tested before the body is made, so there is nothing to take away again.
    if (!weapon) {
        Log::Error("Fail load Allied Solider " + spawn.WeaponName);
        return nullptr;
    }
    const Ref<Object> body =
        BaseManager::Instance()->LoadAsset<Object>("Prefabs/Soldiers/AlliedSoliderBase"_template);
    const Ref<Object> object = body ? Instantiate(body, spawn.position, spawn.rotation) : nullptr;
    const Ref<AlliedSoliderBase> soldier = object ? object->Get<AlliedSoliderBase>() : nullptr;
    if (!soldier) {
        Log::Error("Fail load Prefab Allied Solider");
        // A body without the soldier's component is of no use and would stay in the scene.
        if (object) Destroy(object);
        return nullptr;
    }
    // Comes before InitFromConfig because it replaces the soldier's weapon, animation and look
    // with those of the model.
    EquipSoldier(*soldier, *weapon, spawn.VisualGroupName);
    const Shared<BattleSoliderData> record = New<BattleSoliderData>();
    record->WeaponName = spawn.WeaponName;
    record->Level = spawn.WeaponLevel;
    soldier->InitFromConfig(weapon, record, false);
    soldier->SetupPatrol(spawn.patrolPoints, spawn.holdPosition, spawn.holdInProtectRange, spawn.loopPatrol,
                         spawn.LOSRange);
    return soldier;
}

Ref<ZombieBase> SpawnEnemySoldier(const ZombieSpawn& spawn) {
    // The numbers are found by the name of the kind; the weapon has a table of its own, and both
    // entries are required.
    const Shared<ZombieCfg> config = Single<GameConfig>().m_zombieCfg.Find(NameOf(spawn.type));
    if (!config) {
        Log::Error("Fail load " + NameOf(spawn.type));
        return nullptr;
    }
    const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(spawn.WeaponName);
    if (!weapon) {
        Log::Error("Fail load Zombie Enemy " + spawn.WeaponName);
        return nullptr;
    }
    const Ref<Object> body = BaseManager::Instance()->LoadAsset<Object>("Zombie/Enemy"_template);
    const Ref<Object> object = body ? Instantiate(body, spawn.position, spawn.rotation) : nullptr;
    const Ref<ZombieBase> enemy = object ? object->Get<ZombieBase>() : nullptr;
    if (!enemy) {
        Log::Error("Fail load Prefab Zombie Enemy");
        if (object) Destroy(object);
        return nullptr;
    }
    // All enemy soldiers are made from one template, so the kind has to be written into each of
    // them.
    enemy->ZombieType = spawn.type;
    // Allied soldiers draw weapon models from the same pools, so the layer is set for the enemy
    // here. Without a model there is nothing to move, and the enemy is still set up.
    if (const Ref<Object> model = EquipSoldier(*enemy, *weapon, spawn.VisualGroupName))
        model->SetLayer(GetLayer("Zombie"), true);
    SetUpEnemy(*enemy, *config, GameManager::Instance()->ZombieLevel, spawn);
    // Needs the weapon part that EquipSoldier has put in, and must follow SetUpEnemy to have the
    // last word on HP.
    ArmEnemy(*enemy, weapon, spawn);
    return enemy;
}

Ref<Object> SpawnZombie(const ZombieSpawn& spawn) {
    const Shared<ZombieCfg> config = Single<GameConfig>().m_zombieCfg.Find(NameOf(spawn.type));
    if (!config) {
        Log::Error("Fail load Zombie " + GameManager::Instance()->GetObject().name);
        return nullptr;
    }
    // Only the body depends on this name. A special body still gets the config of its kind, which
    // was looked up above.
    const std::string name = spawn.ZombieName.empty() ? NameOf(spawn.type) : spawn.ZombieName;
    const Ref<Object> object = ObjectPoolManager::Spawn("Zombie/" + name, spawn.position, spawn.rotation);
    if (!object) {
        Log::Error("SpawnZombie err: " + name);
        return nullptr;
    }
    // An object without a ZombieBase is returned just as the pool gave it.
    if (const Ref<ZombieBase> zombie = object->Get<ZombieBase>()) {
        SetUpEnemy(*zombie, *config, GameManager::Instance()->ZombieLevel, spawn);
        // The weapon is optional here: when the table has no such entry, the zombie keeps the HP
        // of its kind and its weapon is not configured.
        if (const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(spawn.WeaponName))
            ArmEnemy(*zombie, weapon, spawn);
    }
    return object;
}

Ref<Object> SpawnNpc(const NpcSpawn& spawn) {
    const Ref<Object> object =
        ObjectPoolManager::Spawn("Prefabs/Soldiers/NPC"_template, spawn.position, spawn.rotation);
    const Ref<NPCBase> npc = object ? object->Get<NPCBase>() : nullptr;
    // Covers two cases: no object, which answers none, and an object without an NPCBase, which is
    // returned without a patrol.
    if (!npc) return object;
    npc->DieAtEndPatrol = spawn.dieAtEndPatrol;
    if (npc->unitVisual && !spawn.VisualGroupName.empty())
        npc->unitVisual->VisualGrpName = spawn.VisualGroupName;
    npc->Setup(spawn.finishEvents, spawn.patrolPoints, spawn.loopPatrol, spawn.canPatrol);
    return object;
}

}  // namespace rovane::UnitSpawner
