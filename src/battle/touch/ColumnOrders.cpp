/*
 * Turns an order for the whole column into a place for each vehicle that can drive. columnLayout
 * holds the shape, with slots tied to vehicles by ID; placedLayout is that shape laid out at the
 * end of the way found. Selecting everybody carries the old shape to where the vehicles stand now,
 * or builds a new one if it no longer fits. A move first brings the slots in line with who takes
 * orders, then waits for the mesh, finds the place and sends the vehicles out frame by frame.
 */
#include "app/BaseManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/FormationLayout.h"
#include "battle/control/FormationRenderer.h"
#include "battle/control/GameManager.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehiclePreviewPos.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/helpers/CommonUtils.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/resources/Resources.h"

// How the whole column is selected, keeps its shape, and moves.
namespace rovane {

namespace {

// Reads vehicleControl without a check, so the caller makes sure that it is set, as UpdateLayout
// does.
bool TakesOrders(const VehicleUnit& vehicle) {
    return !vehicle.IsDead() && !vehicle.IsAllSoldierDied &&
           vehicle.vehicleControl->GetState() != VehicleMoveState::REPAIR &&
           !vehicle.vehicleControl->IsLocked;
}

int FindSlot(const FormationLayout& layout, const std::string& vehicleId) {
    for (int i = 0; i < layout.Layout.Count(); ++i)
        if (layout.Layout[i].VehicleKey == vehicleId) return i;
    return -1;
}

/// A vehicle in repair stays where it is.
bool IsOnItsWheels(const Ref<VehicleUnit>& vehicle) {
    // Asks less than TakesOrders: a locked vehicle passes, and so does one whose soldiers are all
    // dead.
    return vehicle && !vehicle->IsDead() && vehicle->vehicleControl &&
           vehicle->vehicleControl->GetState() != VehicleMoveState::REPAIR;
}

}  // namespace

// Looks through the selection only. A slot whose vehicle has left the selection gives null, which
// callers have to expect.
Ref<VehicleUnit> TouchDrawingInput::FindSelected(const std::string& id) const {
    for (const Ref<VehicleUnit>& vehicle : selection)
        if (vehicle && vehicle->ID == id) return vehicle;
    return nullptr;
}

// The previews come in slot order, but vehicles without one are left out, so an index here need
// not be the index of the slot. The list is taken from ListPool and handed over to the caller.
List<Ref<VehiclePreviewPos>> TouchDrawingInput::GetLayoutPreviews(const FormationLayout& layout) const {
    List<Ref<VehiclePreviewPos>> previews = ListPool<Ref<VehiclePreviewPos>>::Get();
    for (const FormationSlot& slot : layout.Layout) {
        const Ref<VehicleUnit> vehicle = FindSelected(slot.VehicleKey);
        const Ref<VehicleControl> control = vehicle ? vehicle->vehicleControl : nullptr;
        if (control && control->myPreview) previews.Add(control->myPreview);
    }
    return previews;
}

// --- The column as a whole

void TouchDrawingInput::CreateFormation() {
    const Ref<GameManager> battle = GameManager::Instance();
    // A second call works as a toggle and drops the column again, except in the scene C1L0, where
    // it stays selected.
    if (allSelected) {
        if (CommonUtils::GetActiveSceneName() == "C1L0") return;  // the first lesson is about the column
        DeselectAll();
        if (battle) battle->OnAllVehiclesSelected3D(nullptr);
        return;
    }
    DeselectAll();
    if (!selection.IsEmpty()) {
        selectedVehicle = nullptr;
        SetAllSelected(true);
        for (const Ref<VehicleUnit>& vehicle : selection) MarkSelected(&vehicle->GetObject());
        // Comes before the checks below, so that a shape that is kept gets its outline where the
        // vehicles are now. The shape is kept only if no slots overlap and the outline can be
        // built; else it is made anew from where the vehicles stand.
        SyncLayoutToVehicles();
        if (!columnLayout || !columnLayout->HasNoOverlap() || !DrawOutline()) RebuildFormation();
    }
    if (battle) battle->OnAllVehiclesSelected3D(selection);
}

void TouchDrawingInput::SyncLayoutToVehicles() {
    if (!columnLayout || RefreshSelection().IsEmpty()) return;
    // Only the direction and the centre are taken from this temporary layout. The slots of
    // columnLayout stay as they are, so vehicles that have strayed don't change the shape.
    const Shared<FormationLayout> now = FormationLayout::FromVehicles(selection);
    columnLayout->Direction = now->Direction;
    columnLayout->Center = now->Center;
    FormationLayout::Release(now);
}

// The old layout is released before the new one is taken over, so next must be another object than
// layout.
void TouchDrawingInput::ReplaceLayout(Shared<FormationLayout>& layout, const Shared<FormationLayout>& next) {
    if (layout) FormationLayout::Release(layout);
    layout = next;
}

void TouchDrawingInput::RebuildFormation() {
    if (RefreshSelection().IsEmpty()) return;
    ReplaceLayout(columnLayout, FormationLayout::FromVehicles(selection));
    // A single vehicle has a layout, which a move needs, but gets no outline and no message.
    if (columnLayout->Layout.Count() < 2) return;
    if (!DrawOutline()) {
        // An outline drawn for an earlier shape would otherwise stay on the ground.
        if (formationRenderer) formationRenderer->GetObject().SetActive(false);
        return;
    }
    const Ref<BattleScreen> screen = BattleScreen::Find();
    if (!screen) return;
    for (const FormationSlot& slot : columnLayout->Layout)
        if (const Ref<VehicleUnit> vehicle = FindSelected(slot.VehicleKey))
            screen->AddPoolText(L("ON_FORMATION_CREATED"), &vehicle->GetObject(), Color(1),
                                EPoolTextSize::Small);
}

/// False when the vehicles look different ways or do not hang together.
bool TouchDrawingInput::DrawOutline() {
    if (!columnLayout->GetCommonFacing().isCommon) return false;
    const std::optional<FormationLayout::Lines> lines = columnLayout->BuildLinePoints();
    if (!lines) return false;
    if (!formationRenderer) {
        const Ref<Object> original = Resources::Load<Object>("Prefabs/FormationRenderer");
        if (original) formationRenderer = Instantiate(original, Vec3(0), {})->Get<FormationRenderer>();
    }
    // The result tells whether the shape holds together, not whether something was drawn. Without
    // the prefab it is still true, so the caller doesn't rebuild a good shape for nothing.
    if (!formationRenderer) return true;
    formationRenderer->GetObject().SetActive(true);
    formationRenderer->DrawLines(lines->points, lines->edges);
    return true;
}

// --- The column's way

Routine TouchDrawingInput::MoveColumnTo(Vec3 target, bool showMarker) {
    // Has to run before the place is sought: slots of vehicles that can't drive now would
    // otherwise be laid out too. If nobody is selected, columnLayout can still be null afterwards,
    // hence the check below.
    UpdateLayout();
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle && !battle->InvisibleVehicle) co_await WaitVehiclesOnNavMesh();
    if (columnLayout && FindColumnPlace(target)) {
        if (!targetMarker) targetMarker = CreateTargetMarker(target);
        if (targetMarker) {
            targetMarker->GetObject().SetPosition(target);
            targetMarker->SetPreviewAlpha(VehiclePreviewPos::ShownSeconds);
        }
        // One a frame. After a newer order this one goes on with the newer places.
        for (int i = 0; i < placedLayout->Layout.Count(); ++i) {
            const FormationSlot slot = placedLayout->GetWorldSlot(i);
            const Ref<VehicleUnit> vehicle = FindSelected(slot.VehicleKey);
            if (vehicle && vehicle->vehicleControl)
                vehicle->vehicleControl->TryMoveToFacing(FormationLayout::CellToWorld(slot.Position),
                                                         slot.Direction, showMarker);
            co_await NextFrame();
        }
    }
    // Done for the whole selection, also when no place was found, since the wait above may have
    // switched off the obstacles of vehicles that then get no order.
    for (const Ref<VehicleUnit>& vehicle : selection)
        if (vehicle && vehicle->vehicleControl) vehicle->vehicleControl->ParkAgain();
}

/// Where the column can get to on its way to the target, and how it stands there.
bool TouchDrawingInput::FindColumnPlace(Vec3 target) {
    Vec3 start(0);
    Nav::Filter filter;
    // The first vehicle that can drive stands for all: the way starts at its position and is
    // sought with its filter.
    for (const Ref<VehicleUnit>& vehicle : selection) {
        if (!IsOnItsWheels(vehicle)) continue;
        start = vehicle->GetObject().GetPosition();
        filter = vehicle->vehicleControl->GetNavFilter();
        break;
    }
    const Nav::Path path = Nav::FindPath(start, target, filter);
    const int corners = path.corners.Count();
    // Any status but None will do, and the column then goes to the last corner, wherever that is.
    // Two corners are the least that give a last leg to take the facing from.
    if (path.status == Nav::Path::None || corners < 2) return false;
    const Vec3 end = path.corners[corners - 1], lastLeg = end - path.corners[corners - 2];
    // The column looks the way it arrives, turned to the grid: a last leg of (4, 0, -1) gives (1,
    // 0, 0).
    const Vec3 facing = GridSnapHelper::GetFacing(lastLeg);
    if (!columnLayout->BuildLinePoints()) {  // scattered vehicles come together in a row
        const Shared<FormationLayout> row = columnLayout->Clone();
        row->ArrangeInRow(GridSnapHelper::ToCell(end), facing);
        // Read from the old layout before ReplaceLayout releases it.
        row->Center = columnLayout->Center;
        ReplaceLayout(columnLayout, row);
    }
    if (!columnLayout->HasNoOverlap()) columnLayout->ResolveOverlaps();
    // Snapping is done on the placed layout, so rough ground at one target doesn't bend the shape
    // kept in columnLayout for the next order.
    ReplaceLayout(placedLayout, columnLayout->PlacedAt(end, facing));
    placedLayout->SnapToNavMesh();
    return true;
}

/// Who cannot move now keeps its slot for later and takes it again once it can.
void TouchDrawingInput::UpdateLayout() {
    if (!columnLayout) return RebuildFormation();
    bool hasChanged = false;
    // Slots leave and come back here. With slots A, B and C, when B goes into repair its slot is
    // stored in its control and the layout is A, C. Once B takes orders again, the stored slot is
    // added at the end: A, C, B.
    for (const Ref<VehicleUnit>& vehicle : selection) {
        if (!vehicle || !vehicle->vehicleControl) continue;
        VehicleControl& control = *vehicle->vehicleControl;
        const int slot = FindSlot(*columnLayout, vehicle->ID);
        if (TakesOrders(*vehicle)) {
            if (slot >= 0) continue;
            // An empty key means that no slot was ever stored for this vehicle, so there is no
            // place to give back and the whole shape is built anew.
            if (control.GetFormationSlot().VehicleKey.empty()) return RebuildFormation();
            columnLayout->Layout.Add(control.GetFormationSlot());
        } else {
            if (slot < 0) continue;
            // Stored before the removal, which would lose it.
            control.SetFormationSlot(columnLayout->Layout[slot]);
            columnLayout->Layout.RemoveAt(slot);
        }
        hasChanged = true;
    }
    // Clears out slots whose vehicle is dead, has lost its crew or is no longer selected. Runs
    // backwards, so that a removal doesn't shift slots still to be looked at.
    for (int i = columnLayout->Layout.Count() - 1; i >= 0; --i) {
        const Ref<VehicleUnit> vehicle = FindSelected(columnLayout->Layout[i].VehicleKey);
        if (vehicle && !vehicle->IsDead() && !vehicle->IsAllSoldierDied) continue;
        columnLayout->Layout.RemoveAt(i);
        hasChanged = true;
    }
    if (hasChanged) columnLayout->Rebase();
}

/// Parked vehicles stand on ground that their obstacles took from the mesh.
Routine TouchDrawingInput::WaitVehiclesOnNavMesh() {
    // Gives up after about a second and lets the order go on. With frames of 0.25 s it looks five
    // times, at 0, 0.25, 0.5, 0.75 and 1.
    for (float waited = 0; waited <= 1; waited += Time::Delta()) {
        bool areOnMesh = true;
        for (const Ref<VehicleUnit>& vehicle : selection) {
            if (!IsOnItsWheels(vehicle)) continue;
            const VehicleControl& control = *vehicle->vehicleControl;
            // The mesh need not close the gap in the same frame, so the places are looked at again
            // in the next one.
            if (control.obstacle) control.obstacle->SetEnabled(false);
            const Vec3 place = vehicle->GetObject().GetPosition();
            if (control.IsOnNavMesh() && !NavMeshUtil::SnapToNavMesh(place, control.GetNavFilter()))
                areOnMesh = false;
        }
        if (areOnMesh) co_return;
        co_await NextFrame();
    }
}

Ref<VehiclePreviewPos> TouchDrawingInput::CreateTargetMarker(Vec3 point) const {
    const Ref<Object> marker = BaseManager::Instance()->LoadAsset<Object>("Prefabs/VehiclePreviewPos");
    return marker ? Instantiate(marker, point, {})->Get<VehiclePreviewPos>() : nullptr;
}

}  // namespace rovane
