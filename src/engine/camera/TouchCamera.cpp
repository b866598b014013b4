/*
 * Moves and zooms a camera over a reference plane by drags, pinches, the mouse wheel and orders
 * from other code. A drag sets `targetPosition`, which StepPosition follows; the speeds of its
 * last steps gather in `moves`, StopDrag makes their mean the `glide`, and OnPhysicsStep wears
 * that down. An order goes through SetDesiredPosition and is carried out by StepPan, unless the
 * player's fingers take over a pan marked as optional. OnCameraStep runs the steps in a fixed
 * order and does nothing before OnStart has stored the defaults.
 */
#include "engine/camera/TouchCamera.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/Format.h"
#include "core/Host.h"
#include "core/Time.h"
#include "engine/camera/Gestures.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/tweens/TweenOrthographicSize.h"
#include "engine/tweens/TweenPosition.h"

namespace rovane {

namespace {

constexpr std::size_t MoveHistory = 5;
constexpr float WheelStep = 0.12f;  // of the zoom, for a notch of the mouse wheel

// Reached through Single, so one switch holds for each TouchCamera and for Picking as well.
struct DragSwitch {
    bool isDraggableCam = true;
};

}  // namespace

TouchCamera::TouchCamera() {
    // OnPhysicsStep reads this at 1 - speed / autoScrollVelocityMax: at full speed the factor is
    // 1, and it falls to 0.01 as the view comes to rest, which makes the end of a glide soft.
    autoScrollDampCurve.keys = {{0, 1, 0, 0}, {0.7f, 0.9f, -0.5f, -0.5f}, {1, 0.01f, -0.85f, -0.85f}};
}

// --- its life

void TouchCamera::OnCreate() {
    cam = GetObject().Get<Camera>();
    if (enableZoomTilt) ResetZoomTilt();
    ComputeCamBoundaries();
    if (camZoomMin > camZoomMax) {
        Log::Warning(
            Format("The defined max camera zoom ({0}) is smaller than the defined min ({1}). "
                   "Automatically switching the values.",
                   camZoomMax, camZoomMin));
        // std::clamp is undefined when its lower limit lies above the upper one, and the zoom
        // methods hand these two straight to it.
        std::swap(camZoomMin, camZoomMax);
    }
    const Vec3 forward = GetMoved().GetForward();
    // A cosine of 0.9999 is an angle of about 0.8 degrees, so only a view almost exactly straight
    // down is reported.
    if (cameraAxes != CameraPlaneAxes::XZ_TOP_DOWN && forward.y < -0.9999f)
        Log::Error(
            "Camera is pointing down but the cameraAxes is not set to TOP_DOWN. Make sure to set the "
            "cameraAxes variable properly.");
    if (cameraAxes != CameraPlaneAxes::XY_2D_SIDESCROLL && forward.z > 0.9999f)
        Log::Error(
            "Camera is pointing sidewards but the cameraAxes is not set to 2D_SIDESCROLL. Make sure to set "
            "the cameraAxes variable properly.");
}

void TouchCamera::OnStart() {
    // SetDefault returns to these two values, so whatever places the camera before this point
    // becomes part of the default.
    PosDefault = GetObject().GetLocalPosition();
    ZoomDefault = cam ? cam->orthographicSize : 0;
    if (const Ref<Gestures> gestures = GetObject().Get<Gestures>(); gestures && cam) {
        gestures->onFingerDown.Add(this, [this] { glide = Vec2(0); });
        // Gestures fires this after the end of the drag, so the flag set by OnDragSceneObject
        // lasts until the object has been let go.
        gestures->onFingerUp.Add(this, [this] { isDraggingSceneObject = false; });
        gestures->onClick.Add(
            this, [this](Vec2 point, bool isDouble, bool isLong) { Click(point, isDouble, isLong); });
        gestures->onDragStart.Add(this, [this](Vec2 point, bool) { StartDrag(point); });
        gestures->onDragUpdate.Add(
            this, [this](Vec2 start, Vec2 now, Vec2 correction) { UpdateDrag(start, now, correction); });
        gestures->onDragStop.Add(this, [this](Vec2, Vec2) { StopDrag(); });
        gestures->onPinchStart.Add(this,
                                   [this](Vec2 center, float distance) { StartPinch(center, distance); });
        gestures->onPinchUpdate.Add(this, [this](PinchUpdate update) { UpdatePinch(update); });
        gestures->onPinchStop.Add(this, [this] { StopPinch(); });
    }
    hasStarted = true;
    Run(SettleBoundaries());
}

/// What else stands on the camera's object may move it in its first frame.
Routine TouchCamera::SettleBoundaries() {
    co_await NextFrame();
    ComputeCamBoundaries();
}

void TouchCamera::OnDisable() {
    // Gestures may stay switched on; further updates of the same drag then find `isDragging` false
    // and move nothing.
    isDragging = isPinching = false;
    moves.clear();
}

void TouchCamera::OnCameraStep() {
    if (!hasStarted || !cam) return;
    if (Screen::GetSize() != seenScreen) ComputeCamBoundaries();
    const float seconds = Time::Delta();
    StepPinch(seconds);
    StepTiltSpring(seconds);
    // Stands before StepPosition because it calls off a running pan, which would otherwise take
    // another step in this frame.
    StepWheel(seconds);
    StepPosition(seconds);
    StepZoomSpring(seconds);
}

// --- zoom

Object& TouchCamera::GetMoved() const {
    return cameraTransform ? *cameraTransform : GetObject();
}

Ref<Camera> TouchCamera::GetCamera() const {
    return cam;
}

// The unit depends on the camera: orthographic size, degrees of view, or distance to the plane
// along the centre ray. camZoomMin and camZoomMax are compared with it and so share that unit. A
// size above 0 is what marks a camera as orthographic; setting it to 0 would make the next call
// treat it as perspective.
float TouchCamera::CamZoom() const {
    if (!cam) return 0;
    if (cam->orthographicSize > 0) return cam->orthographicSize;
    if (perspectiveZoomMode == PerspectiveZoomMode::FIELD_OF_VIEW) return cam->fieldOfView;
    return Distance(GetMoved().GetPosition(), GetIntersectionPoint(GetCenterRay()));
}

void TouchCamera::SetCamZoom(float zoom) {
    if (!cam) return;
    if (cam->orthographicSize > 0) {
        cam->orthographicSize = zoom;
    } else if (perspectiveZoomMode == PerspectiveZoomMode::FIELD_OF_VIEW) {
        cam->fieldOfView = zoom;
    } else {
        const Ray ray = GetCenterRay();
        // Backs off from the ground point in the middle of the view, so that this point stays in
        // the middle.
        GetMoved().SetPosition(GetIntersectionPoint(ray) - ray.direction * zoom);
    }
    ComputeCamBoundaries();
}

// A positive amount zooms in. Returns the change that the limits left: from 10 with a minimum of
// 8, an amount of 3 gives 8 and returns -2.
float TouchCamera::DoEditorCameraZoom(float amount) {
    const float before = CamZoom();
    const float zoom = std::clamp(before - amount, camZoomMin, camZoomMax);
    if (enableZoomTilt) ApplyZoomTilt(zoom);
    SetCamZoom(zoom);
    return zoom - before;
}

Routine TouchCamera::ZoomToTargetValueCoroutine(float target) {
    constexpr float duration = 0.3f, pi = 3.14159265f;
    const float start = CamZoom();
    if (Approximately(start, target)) co_return;
    for (float elapsed = Time::Delta(); elapsed < duration; elapsed += Time::Delta()) {
        // The sine eases both ends: a quarter of the time covers about 0.15 of the way, half of it
        // 0.5. The loop ends short of the full way, so the target is set exactly after it.
        SetCamZoom(Lerp(start, target, 0.5f + 0.5f * std::sin(elapsed / duration * pi - pi / 2)));
        co_await NextFrame();
    }
    SetCamZoom(target);
}

void TouchCamera::StepZoomSpring(float seconds) {
    if (isPinching || isDragging) return;
    const float zoom = CamZoom(), excess = zoom - std::clamp(zoom, camZoomMin, camZoomMax);
    // Takes back a share of the excess in each frame: at 12 with a maximum of 10 and a share of
    // 0.2, the zoom goes to 11.6. During a drag or pinch it may stay outside the limits.
    if (std::abs(excess) > 1e-4f) SetCamZoom(zoom - Lerp(0, excess, zoomBackSpringFactor * seconds));
}

/// The mouse has no second finger to pinch with: its wheel zooms on the point below it, where a pinch would.
void TouchCamera::StepWheel(float seconds) {
    const Ref<Gestures> gestures = GetObject().Get<Gestures>();
    const bool isHeard = !gestures || gestures->IsEnabled();
    const bool isFree = isHeard && !IsLockPiching && IsDraggableCamera() && !isPinching && !isDragging;
    if (const float turned = Input::Wheel(); turned != 0 && isFree && !Input::IsOverUi()) wheelZoom += turned;
    // A share of the rest never brings it to zero, so a small remainder is dropped. A lock, drag
    // or pinch drops all that is left, so that it does not go on afterwards.
    if (std::abs(wheelZoom) < 0.01f || !isFree) return void(wheelZoom = 0);
    isPanning = false;  // as a pinch does
    // Makes the wheel count as a drag just ended, so IsLedByPlayer keeps ShowPlace away for a
    // while.
    releaseTime = Time::Real();
    // With a frame of 0.02 seconds and a follow factor of 5 the share is 0.1: of one notch, 0.1 is
    // used now, which changes a zoom of 10 by 0.12, and 0.9 is left.
    const float part = wheelZoom * Clamp01(seconds * camFollowFactor);
    wheelZoom -= part;
    const Ray ray = cam->ScreenRay(Input::Pointer());
    // Must be taken before the zoom, while the ray for Anchor is made again after it, because the
    // same pixel then looks at other ground.
    const Vec3 ground = GetIntersectionPoint(ray);
    DoEditorCameraZoom(CamZoom() * WheelStep * part);
    Anchor(cam->ScreenRay(Input::Pointer()), ground);
}

// --- drag and glide

void TouchCamera::StartDrag(Vec2 point) {
    if (!IsActiveAndEnabled() || IsLockDragging || !IsDraggableCamera() || isDraggingSceneObject ||
        CheckMouseClickInsideBlockCam(point))
        return;
    glide = Vec2(0);
    moves.clear();
    isDragging = isPlayersView = isDraggedView = true;
    // Both begin where the camera is; a target left from an earlier drag would pull the view away
    // before the first update.
    dragStartPosition = targetPosition = GetMoved().GetPosition();
}

void TouchCamera::UpdateDrag(Vec2 start, Vec2 current, Vec2 correction) {
    if (isDraggingSceneObject) isDragging = false;
    if (!isDragging) return;
    // Both rays use the camera as it stands now, so its own movement along the plane cancels out.
    // A finger that goes 2 units of ground to the right sends the camera 2 to the left.
    const Vec3 way = GetIntersectionPoint(cam->ScreenRay(current + correction)) -
                     GetIntersectionPoint(cam->ScreenRay(start));
    targetPosition = Hold(dragStartPosition - way);
}

void TouchCamera::StopDrag() {
    if (isDragging) {
        StepPosition(Time::Delta());  // a quick finger may have done all its way in this frame
        // The divisor is at least 1, so that a drag without any kept step ends with no glide
        // instead of a division by zero.
        glide = std::accumulate(moves.begin(), moves.end(), Vec2(0)) / std::max(float(moves.size()), 1.f);
        if (const float speed = Length(glide); speed >= autoScrollVelocityMax)
            glide *= autoScrollVelocityMax / speed;
        releaseTime = Time::Real();
        moves.clear();
    }
    isDragging = false;
}

void TouchCamera::OnDragSceneObject() {
    isDraggingSceneObject = true;
}

void TouchCamera::OnPhysicsStep() {
    const float speed = Length(glide);
    if (!(speed > 0)) return;
    // Damping sets in gradually after the release: with a multiplier of 2 it has its full strength
    // after half a second.
    const float ramp = Clamp01((Time::Real() - releaseTime) * dampFactorTimeMultiplier);
    const float bySpeed =
        autoScrollDampCurve.keys.IsEmpty() ? 1 : autoScrollDampCurve.At(1 - speed / autoScrollVelocityMax);
    const float loss = ramp * autoScrollDamp * Time::Step() * bySpeed;
    // Shortens the glide without turning it: a speed of 4 with a loss of 1 becomes 3. A loss as
    // great as the speed has to stop it, or the view would run backwards.
    glide = loss >= speed ? Vec2(0) : glide - glide / speed * loss;
}

void TouchCamera::StepPosition(float seconds) {
    if (isPinching && pinch.isTilt) return;
    const bool isHeld = isDragging || isPinching;
    // Only an optional pan is given up for good; any other waits while the view is held and goes
    // on afterwards.
    if (isHeld && isPanOptional) isPanning = false;
    if (isPanning && isPanOptional && Input::IsHeld() && !isHeld) return;  // he taps on what he sees
    if (isPanning && !isHeld) return StepPan(seconds);

    Vec3 position = GetMoved().GetPosition();
    if (isHeld) {
        const float share = IsSmoothingEnabled ? seconds * camFollowFactor : 1;
        const Vec3 next = Lerp(position, targetPosition, share);
        // Old minus new is the way the ground goes, not the camera, which is why the glide is
        // subtracted below. A frame without time has no speed and is left out.
        if (seconds > 0) moves.push_back(ProjectVector3(position - next) / seconds);
        if (moves.size() > MoveHistory) moves.erase(moves.begin());
        position = next;
    }
    Vec2 point = ProjectVector3(position) - glide * seconds;
    if (!isHeld) {
        const Limits limits = GetLimits(point, ProjectVector3(position));
        for (int i = 0; i < 2; ++i) {
            // The view rests inside the limits by the margin: with limits 0 and 100 and a margin
            // of 5, between 5 and 95. From 2, a share of 0.1 brings it to 2.3.
            const float low = limits.low[i] + camOverdragMargin, high = limits.high[i] - camOverdragMargin;
            if (point[i] >= low && point[i] <= high) continue;
            point[i] += ((point[i] < low ? low : high) - point[i]) * Clamp01(seconds * dragBackSpringFactor);
            // Stops only the axis that is outside, so the view can still glide along an edge.
            glide[i] = 0;
        }
    }
    GetMoved().SetPosition(Hold(WithPlaneCoordinates(position, point)));
}

// --- orders

float TouchCamera::GetTimeSinceDrag() const {
    return isDragging || isPinching ? 0 : Time::Real() - releaseTime;
}

bool TouchCamera::IsLedByPlayer() const {
    constexpr float LookingRound = 3;
    return GetTimeSinceDrag() < LookingRound || Time::Real() < stillUntil;
}

void TouchCamera::StandStill() {
    constexpr float Aiming = 3;
    stillUntil = Time::Real() + Aiming;
    // A pan that the player asked for through TurnTo goes on, and so does one that is not
    // optional.
    if (isPanOptional && !isPlayersView) isPanning = false;
}

void TouchCamera::ShowPlace(Vec3 position, float seconds) {
    if (IsLedByPlayer()) return;
    SetDesiredPosition(GetClampToBoundaries(position, true), seconds);
    // SetDesiredPosition clears the flags of the order before, so this one has to be set after it.
    isPanOptional = true;
}

bool TouchCamera::TurnTo(Vec3 place) {
    constexpr float Duration = 0.6f;
    if (IsLockDragging) return false;
    SetDesiredPosition(GetClampToBoundaries(GetCameraPosFocusOnTarget(place), true), Duration);
    isPanOptional = true;  // he may look elsewhere on the way
    isPlayersView = true;
    return true;
}

void TouchCamera::SetDesiredPosition(Vec3 position, float seconds) {
    desiredPosition = GetClampToBoundaries(position);
    // An order that replaces a running pan keeps the speed, so the view bends towards the new
    // place without a jolt.
    if (!isPanning) panVelocity = Vec3(0);
    timeToDesiredPosition = panTime = seconds;
    isPanning = true;
    isPanOptional = isPlayersView = isDraggedView = false;
}

void TouchCamera::StepPan(float seconds) {
    panTime -= seconds;
    Object& moved = GetMoved();
    moved.SetPosition(
        SmoothDamp(moved.GetPosition(), desiredPosition, panVelocity, std::max(panTime, 0.f), seconds));
    if (panTime > 0) return;
    // Cleared before the event, so that a handler can order the next pan and have it last.
    isPanning = false;
    onReachDesiredPosition.Fire();
}

void TouchCamera::SetTargetPosition(Vec3 position) {
    targetPosition = position;
}

Vec3 TouchCamera::GetCameraPosFocusOnTarget(Vec3 target) const {
    const Ray ray = GetCenterRay();
    const Plane plane = GetRefPlane();
    const Vec3 away = Normalized(ray.origin - GetIntersectionPoint(ray));
    const float height = plane.GetDistance(target);
    // What stands above the plane is shifted along the line of sight onto it, or it would not be
    // in the middle. Seen from above at 45 degrees, a target 2 units high moves 2 units further
    // on. From the other side the direction is reversed to reach the plane.
    if (height > 0.01f) {
        const bool isSameSide = plane.GetDistance(ray.origin) > 0;
        target = GetIntersectionPoint({target, isSameSide ? ray.direction : -ray.direction});
    }
    return target + away * std::clamp(CamZoom(), camZoomMin, camZoomMax);
}

void TouchCamera::SetDefault() {
    glide = Vec2(0);
    const Ref<TweenOrthographicSize> zoom = TweenOrthographicSize::Begin(&GetObject(), 0.01f, ZoomDefault);
    // This way does not lead through SetCamZoom, so the boundaries are computed when the tween is
    // done.
    zoom->onFinished.Set(this, [this] { ComputeCamBoundaries(); });
    TweenPosition::Begin(&GetObject(), 0.01f, PosDefault);
}

void TouchCamera::LockDragAndZoom(bool isDragLocked, bool isPinchLocked) {
    IsLockDragging = isDragLocked;
    IsLockPiching = isPinchLocked;
}

void TouchCamera::SetDraggableCamera(bool isDraggable) {
    Single<DragSwitch>().isDraggableCam = isDraggable;
}
bool TouchCamera::IsDraggableCamera() {
    return Single<DragSwitch>().isDraggableCam;
}

bool TouchCamera::CheckMouseClickInsideBlockCam(Vec2) const {
    return false;
}

// --- taps

template <class F>
static void Pick(Event<Hit>& single, Event<Hit>& twice, bool isDouble, F cast) {
    // Without a listener the ray is not cast at all.
    if (single.Count() == 0 && twice.Count() == 0) return;
    const std::optional<Hit> hit = cast();
    if (!hit) return;
    // A double tap fires `single` for each of its taps, and `twice` in addition for the second.
    single.Fire(*hit);
    if (isDouble) twice.Fire(*hit);
}

void TouchCamera::Click(Vec2 point, bool isDouble, bool isLong) {
    if (!IsActiveAndEnabled() || !cam || isLong || !IsDraggableCamera() ||
        CheckMouseClickInsideBlockCam(point))
        return;
    const Ray ray = cam->ScreenRay(point);
    Pick(OnPickItem, OnPickItemDoubleClick, isDouble,
         [&] { return Physics::Raycast(ray.origin, ray.direction, Physics::Far, LayerMask::All()); });
    // Asked independently of the first cast, so one tap can pick something in both.
    Pick(OnPickItem2D, OnPickItem2DDoubleClick, isDouble, [&] {
        return Physics::RaycastWidgets(Vec2(ray.origin), Vec2(ray.direction), Physics::Far, LayerMask::All());
    });
}

void TouchCamera::Describe(Class<TouchCamera>& c) {
    FIELD(cameraAxes);
    FIELD(perspectiveZoomMode);
    FIELD(camZoomMin);
    FIELD(camZoomMax);
    FIELD(camOverzoomMargin);
    FIELD(camOverdragMargin);
    FIELD(boundaryMin);
    FIELD(boundaryMax);
    FIELD(Boundaries);
    FIELD(camFollowFactor);
    FIELD(autoScrollDamp);
    FIELD(autoScrollDampCurve);
    FIELD(autoScrollVelocityMax);
    FIELD(dampFactorTimeMultiplier);
    FIELD(groundLevelOffset);
    FIELD(enableRotation);
    FIELD(enableTilt);
    FIELD(enableZoomTilt);
    FIELD(tiltAngleMin);
    FIELD(tiltAngleMax);
    FIELD(zoomTiltAngleMin);
    FIELD(zoomTiltAngleMax);
    FIELD(zoomBackSpringFactor);
    FIELD(dragBackSpringFactor);
    FIELD(isPinchModeExclusive);
    FIELD(customZoomSensitivity);
    FIELD(terrainCollider);
    FIELD(cameraTransform);
    FIELD(rotationDetectionDeltaThreshold);
    FIELD(rotationMinPinchDistance);
    FIELD(rotationLockThreshold);
    FIELD(pinchModeDetectionMoveTreshold);
    FIELD(pinchTiltModeThreshold);
    FIELD(pinchTiltSpeed);
    FIELD(enableOvertiltSpring);
    FIELD(camOvertiltMargin);
    FIELD(tiltBackSpringFactor);
    FIELD(minOvertiltSpringPositionThreshold);
    FIELD(timeToDesiredPosition);
    FIELD(OnPickItem);
    FIELD(OnPickItemDoubleClick);
    FIELD(OnPickItem2D);
    FIELD(OnPickItem2DDoubleClick);
    FIELD(IsSmoothingEnabled);
    FIELD(IsLockDragging);
    FIELD(IsLockPiching);
    FIELD(onReachDesiredPosition);
    METHOD(CamZoom);
    METHOD(SetCamZoom);
    METHOD(IsDragging);
    METHOD(IsPinching);
    METHOD(IsAutoScrolling);
    METHOD(IsAutoPanCamera);
    METHOD(SetDesiredPosition);
    METHOD(ShowPlace);
    METHOD(SetDefault);
    METHOD(LockDragAndZoom);
    METHOD(OnDragSceneObject);
}
COMPONENT(TouchCamera);

}  // namespace rovane
