#include "battle/vehicles/VehicleMoveHelper.h"

#include "battle/control/Column.h"

namespace rovane {

void VehicleMoveHelper::MoveToTarget() {
    const Ref<Column> column = Column::Instance();
    if (!column || !MoveTarget) return;
    if (!column->IsAllSelected()) column->CreateFormation();
    column->MoveTo(MoveTarget->GetPosition(), false);
}

void VehicleMoveHelper::Describe(Class<VehicleMoveHelper>& c) {
    FIELD(MoveTarget).Needed();
    METHOD(MoveToTarget);
}
COMPONENT(VehicleMoveHelper);

}  // namespace rovane
