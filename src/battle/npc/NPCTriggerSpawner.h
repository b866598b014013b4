#pragma once

#include "battle/scripting/SpawnerBase.h"

namespace rovane {

class NPCBase;

/// Sends people on their way when a scene's event asks for it.
class NPCTriggerSpawner final : public SpawnerBase {
public:
    bool TriggerOnce = false;  // calls after the first ones have set out do nothing
    std::string NPC_Model = "NPC_Mechanic";
    bool IsCanPatrol = true;
    bool dieWhenFinishPatrol = true;
    EventList FinishPatrolEvents;  // for each of them
    EventList OnDieEvents;
    int Quantity = 1;
    float Delay = 0;
    float delaySpawnEachNPC = 0.2f;
    float aoeSpawnRange = 2;
    float overideHP = 0;  // above 0 in place of the template's

    void Spawn();
    const List<Ref<NPCBase>>& GetNpcs() const { return npcs; }

    static void Describe(Class<NPCTriggerSpawner>& c);

private:
    Routine SpawnRoutine();

    bool hasTriggered = false;
    List<Ref<NPCBase>> npcs = List<Ref<NPCBase>>::Empty();
};

/// Sends a spawner's people to a point.
class NPCHelper final : public Component {
public:
    Ref<NPCTriggerSpawner> spawner;
    Ref<Object> targetMove;

    void MoveToTarget();
    static void Describe(Class<NPCHelper>& c);
};

}  // namespace rovane
