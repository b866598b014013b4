/*
 * Sends one of the player's vehicles, or the whole column, to a target object set in the scene.
 */
#include "battle/vehicles/VehicleMoveHelper.h"

#include "battle/control/Column.h"

namespace rovane {

void VehicleMoveHelper::MoveToTarget() {
    const Ref<Column> column = Column::Instance();
    if (!column || !MoveTarget) return;
    const Column::Vehicles vehicles = column->GetPlayerVehicles();
    // With three vehicles, 0 to 2 pick one; -1 or 3 means the whole column.
    const bool isOne = Vehicle >= 0 && Vehicle < vehicles.Count();
    if (isOne) column->SelectVehicle(vehicles[Vehicle]);
    if (!isOne && !column->IsAllSelected()) column->SelectAllVehicles();
    column->MoveTo(MoveTarget->GetPosition(), isOne);
}

void VehicleMoveHelper::Describe(Class<VehicleMoveHelper>& c) {
    FIELD(MoveTarget).Needed();
    FIELD(Vehicle);
    METHOD(MoveToTarget);
}
COMPONENT(VehicleMoveHelper);

}  // namespace rovane
