#pragma once

#include <optional>

#include "battle/control/FormationLayout.h"
#include "core/Vec.h"
#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

class FormationRenderer;
struct BattleVehicleData;
class VehicleControl;
class VehiclePreviewPos;
class VehicleUnit;

/// The player's vehicles as one: who belongs to it, who of them is selected, how they stand to each other,
/// where they go, and when all are ready to leave. Fingers, buttons and scenes order them here, and vehicles
/// ask here. Stands beside the battle's controller.
class Column final : public Component {
public:
    using Vehicles = List<Ref<VehicleUnit>>;

    static Ref<Column> Instance();  // none outside a battle

    // --- Who belongs to it. Nobody joins or leaves by word: it is seen in every frame.
    static bool IsPlayerVehicle(const VehicleUnit& vehicle);  // whatever its state
    /// The player can send it somewhere: it has a crew, and is neither hidden, locked nor in repair.
    static bool TakesOrders(const VehicleUnit& vehicle);
    /// Those that travel together. Who builds walls stays with them, unless he is sent alone.
    Vehicles GetPlayerVehicles() const;

    // --- Selection: one vehicle, all of them, or nothing.
    void SelectVehicle(const Ref<VehicleUnit>& vehicle);
    void ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle);  // a second time: nothing is selected
    void SelectVehicleFromHud(const std::string& vehicleId);       // likewise
    void SelectAllVehicles();                                      // or no longer
    void DeselectAll();
    bool IsAllSelected() const { return allSelected; }
    bool IsSelected(const Ref<VehicleUnit>& vehicle) const;  // alone, or with all
    Ref<VehicleUnit> GetSelectedVehicle() const { return selectedVehicle; }
    Shared<BattleVehicleData> GetCurrentVehicleData() const;  // of the selected one; called by nothing

    // --- Orders
    /// Sends the selection there. The marker is for the player's own taps.
    void MoveTo(Vec3 point, bool showMarker);
    void MoveInto(Vec3 frame);  // as a tap on its sign does: who finds its middle taken parks beside it
    void Turn();                // all of them a quarter, where they were sent
    /// Vehicles of a team that travel together leave together: once nobody of them who was ordered waits for
    /// his crew.
    bool IsReady(int team) const { return !FindLast(team); }
    Ref<VehicleUnit> FindLast(int team) const;  // for whom the others wait

    void RebuildFormation();  // as the vehicles stand now
    void SwitchVehicleLayout(const std::string& vehicleId, ELayoutVehicle layout);

    void OnFrame() override;
    static void Describe(Class<Column>& c);

private:
    void FollowChanges();
    void SetAllSelected(bool isSelected);
    void MatchSpeed();
    void Choose(const Ref<VehicleUnit>& vehicle);

    // How they keep their shape, and move: ColumnOrders.cpp
    void SyncLayoutToVehicles();
    void UpdateLayout();
    bool DrawOutline();
    std::string MoveSelectedTo(Vec3 point, bool showMarker, bool isFrame = false);
    Routine MoveColumnTo(Vec3 target, bool showMarker);
    Routine SendToPlaces(bool showMarker);
    Routine MakeRoom();
    void ParkAgain();
    Routine WaitVehiclesOnNavMesh();
    bool WasSentTo(Vec3 end) const;
    std::optional<Vec3> FindColumnPlace(Vec3 target);
    bool HasTurnToCome(const VehicleUnit& vehicle) const;
    PooledList<Ref<VehiclePreviewPos>> GetLayoutPreviews(const FormationLayout& layout) const;
    Ref<VehiclePreviewPos> CreateTargetMarker(Vec3 point) const;
    Ref<VehicleUnit> FindMember(const std::string& id) const;

    // Where they park: ColumnPlaces.cpp
    static std::optional<Vec3> FindCell(Vec3 point, const VehicleControl& control, bool isFrame);
    FormationSlot GetComingSlot(const VehicleUnit& vehicle) const;
    FormationSlot FindRoom(const FormationSlot& slot, const VehicleControl& control) const;

    Ref<VehicleUnit> selectedVehicle;  // none while all are
    bool allSelected = false;
    Vehicles heldBack = Vehicles::Empty();  // took no orders in the last frame

    Pooled<FormationLayout> columnLayout;  // how the vehicles stand to each other ...
    Pooled<FormationLayout> placedLayout;  // ... and at the column's last target
    Vec3 placedAt{0};                      // where its way there has ended
    int nextSlot = 0;                      // of `placedLayout`: one vehicle a frame gets its order
    Ref<VehiclePreviewPos> targetMarker;
    Ref<FormationRenderer> formationRenderer;
};

}  // namespace rovane
