/*
 * Announces waves and makes their units, for the spawners built on it. They await AnnounceWave,
 * then call CreateUnit for one unit after another until it returns false. Units made are entered
 * in spawnedUnits, which KillSpawned and IsAnyAlive go through later.
 */
#include "battle/zombies/ZombieSpawner.h"

#include "app/SoundManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitSpawner.h"
#include "battle/scripting/SpawnIndicator.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"

namespace rovane {

void ZombieWave::Describe(Class<ZombieWave>& c) {
    FIELD(type);
    FIELD(ZombieName);
    FIELD(WeaponName);
    FIELD(WeaponLevel);
    FIELD(EnemyVisualGrp);
    FIELD(Quantity).Range(0, 1000);
    FIELD(delaySpawnEachZombie).Range(0, 1000);
    FIELD(aoeSpawnRange).Range(0, 1000);
    FIELD(IsNeedFinishPatrolPath);
}

void ZombieSpawner::OnCreate() {
    indicator = GetObject().Get<SpawnIndicator>();
}

Routine ZombieSpawner::AnnounceWave() {
    if (!indicator || !showIndicator) co_return;
    // Unless each wave is to be announced, this switches the warning off after the first one, and
    // later calls end at once.
    showIndicator = indicator->ShowIndicatorEverySpawn;
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->CreateSpawnIndicator(&GetObject(), indicator->ShowDistance, indicator->DelaySpawn);
    if (SoundManager::instance) SoundManager::instance->PlayAtPoint("Horde"_sound, GetObject().GetPosition());
    if (indicator->DelaySpawn <= 0) co_return;
    // Set for as long as the wait lasts; ZombieTimerSpawner holds its clock by it.
    waitingIndicator = true;
    co_await Seconds(indicator->DelaySpawn);
    waitingIndicator = false;
}

bool ZombieSpawner::CreateUnit(const ZombieWave& wave, Vec3 spawnBase, const List<int>& teams) {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle) return false;
    const Place place = ChoosePlace(spawnBase, wave.aoeSpawnRange);
    ZombieSpawn spawn;
    spawn.type = wave.type;
    spawn.ZombieName = wave.ZombieName;
    spawn.position = place.position;
    spawn.patrolPoints = place.patrol;
    spawn.loopPatrol = IsLoopPatrol;
    spawn.mustFinishPatrol = wave.IsNeedFinishPatrolPath;
    Ref<Object> made;
    // Soldiers come from another call and alone carry a weapon and a look, yet they are zombies to
    // the code below, with a spawner and team limits.
    if (IsSoldier(wave.type)) {
        spawn.WeaponName = wave.WeaponName;
        spawn.WeaponLevel = wave.WeaponLevel;
        spawn.VisualGroupName = wave.EnemyVisualGrp;
        if (const Ref<ZombieBase> soldier = UnitSpawner::SpawnEnemySoldier(spawn))
            made = &soldier->GetObject();
    } else {
        made = UnitSpawner::SpawnZombie(spawn);
    }
    if (!made) return false;
    made->SetParent(&GetObject());
    const Ref<UnitBase> unit = made->Get<UnitBase>();
    // Without a UnitBase it still counts as made, so the wave goes on, but it is not listed and
    // KillSpawned will not reach it.
    if (!unit) return true;
    if (!spawnedUnits.Contains(unit)) spawnedUnits.Add(unit);  // it may have been one of ours before
    if (auto* const zombie = dynamic_cast<ZombieBase*>(unit.Get())) zombie->SetSpawner(this, teams);
    return true;
}

void ZombieSpawner::KillSpawned() {
    // Goes through a copy, so that the list may change while units die.
    for (const Ref<UnitBase>& unit : spawnedUnits.Copy())
        if (HasSpawned(unit) && !unit->IsDead()) unit->Die();
}

bool ZombieSpawner::IsAnyAlive() const {
    for (const Ref<UnitBase>& unit : spawnedUnits)
        if (HasSpawned(unit) && !unit->IsDead()) return true;
    return false;
}

void ZombieSpawner::Describe(Class<ZombieSpawner>& c) {
    c.Base<SpawnerBase>();
}

}  // namespace rovane
