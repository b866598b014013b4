#include <algorithm>
#include <array>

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
#include "engine/physics/Physics.h"
#include "engine/resources/Resources.h"

// How the column keeps its shape, and moves.
namespace rovane {

namespace {

/// Where a vehicle goes that is sent to a cell: there, or else in this order. The last four are for whoever
/// is sent into the middle of a wreck.
constexpr Vec3 NearestCells[] = {{0, 0, 0},  {0, 0, 1},  {1, 0, 0},   {0, 0, -1}, {-1, 0, 0},
                                 {1, 0, -1}, {1, 0, 1},  {-1, 0, -1}, {-1, 0, 1}, {0, 0, 2},
                                 {2, 0, 0},  {0, 0, -2}, {-2, 0, 0}};

/// All moves by up to so many cells each way, short ones first.
std::vector<Vec3> GetMoves(int farthest) {
    std::vector<Vec3> moves;
    for (int x = -farthest; x <= farthest; ++x)
        for (int z = -farthest; z <= farthest; ++z) moves.emplace_back(x, 0, z);
    std::ranges::stable_sort(moves, {}, [](Vec3 move) { return Dot(move, move); });
    return moves;
}

/// Also one that still slides or turns into it.
bool StandsOn(Vec3 cell, const VehicleControl& control) {
    return control.IsParked() && Distance(control.GetObject().GetPosition(), cell) < 1;
}

/// The areas around a point in which the scene awaits somebody: it holds who parks there, or counts him.
std::vector<Ref<Collider>> FindPlaces(Vec3 point) {
    constexpr float Least = 5;  // what is narrower is a line that vehicles cross, and no place to park
    static const LayerMask mask = LayerMask::Of({"Default"});
    std::array<Ref<Collider>, 16> found;
    const int count = Physics::OverlapSphere(point + Vec3(0, 0.5f, 0), 0, mask, found);
    std::vector<Ref<Collider>> places(found.begin(), found.begin() + count);
    std::erase_if(places, [](const Ref<Collider>& area) {
        const Object& object = area->GetObject();
        const Solid solid = area->GetSolid();  // its bounds are wide round a line that lies askew
        const Vec3 size = 2.0f * (solid.halfSize + solid.radius);
        const bool awaitsSomebody = object.Hears(Hook::TriggerEnter) || object.Hears(Hook::TriggerStay);
        return !area->isTrigger || !awaitsSomebody || std::min(size.x, size.z) < Least;
    });
    return places;
}

/// What speaks against a cell, the worst first: a vehicle rather stands in scenery than outside of the place
/// that it was sent into.
struct Faults {
    bool isCrowded = false, isOtherPlace = false, isInScenery = false;
    auto operator<=>(const Faults&) const = default;
};

int FindSlot(const FormationLayout& layout, const std::string& vehicleId) {
    for (int i = 0; i < layout.Layout.Count(); ++i)
        if (layout.Layout[i].VehicleKey == vehicleId) return i;
    return -1;
}

}  // namespace

Ref<VehicleUnit> Column::FindMember(const std::string& id) const {
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(id);
    return vehicle && TakesOrders(*vehicle) ? vehicle : nullptr;
}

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
    const Pooled<FormationLayout> now = FormationLayout::FromVehicles(members);
    columnLayout->Direction = now->Direction;
    columnLayout->Center = now->Center;
}

void Column::RebuildFormation() {
    const Vehicles members = GetPlayerVehicles();
    if (members.IsEmpty()) return;
    columnLayout = FormationLayout::FromVehicles(members);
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
    if (!columnLayout->GetCommonFacing().isCommon) return false;
    const std::optional<FormationLayout::Lines> lines = columnLayout->BuildLinePoints();
    if (!lines) return false;
    if (!formationRenderer) {
        const Ref<Object> original = Resources::Load<Object>("Prefabs/FormationRenderer"_template);
        if (original) formationRenderer = Instantiate(original, Vec3(0), {})->Get<FormationRenderer>();
    }
    if (!formationRenderer) return true;
    formationRenderer->GetObject().SetActive(true);
    formationRenderer->DrawLines(lines->points, lines->edges);
    return true;
}

// --- Its way

void Column::MoveTo(Vec3 point, bool showMarker) {
    if (allSelected) {
        Run(MoveColumnTo(point, showMarker));
        return;
    }
    const std::string refusal = MoveSelectedTo(point, showMarker);
    if (!refusal.empty() && showMarker) BattleScreen::Refuse(refusal, point);
}

/// "", or why it stays where it is.
std::string Column::MoveSelectedTo(Vec3 point, bool showMarker) {
    if (!selectedVehicle || !selectedVehicle->IsManned())
        return GetPlayerVehicles().IsEmpty() ? "" : L("Refused_NobodyChosen"_text);
    if (!TakesOrders(*selectedVehicle)) return L("Refused_Busy"_text);
    VehicleControl& control = *selectedVehicle->vehicleControl;
    const std::optional<Vec3> target = FindCell(point, control);
    if (!target) return L("Refused_NoWay"_text);
    if (control.IsCellOccupied(*target)) return L("Refused_Taken"_text);
    // Where it stands already it only gathers its crew.
    const Vec3 facing = StandsOn(*target, control) ? control.GetTargetSlot().Direction : Vec3(0);
    control.TryMoveToFacing(*target, facing, showMarker);
    return "";
}

/// The middle of the point's cell, or of one around it: the first with the least against it.
std::optional<Vec3> Column::FindCell(Vec3 point, const VehicleControl& control) {
    const Vec3 middle = GridSnapHelper::SnapToGrid(point);
    std::vector<Ref<Collider>> places = FindPlaces(point);
    if (places.empty()) places = FindPlaces(middle);  // the finger was beside it
    std::optional<Vec3> best;
    Faults least;
    for (const Vec3 direction : NearestCells) {
        if (Length(direction) > 1.5f && !best) break;  // nothing is open near there: he is told so
        const Vec3 cell = middle + direction * GridSnapHelper::GridSize;
        // Its own obstacle takes the ground below it from the mesh.
        if (!StandsOn(cell, control) && !NavMeshUtil::SnapToNavMesh(cell, control.GetNavFilter())) continue;
        const bool isTaken = cell != middle && control.IsCellOccupied(cell);  // who taps on it is told so
        const Faults faults{isTaken || control.IsCellCrowded(cell), FindPlaces(cell) != places,
                            !control.FitsCell(cell) || control.IsBehindScenery(cell, middle)};
        if (faults == Faults()) return cell;
        if (best && faults >= least) continue;
        best = cell;
        least = faults;
    }
    return best;
}

Routine Column::MoveColumnTo(Vec3 target, bool showMarker) {
    if (GetPlayerVehicles().IsEmpty()) {
        if (showMarker) BattleScreen::Refuse(L("Refused_Busy"_text), target);
        co_return;
    }
    UpdateLayout();
    MatchSpeed();
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle && !battle->InvisibleVehicle) co_await WaitVehiclesOnNavMesh();
    const std::optional<Vec3> end = columnLayout ? FindColumnPlace(target) : std::nullopt;
    if (showMarker && (!end || VehicleControl::IsFarFrom(*end, target)))
        BattleScreen::Refuse(L("Refused_NoWay"_text), target);
    if (end) {
        if (!targetMarker) targetMarker = CreateTargetMarker(target);
        if (targetMarker) {
            targetMarker->GetObject().SetPosition(target);
            targetMarker->SetPreviewAlpha(VehiclePreviewPos::ShownSeconds);
        }
        // One a frame. After a newer order this one goes on with the newer places.
        for (nextSlot = 0; nextSlot < placedLayout->Layout.Count(); co_await NextFrame()) {
            FormationSlot& slot = placedLayout->Layout[nextSlot++];
            const Ref<VehicleUnit> vehicle = FindMember(slot.VehicleKey);
            if (!vehicle) continue;
            slot = FindRoom(slot, *vehicle->vehicleControl);
            const FormationSlot placed = placedLayout->GetWorldSlot(slot);
            vehicle->vehicleControl->TryMoveToFacing(FormationLayout::CellToWorld(placed.Position),
                                                     placed.Direction, showMarker);
        }
    }
    // Of those that were held back meanwhile, too: they took their obstacles away.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        if (vehicle && IsPlayerVehicle(*vehicle) && vehicle->vehicleControl)
            vehicle->vehicleControl->ParkAgain();
}

/// The vehicle's place at the column's target, or one around it that it can get to: the nearest with the
/// least against it.
FormationSlot Column::FindRoom(const FormationSlot& slot, const VehicleControl& control) const {
    static const std::vector<Vec3> moves = GetMoves(5);
    const Vec3 wanted = FormationLayout::CellToWorld(placedLayout->GetWorldSlot(slot).Position);
    const std::vector<Ref<Collider>> places = FindPlaces(wanted);
    std::optional<FormationSlot> best;
    Faults least;
    for (const Vec3 move : moves) {
        FormationSlot moved = slot;
        moved.Position += move;
        const Rect ground = control.GetGround(moved);
        bool isTaken = false, isCrowded = false;
        for (const FormationSlot& other : placedLayout->Layout) {
            if (other == moved) continue;
            const Ref<VehicleUnit> vehicle = FindMember(other.VehicleKey);
            isTaken |= other.Overlaps(moved);
            isCrowded |= vehicle && vehicle->vehicleControl->GetGround(other).Overlaps(ground);
        }
        if (isTaken || !placedLayout->SlotFitsNavMesh(moved)) continue;
        const FormationSlot placed = placedLayout->GetWorldSlot(moved);
        const Vec3 place = FormationLayout::CellToWorld(placed.Position);
        const Faults faults{
            isCrowded, FindPlaces(place) != places,
            control.StandsInScenery(place, placed.Direction) || control.IsBehindScenery(place, wanted)};
        if ((best && faults >= least) || Nav::GetReach(control.GetObject().GetPosition(), place,
                                                       control.GetNavFilter()) != Nav::Path::Complete)
            continue;
        if (faults == Faults()) return moved;
        best = moved;
        least = faults;
    }
    return best.value_or(slot);
}

/// The running order has not reached it yet.
bool Column::HasTurnToCome(const VehicleUnit& vehicle) const {
    if (!placedLayout || vehicle.TeamID != 0 || vehicle.vehicleControl->RefusesOrders()) return false;
    for (int i = nextSlot; i < placedLayout->Layout.Count(); ++i)
        if (placedLayout->Layout[i].VehicleKey == vehicle.ID) return true;
    return false;
}

void Column::Turn() {
    if (!targetMarker || !columnLayout || !placedLayout) return;
    const Pooled<FormationLayout> turned =
        columnLayout->PlacedAt(placedLayout->GetAnchorWorld(), placedLayout->Direction);
    targetMarker->PlaceFormationPreviews(*turned, GetLayoutPreviews(*placedLayout));
    targetMarker->SetPreviewAlpha(VehiclePreviewPos::ShownSeconds);
}

/// All are in their places there, or on their way to them: they keep them, and those who are there only
/// gather their crews.
bool Column::WasSentTo(Vec3 target) const {
    if (!placedLayout || !targetMarker) return false;
    const Vec3 former = targetMarker->GetObject().GetPosition();
    if (GridSnapHelper::ToCell(former) != GridSnapHelper::ToCell(target)) return false;
    // It may have halted before a fence that is open now.
    if (Distance(placedLayout->GetAnchorWorld(), target) > GridSnapHelper::GridSize) return false;
    return std::ranges::all_of(GetPlayerVehicles(), [this](const Ref<VehicleUnit>& vehicle) {
        const int slot = FindSlot(*placedLayout, vehicle->ID);
        if (slot < 0) return false;
        const VehicleControl& control = *vehicle->vehicleControl;
        const Vec3 place = FormationLayout::CellToWorld(placedLayout->GetWorldSlot(slot).Position);
        return control.IsUnderway() ? Distance(control.GetTargetPosition(), place) < 1
                                    : StandsOn(place, control);
    });
}

/// Where the column can get to on its way to the target, and how it stands there.
std::optional<Vec3> Column::FindColumnPlace(Vec3 target) {
    const Vehicles members = GetPlayerVehicles();
    if (members.IsEmpty()) return {};
    if (WasSentTo(target)) return target;
    const Nav::Path path = Nav::FindPath(members[0]->GetObject().GetPosition(), target,
                                         members[0]->vehicleControl->GetNavFilter());
    const int corners = path.corners.Count();
    if (path.status == Nav::Path::None || corners < 2) return {};
    const Vec3 end = path.corners[corners - 1], lastLeg = end - path.corners[corners - 2];
    const Vec3 facing = GridSnapHelper::GetFacing(lastLeg);
    if (!columnLayout->BuildLinePoints()) {  // scattered vehicles come together in a row
        Pooled<FormationLayout> row = columnLayout->Clone();
        row->ArrangeInRow(GridSnapHelper::ToCell(end), facing);
        row->Center = columnLayout->Center;
        columnLayout = std::move(row);
    }
    if (!columnLayout->HasNoOverlap()) columnLayout->ResolveOverlaps();
    placedLayout = columnLayout->PlacedAt(end, facing);
    placedLayout->SnapToNavMesh();
    return end;
}

/// Its slots are those of who belongs to it now.
void Column::UpdateLayout() {
    for (const Ref<VehicleUnit>& vehicle : GetPlayerVehicles())
        if (!columnLayout || FindSlot(*columnLayout, vehicle->ID) < 0) return RebuildFormation();
    const auto isLost = [this](const FormationSlot& slot) { return !FindMember(slot.VehicleKey); };
    if (std::erase_if(columnLayout->Layout.Items(), isLost) > 0) columnLayout->Rebase();
}

/// Parked vehicles stand on ground that their obstacles took from the mesh.
Routine Column::WaitVehiclesOnNavMesh() {
    for (float waited = 0; waited <= 1; waited += Time::Delta()) {
        bool areOnMesh = true;
        for (const Ref<VehicleUnit>& vehicle : GetPlayerVehicles()) {
            const VehicleControl& control = *vehicle->vehicleControl;
            if (control.obstacle) control.obstacle->SetEnabled(false);
            const Vec3 place = vehicle->GetObject().GetPosition();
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
    return marker ? Instantiate(marker, point, {})->Get<VehiclePreviewPos>() : nullptr;
}

}  // namespace rovane
