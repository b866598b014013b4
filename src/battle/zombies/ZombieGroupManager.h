#pragma once

#include "data/config/OtherConfig.h"
#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;
class ZombieBase;

/// Above a group of zombies in a scene: what one of them finds, all know. It can also say how they stroll and
/// how far they see.
class ZombieGroupManager final : public Component {
public:
    bool ActiveWarningGroup = true;
    bool ActiveWanderCfg = false;  // the settings below hold for its members
    float WanderCycleMinTime = 3;  // as in the general configuration
    float WanderCycleMaxTime = 6;
    float WanderRadius = 3;
    float WanderSpeed = 0.35f;
    float WanderMoveChance = 1;
    float LOSRange = 0;

    void WarnGroup(const Ref<UnitBase>& unit);
    /// None unless its members keep to the settings of the group.
    Shared<OtherConfig::GeneralAICfg> GetWanderCfg();

    void OnStart() override;
    static void Describe(Class<ZombieGroupManager>& c);

private:
    List<Ref<ZombieBase>> members = List<Ref<ZombieBase>>::Empty();
    Shared<OtherConfig::GeneralAICfg> groupWanderCfg;
};

}  // namespace rovane
