/*
 * Releases waves of soldiers by a clock and keeps track of those still alive. OnCreate sets when
 * each entry of SpawnData is first due, OnFrame starts the due ones, and Spawn brings out the
 * soldiers one by one with pauses between them. Each soldier's death comes back to OnSoldierDied,
 * which tidies the list and fires the events. Waves and soldiers are counted over the spawner's
 * whole life, so deaths make no room under MaxWave or MaxSolider.
 */
#include "battle/units/soldiers/AlliedSoliderSpawner.h"

#include <algorithm>

#include "battle/control/GameManager.h"
#include "battle/control/UnitSpawner.h"
#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "core/Time.h"

namespace rovane {

void AlliedSoliderSpawner::OnCreate() {
    SpawnerBase::OnCreate();
    for (const Shared<AlliedSoliderSpawnData>& data : SpawnData) data->TimeFromStart = data->Delay;
}

Routine AlliedSoliderSpawner::StartRoutine() {
    co_await SpawnerBase::StartRoutine();
    const Ref<GameManager> battle = GameManager::Instance();
    for (int i = 0; i < SpawnData.Count(); ++i) {
        const Shared<AlliedSoliderSpawnData> data = SpawnData[i];
        if (battle && battle->ScaleDesignUnitByZombieLevel) data->WeaponLevel = battle->ZombieLevel;
        // Leaves IsSpawned and TimeFromStart alone, so the timed wave of this entry stays due.
        // Spawn still counts this one towards MaxWave.
        if (data->spawnAtStart) Run(Spawn(data));
    }
}

void AlliedSoliderSpawner::OnFrame() {
    if (!BattleState::IsBattleOn() || isPaused || (MaxWave >= 1 && waveCount >= MaxWave) || IsFull()) return;
    // Reached only while spawning is allowed, so time spent paused or outside the battle brings no
    // wave closer.
    spawnClock += Time::Delta();
    for (int i = 0; i < SpawnData.Count(); ++i) {
        const Shared<AlliedSoliderSpawnData> data = SpawnData[i];
        if (data->IsSpawned || data->TimeFromStart > spawnClock) continue;
        if (data->spawnOnce)
            data->IsSpawned = true;
        else
            data->TimeFromStart += data->Delay + data->delaySpawnEachAlliedSolider * float(data->Quantity);
        Run(Spawn(data));
    }
}

// Takes the Shared by value because the routine outlives the call that started it and needs the
// data after each pause.
Routine AlliedSoliderSpawner::Spawn(Shared<AlliedSoliderSpawnData> data) {
    ++waveCount;
    const Vec3 base = ChooseSpawnBase();
    for (int i = 0; i < data->Quantity; ++i) {
        // Asked for again for each soldier, since the battle may be gone after a pause.
        const Ref<GameManager> battle = GameManager::Instance();
        if (!battle) co_return;
        const Place place = ChoosePlace(base, data->aoeSpawnRange);
        const Object& post = data->HoldPointTrans ? *data->HoldPointTrans : GetObject();
        AlliedSoldierSpawn spawn;
        spawn.WeaponName = data->WeaponName;
        spawn.WeaponLevel = data->WeaponLevel;
        spawn.position = place.position;
        // A soldier placed at (1, 0, 2) from the base guards the point at (1, 0, 2) from the post,
        // so the wave does not crowd onto one spot.
        spawn.holdPosition = post.GetPosition() + place.position - base;  // keeps its place among the others
        spawn.patrolPoints = place.patrol;
        spawn.loopPatrol = IsLoopPatrol;
        spawn.holdInProtectRange = data->ShouldHoldInProtectRange;
        spawn.LOSRange = data->LOSRange;
        const Ref<AlliedSoliderBase> soldier = UnitSpawner::SpawnAlliedSoldier(spawn);
        if (!soldier) co_return;
        soldier->GetObject().SetParent(&GetObject());
        soldier->CanChasing = data->CanChasing;
        soldier->AddDeathListener(this, [this] { OnSoldierDied(); });
        ++spawnedCount;
        soldiers.Add(soldier);
        // Checked after each soldier, so a wave can end early: with a MaxSolider of 3, a Quantity
        // of 5 yields three.
        if (IsFull()) co_return;
        co_await Seconds(data->delaySpawnEachAlliedSolider);
    }
}

void AlliedSoliderSpawner::OnSoldierDied() {
    std::erase_if(soldiers.Items(),
                  [](const Ref<AlliedSoliderBase>& soldier) { return !soldier || soldier->IsDead(); });
    // Also fires between waves, or during one if all who have come out so far are dead. It comes
    // before OnAnySoldierDie for the same death.
    if (soldiers.IsEmpty()) OnAllSoldierDie.Fire();
    OnAnySoldierDie.Fire();
}

void AlliedSoliderSpawner::KillAll() {
    // Works on a copy, because each death leads to OnSoldierDied, which removes entries from
    // soldiers.
    const List<Ref<AlliedSoliderBase>> all = soldiers.Copy();
    for (int i = all.Count(); i-- > 0;)
        if (all[i] && !all[i]->IsDead()) all[i]->Die();
}

// TimeFromStart and IsSpawned are not listed: they are progress, and OnCreate derives the first
// from Delay.
void AlliedSoliderSpawnData::Describe(Class<AlliedSoliderSpawnData>& c) {
    FIELD(WeaponName);
    FIELD(WeaponLevel).Range(0, 1000);
    FIELD(Quantity).Range(0, 1000);
    FIELD(Delay).Range(0, 100'000);
    FIELD(delaySpawnEachAlliedSolider).Range(0, 1000);
    FIELD(spawnOnce);
    FIELD(spawnAtStart);
    FIELD(aoeSpawnRange).Range(0, 100);
    FIELD(ShouldHoldInProtectRange);
    FIELD(HoldPointTrans);
    FIELD(LOSRange).Range(0, 1000);
    FIELD(CanChasing);
    FIELD(VisualGroupName);
}

void AlliedSoliderSpawner::Describe(Class<AlliedSoliderSpawner>& c) {
    c.Base<SpawnerBase>();
    FIELD(SpawnData);
    FIELD(MaxWave);
    FIELD(MaxSolider);
    FIELD(OnAllSoldierDie);
    FIELD(OnAnySoldierDie);
    METHOD(KillAll);
}
COMPONENT(AlliedSoliderSpawner);

}  // namespace rovane
