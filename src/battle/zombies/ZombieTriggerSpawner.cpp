/*
 * Sends a wave when Spawn is called, with the spawner itself as the record of the wave, and
 * reports when none of its units is left alive. SpawnRoutine sets allSpawned at its end, and from
 * then on OnFrame looks for survivors about twice a second; KillAll reports at once without that
 * check.
 */
#include "battle/zombies/ZombieTriggerSpawner.h"

#include "core/Time.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void ZombieTriggerSpawner::Spawn() {
    if (BattleState::IsBattleOn() && !isPaused && !(TriggerOnce && hasSpawned)) Run(SpawnRoutine());
}

Routine ZombieTriggerSpawner::SpawnRoutine() {
    co_await AnnounceWave();
    co_await Seconds(Delay);
    hasSpawned = true;
    const Vec3 spawnBase = ChooseSpawnBase();
    for (int i = 0; i < Quantity && CreateUnit(*this, spawnBase); ++i) {
        ++ZombieSpawned;
        co_await Seconds(delaySpawnEachZombie);
    }
    // Also when the battle could not make one of them, or the mission would never end.
    allSpawned = true;
}

void ZombieTriggerSpawner::KillAll() {
    KillSpawned();
    AllZombieDieEvents.Fire();
}

void ZombieTriggerSpawner::OnFrame() {
    // Before the wave is complete, finding nobody alive may just mean that nobody has come yet.
    if (!allSpawned) return;
    checkClock += Time::Delta();
    if (checkClock < 0.5f) return;
    checkClock = 0;
    if (!IsAnyAlive()) AllZombieDieEvents.Fire();
}

void ZombieTriggerSpawner::Describe(Class<ZombieTriggerSpawner>& c) {
    c.Base<ZombieSpawner>();
    c.Base<ZombieWave>();
    FIELD(TriggerOnce);
    FIELD(Delay).Range(0, 10000);
    FIELD(AllZombieDieEvents);
    FIELD(ZombieSpawned).ReadOnly();
    METHOD(Spawn);
    METHOD(KillAll);
}
COMPONENT(ZombieTriggerSpawner);

}  // namespace rovane
