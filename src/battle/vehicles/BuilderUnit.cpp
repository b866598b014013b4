/*
 * Takes a builder from its vehicle to a ghost wall, lets it build there, and sends it back.
 * UpdateGetOut steers it and starts BuildWall once it is near enough; BuildWall has the ghost
 * replaced by a wall and reports that to the controller. The job is shared with the controller,
 * which calls the builder back by emptying the job's ghost. DropJob frees both job and builder
 * when the wall is done, the builder is going back or aboard, or it dies.
 */
#include "battle/vehicles/BuilderUnit.h"

#include "app/SoundManager.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/units/UnitAnimation.h"
#include "battle/vehicles/VehicleBuildWallController.h"
#include "core/CodeName.h"
#include "core/Maths.h"
#include "engine/navigation/NavAgent.h"
#include "ui/tools/DebugLog.h"

namespace rovane {

// The flags come after both base routines, so nothing set in those overrides them.
Routine BuilderUnit::StartRoutine() {
    co_await SoliderBase::StartRoutine();
    co_await DeferredStartRoutine();
    CanChasing = CanAttacking = false;
    ignoreVehicleLeash = true;
}

void BuilderUnit::UpdateGetOut() {
    const Ref<Object> ghost = buildJob ? buildJob->previewWall : nullptr;
    if (!ghost) return ChangeState(UnitState::BACKINCAR);
    // Stands after the test of the ghost, so that a builder at work can still be called back.
    if (isBuildingWall) return;
    Vec3 wall = ghost->GetPosition(), here = GetObject().GetPosition();
    wall.y = here.y = 0;
    // A place 1.5 short of the wall, on the side it comes from: from x 0 to a wall at x 10 it is x
    // 8.5.
    const Vec3 place = wall + Normalized(here - wall) * 1.5f;
    MoveToPoint(place);
    // A partial path ends before the place, so it is put there directly.
    if (navAgent && navAgent->HasPath() && navAgent->GetPath().status == Nav::Path::Partial)
        navAgent->Warp(navAgent->GetDestination());
    // Read again, since the warp may have moved it.
    here = GetObject().GetPosition();
    here.y = 0;
    // Sandbags or rocks may lie on that place: it builds from where it had to halt.
    const bool hasHalted = navAgent && navAgent->HasPath() && navAgent->GetRemainingDistance() == 0;
    if (Dot(here - place, here - place) >= 0.5f && !hasHalted) return;
    DebugLog::Log("Start Build Wall");
    Run(BuildWall());
}

Routine BuilderUnit::BuildWall() {
    // Kept over the waits, in which buildJob can change; comparing the two later shows whether
    // this wall is still its own.
    const Shared<WallBuildJob> job = buildJob;
    isBuildingWall = true;
    if (unitAnimation) unitAnimation->PlayAction(UnitPose::LowPose);
    if (SoundManager::instance)
        SoundManager::instance->PlayAtPoint("Hammer"_sound, GetObject().GetPosition());
    co_await Seconds(2);
    // Called back meanwhile, it may even have another job by now.
    if (buildJob == job) {
        const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
        const Ref<Object> ghost = job->previewWall;
        if (vehicleBuildWallController && ghost && touch) {
            // The ghost's position is needed for the wall, so the ghost goes only afterwards.
            touch->SpawnWallPreview(ghost->GetPosition(), false, true);
            touch->RemoveWallPreview(ghost);
            vehicleBuildWallController->OnWallBuilt(job);
        }
        DropJob();
    }
    co_await Seconds(1);
    if (unitAnimation) unitAnimation->StopAction();
    // If it is still outside, UpdateGetOut decides: back without a job, on to the wall with a new
    // one.
    if (currentState != UnitState::GETOUT) ChangeState(UnitState::BACKINCAR);
}

void BuilderUnit::UpdateBackInCar() {
    SoliderBase::UpdateBackInCar();
    DropJob();
}

/// Another one takes it, or its ghost would stand there for ever.
void BuilderUnit::DropJob() {
    // NextPendingJob can hand it out again; a finished one has already left the list.
    if (buildJob) buildJob->isBuilding = false;
    buildJob = nullptr;
    IsBusy = isBuildingWall = false;
}

void BuilderUnit::Die() {
    if (IsDead()) return;
    SoliderBase::Die();
    DropJob();
}

void BuilderUnit::Describe(Class<BuilderUnit>& c) {
    c.Base<SoliderBase>();
    FIELD(IsBusy).ReadOnly();
}
COMPONENT(BuilderUnit);

}  // namespace rovane
