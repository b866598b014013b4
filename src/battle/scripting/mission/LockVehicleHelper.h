#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Locks vehicles of the column where they are.
class LockVehicleHelper final : public Component {
public:
    List<int> ListVehicle = List<int>::Empty();  // counted from 1

    void SetLockVehicle();
    void UnlockVehicle();

    static void Describe(Class<LockVehicleHelper>& c);
};

}  // namespace rovane
