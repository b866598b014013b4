#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;
class ZombieBase;

/// A heavy zombie with this throws one stone in its life, at a vehicle before it.
class StoneThrower final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<StoneThrower>& c);

private:
    bool Throw(const Ref<UnitBase>& vehicle);

    float throwRange = 0;
    float throwSpeed = 0;
    Ref<ZombieBase> ownerZombie;
    bool hasThrown = false;
    float checkTimer = 0;
};

}  // namespace rovane
