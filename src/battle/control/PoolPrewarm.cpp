/*
 * Fills the object pools with what the spawners found in the scenes will take from them.
 * PrewarmSpawners walks three kinds of spawner and hands each wave to PrewarmWave, or straight to
 * PrewarmWeapon for allies, and both end in Prewarm, which asks the pool manager for a number of
 * copies of one path. Each step is awaited before the next starts, so the loads run one after
 * another. Arguments are passed by value because a routine outlives the call that made it, and a
 * reference could dangle once it is suspended.
 */
#include "battle/control/PoolPrewarm.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/SoldierEquipment.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/AlliedSoliderSpawner.h"
#include "battle/zombies/ZombieBase.h"
#include "battle/zombies/ZombieTimerSpawner.h"
#include "battle/zombies/ZombieTriggerSpawner.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/config/ZombieCfg.h"
#include "engine/scene/Scenes.h"

namespace rovane::PoolPrewarm {

namespace {

Routine Prewarm(std::string path, int count) {
    ObjectPoolManager::EnsureInstance();
    co_await ObjectPoolManager::instance->PrewarmFromBundleAsync(path, count);
}

/// Only read, so one will do for all.
Routine PrewarmLooks(std::string group) {
    const std::string path = "Meshes/" + group;
    // An existing pool is enough, so waves that share a group load it once.
    if (!group.empty() && !ObjectPoolManager::GetPool(path)) co_await Prewarm(path, 1);
}

Routine PrewarmEffects(List<std::string> names, int count) {
    for (int i = 0; i < names.Count(); ++i) co_await Prewarm("FX1/Prefabs/" + names[i], count);
}

Routine PrewarmWeapon(std::string name, std::string looks, int count) {
    // An unknown weapon ends the routine quietly, with nothing prepared.
    const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(name);
    if (!weapon) co_return;
    co_await PrewarmEffects(weapon->ListCacheParticles, count);
    if (!looks.empty()) co_await PrewarmLooks(GetVisualGroupName(looks, *weapon));
    co_await Prewarm("Prefabs/Weapons/" + weapon->Visual3DName, count);
}

Routine PrewarmWave(ZombieWave wave) {
    if (wave.Quantity < 1) co_return;
    // Soldiers of every kind share one body. Their look and effects come with the weapon, so the
    // steps for zombies below do not apply to them.
    if (IsSoldier(wave.type)) {
        co_await Prewarm("Zombie/Enemy"_template, wave.Quantity);
        co_await PrewarmWeapon(wave.WeaponName, wave.EnemyVisualGrp, wave.Quantity);
        co_return;
    }
    const std::string name = wave.ZombieName.empty() ? NameOf(wave.type) : wave.ZombieName;
    co_await Prewarm("Zombie/" + name, wave.Quantity);
    const Shared<Pool> pool = ObjectPoolManager::GetPool("Zombie/" + name);
    // The look's name is known only from a made zombie, so this has to follow the Prewarm above.
    // The object is just read and stays in the pool.
    const Ref<Object> first = pool && !pool->GetInactive().empty() ? pool->GetInactive().front() : nullptr;
    const Ref<ZombieBase> zombie = first ? first->Get<ZombieBase>() : nullptr;
    if (zombie && zombie->unitVisual) co_await PrewarmLooks(zombie->unitVisual->VisualGrpName);
    if (const Shared<ZombieCfg> config = Single<GameConfig>().m_zombieCfg.Find(name))
        co_await PrewarmEffects(config->ListCacheParticles, wave.Quantity);
}

}  // namespace

Routine PrewarmSpawners() {
    const auto timers = Scenes::FindAll<ZombieTimerSpawner>();
    // The spawner is tested again before each wave, since it can be destroyed while the previous
    // one is being awaited.
    for (int i = 0; i < timers.Count(); ++i)
        for (int wave = 0;
             timers[i] && timers[i]->PreCacheWhenLoadScene && wave < timers[i]->SpawnData.Count(); ++wave)
            co_await PrewarmWave(*timers[i]->SpawnData[wave]);
    const auto triggers = Scenes::FindAll<ZombieTriggerSpawner>();
    for (int i = 0; i < triggers.Count(); ++i)
        if (triggers[i] && triggers[i]->PreCacheWhenLoadScene) co_await PrewarmWave(*triggers[i]);
    const auto allies = Scenes::FindAll<AlliedSoliderSpawner>();
    for (int i = 0; i < allies.Count(); ++i)
        for (int wave = 0;
             allies[i] && allies[i]->PreCacheWhenLoadScene && wave < allies[i]->SpawnData.Count(); ++wave) {
            const Shared<AlliedSoliderSpawnData> data = allies[i]->SpawnData[wave];
            // Only the weapon is prepared: the body of an ally is instantiated from its asset and
            // not taken from a pool.
            co_await PrewarmWeapon(data->WeaponName, data->VisualGroupName, 1);
        }
}

}  // namespace rovane::PoolPrewarm
