#pragma once

#include <limits>

#include "core/Curve.h"
#include "core/Maths.h"
#include "engine/camera/CameraControl.h"
#include "engine/camera/MultiBoundaries.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Event.h"

namespace rovane {

class Camera;
struct PinchUpdate;

ENUM(CameraPlaneAxes, XY_2D_SIDESCROLL, XZ_TOP_DOWN)
ENUM(PerspectiveZoomMode, FIELD_OF_VIEW, TRANSLATION)

/// A camera over a map that fingers drag, zoom, turn and tilt: the ground stays under them. It glides on when
/// it is let go, and springs back from beyond its limits. Stands beside a Camera and Gestures.
///
/// "Plane coordinates" are x and z of the world, or x and y when the map stands upright.
class TouchCamera : public CameraControl {
public:
    CameraPlaneAxes cameraAxes = CameraPlaneAxes::XY_2D_SIDESCROLL;
    PerspectiveZoomMode perspectiveZoomMode = PerspectiveZoomMode::FIELD_OF_VIEW;
    float camZoomMin = 4, camZoomMax = 12;
    float camOverzoomMargin = 1;  // a pinch goes that far beyond
    float camOverdragMargin = 5;  // a drag that far beyond what the camera springs back to
    Vec2 boundaryMin{-1000, -1000}, boundaryMax{1000, 1000};  // ground that the view stays within
    MultiBoundaries Boundaries;  // when there are any, the nearest one holds in place of the two above
    float camFollowFactor = 15;  // how closely it follows the fingers, per second
    float autoScrollDamp = 300;  // how fast a glide fades ...
    Curve autoScrollDampCurve;   // ... by its speed: 0 at the highest
    float autoScrollVelocityMax = 60;
    float dampFactorTimeMultiplier = 2;
    float groundLevelOffset = 0;
    bool enableRotation = false, enableTilt = false, enableZoomTilt = false;
    float tiltAngleMin = 45, tiltAngleMax = 90;
    float zoomTiltAngleMin = 45, zoomTiltAngleMax = 90;
    float zoomBackSpringFactor = 20, dragBackSpringFactor = 10;
    bool isPinchModeExclusive = true;  // a pinch tilts, or zooms and turns
    float customZoomSensitivity = 1;
    Ref<Collider> terrainCollider;
    Ref<Object> cameraTransform;  // moved in place of its own object
    float rotationDetectionDeltaThreshold = 0.25f, rotationMinPinchDistance = 0.125f,
          rotationLockThreshold = 2.5f;
    float pinchModeDetectionMoveTreshold = 0.025f, pinchTiltModeThreshold = 0.0075f, pinchTiltSpeed = 180;
    bool enableOvertiltSpring = false;
    float camOvertiltMargin = 5, tiltBackSpringFactor = 30, minOvertiltSpringPositionThreshold = 0.1f;
    float timeToDesiredPosition = 2;
    Event<Hit> OnPickItem, OnPickItemDoubleClick;
    Event<Hit> OnPickItem2D, OnPickItem2DDoubleClick;  // hit areas of widgets

    bool IsSmoothingEnabled = true;
    bool IsLockDragging = false, IsLockPiching = false;  // no new ones; what is under way goes on
    Event<> onReachDesiredPosition;

    TouchCamera();

    // --- what it sees and does

    /// The orthographic size; in perspective the field of view, or the distance to the ground.
    float CamZoom() const;
    void SetCamZoom(float zoom);
    bool IsDragging() const { return isDragging; }
    bool IsPinching() const { return isPinching; }
    bool IsAutoScrolling() const { return Dot(glide, glide) > 0; }
    bool IsAutoPanCamera() const { return isPanning; }
    /// He has turned to it himself, and no scene has moved it since.
    bool IsPlayersView() const { return isPlayersView; }
    bool IsDraggedView() const { return isDraggedView; }  // likewise, and not by asking where something is
    float GetTimeSinceDrag() const;                       // in real time; 0 while a finger leads it
    bool IsLedByPlayer() const;  // he looks round or did so a moment ago, or is about to tap
    Ray GetCenterRay() const;
    Ref<Camera> GetCamera() const;
    Vec2 GetCamPosMin() const;  // limits of the camera's own position, plane coordinates
    Vec2 GetCamPosMax() const;

    // --- orders

    /// Flies there; a drag or pinch only delays it.
    void SetDesiredPosition(Vec3 position, float seconds);
    void ShowPlace(Vec3 position, float seconds);  // unless, and until, the player looks round himself
    /// He is about to tap on what he sees: only he moves it now, for some seconds ...
    void StandStill();
    void LetGo() { stillUntil = 0; }        // ... or until he has tapped
    bool TurnTo(Vec3 place);                // the player asks where that is; false: he may not look round
    void SetTargetPosition(Vec3 position);  // of the drag or pinch under way; called by nothing
    /// Where the camera must stand to look at this point from where it looks now.
    Vec3 GetCameraPosFocusOnTarget(Vec3 target) const;
    void SetDefault();  // the view that it started with
    void LockDragAndZoom(bool isDragLocked, bool isPinchLocked);
    static void SetDraggableCamera(bool isDraggable);  // all of them, taps included; called by nothing
    static bool IsDraggableCamera();
    Routine ZoomToTargetValueCoroutine(float target);  // called by nothing
    void OnDragSceneObject();      // until a finger lifts, drags belong to something in the scene
    void ResetCameraBoundaries();  // called by nothing
    void ResetZoomTilt();
    void ResetPinchRotation(float angle);
    float DoEditorCameraZoom(float amount);

    // --- the ground, and how far over it the view may go: TouchCameraLimits.cpp

    Vec2 ProjectVector3(Vec3 point) const;
    Vec3 UnprojectVector2(Vec2 point, float height = 0) const;
    Vec3 WithPlaneCoordinates(Vec3 position, Vec2 point) const;  // its height stays
    Vec3 GetClampToBoundaries(Vec3 position, bool withMargin = false) const;
    Vec3 GetClampToBoundaries(Vec3 position, Vec2 low, Vec2 high) const;
    bool GetIsBoundaryPosition(Vec3 position) const;
    bool GetIsBoundaryPosition(Vec3 position, Vec2 low, Vec2 high) const;
    Vec3 GetIntersectionPoint(const Ray& ray) const;
    Vec3 GetIntersectionPointUnsafe(const Ray& ray) const;  // called by nothing
    std::optional<Vec3> RaycastGround(const Ray& ray) const;
    Vec3 GetFinger0PosWorld() const;  // called by nothing

    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnDisable() override;
    void OnCameraStep() override;
    static void Describe(Class<TouchCamera>& c);

protected:
    /// Gestures that begin at this point of the screen are not for the camera.
    virtual bool CheckMouseClickInsideBlockCam(Vec2 point) const;

private:
    struct Limits {
        Vec2 low, high;  // of the camera's position, plane coordinates
    };
    Limits LimitsWithin(Vec2 boundaryLow, Vec2 boundaryHigh) const;
    Limits GetLimits(Vec2 position, Vec2 from) const;
    Vec3 Hold(Vec3 position) const;
    void ComputeCamBoundaries();
    Routine SettleBoundaries();

    void Click(Vec2 point, bool isDouble, bool isLong);
    void StartDrag(Vec2 point);
    void UpdateDrag(Vec2 start, Vec2 current, Vec2 correction);
    void StopDrag();

    void StepWheel(float seconds);
    void StepPosition(float seconds);
    void StepPan(float seconds);
    void StepZoomSpring(float seconds);

    // Two fingers zoom, turn and tilt: TouchCameraPinch.cpp
    void StartPinch(Vec2 center, float distance);
    void BeginPinch(Vec2 center, float distance);
    void UpdatePinch(const PinchUpdate& update);
    void StopPinch();
    void StepPinch(float seconds);
    void StepTiltSpring(float seconds);
    void Anchor(const Ray& ray, Vec3 ground);  // brings this ground point under the ray
    void TiltBy(float degrees);
    void TurnAround(Vec3 pivot, Vec3 axis, float degrees);
    float GetTilt() const;
    void ApplyZoomTilt(float zoom);

    Object& GetMoved() const;
    Plane GetRefPlane() const;

    Ref<Camera> cam;
    bool hasStarted = false;
    Vec2 viewLow{0}, viewHigh{0};  // from the camera's own place to the edges of the ground that it sees
    Vec2 seenScreen{0};            // for which the two hold

    bool isDragging = false, isPinching = false, isDraggingSceneObject = false;
    Vec3 dragStartPosition{0}, targetPosition{0};
    std::vector<Vec2> moves;  // speeds of the last frames, away from the way of the camera
    Vec2 glide{0};            // plane coordinates a second, likewise
    float releaseTime = std::numeric_limits<float>::lowest();  // real time
    float stillUntil = 0;                                      // likewise
    float wheelZoom = 0;                                       // still to come

    struct Pinch {
        float startZoom = 0, startDistance = 0;
        Vec3 startGround{0};
        Vec2 center{0}, smoothCenter{0};
        float distance = 0, smoothDistance = 0;
        float angle = 0, smoothAngle = 0, appliedAngle = 0;
        bool isRotating = false, isRotationLocked = true;
        float tilt = 0, totalTilt = 0, appliedTilt = 0;
        bool isDecided = false, isTilt = false;
    } pinch;

    Vec3 PosDefault{0};
    float ZoomDefault = 0;

    bool isPanning = false, isPanOptional = false, isPlayersView = false, isDraggedView = false;
    Vec3 desiredPosition{0}, panVelocity{0};
    float panTime = 0;
};

}  // namespace rovane
