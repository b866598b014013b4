#include "battle/touch/TouchDrawingInput.h"

#include <algorithm>

#include "battle/control/FormationLayout.h"
#include "battle/control/GameManager.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehiclePreviewPos.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/camera/TouchCamera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/GroundMark.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

namespace {

constexpr float TapReach = 100;

/// Where a vehicle goes that is sent to a cell: there, or else in this order.
constexpr Vec3 NearestCells[] = {{0, 0, 0},  {0, 0, 1}, {1, 0, 0},   {0, 0, -1}, {-1, 0, 0},
                                 {1, 0, -1}, {1, 0, 1}, {-1, 0, -1}, {-1, 0, 1}};

bool IsMovable(const Ref<VehicleUnit>& vehicle) {
    return vehicle && !vehicle->IsDead() && !vehicle->IsAllSoldierDied && vehicle->vehicleControl &&
           vehicle->TeamID == 0;
}

/// With vehicles that nobody sees, their soldiers show what is selected.
void ShowSoldierMarks(const VehicleUnit& vehicle, bool isShown) {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->InvisibleVehicle) return;
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders) {
        if (!soldier || (isShown && soldier->IsDead())) continue;
        if (const Ref<GroundMark> mark = soldier->GetSelectedMarkSprite())
            mark->GetObject().SetActive(isShown);
    }
}

}  // namespace

Ref<TouchDrawingInput> TouchDrawingInput::Instance() {
    return Scenes::Find<TouchDrawingInput>();
}

void TouchDrawingInput::OnCreate() {
    if (const Ref<GameManager> battle = GetObject().Get<GameManager>(); battle && !cam3D)
        cam3D = battle->cam3D;
}

// --- Taps

void TouchDrawingInput::OnFrame() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->IsPlaying()) return;
    if (DetectTap()) return Tap();
    if (!allSelected) return;
    // While the column stands, its layout follows it.
    for (const Ref<VehicleUnit>& vehicle : selection) {
        if (!vehicle || !vehicle->vehicleControl) continue;
        const VehicleMoveState state = vehicle->vehicleControl->GetState();
        if (state != VehicleMoveState::STOP && state != VehicleMoveState::REPAIR) return;
    }
    SyncLayoutToVehicles();
}

/// One finger that went down beside the widgets, never dragged the camera, and is lifted in this frame.
bool TouchDrawingInput::DetectTap() {
    if (inputLocked) return false;
    if (Input::Fingers().size() > 1) {
        pressOverUI = pressDragged = true;
        return false;
    }
    if (Input::IsDown()) {
        pressOverUI = IsPointerOverUI();
        pressDragged = false;
        return false;
    }
    if (Input::IsHeld()) {
        const Ref<TouchCamera> camera = cam3D ? cam3D->GetObject().Get<TouchCamera>() : nullptr;
        if (camera && camera->IsDragging()) pressDragged = true;
        return false;
    }
    return Input::IsUp() && !Input::Fingers().front().isCanceled && !pressOverUI && !pressDragged;
}

bool TouchDrawingInput::IsPointerOverUI() const {
    return Input::IsOverUi();
}

void TouchDrawingInput::Tap() {
    if (!cam3D) return;
    static const LayerMask tapMask = LayerMask::Of({"Background", "VehiclePreview", "SelectVehicle"});
    const Ray ray = cam3D->ScreenRay(Input::Pointer());
    std::optional<Hit> hit = Physics::Raycast(ray.origin, ray.direction, TapReach, tapMask);
    if (!hit) return;
    const Object& object = hit->collider->GetObject();
    if (object.GetLayer() == LayerIds::VehiclePreview) {
        if (allSelected) return TurnColumn();
        if (const Ref<VehiclePreviewPos> marker = object.GetInParents<VehiclePreviewPos>())
            marker->ApplyPreviewFacing();
        return;
    }
    if (object.GetLayer() == LayerIds::SelectVehicle) {
        const Ref<VehicleUnit> vehicle = object.GetInParents<VehicleUnit>();
        if (vehicle && vehicle->TeamID == 0) return SelectVehicle(vehicle);
        // Somebody else's: the ground behind it is meant.
        hit = Physics::Raycast(ray.origin, ray.direction, TapReach, LayerMask::OfLayer(LayerIds::Background));
        if (!hit) return;
    }
    OrderMoveTo(hit->point, true);
}

void TouchDrawingInput::TurnColumn() {
    if (!targetMarker || !columnLayout || !placedLayout) return;
    const List<Ref<VehiclePreviewPos>> previews = GetLayoutPreviews(*placedLayout);
    const Shared<FormationLayout> turned =
        columnLayout->PlacedAt(placedLayout->GetAnchorWorld(), placedLayout->Direction);
    targetMarker->PlaceFormationPreviews(turned, previews);
    targetMarker->SetPreviewAlpha(VehiclePreviewPos::ShownSeconds);
    ListPool<Ref<VehiclePreviewPos>>::Release(previews);
    FormationLayout::Release(turned);
}

// --- Orders

void TouchDrawingInput::OrderMoveTo(Vec3 point, bool showMarker) {
    if (wallDrawing) return DrawWallAt(point);
    if (allSelected) {
        Run(MoveColumnTo(point, showMarker));
        return;
    }
    if (!selectedVehicle || selectedVehicle->IsDead() || selectedVehicle->IsAllSoldierDied ||
        selectedVehicle->isPvpDefVehicle || !selectedVehicle->vehicleControl)
        return;
    VehicleControl& control = *selectedVehicle->vehicleControl;
    const std::optional<Vec3> target = FindCell(point, control);
    if (target && !control.IsCellOccupied(*target)) control.TryMoveToFacing(*target, Vec3(0), showMarker);
}

/// The middle of the point's cell, or of the first free one around it. Free ones where the vehicle would
/// stand in another's bumper come last.
std::optional<Vec3> TouchDrawingInput::FindCell(Vec3 point, const VehicleControl& control) {
    const Vec3 middle = GridSnapHelper::SnapToGrid(point);
    std::optional<Vec3> crowded;
    for (const Vec3 direction : NearestCells) {
        const Vec3 cell = middle + direction * GridSnapHelper::GridSize;
        if (!NavMeshUtil::SnapToNavMesh(cell, control.GetNavFilter())) continue;
        if (!control.IsCellCrowded(cell)) return cell;
        if (!crowded) crowded = cell;
    }
    return crowded;
}

// --- Selection

const TouchDrawingInput::Vehicles& TouchDrawingInput::RefreshSelection() {
    selection.Clear();
    if (const Ref<GameManager> battle = GameManager::Instance())
        for (const Ref<VehicleUnit>& vehicle : battle->GetPlayerVehicles())
            if (IsMovable(vehicle)) selection.Add(vehicle);
    return selection;
}

bool TouchDrawingInput::AllSelectedReady() const {
    for (const Ref<VehicleUnit>& vehicle : selection) {
        if (!IsMovable(vehicle)) continue;  // nobody waits for a crew that died on the way
        const VehicleControl& control = *vehicle->vehicleControl;
        if (control.GetState() != VehicleMoveState::REPAIR && !control.GetSoldiersReady()) return false;
    }
    return true;
}

void TouchDrawingInput::SetAllSelected(bool isSelected) {
    allSelected = isSelected;
    RefreshSelection();
    if (isSelected) {
        float speed = 1000;
        for (const Ref<VehicleUnit>& vehicle : selection) speed = std::min(speed, vehicle->currentSpeed);
        for (const Ref<VehicleUnit>& vehicle : selection) vehicle->OverrideSpeed(speed);
    } else if (const Ref<GameManager> battle = GameManager::Instance()) {
        for (const Ref<VehicleUnit>& vehicle : battle->GetVehicles())
            if (vehicle && vehicle->TeamID == 0) vehicle->ClearSpeedOverride();
    }
}

void TouchDrawingInput::MarkSelected(const Ref<Object>& object) {
    const Ref<VehicleUnit> vehicle = object ? object->Get<VehicleUnit>() : nullptr;
    if (!vehicle) return;
    if (vehicle->vehicleControl) vehicle->vehicleControl->Select();
    ShowSoldierMarks(*vehicle, true);
}

void TouchDrawingInput::DeselectAll() {
    SetAllSelected(false);
    for (const Ref<VehicleUnit>& vehicle : selection) {
        vehicle->vehicleControl->Deselect();
        ShowSoldierMarks(*vehicle, false);
    }
}

void TouchDrawingInput::SelectVehicle(const Ref<VehicleUnit>& vehicle) {
    if (!vehicle || vehicle == selectedVehicle) return;
    DeselectAll();
    Choose(vehicle);
}

void TouchDrawingInput::ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle) {
    DeselectAll();
    Choose(vehicle == selectedVehicle ? nullptr : vehicle);
}

void TouchDrawingInput::Choose(const Ref<VehicleUnit>& vehicle) {
    selectedVehicle = vehicle;
    if (vehicle) MarkSelected(&vehicle->GetObject());
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->OnVehicleSelected3D(vehicle ? vehicle->ID : "", vehicle && vehicle->IsWallBuilder());
}

void TouchDrawingInput::Describe(Class<TouchDrawingInput>& c) {
    FIELD(cam3D);
    FIELD(selectedVehicle).ReadOnly();
    FIELD(allSelected).ReadOnly();
    FIELD(wallDrawing).ReadOnly();
    METHOD(CreateFormation);
    METHOD(DeselectAll);
    METHOD(SelectVehicle);
    METHOD(ToggleVehicleSelection);
    METHOD(OrderMoveTo);
    METHOD(SetDrawMode);
    METHOD(ConfirmBuildWall);
    METHOD(CancelBuildWall);
}
COMPONENT(TouchDrawingInput);

}  // namespace rovane
