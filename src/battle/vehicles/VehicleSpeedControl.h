#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// Slows its vehicle down while zombies are close.
class VehicleSpeedControl final : public Component {
public:
    float RangeSlowDownNearZombie = 0;  // 0: never
    float SlowDownPercent = 0;

    void OnCreate() override;
    void OnPhysicsStep() override;
    static void Describe(Class<VehicleSpeedControl>& c);

private:
    Ref<VehicleUnit> vehicle;
};

}  // namespace rovane
