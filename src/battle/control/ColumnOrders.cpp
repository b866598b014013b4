/*
 * Sends the selection on its way and keeps the column's shape. A single vehicle gets its cell and
 * its order at once. A column's order runs over several frames: the layout is brought up to date,
 * obstacles are lifted so that paths can be found, the shape is placed where the way ends, and one
 * vehicle a frame is sent to its slot, until ParkAgain closes the run. `columnLayout` is the shape
 * as such, `placedLayout` the same shape at the target, and `nextSlot` how far its orders have
 * got; routines that run at the same time share all three.
 */
#include <algorithm>

#include "app/BaseManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/FormationLayout.h"
#include "battle/control/FormationRenderer.h"
#include "battle/control/GameManager.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/control/UnitRegister.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehiclePreviewPos.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/resources/Resources.h"

// How the column keeps its shape, and moves.
namespace rovane {

namespace {

/// How it looks on the cell that it has not left. Who is called back was to look that way elsewhere.
Vec3 GetFacingThere(const VehicleControl& control) {
    const bool isSentAway = control.IsUnderway() && !control.StandsOn(control.GetTargetPosition());
    return isSentAway ? GridSnapHelper::GetFacing(control.GetObject().GetForward())
                      : control.GetTargetSlot().Direction;
}

// Gives -1 for a vehicle without a slot, as one has that joined after the layout was made.
int FindSlot(const FormationLayout& layout, const std::string& vehicleId) {
    for (int i = 0; i < layout.Layout.Count(); ++i)
        if (layout.Layout[i].VehicleKey == vehicleId) return i;
    return -1;
}

}  // namespace

// Null also for a vehicle that exists but takes no orders now, so its slot is passed over without
// being removed.
Ref<VehicleUnit> Column::FindMember(const std::string& id) const {
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(id);
    return vehicle && TakesOrders(*vehicle) ? vehicle : nullptr;
}

// Slots whose vehicle takes no orders or has no preview add nothing, so the list can be shorter
// than the layout.
PooledList<Ref<VehiclePreviewPos>> Column::GetLayoutPreviews(const FormationLayout& layout) const {
    PooledList<Ref<VehiclePreviewPos>> previews(layout.Layout.Count());
    for (const FormationSlot& slot : layout.Layout) {
        const Ref<VehicleUnit> vehicle = FindMember(slot.VehicleKey);
        if (vehicle && vehicle->vehicleControl->myPreview) previews.Add(vehicle->vehicleControl->myPreview);
    }
    return previews;
}

// --- Its shape

void Column::OnFrame() {
    if (!BattleState::IsBattleOn()) return;
    // Comes before the test for the selection: locks and losses must be noticed even when nothing
    // is selected.
    FollowChanges();
    if (!allSelected) return;
    // While the column stands, its layout follows it.
    for (const Ref<VehicleUnit>& vehicle : GetPlayerVehicles())
        if (vehicle->vehicleControl->GetState() != VehicleMoveState::STOP) return;
    SyncLayoutToVehicles();
}

void Column::SyncLayoutToVehicles() {
    const Vehicles members = GetPlayerVehicles();
    if (!columnLayout || members.IsEmpty()) return;
    // Only direction and centre are taken over from the fresh layout. The slots keep the shape
    // that they had.
    const Pooled<FormationLayout> now = FormationLayout::FromVehicles(members);
    columnLayout->Direction = now->Direction;
    columnLayout->Center = now->Center;
}

void Column::RebuildFormation() {
    const Vehicles members = GetPlayerVehicles();
    if (members.IsEmpty()) return;
    columnLayout = FormationLayout::FromVehicles(members);
    // One vehicle alone has a layout, but no outline to draw and nothing to announce.
    if (columnLayout->Layout.Count() < 2) return;
    if (!DrawOutline()) {
        if (formationRenderer) formationRenderer->GetObject().SetActive(false);
        return;
    }
    const Ref<BattleScreen> screen = BattleScreen::Find();
    if (!screen) return;
    for (const FormationSlot& slot : columnLayout->Layout)
        if (const Ref<VehicleUnit> vehicle = FindMember(slot.VehicleKey))
            screen->AddPoolText(L("ON_FORMATION_CREATED"_text), &vehicle->GetObject(), Color(),
                                EPoolTextSize::Small);
}

/// False when the vehicles look different ways or do not hang together.
bool Column::DrawOutline() {
    // Needs a `columnLayout`; both callers see to that first.
    if (!columnLayout->GetCommonFacing().isCommon) return false;
    const std::optional<FormationLayout::Lines> lines = columnLayout->BuildLinePoints();
    if (!lines) return false;
    // Loaded at the first outline and used again for each later one.
    if (!formationRenderer) {
        const Ref<Object> original = Resources::Load<Object>("Prefabs/FormationRenderer"_template);
        if (original) formationRenderer = Instantiate(original, Vec3(0), {})->Get<FormationRenderer>();
    }
    // Still true without a renderer: the answer is about how the vehicles stand, and false would
    // make RebuildFormation treat a sound formation as a scattered one.
    if (!formationRenderer) return true;
    formationRenderer->GetObject().SetActive(true);
    formationRenderer->DrawLines(lines->points, lines->edges);
    return true;
}

// --- Its way

void Column::MoveTo(Vec3 point, bool showMarker) {
    if (allSelected) {
        // The column's order lasts several frames and reports its refusals itself; the single
        // vehicle's answer is there at once.
        Run(MoveColumnTo(point, showMarker));
        return;
    }
    const std::string refusal = MoveSelectedTo(point, showMarker);
    if (!refusal.empty() && showMarker) BattleScreen::Refuse(refusal, point);
}

void Column::MoveInto(Vec3 frame) {
    if (allSelected) return MoveTo(frame, true);
    const std::string refusal = MoveSelectedTo(frame, true, true);
    // Always a tap of the player, so the refusal is shown without asking for `showMarker`.
    if (!refusal.empty()) BattleScreen::Refuse(refusal, frame);
}

/// "", or why it stays where it is.
std::string Column::MoveSelectedTo(Vec3 point, bool showMarker, bool isFrame) {
    // With no vehicle left that could be chosen, the answer is empty and the tap passes in
    // silence.
    if (!selectedVehicle || !selectedVehicle->IsManned())
        return GetPlayerVehicles().IsEmpty() ? "" : L("Refused_NobodyChosen"_text);
    if (!TakesOrders(*selectedVehicle)) return L("Refused_Busy"_text);
    VehicleControl& control = *selectedVehicle->vehicleControl;
    const std::optional<Vec3> target = FindCell(point, control, isFrame);
    if (!target) return L("Refused_NoWay"_text);
    // Asked about the cell that was found, not about the tapped point, which may lie elsewhere.
    if (control.IsCellOccupied(*target)) return L("Refused_Taken"_text);
    // Where it stands already it only gathers its crew.
    const Vec3 facing = control.StandsOn(*target) ? GetFacingThere(control) : Vec3(0);
    control.TryMoveToFacing(*target, facing, showMarker);
    return "";
}

Routine Column::MoveColumnTo(Vec3 target, bool showMarker) {
    if (GetPlayerVehicles().IsEmpty()) {
        if (showMarker) BattleScreen::Refuse(L("Refused_Busy"_text), target);
        co_return;
    }
    UpdateLayout();
    // Once more, although selecting all has done it: who belongs to the column may have changed
    // since.
    MatchSpeed();
    // Has to come before the path is looked for: it starts where the first vehicle is parked, on
    // ground that its own obstacle has cut out of the mesh.
    co_await WaitVehiclesOnNavMesh();
    const std::optional<Vec3> end = columnLayout ? FindColumnPlace(target) : std::nullopt;
    // A way that ends far from the target is reported, but the column still drives as far as it
    // leads.
    if (showMarker && (!end || VehicleControl::IsFarFrom(*end, target)))
        BattleScreen::Refuse(L("Refused_NoWay"_text), target);
    if (end) {
        if (!targetMarker) targetMarker = CreateTargetMarker(target);
        if (targetMarker) {
            targetMarker->GetObject().SetPosition(target);
            targetMarker->SetPreviewAlpha(VehiclePreviewPos::ShownSeconds);
        }
        co_await SendToPlaces(showMarker);
    }
    // Also when no place was found, since the wait above has already switched the obstacles off.
    ParkAgain();
}

/// One a frame. After a newer order this one goes on with the newer places.
Routine Column::SendToPlaces(bool showMarker) {
    // `nextSlot` is a member so that routines can share it. Say an older order has given slots 0
    // and 1 of three when a newer one sets it back to 0 and gives slot 0 anew: the two then share
    // out slots 1 and 2 of the newer layout, and none is given twice.
    for (nextSlot = 0; nextSlot < placedLayout->Layout.Count(); co_await NextFrame()) {
        FormationSlot& slot = placedLayout->Layout[nextSlot++];
        const Ref<VehicleUnit> vehicle = FindMember(slot.VehicleKey);
        if (!vehicle) continue;
        // Written back through the reference, so that WasSentTo later compares with the place that
        // the vehicle really got.
        slot = FindRoom(slot, *vehicle->vehicleControl);
        const FormationSlot placed = placedLayout->GetWorldSlot(slot);
        vehicle->vehicleControl->TryMoveToFacing(FormationLayout::CellToWorld(placed.Position),
                                                 placed.Direction, showMarker);
    }
}

void Column::ParkAgain() {
    // Of those that were held back meanwhile, too: they took their obstacles away.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && IsPlayerVehicle(*vehicle) && vehicle->vehicleControl)
            vehicle->vehicleControl->ParkAgain();
}

/// The running order has not reached it yet.
bool Column::HasTurnToCome(const VehicleUnit& vehicle) const {
    // One that refuses orders is not waited for: SendToPlaces will pass it over, and the rest
    // would stand still for nothing.
    if (!placedLayout || vehicle.TeamID != 0 || vehicle.vehicleControl->RefusesOrders()) return false;
    // `nextSlot` already points past the last slot handed out: with three slots and a value of 1,
    // those at 1 and 2 are still to come.
    for (int i = nextSlot; i < placedLayout->Layout.Count(); ++i)
        if (placedLayout->Layout[i].VehicleKey == vehicle.ID) return true;
    return false;
}

void Column::Turn() {
    // Before the column's first order there is no marker and no placed layout, and so nothing to
    // turn.
    if (!targetMarker || !columnLayout || !placedLayout) return;
    // Starts from `columnLayout`, so that places shifted by FindRoom or SnapToNavMesh for the
    // former direction are not carried along.
    placedLayout = columnLayout->PlacedAt(placedAt, placedLayout->Direction);
    targetMarker->PlaceFormationPreviews(*placedLayout, GetLayoutPreviews(*placedLayout));
    targetMarker->SetPreviewAlpha(VehiclePreviewPos::ShownSeconds);
    Run(MakeRoom());
}

/// Turned, somebody may stand in a wreck or in another one: he takes the next place.
Routine Column::MakeRoom() {
    co_await WaitVehiclesOnNavMesh();
    co_await SendToPlaces(true);
    ParkAgain();
}

/// All are in their places there, or on their way to them: they keep them, and those who are there only
/// gather their crews.
bool Column::WasSentTo(Vec3 end) const {
    // Compared by cell, so small differences between two taps on the same spot do not count as a
    // new target.
    if (!placedLayout || GridSnapHelper::ToCell(placedAt) != GridSnapHelper::ToCell(end)) return false;
    return std::ranges::all_of(GetPlayerVehicles(), [this](const Ref<VehicleUnit>& vehicle) {
        const int slot = FindSlot(*placedLayout, vehicle->ID);
        // Somebody has joined since: the column must be placed anew.
        if (slot < 0) return false;
        const VehicleControl& control = *vehicle->vehicleControl;
        const Vec3 place = FormationLayout::CellToWorld(placedLayout->GetWorldSlot(slot).Position);
        // Who is driving is judged by where he is going, who stands by where he is.
        return control.IsUnderway() ? Distance(control.GetTargetPosition(), place) < 1
                                    : control.StandsOn(place);
    });
}

/// Where the column can get to on its way to the target, and how it stands there.
std::optional<Vec3> Column::FindColumnPlace(Vec3 target) {
    const Vehicles members = GetPlayerVehicles();
    if (members.IsEmpty()) return {};
    // The first vehicle's way stands for that of all; the others get their places from the layout
    // around its end.
    const Nav::Path path = Nav::FindPath(members[0]->GetObject().GetPosition(), target,
                                         members[0]->vehicleControl->GetNavFilter());
    const int corners = path.corners.Count();
    // Any other status will do, so the way may end short of the target. Fewer than two corners
    // have no last leg to take a direction from.
    if (path.status == Nav::Path::None || corners < 2) return {};
    const Vec3 end = path.corners[corners - 1], lastLeg = end - path.corners[corners - 2];
    // `placedLayout` stays as it is, and SendToPlaces hands out the same places again.
    if (WasSentTo(end)) return end;
    // The column looks the way it arrives. With corners (0, 0, 0), (0, 0, 10) and (8, 0, 10) the
    // last leg is (8, 0, 0), and the facing comes from that, not from the straight line to the
    // target.
    Vec3 facing = GridSnapHelper::GetFacing(lastLeg);
    if (facing == Vec3(0)) facing = columnLayout->Direction;  // its first one stands there already

    if (!columnLayout->BuildLinePoints()) {  // scattered vehicles come together in a row
        Pooled<FormationLayout> row = columnLayout->Clone();
        row->ArrangeInRow(GridSnapHelper::ToCell(end), facing);
        // The row is laid out at the end of the way, but its centre stays that of the vehicles as
        // they stand now.
        row->Center = columnLayout->Center;
        columnLayout = std::move(row);
    }
    // Done before the shape is placed, so that `placedLayout` takes over slots that are already
    // apart.
    if (!columnLayout->HasNoOverlap()) columnLayout->ResolveOverlaps();
    placedLayout = columnLayout->PlacedAt(end, facing);
    placedAt = end;
    placedLayout->SnapToNavMesh();
    return end;
}

/// Its slots are those of who belongs to it now.
void Column::UpdateLayout() {
    // A newcomer has no place in the old shape, so all of it is made anew. If some are only gone,
    // the others keep their places to each other, and Rebase runs only when a slot was really
    // removed.
    for (const Ref<VehicleUnit>& vehicle : GetPlayerVehicles())
        if (!columnLayout || FindSlot(*columnLayout, vehicle->ID) < 0) return RebuildFormation();
    const auto isLost = [this](const FormationSlot& slot) { return !FindMember(slot.VehicleKey); };
    if (std::erase_if(columnLayout->Layout.Items(), isLost) > 0) columnLayout->Rebase();
}

/// Parked vehicles stand on ground that their obstacles took from the mesh.
Routine Column::WaitVehiclesOnNavMesh() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || battle->InvisibleVehicle) co_return;
    // Waits for about a second at most; then the order goes on, whether all are on the mesh or
    // not.
    for (float waited = 0; waited <= 1; waited += Time::Delta()) {
        bool areOnMesh = true;
        for (const Ref<VehicleUnit>& vehicle : GetPlayerVehicles()) {
            const VehicleControl& control = *vehicle->vehicleControl;
            // Repeated in each round, so that a vehicle that joined or was parked again during the
            // wait is covered, too.
            if (control.obstacle) control.obstacle->SetEnabled(false);
            const Vec3 place = vehicle->GetObject().GetPosition();
            // One whose control does not count as on the mesh is not waited for.
            if (control.IsOnNavMesh() && !NavMeshUtil::SnapToNavMesh(place, control.GetNavFilter()))
                areOnMesh = false;
        }
        if (areOnMesh) co_return;
        co_await NextFrame();
    }
}

Ref<VehiclePreviewPos> Column::CreateTargetMarker(Vec3 point) const {
    const Ref<Object> marker =
        BaseManager::Instance()->LoadAsset<Object>("Prefabs/VehiclePreviewPos"_template);
    // Null if the prefab cannot be loaded; MoveColumnTo then drives without a marker, and Turn
    // does nothing.
    return marker ? Instantiate(marker, point, {})->Get<VehiclePreviewPos>() : nullptr;
}

}  // namespace rovane
