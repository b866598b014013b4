#pragma once

#include "battle/zombies/ZombieSpawner.h"

namespace rovane {

/// A wave that comes by the spawner's clock.
struct TimerZombieSpawnData : ZombieWave {
    float Delay = 5;  // until the first one, and between two
    bool spawnOnce = true;
    bool spawnAtStart = false;  // one more as soon as the battle begins
    // How strong zombies are where it comes: they have another level on each difficulty of a map.
    int FromLevel = 0;
    int ToLevel = 1000;

    float TimeFromStart = 5;  // of its next one
    bool IsSpawned = false;   // comes no more

    static void Describe(Class<TimerZombieSpawnData>& c);
};

/// Sends waves by a timetable, until there were enough of them or enough zombies. Its clock stands still
/// while a wave is announced.
class ZombieTimerSpawner final : public ZombieSpawner {
public:
    List<Shared<TimerZombieSpawnData>> SpawnData = List<Shared<TimerZombieSpawnData>>::Empty();
    List<int> LimitTargetTeamID = List<int>::Empty();  // whom its zombies may attack; empty: all others
    // No limit below 1. They are looked at before a wave begins.
    int MaxWave = 0;
    int MaxZombie = 0;

    void KillAll() { KillSpawned(); }

    void OnCreate() override;
    Routine StartRoutine() override;
    void OnFrame() override;
    static void Describe(Class<ZombieTimerSpawner>& c);

private:
    Routine Spawn(Shared<TimerZombieSpawnData> data);

    float spawnClock = 0;
    int waveCount = 0;
    int spawnedCount = 0;
};

}  // namespace rovane
