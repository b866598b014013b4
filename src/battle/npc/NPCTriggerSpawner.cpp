/*
 * Brings people into a running battle one after another, and can later send those still alive to a
 * common point. Spawn starts a routine that waits, picks one base for the whole batch, places each
 * person around it and hands him his patrol and events. Each is recorded in npcs, and MoveToTarget
 * walks that same list through the spawner, so it reaches only those who have come by then.
 */
#include "battle/npc/NPCTriggerSpawner.h"

#include "battle/control/UnitSpawner.h"
#include "battle/npc/NPCBase.h"
#include "battle/units/UnitHealth.h"
#include "core/Maths.h"
#include "engine/navigation/Nav.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void NPCTriggerSpawner::Spawn() {
    if (BattleState::IsBattleOn() && !isPaused && !(TriggerOnce && hasTriggered)) Run(SpawnRoutine());
}

Routine NPCTriggerSpawner::SpawnRoutine() {
    co_await Seconds(Delay);
    hasTriggered = true;
    const Vec3 spawnBase = ChooseSpawnBase();
    for (int i = 0; i < Quantity; ++i) {
        const Place place = ChoosePlace(spawnBase, aoeSpawnRange);
        NpcSpawn spawn;
        spawn.position = place.position;
        spawn.patrolPoints = place.patrol;
        spawn.finishEvents = FinishPatrolEvents;
        spawn.VisualGroupName = NPC_Model;
        spawn.dieAtEndPatrol = dieWhenFinishPatrol;
        spawn.loopPatrol = IsLoopPatrol;
        spawn.canPatrol = IsCanPatrol;
        const Ref<Object> object = UnitSpawner::SpawnNpc(spawn);
        // A failed spawn ends the whole batch, not just this person; those already out stay.
        if (!object) co_return;
        object->SetParent(&GetObject());
        if (const Ref<NPCBase> npc = object->Get<NPCBase>()) npcs.Add(npc);
        if (const Ref<UnitHealth> health = object->Get<UnitHealth>()) {
            // Both values are set, so he begins with full health.
            if (overideHP > 0) health->HP = health->MaxHP = overideHP;
            // An empty list leaves the events that the object came with.
            if (OnDieEvents.Count() > 0) health->OnDie = OnDieEvents;
        }
        co_await Seconds(delaySpawnEachNPC);
    }
}

void NPCTriggerSpawner::Describe(Class<NPCTriggerSpawner>& c) {
    c.Base<SpawnerBase>();
    FIELD(TriggerOnce);
    FIELD(NPC_Model);
    FIELD(IsCanPatrol);
    FIELD(dieWhenFinishPatrol);
    FIELD(FinishPatrolEvents);
    FIELD(OnDieEvents);
    FIELD(Quantity).Range(0, 1000);
    FIELD(Delay).Range(0, 10000);
    FIELD(delaySpawnEachNPC).Range(0, 10000);
    FIELD(aoeSpawnRange).Range(0, 100);
    FIELD(overideHP);
    METHOD(Spawn);
}
COMPONENT(NPCTriggerSpawner);

/// The first one stands there, the others round him.
static Vec3 ChoosePlaceBeside(Vec3 target, int index) {
    constexpr int Round = 6;
    constexpr float Apart = 1.3f;
    // Whole-number division gives the ring: index 0 gives 5 / 6 = 0, the centre; 1 to 6 give 1, so
    // 1.3 away; 7 gives 12 / 6 = 2, so 2.6.
    const float away = Apart * float((index + Round - 1) / Round);
    const Vec3 place = target + Turn(360.f / Round * float(index), Vec3(0, 1, 0)) * Vec3(0, 0, away);
    // Where no walkable place is found close by, he shares the target itself.
    return Nav::FindNearest(place, Apart, {}).value_or(target);
}

void NPCHelper::MoveToTarget() {
    int index = 0;
    for (const Ref<NPCBase>& npc : spawner->GetNpcs()) {
        // The index grows only for the living, so the dead leave no gaps in the rings.
        if (!npc || !npc->IsAlive()) continue;
        npc->Setup(spawner->FinishPatrolEvents, {ChoosePlaceBeside(targetMove->GetPosition(), index++)},
                   spawner->IsLoopPatrol, spawner->IsCanPatrol);
        npc->ChangeState(UnitState::PATROLING);
    }
}

void NPCHelper::Describe(Class<NPCHelper>& c) {
    FIELD(spawner).Needed();
    FIELD(targetMove).Needed();
    METHOD(MoveToTarget);
}
COMPONENT(NPCHelper);

}  // namespace rovane
