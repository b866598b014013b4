/*
 * Gives zombie tests a battlefield on which one call spawns a zombie and returns its component.
 */
#pragma once

#include "battle/control/GameManager.h"
#include "battle/units/BattleField.h"
#include "battle/zombies/ZombieBase.h"

namespace rovane {

/// An empty battlefield with zombies on it.
struct Horde : BattleField {
    Ref<ZombieBase> Send(Vec3 place, ZombieType kind = ZombieType::Zombie, const List<Vec3>& patrol = {}) {
        ZombieSpawn spawn;
        spawn.type = kind;
        spawn.position = place;
        spawn.patrolPoints = patrol;
        const Ref<Object> made = UnitSpawner::SpawnZombie(spawn);
        // One frame runs before the zombie is handed over, so time moves on with each call.
        Frame();
        return made->Get<ZombieBase>();
    }
};

}  // namespace rovane
