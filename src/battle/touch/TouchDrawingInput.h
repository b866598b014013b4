#pragma once

#include <optional>

#include "core/Vec.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;
class FormationLayout;
class FormationRenderer;
class VehicleBuildWallController;
class VehicleControl;
class VehiclePreviewPos;
class VehicleUnit;

/// What a tap on the battlefield means: a vehicle is selected, the selection is sent there, a marker is
/// turned, or a wall is drawn. Stands beside the battle's controller.
class TouchDrawingInput final : public Component {
public:
    using Vehicles = List<Ref<VehicleUnit>>;

    static Ref<TouchDrawingInput> Instance();

    Ref<Camera> cam3D;

    // --- Selection: one vehicle, the whole column, or nothing.
    void SelectVehicle(const Ref<VehicleUnit>& vehicle);
    void ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle);  // a second time: nothing is selected
    void DeselectAll();
    void CreateFormation();  // the whole column, or no longer
    void SetAllSelected(bool isSelected);
    bool IsAllSelected() const { return allSelected; }
    Ref<VehicleUnit> GetSelectedVehicle() const { return selectedVehicle; }
    bool AllSelectedReady() const;       // their crews are aboard
    const Vehicles& RefreshSelection();  // those that can be ordered
    void MarkSelected(const Ref<Object>& vehicle);

    // --- Orders
    /// Sends the selection there, or draws a wall. The marker is for the player's own taps.
    void OrderMoveTo(Vec3 point, bool showMarker);
    void SetDrawMode(bool isLocked) { inputLocked = isLocked; }  // true: taps mean nothing
    bool IsPointerOverUI() const;

    // --- The column
    void RebuildFormation();
    void SyncLayoutToVehicles();
    /// The markers of the layout's vehicles. Give the list back to its ListPool.
    List<Ref<VehiclePreviewPos>> GetLayoutPreviews(const FormationLayout& layout) const;

    // --- Walls: WallDrawing.cpp
    void BeginWallBuilding(const Ref<VehicleBuildWallController>& builder);
    void DrawWallAt(Vec3 point);
    /// A ghost that is not valid shows for a moment only. Without `isGhost` a real wall stands there.
    Ref<Object> SpawnWallPreview(Vec3 point, bool isGhost, bool isValid);
    void ConfirmBuildWall();
    void CancelBuildWall();
    void RemoveWallPreview(const Ref<Object>& ghost);
    void PurgeMissingWalls();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<TouchDrawingInput>& c);

private:
    bool DetectTap();
    void Tap();
    void Choose(const Ref<VehicleUnit>& vehicle);
    static std::optional<Vec3> FindCell(Vec3 point, const VehicleControl& control);

    // The column: ColumnOrders.cpp
    Routine MoveColumnTo(Vec3 target, bool showMarker);
    void UpdateLayout();
    Routine WaitVehiclesOnNavMesh();
    bool FindColumnPlace(Vec3 target);
    void TurnColumn();
    bool DrawOutline();
    Ref<VehiclePreviewPos> CreateTargetMarker(Vec3 point) const;
    Ref<VehicleUnit> FindSelected(const std::string& id) const;
    static void ReplaceLayout(Shared<FormationLayout>& layout, const Shared<FormationLayout>& next);

    Ref<VehicleUnit> selectedVehicle;  // none while the whole column is
    bool allSelected = false;
    Vehicles selection = Vehicles::Empty();
    bool inputLocked = false;
    bool pressOverUI = false;   // this press is none of ours
    bool pressDragged = false;  // it moved the camera

    Shared<FormationLayout> columnLayout;  // how the vehicles stand to each other ...
    Shared<FormationLayout> placedLayout;  // ... and at the column's last target
    Ref<VehiclePreviewPos> targetMarker;
    Ref<FormationRenderer> formationRenderer;

    bool wallDrawing = false;
    Ref<VehicleBuildWallController> wallBuilder;
    List<Ref<Object>> wallGhosts = List<Ref<Object>>::Empty();  // until their wall is built
    List<Ref<Object>> builtWalls = List<Ref<Object>>::Empty();
};

}  // namespace rovane
