/*
 * Ties the zombies under one object into a group that shares its finds. At the start they are
 * collected, and the active ones get a link back to the group. A unit given to WarnGroup is then
 * handed to the members active at that moment. If the group has strolling settings of its own, its
 * members hold one common record of them.
 */
#include "battle/zombies/ZombieGroupManager.h"

#include "battle/zombies/ZombieBase.h"

namespace rovane {

void ZombieGroupManager::OnStart() {
    members = GetObject().GetAllInChildren<ZombieBase>();
    for (const Ref<ZombieBase>& member : members) {
        // One that is switched off now gets neither the link nor the settings, though it stays in
        // members, and WarnGroup reaches it once it is active.
        if (!member->IsActiveAndEnabled()) continue;
        member->zombieGroupManager = this;
        if (ActiveWanderCfg) member->SetupWander(GetWanderCfg(), LOSRange);
    }
}

Shared<OtherConfig::GeneralAICfg> ZombieGroupManager::GetWanderCfg() {
    if (!ActiveWanderCfg) return nullptr;
    if (!groupWanderCfg) {
        groupWanderCfg = New<OtherConfig::GeneralAICfg>();
        groupWanderCfg->WanderCycleMinTime = WanderCycleMinTime;
        groupWanderCfg->WanderCycleMaxTime = WanderCycleMaxTime;
        groupWanderCfg->WanderRadius = WanderRadius;
        groupWanderCfg->WanderSpeed = WanderSpeed;
        groupWanderCfg->WanderMoveChance = WanderMoveChance;
    }
    return groupWanderCfg;
}

void ZombieGroupManager::WarnGroup(const Ref<UnitBase>& unit) {
    if (!ActiveWarningGroup) return;
    for (const Ref<ZombieBase>& member : members)
        if (member && member->IsActiveAndEnabled()) member->AddCandidate(unit);
}

void ZombieGroupManager::Describe(Class<ZombieGroupManager>& c) {
    FIELD(ActiveWarningGroup);
    FIELD(ActiveWanderCfg);
    FIELD(WanderCycleMinTime).Range(0, 1000);
    FIELD(WanderCycleMaxTime).Range(0, 1000);
    FIELD(WanderRadius).Range(0, 1000);
    FIELD(WanderSpeed).Range(0, 10);
    FIELD(WanderMoveChance).Range(0, 1);
    FIELD(LOSRange).Range(0, 1000);
}
COMPONENT(ZombieGroupManager);

}  // namespace rovane
