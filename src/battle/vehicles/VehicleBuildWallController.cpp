/*
 * Creates a vehicle's builders and shares out the wanted walls among them. A job goes from
 * AddPendingWalls through NextPendingJob to a builder, which reports back with OnWallBuilt. Until
 * then it stays in WallDataPending, and isBuilding tells the taken from the free. Builder and list
 * share the same job object, so a change made on one side is seen on the other.
 */
#include "battle/vehicles/VehicleBuildWallController.h"

#include "app/BaseManager.h"
#include "battle/vehicles/BuilderUnit.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {

void VehicleBuildWallController::OnStart() {
    vehicle = GetObject().Get<VehicleUnit>();
    if (!vehicle || BuilderNumber < 1) return;
    const Ref<Object> body = BaseManager::Instance()->LoadAsset<Object>("Prefabs/Soldiers/Builder"_template);
    for (int seat = 0; body && seat < BuilderNumber; ++seat) AddBuilder(body, seat);
}

void VehicleBuildWallController::AddBuilder(const Ref<Object>& body, int seat) {
    const Ref<LayoutVehicleBase> layout = vehicle->vehicleLayout;
    // Seats are counted in the list for both sides, whatever the layout. With four places and
    // BuilderNumber 6, two builders are not made.
    if (!layout || seat >= layout->ListSlotPos.Count()) return;  // nowhere to sit
    const Ref<Object> object = Instantiate(body, layout->ListSlotPos[seat]->GetPosition(), {});
    const Ref<BuilderUnit> builder = object->Get<BuilderUnit>();
    // A body without the component could never be given a wall, so it does not stay in the scene.
    if (!builder) return Destroy(object);
    builder->SoliderSlotIdx = seat;
    builder->isCanAttackMove = false;
    object->SetActive(false);  // aboard, and hidden
    if (builder->navAgent) builder->navAgent->SetEnabled(true);
    vehicle->listSoliders.Add(builder);
}

void VehicleBuildWallController::OnFrame() {
    if (!vehicle || mWallBuildedCount > WallNumber || WallDataPending.IsEmpty()) return;
    for (int i = 0; i < vehicle->listSoliders.Count(); ++i) {
        const Ref<SoliderBase> soldier = vehicle->listSoliders[i];
        // The crew list holds soldiers in general; only builders get a wall.
        BuilderUnit* const builder = dynamic_cast<BuilderUnit*>(soldier.Get());
        if (!builder || builder->IsDead() || builder->IsBusy) continue;
        const Shared<WallBuildJob> job = NextPendingJob();
        if (!job) return;
        builder->IsBusy = true;
        builder->vehicleBuildWallController = this;
        // The job must be set before the change to GETOUT: UpdateGetOut turns back at once when it
        // finds none.
        builder->SetBuildJob(job);
        const Ref<LayoutVehicleBase> layout = vehicle->vehicleLayout;
        builder->GetObject().SetActive(true);
        // Only one that sits aboard is put down beside the vehicle; one still outside sets off
        // from where it is. The index in the crew list serves as the seat.
        if (builder->GetState() == UnitState::GETIN && builder->navAgent && layout)
            builder->navAgent->Warp(layout->GetSeatAnchor(i)->GetPosition());
        builder->ChangeState(UnitState::GETOUT);
    }
}

// Ghosts are compared by identity. One that occurs twice in the same call is added once, as the
// second pass already finds the first.
void VehicleBuildWallController::AddPendingWalls(const List<Ref<Object>>& ghosts) {
    for (const Ref<Object>& ghost : ghosts) {
        bool isKnown = false;
        for (const Shared<WallBuildJob>& job : WallDataPending)
            isKnown = isKnown || job->previewWall == ghost;
        if (!isKnown) WallDataPending.Add(New<WallBuildJob>(ghost));
    }
}

// Marks the job before handing it out, so two builders served in the same frame get different
// walls. Null when all are taken.
Shared<WallBuildJob> VehicleBuildWallController::NextPendingJob() {
    for (const Shared<WallBuildJob>& job : WallDataPending) {
        if (job->isBuilding) continue;
        job->isBuilding = true;
        return job;
    }
    return nullptr;
}

/// Their builders see the empty job and come back. The ghosts themselves will stand for other walls.
void VehicleBuildWallController::ForgetWalls(const List<Ref<Object>>& ghosts) {
    // Backwards, since RemoveAt shifts only entries that have been looked at.
    for (int i = WallDataPending.Count() - 1; i >= 0; --i) {
        if (!ghosts.Contains(WallDataPending[i]->previewWall)) continue;
        // A builder may still hold the job after it has left the list; the empty ghost is what
        // sends it home.
        WallDataPending[i]->previewWall = nullptr;
        WallDataPending.RemoveAt(i);
    }
}

// Unlike ForgetWalls this destroys the ghosts themselves.
void VehicleBuildWallController::ClearPending() {
    for (const Shared<WallBuildJob>& job : WallDataPending)
        if (job->previewWall) Destroy(job->previewWall);
    WallDataPending.Clear();
}

void VehicleBuildWallController::OnWallBuilt(const Shared<WallBuildJob>& job) {
    // Counted before the event, so that listeners read the new number.
    ++mWallBuildedCount;
    WallBuilt.Fire();
    WallDataPending.Remove(job);
}

void VehicleBuildWallController::Describe(Class<VehicleBuildWallController>& c) {
    FIELD(BuilderNumber).Range(0, 6);
    FIELD(WallNumber).Range(0, 1000);
    FIELD(mWallBuildedCount).ReadOnly();
}
COMPONENT(VehicleBuildWallController);

}  // namespace rovane
