#pragma once

#include "battle/zombies/ZombieSpawner.h"
#include "engine/scene/Event.h"

namespace rovane {

/// Sends a wave when a scene's event asks for it, and tells when all of them are dead.
class ZombieTriggerSpawner final : public ZombieSpawner, public ZombieWave {
public:
    bool TriggerOnce = true;       // calls after the first wave has begun do nothing
    float Delay = 0;               // before the wave, after the warning
    EventList AllZombieDieEvents;  // every half second while they are dead
    int ZombieSpawned = 0;

    void Spawn();
    void KillAll();

    void OnFrame() override;
    static void Describe(Class<ZombieTriggerSpawner>& c);

private:
    Routine SpawnRoutine();

    bool hasSpawned = false;
    bool allSpawned = false;
    float checkClock = 0;
};

}  // namespace rovane
