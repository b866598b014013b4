#pragma once

#include "battle/units/soldiers/SoliderBase.h"

namespace rovane {

class VehicleBuildWallController;
struct WallBuildJob;

/// One of the crew of a wall-building vehicle. Fights nobody: leaves for a wall that its vehicle wants,
/// builds it, and comes back.
class BuilderUnit final : public SoliderBase {
public:
    Ref<VehicleBuildWallController> vehicleBuildWallController;  // who gave it the job
    bool IsBusy = false;

    void SetBuildJob(const Shared<WallBuildJob>& job) { buildJob = job; }

    Routine StartRoutine() override;
    void Die() override;
    void UpdateDecision() override {}
    void UpdateIdle() override { ChangeState(UnitState::GETOUT); }  // stunned meanwhile: on with its job
    void UpdateBackInCar() override;
    void UpdateGetIn() override { DropJob(); }
    void UpdateGetOut() override;
    static void Describe(Class<BuilderUnit>& c);

private:
    Routine BuildWall();
    void DropJob();

    Shared<WallBuildJob> buildJob;
    bool isBuildingWall = false;
};

}  // namespace rovane
