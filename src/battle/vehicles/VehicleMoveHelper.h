#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Lets a scene send the whole column to a place.
class VehicleMoveHelper final : public Component {
public:
    Ref<Object> MoveTarget;

    void MoveToTarget();
    static void Describe(Class<VehicleMoveHelper>& c);
};

}  // namespace rovane
