#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Lets a scene send the whole column to a place, or one of its vehicles.
class VehicleMoveHelper final : public Component {
public:
    Ref<Object> MoveTarget;
    int Vehicle = -1;  // its place in the column; -1: all of them

    void MoveToTarget();
    static void Describe(Class<VehicleMoveHelper>& c);
};

}  // namespace rovane
