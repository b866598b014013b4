/*
 * Keeps a mark on the ground at one seat's place outside, shown only while the vehicle is stopped
 * or under repair.
 */
#include "battle/vehicles/EmptyPost.h"

#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/render/GroundMark.h"

namespace rovane {

void EmptyPost::OnEnable() {
    mark = GetObject().Get<GroundMark>();
    vehicle = GetObject().GetInParents<VehicleUnit>();
}

// The position is set anew each time, as a stopped vehicle may still be sliding onto its cell and
// turning.
void EmptyPost::OnLateFrame() {
    if (!mark || !vehicle || !vehicle->vehicleLayout || !vehicle->vehicleControl) return;
    const VehicleMoveState state = vehicle->vehicleControl->GetState();
    const Ref<Object> post = vehicle->vehicleLayout->GetSeatAnchor(seat);
    mark->isShown = post && (state == VehicleMoveState::STOP || state == VehicleMoveState::REPAIR);
    if (mark->isShown) GetObject().SetPosition(post->GetPosition());
}

void EmptyPost::Describe(Class<EmptyPost>&) {}
COMPONENT(EmptyPost);

}  // namespace rovane
