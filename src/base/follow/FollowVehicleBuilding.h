#pragma once

#include "base/follow/FollowTimer.h"

namespace rovane {

struct VehicleData;

/// Over the vehicle workshop while it makes or improves a vehicle.
class FollowVehicleBuilding final : public FollowTimer {
public:
    void SetData(const Shared<VehicleData>& data, const Ref<Object>& building);
    static void Describe(Class<FollowVehicleBuilding>& c);

protected:
    DateTime GetEnd() const override { return TimeCompleted; }
    void Finish() override;
    void OnTimeUp() override { Destroy(Ref<Object>(&GetObject())); }

private:
    Shared<VehicleData> mVehicleData;
    DateTime TimeCompleted;  // a finished vehicle has none any more
};

}  // namespace rovane
