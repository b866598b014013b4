#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class NavAgent;
class TouchDrawingInput;
class VehicleUnit;

/// A vehicle that never stops: it rolls ahead, and to wherever the player taps. Nothing else can be ordered.
class AutoMoveVehicle final : public Component {
public:
    Ref<VehicleUnit> myVeh;  // none: the one on the same object
    float overrideSpeed = 0;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<AutoMoveVehicle>& c);

private:
    Ref<NavAgent> agent;
    Ref<TouchDrawingInput> touch;
};

}  // namespace rovane
