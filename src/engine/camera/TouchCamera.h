#pragma once

#include "core/Curve.h"
#include "core/Maths.h"
#include "engine/camera/CameraControl.h"
#include "engine/camera/MultiBoundaries.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Event.h"

namespace rovane {

class Camera;
class Gestures;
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
    bool IsDragging() const;
    bool IsPinching() const;
    bool IsAutoScrolling() const;  // glides
    bool IsAutoPanCamera() const;
    Ray GetCenterRay() const;
    Ref<Camera> GetCamera() const;
    Vec2 GetCamPosMin() const;  // limits of the camera's own position, plane coordinates
    Vec2 GetCamPosMax() const;

    // --- orders

    /// Flies there; a drag or pinch interrupts it.
    void SetDesiredPosition(Vec3 position, float seconds);
    void SetTargetPosition(Vec3 position);  // of the drag or pinch under way
    /// Where the camera must stand to look at this point from where it looks now.
    Vec3 GetCameraPosFocusOnTarget(Vec3 target) const;
    void SetDefault();  // the view that it started with
    void LockDragAndZoom(bool isDragLocked, bool isPinchLocked);
    static void SetDraggableCamera(bool isDraggable);  // all of them, taps included
    static bool IsDraggableCamera();
    Routine ZoomToTargetValueCoroutine(float target);
    void OnDragSceneObject();  // until a finger lifts, drags belong to something in the scene
    void ResetCameraBoundaries();
    void ResetZoomTilt();
    void ResetPinchRotation(float angle);
    float DoEditorCameraZoom(float amount);

    // --- the ground

    Vec2 ProjectVector3(Vec3 point) const;
    Vec3 UnprojectVector2(Vec2 point, float height = 0) const;
    Vec3 GetClampToBoundaries(Vec3 position, bool withMargin = false) const;
    Vec3 GetClampToBoundaries(Vec3 position, Vec2 low, Vec2 high) const;
    bool GetIsBoundaryPosition(Vec3 position) const;
    bool GetIsBoundaryPosition(Vec3 position, Vec2 low, Vec2 high) const;
    Vec3 GetIntersectionPoint(const Ray& ray) const;
    Vec3 GetIntersectionPointUnsafe(const Ray& ray) const;
    std::optional<Vec3> RaycastGround(const Ray& ray) const;
    Vec3 GetFinger0PosWorld() const;

    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnDestroy() override;
    void OnCameraStep() override;
    static void Describe(Class<TouchCamera>& c);

protected:
    /// Gestures that begin at this point of the screen are not for the camera.
    virtual bool CheckMouseClickInsideBlockCam(Vec2 point) const;
};

}  // namespace rovane
