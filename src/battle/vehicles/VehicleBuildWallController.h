#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// A wall that the player wants.
struct WallBuildJob {
    Ref<Object> previewWall;  // its ghost, which says where
    bool isBuilding = false;  // a builder has taken it
};

/// Makes a vehicle one that builds walls: its crew are builders, and it hands them the walls one by one.
class VehicleBuildWallController final : public Component {
public:
    int BuilderNumber = 2;
    int WallNumber = 10;  // the most that it builds
    int mWallBuildedCount = 0;
    List<Shared<WallBuildJob>> WallDataPending = List<Shared<WallBuildJob>>::Empty();
    EventList WallBuilt;  // for whoever shows the count

    Ref<VehicleUnit> GetVehicle() const { return vehicle; }
    void AddPendingWalls(const List<Ref<Object>>& ghosts);  // those that it does not know yet
    void ForgetWalls(const List<Ref<Object>>& ghosts);
    void ClearPending();
    Shared<WallBuildJob> NextPendingJob();
    void OnWallBuilt(const Shared<WallBuildJob>& job);

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<VehicleBuildWallController>& c);

private:
    void AddBuilder(const Ref<Object>& body, int seat);

    Ref<VehicleUnit> vehicle;
};

}  // namespace rovane
