#pragma once

#include "battle/scripting/SpawnerBase.h"

namespace rovane {

class AlliedSoliderBase;

/// One kind of wave.
struct AlliedSoliderSpawnData {
    std::string WeaponName;
    int WeaponLevel = 0;
    int Quantity = 1;
    float Delay = 5;  // to the first wave, and from each to the next
    float delaySpawnEachAlliedSolider = 0.2f;
    bool spawnOnce = true;
    bool spawnAtStart = false;  // one more as soon as the battle begins
    float aoeSpawnRange = 2;
    bool ShouldHoldInProtectRange = true;
    Ref<Object> HoldPointTrans;  // none: the spawner
    float LOSRange = 0;
    bool CanChasing = true;
    std::string VisualGroupName;  // made in advance

    float TimeFromStart = 5;  // when the next wave is due
    bool IsSpawned = false;

    static void Describe(Class<AlliedSoliderSpawnData>& c);
};

/// Sends soldiers who fight for the player, in waves.
class AlliedSoliderSpawner final : public SpawnerBase {
public:
    List<Shared<AlliedSoliderSpawnData>> SpawnData = List<Shared<AlliedSoliderSpawnData>>::Empty();
    int MaxWave = 1;  // of both: 0 for no limit
    int MaxSolider = 1;
    EventList OnAllSoldierDie;  // none of them is left
    EventList OnAnySoldierDie;

    const List<Ref<AlliedSoliderBase>>& GetSoldiers() const { return soldiers; }
    void KillAll();

    void OnCreate() override;
    Routine StartRoutine() override;
    void OnFrame() override;
    static void Describe(Class<AlliedSoliderSpawner>& c);

private:
    Routine Spawn(Shared<AlliedSoliderSpawnData> data);
    bool IsFull() const { return MaxSolider >= 1 && spawnedCount >= MaxSolider; }
    void OnSoldierDied();

    List<Ref<AlliedSoliderBase>> soldiers = List<Ref<AlliedSoliderBase>>::Empty();
    float spawnClock = 0;
    int waveCount = 0;
    int spawnedCount = 0;
};

}  // namespace rovane
