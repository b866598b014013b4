#pragma once

#include "battle/scripting/SpawnerBase.h"
#include "data/ZombieType.h"

namespace rovane {

class SpawnIndicator;

/// What a wave consists of.
struct ZombieWave {
    ZombieType type = ZombieType::Zombie;
    std::string ZombieName;  // another body than that of its kind
    // Of enemy soldiers only.
    std::string WeaponName;
    int WeaponLevel = 0;
    std::string EnemyVisualGrp = "Militia_A_Male";

    int Quantity = 1;
    float delaySpawnEachZombie = 0.2f;
    float aoeSpawnRange = 2;              // they appear up to so far to each side
    bool IsNeedFinishPatrolPath = false;  // look for nobody until they have arrived

    static void Describe(Class<ZombieWave>& c);
};

/// What all spawners of zombies share: the warning before a wave, and whose zombies they are.
class ZombieSpawner : public SpawnerBase {
public:
    void OnCreate() override;
    static void Describe(Class<ZombieSpawner>& c);

protected:
    /// Warns of the next wave, and is over when it may come: at once where there is nothing to warn with.
    Routine AnnounceWave();
    /// False when the battle could not make it: its wave ends there. `teams` are those that it may attack
    /// beside those of its template; when there are none at all, every other team.
    bool CreateUnit(const ZombieWave& wave, Vec3 spawnBase, const List<int>& teams = nullptr);
    void KillSpawned();
    bool IsAnyAlive() const;

    bool waitingIndicator = false;  // a wave is announced

private:
    Ref<SpawnIndicator> indicator;
    bool showIndicator = true;
};

}  // namespace rovane
