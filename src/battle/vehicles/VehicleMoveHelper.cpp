#include "battle/vehicles/VehicleMoveHelper.h"

#include "battle/touch/TouchDrawingInput.h"

namespace rovane {

void VehicleMoveHelper::MoveToTarget() {
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    if (!touch || !MoveTarget) return;
    if (!touch->IsAllSelected()) touch->CreateFormation();
    touch->OrderMoveTo(MoveTarget->GetPosition(), false);
}

void VehicleMoveHelper::Describe(Class<VehicleMoveHelper>& c) {
    FIELD(MoveTarget).Needed();
    METHOD(MoveToTarget);
}
COMPONENT(VehicleMoveHelper);

}  // namespace rovane
