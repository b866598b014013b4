/*
 * Runs a timetable of waves on a clock that counts while the battle is on and the spawner is
 * neither paused nor announcing. OnFrame starts the waves that are due and sets their next time;
 * Spawn announces a wave and makes its units one by one. Both go by the same counts of waves and
 * zombies.
 */
#include "battle/zombies/ZombieTimerSpawner.h"

#include <algorithm>

#include "battle/control/GameManager.h"
#include "core/Time.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void TimerZombieSpawnData::Describe(Class<TimerZombieSpawnData>& c) {
    c.Base<ZombieWave>();
    FIELD(Delay).Range(0, 10000);
    FIELD(spawnOnce);
    FIELD(spawnAtStart);
    FIELD(FromLevel).Range(0, 1000);
    FIELD(ToLevel).Range(0, 1000);
}

void ZombieTimerSpawner::OnCreate() {
    ZombieSpawner::OnCreate();
    for (const Shared<TimerZombieSpawnData>& data : SpawnData) data->TimeFromStart = data->Delay;
}

Routine ZombieTimerSpawner::StartRoutine() {
    co_await ZombieSpawner::StartRoutine();
    for (const Shared<TimerZombieSpawnData>& data : SpawnData)
        if (data->spawnAtStart) Run(Spawn(data));
}

void ZombieTimerSpawner::OnFrame() {
    if (!BattleState::IsBattleOn() || isPaused || waitingIndicator) return;
    if ((MaxWave > 0 && waveCount >= MaxWave) || (MaxZombie > 0 && spawnedCount >= MaxZombie)) return;
    spawnClock += Time::Delta();
    for (const Shared<TimerZombieSpawnData>& data : SpawnData) {
        if (data->IsSpawned || data->TimeFromStart > spawnClock) continue;
        // The time to make the units is added to the pause: with a Delay of 5 and 10 zombies at
        // 0.2 each, waves are due at 5, 12 and 19.
        if (data->spawnOnce)
            data->IsSpawned = true;
        else
            data->TimeFromStart += data->Delay + data->delaySpawnEachZombie * float(data->Quantity);
        Run(Spawn(data));
    }
}

// Holds the record by value, as it must stay alive through the waits.
Routine ZombieTimerSpawner::Spawn(Shared<TimerZombieSpawnData> data) {
    // A wave outside its levels is not counted, but one sent by OnFrame has already had its time
    // moved on or been used up.
    if (const Ref<GameManager> battle = GameManager::Instance();
        battle && (battle->ZombieLevel < data->FromLevel || battle->ZombieLevel > data->ToLevel))
        co_return;
    ++waveCount;
    // With a MaxZombie of 10 and 8 counted, a wave of 5 makes 2, while the count goes to 13. Both
    // counts rise before the first wait, so that later waves see them.
    const int count = MaxZombie > 0 ? std::min(data->Quantity, MaxZombie - spawnedCount) : data->Quantity;
    spawnedCount += data->Quantity;

    co_await AnnounceWave();
    const Vec3 spawnBase = ChooseSpawnBase();
    for (int i = 0; i < count && CreateUnit(*data, spawnBase, LimitTargetTeamID); ++i)
        co_await Seconds(data->delaySpawnEachZombie);
}

void ZombieTimerSpawner::Describe(Class<ZombieTimerSpawner>& c) {
    c.Base<ZombieSpawner>();
    FIELD(SpawnData);
    FIELD(LimitTargetTeamID);
    FIELD(MaxWave);
    FIELD(MaxZombie);
    METHOD(KillAll);
}
COMPONENT(ZombieTimerSpawner);

}  // namespace rovane
