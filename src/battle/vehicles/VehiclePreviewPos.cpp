/*
 * Keeps the marker and its ghost together at a target, and turns them on request. TurnPreview lets
 * the ghost find a facing and hands it to the vehicle's control, while PlaceFormationPreviews
 * turns the whole layout and sends out each living vehicle. The time last given to SetPreviewAlpha
 * is remembered, so that every turn shows the marker for that long again.
 */
#include "battle/vehicles/VehiclePreviewPos.h"

#include <algorithm>

#include "battle/control/FormationLayout.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehiclePreview.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {

void VehiclePreviewPos::OnCreate() {
    if (!collider) collider = GetObject().Get<BoxCollider>();
}

void VehiclePreviewPos::StandAt(Vec3 position, Vec3 facing) {
    GetObject().SetPosition(position);
    GetObject().LookAlong(facing);
    if (!preview) return;
    preview->GetObject().SetPosition(position);
    preview->GetObject().LookAlong(facing);
}

void VehiclePreviewPos::SetPreviewAlpha(float seconds) {
    showTime = timeLeft = seconds;
    GetObject().SetActive(seconds > 0);
    // The ghost goes a quarter of a second before the marker but is shown for at least 0.1: 1.25
    // gives it 1, 0.3 gives it 0.1, and 0 hides both.
    if (preview) preview->SetPreviewAlpha(std::max(seconds > 0 ? 0.1f : 0, seconds - 0.25f));
}

void VehiclePreviewPos::OnFrame() {
    timeLeft -= Time::UnscaledDelta();  // fades while the battle is paused, too
    if (timeLeft < 0) GetObject().SetActive(false);
}

void VehiclePreviewPos::OnDisable() {
    // The next turn of the column then starts from the layout's own direction again.
    layoutFacing = Vec3(0);
}

bool VehiclePreviewPos::ApplyPreviewFacing() {
    return TurnPreview(false);
}
bool VehiclePreviewPos::FindPreviewFacing() {
    return TurnPreview(true);
}

bool VehiclePreviewPos::TurnPreview(bool tryTurns) {
    const Ref<VehicleUnit> vehicle = preview ? preview->selectedVehicle : nullptr;
    const Ref<VehicleControl> control = vehicle ? vehicle->vehicleControl : nullptr;
    if (!control || vehicle->IsDead() || vehicle->IsAllSoldierDied ||
        control->GetState() == VehicleMoveState::REPAIR)
        return false;
    const bool fits = preview->FitOnNavMesh(tryTurns);
    // A facing without room never reaches the control, even though ApplyPreviewFacing has turned
    // the ghost by then.
    if (fits) control->SetFacingDirection(preview->GetObject().GetForward());
    SetPreviewAlpha(showTime);
    return fits;
}

void VehiclePreviewPos::PlaceFormationPreviews(FormationLayout& layout,
                                               const List<Ref<VehiclePreviewPos>>& markers) {
    if (markers.IsEmpty()) return;
    timeLeft = showTime;
    // Later turns go on from the last facing placed here, not from the layout, so repeated calls
    // go round by 90, 180 and 270 degrees.
    layoutFacing = Turn(90, Vec3(0, 1, 0)) * (layoutFacing == Vec3(0) ? layout.Direction : layoutFacing);
    layout.Direction = layoutFacing;
    // The layout is settled on the mesh before the loop reads any slot from it.
    layout.SnapToNavMesh();
    for (int i = 0; i < layout.Layout.Count(); ++i) {
        const FormationSlot slot = layout.GetWorldSlot(i);
        const Vec3 position = FormationLayout::CellToWorld(slot.Position);
        for (const Ref<VehiclePreviewPos>& marker : markers) {
            const Ref<VehicleUnit> vehicle =
                marker && marker->preview ? marker->preview->selectedVehicle : nullptr;
            if (!vehicle || vehicle->ID != slot.VehicleKey) continue;
            marker->StandAt(position, slot.Direction);
            // The marker of a lost vehicle still moves along with the formation, but it is not
            // shown and no order follows.
            if (!vehicle->IsAlive()) break;
            marker->SetPreviewAlpha(showTime);
            if (vehicle->vehicleControl)
                vehicle->vehicleControl->TryMoveToFacing(position, slot.Direction, true);
            break;
        }
    }
}

void VehiclePreviewPos::Describe(Class<VehiclePreviewPos>& c) {
    FIELD(preview);
    FIELD(collider);
    METHOD(SetPreviewAlpha);
}
COMPONENT(VehiclePreviewPos);

}  // namespace rovane
