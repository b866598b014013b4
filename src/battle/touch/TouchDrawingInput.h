#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;
class VehicleBuildWallController;
class VehicleUnit;

/// What a tap on the battlefield means: the column gets an order, or a wall is drawn. Stands beside the
/// battle's controller.
class TouchDrawingInput final : public Component {
public:
    static Ref<TouchDrawingInput> Instance();

    Ref<Camera> cam3D;

    /// Sends the selection there, or draws a wall. The marker is for the player's own taps.
    void OrderMoveTo(Vec3 point, bool showMarker);
    void UsePress();  // it has set something off, and is no order to drive there
    void SetDrawMode(bool isLocked) { inputLocked = isLocked; }  // true: taps mean nothing
    bool IsPointerOverUI() const;
    /// One finger that went down beside the widgets, never dragged the camera, and is lifted in this frame.
    /// Whoever wants to know asks in every frame.
    bool DetectTap();

    // --- For scenes, which know the column by its touch input
    void CreateFormation();
    void DeselectAll();
    void SelectVehicle(const Ref<VehicleUnit>& vehicle);
    void ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle);

    // --- Walls: WallDrawing.cpp
    void BeginWallBuilding(const Ref<VehicleBuildWallController>& builder);
    void DrawWallAt(Vec3 point);
    /// A ghost that is not valid shows for a moment only. Without `isGhost` a real wall stands there.
    Ref<Object> SpawnWallPreview(Vec3 point, bool isGhost, bool isValid);
    void ConfirmBuildWall();
    void CancelBuildWall();
    bool IsDrawingWalls() const { return wallDrawing; }
    void RemoveWallPreview(const Ref<Object>& ghost);
    void PurgeMissingWalls();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<TouchDrawingInput>& c);

private:
    void Tap();
    void ExpectEcho(bool isAnywhere);
    bool IsQuick() const;  // the next tap
    bool IsEcho(Vec2 tap) const;
    std::string FindHindrance(Vec3 cell) const;
    bool HasWallAt(Vec3 cell) const;
    bool LocksIn(const VehicleUnit& vehicle, Vec3 wall) const;
    static bool CanBuild(const Ref<VehicleBuildWallController>& builder);

    bool inputLocked = false;
    float echoSince = -10;            // a talk, or what a tap has set off: more taps may still belong to it
    int echoFrame = -100;             // the same moment
    Vec2 echoPlace{0, 0};             // in pixels
    bool isEchoAnywhere = false;      // after a talk
    float openingEnd = 0;             // game time
    bool pressOverUI = false;         // this press is none of ours
    bool pressDragged = false;        // it moved the camera
    int pressedAt = -1, usedAt = -2;  // frames

    bool wallDrawing = false;
    Ref<VehicleBuildWallController> wallBuilder;
    List<Ref<Object>> wallGhosts = List<Ref<Object>>::Empty();  // until their wall is built
    List<Ref<Object>> builtWalls = List<Ref<Object>>::Empty();
};

}  // namespace rovane
