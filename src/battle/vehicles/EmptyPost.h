#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class GroundMark;
class VehicleUnit;

/// Marks where somebody who has fallen would stand beside the parked vehicle.
class EmptyPost final : public Component {
public:
    int seat = 0;

    void OnEnable() override;
    void OnLateFrame() override;
    static void Describe(Class<EmptyPost>& c);

private:
    Ref<GroundMark> mark;
    Ref<VehicleUnit> vehicle;
};

}  // namespace rovane
