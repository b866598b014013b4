#include "engine/camera/TouchCamera.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "core/Format.h"
#include "core/Host.h"
#include "core/Time.h"
#include "core/geometry/MathUtils.h"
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

struct DragSwitch {
    bool isDraggableCam = true;
};

}  // namespace

TouchCamera::TouchCamera() {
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
        std::swap(camZoomMin, camZoomMax);
    }
    const Vec3 forward = GetMoved().GetForward();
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
    PosDefault = GetObject().GetLocalPosition();
    ZoomDefault = cam ? cam->orthographicSize : 0;
    if (const Ref<Gestures> gestures = GetObject().Get<Gestures>(); gestures && cam) {
        gestures->onFingerDown.Add(this, [this] { glide = Vec2(0); });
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
    isDragging = isPinching = false;
    moves.clear();
}

void TouchCamera::OnCameraStep() {
    if (!hasStarted || !cam) return;
    if (Screen::GetSize() != seenScreen) ComputeCamBoundaries();
    const float seconds = Time::Delta();
    StepPinch(seconds);
    StepTiltSpring(seconds);
    StepWheel(seconds);
    StepPosition(seconds);
    StepZoomSpring(seconds);
}

// --- zoom

Object& TouchCamera::GetMoved() const {
    return cameraTransform ? *cameraTransform : GetObject();
}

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
        GetMoved().SetPosition(GetIntersectionPoint(ray) - ray.direction * zoom);
    }
    ComputeCamBoundaries();
}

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
        SetCamZoom(Lerp(start, target, 0.5f + 0.5f * std::sin(elapsed / duration * pi - pi / 2)));
        co_await NextFrame();
    }
    SetCamZoom(target);
}

void TouchCamera::StepZoomSpring(float seconds) {
    if (isPinching || isDragging) return;
    const float zoom = CamZoom(), excess = zoom - std::clamp(zoom, camZoomMin, camZoomMax);
    if (std::abs(excess) > 1e-4f) SetCamZoom(zoom - Lerp(0, excess, zoomBackSpringFactor * seconds));
}

/// The mouse has no second finger to pinch with: its wheel zooms on the point below it, where a pinch would.
void TouchCamera::StepWheel(float seconds) {
    const Ref<Gestures> gestures = GetObject().Get<Gestures>();
    const bool isHeard = !gestures || gestures->IsEnabled();
    const bool isFree = isHeard && !IsLockPiching && IsDraggableCamera() && !isPinching && !isDragging;
    if (const float turned = Input::Wheel(); turned != 0 && isFree && !Input::IsOverUi()) wheelZoom += turned;
    if (std::abs(wheelZoom) < 0.01f || !isFree) return void(wheelZoom = 0);
    isPanning = false;  // as a pinch does
    releaseTime = Time::Real();
    const float part = wheelZoom * Clamp01(seconds * camFollowFactor);
    wheelZoom -= part;
    const Ray ray = cam->ScreenRay(Input::Pointer());
    const Vec3 ground = GetIntersectionPoint(ray);
    DoEditorCameraZoom(CamZoom() * WheelStep * part);
    Anchor(cam->ScreenRay(Input::Pointer()), ground);
}

// --- limits

void TouchCamera::ResetCameraBoundaries() {
    ComputeCamBoundaries();
}

void TouchCamera::ComputeCamBoundaries() {
    if (!cam) return;
    const Vec2 screen = seenScreen = Screen::GetSize();
    const Vec2 own = ProjectVector3(GetMoved().GetPosition());
    const Vec2 edges[] = {
        {screen.x, screen.y / 2}, {0, screen.y / 2}, {screen.x / 2, screen.y}, {screen.x / 2, 0}};
    Vec2 low(std::numeric_limits<float>::max()), high(-low);
    for (const Vec2 edge : edges) {
        const Vec2 seen = ProjectVector3(GetIntersectionPoint(cam->ScreenRay(edge)));
        low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
        high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
    }
    viewLow = low - own;
    viewHigh = high - own;
}

/// Inside these limits the view stays within the rectangle. One that is too small still lets the camera be
/// dragged a little.
TouchCamera::Limits TouchCamera::LimitsWithin(Vec2 boundaryLow, Vec2 boundaryHigh) const {
    Limits limits{boundaryLow - viewLow, boundaryHigh - viewHigh};
    for (int i = 0; i < 2; ++i) {
        if (limits.high[i] - limits.low[i] >= 2 * camOverdragMargin) continue;
        const float middle = (limits.low[i] + limits.high[i]) / 2;
        limits.low[i] = middle - camOverdragMargin;
        limits.high[i] = middle + camOverdragMargin;
    }
    return limits;
}

static Vec2 Clamped(Vec2 point, Vec2 low, Vec2 high) {
    return {std::max(low.x, std::min(point.x, high.x)), std::max(low.y, std::min(point.y, high.y))};
}

/// Of several rectangles the one next to `from`; of those that hold it, the one that moves `position` least.
TouchCamera::Limits TouchCamera::GetLimits(Vec2 position, Vec2 from) const {
    if (Boundaries.IsEmpty()) return LimitsWithin(boundaryMin, boundaryMax);
    Limits nearest{};
    float least = std::numeric_limits<float>::max(), leastMove = least;
    for (const Boundary& each : Boundaries.ListBoundaries) {
        const Limits limits = LimitsWithin(each.boundMin, each.boundMax);
        const float way = Distance(from, Clamped(from, limits.low, limits.high));
        const float move = Distance(position, Clamped(position, limits.low, limits.high));
        if (way > least + 0.01f || (way > least - 0.01f && move >= leastMove)) continue;
        least = way;
        leastMove = move;
        nearest = limits;
    }
    return nearest;
}

/// The view slides along the areas: it never leaps into one that it does not touch.
Vec3 TouchCamera::Hold(Vec3 position) const {
    const Limits limits = GetLimits(ProjectVector3(position), ProjectVector3(GetMoved().GetPosition()));
    return GetClampToBoundaries(position, limits.low, limits.high);
}

Vec2 TouchCamera::GetCamPosMin() const {
    const Vec2 own = ProjectVector3(GetMoved().GetPosition());
    return GetLimits(own, own).low;
}
Vec2 TouchCamera::GetCamPosMax() const {
    const Vec2 own = ProjectVector3(GetMoved().GetPosition());
    return GetLimits(own, own).high;
}

Vec3 TouchCamera::GetClampToBoundaries(Vec3 position, bool withMargin) const {
    const Vec2 point = ProjectVector3(position);
    const Limits limits = GetLimits(point, point);
    const Vec2 margin(withMargin ? camOverdragMargin : 0);
    return GetClampToBoundaries(position, limits.low + margin, limits.high - margin);
}
Vec3 TouchCamera::GetClampToBoundaries(Vec3 position, Vec2 low, Vec2 high) const {
    return WithPlaneCoordinates(position, Clamped(ProjectVector3(position), low, high));
}

bool TouchCamera::GetIsBoundaryPosition(Vec3 position) const {
    const Vec2 point = ProjectVector3(position);
    const Limits limits = GetLimits(point, point);
    return GetIsBoundaryPosition(position, limits.low, limits.high);
}
bool TouchCamera::GetIsBoundaryPosition(Vec3 position, Vec2 low, Vec2 high) const {
    const Vec2 point = ProjectVector3(position);
    return point.x <= low.x || point.y <= low.y || point.x >= high.x || point.y >= high.y;
}

// --- the ground

Plane TouchCamera::GetRefPlane() const {
    if (cameraAxes == CameraPlaneAxes::XZ_TOP_DOWN) return {{0, 1, 0}, -groundLevelOffset};
    return {{0, 0, -1}, groundLevelOffset};
}

Vec2 TouchCamera::ProjectVector3(Vec3 point) const {
    return {point.x, cameraAxes == CameraPlaneAxes::XZ_TOP_DOWN ? point.z : point.y};
}

Vec3 TouchCamera::UnprojectVector2(Vec2 point, float height) const {
    return cameraAxes == CameraPlaneAxes::XZ_TOP_DOWN ? Vec3(point.x, height, point.y) : Vec3(point, height);
}

Vec3 TouchCamera::WithPlaneCoordinates(Vec3 position, Vec2 point) const {
    return UnprojectVector2(point, cameraAxes == CameraPlaneAxes::XZ_TOP_DOWN ? position.y : position.z);
}

Ray TouchCamera::GetCenterRay() const {
    const Object& moved = GetMoved();
    return {moved.GetPosition(), moved.GetForward()};
}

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
    if (isPanOptional && !isPlayersView) isPanning = false;
}

void TouchCamera::ShowPlace(Vec3 position, float seconds) {
    if (IsLedByPlayer()) return;
    SetDesiredPosition(GetClampToBoundaries(position, true), seconds);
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

Ref<Camera> TouchCamera::GetCamera() const {
    return cam;
}

Vec3 TouchCamera::GetIntersectionPoint(const Ray& ray) const {
    return MathUtils::IntersectRayPlane(ray, GetRefPlane());
}

Vec3 TouchCamera::GetIntersectionPointUnsafe(const Ray& ray) const {
    const Vec3 normal = GetRefPlane().normal;
    return ray.origin - ray.direction * (Dot(normal, ray.origin) / Dot(normal, ray.direction));
}

std::optional<Vec3> TouchCamera::RaycastGround(const Ray& ray) const {
    if (terrainCollider) {
        const std::optional<Hit> hit = terrainCollider->Raycast(ray.origin, ray.direction, Physics::Far);
        return hit ? std::optional(hit->point) : std::nullopt;
    }
    const std::optional<float> way = GetRefPlane().Raycast(ray);
    return way ? std::optional(ray.origin + ray.direction * *way) : std::nullopt;
}

Vec3 TouchCamera::GetFinger0PosWorld() const {
    if (!cam || Input::Fingers().empty()) return Vec3(0);
    return RaycastGround(cam->ScreenRay(Input::Fingers().front().position)).value_or(Vec3(0));
}

// --- drag and glide

void TouchCamera::StartDrag(Vec2 point) {
    if (!IsActiveAndEnabled() || IsLockDragging || !IsDraggableCamera() || isDraggingSceneObject ||
        CheckMouseClickInsideBlockCam(point))
        return;
    glide = Vec2(0);
    moves.clear();
    isDragging = isPlayersView = isDraggedView = true;
    dragStartPosition = targetPosition = GetMoved().GetPosition();
}

void TouchCamera::UpdateDrag(Vec2 start, Vec2 current, Vec2 correction) {
    if (isDraggingSceneObject) isDragging = false;
    if (!isDragging) return;
    const Vec3 way = GetIntersectionPoint(cam->ScreenRay(current + correction)) -
                     GetIntersectionPoint(cam->ScreenRay(start));
    targetPosition = Hold(dragStartPosition - way);
}

void TouchCamera::StopDrag() {
    if (isDragging) {
        StepPosition(Time::Delta());  // a quick finger may have done all its way in this frame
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
    const float ramp = Clamp01((Time::Real() - releaseTime) * dampFactorTimeMultiplier);
    const float bySpeed =
        autoScrollDampCurve.keys.IsEmpty() ? 1 : autoScrollDampCurve.At(1 - speed / autoScrollVelocityMax);
    const float loss = ramp * autoScrollDamp * Time::Step() * bySpeed;
    glide = loss >= speed ? Vec2(0) : glide - glide / speed * loss;
}

void TouchCamera::StepPosition(float seconds) {
    if (isPinching && pinch.isTilt) return;
    const bool isHeld = isDragging || isPinching;
    if (isHeld && isPanOptional) isPanning = false;
    if (isPanning && isPanOptional && Input::IsHeld() && !isHeld) return;  // he taps on what he sees
    if (isPanning && !isHeld) return StepPan(seconds);

    Vec3 position = GetMoved().GetPosition();
    if (isHeld) {
        const float share = IsSmoothingEnabled ? seconds * camFollowFactor : 1;
        const Vec3 next = Lerp(position, targetPosition, share);
        if (seconds > 0) moves.push_back(ProjectVector3(position - next) / seconds);
        if (moves.size() > MoveHistory) moves.erase(moves.begin());
        position = next;
    }
    Vec2 point = ProjectVector3(position) - glide * seconds;
    if (!isHeld) {
        const Limits limits = GetLimits(point, ProjectVector3(position));
        for (int i = 0; i < 2; ++i) {
            const float low = limits.low[i] + camOverdragMargin, high = limits.high[i] - camOverdragMargin;
            if (point[i] >= low && point[i] <= high) continue;
            point[i] += ((point[i] < low ? low : high) - point[i]) * Clamp01(seconds * dragBackSpringFactor);
            glide[i] = 0;
        }
    }
    GetMoved().SetPosition(Hold(WithPlaneCoordinates(position, point)));
}

// --- pinch, turn and tilt

void TouchCamera::StartPinch(Vec2 center, float distance) {
    if (IsActiveAndEnabled() && !IsLockPiching) BeginPinch(center, distance);
}

void TouchCamera::BeginPinch(Vec2 center, float distance) {
    pinch = {};
    pinch.startZoom = CamZoom();
    pinch.startGround = GetIntersectionPoint(cam->ScreenRay(center));
    pinch.center = pinch.smoothCenter = center;
    pinch.startDistance = pinch.distance = pinch.smoothDistance = distance;
    pinch.isDecided = !enableTilt;
    targetPosition = GetMoved().GetPosition();
    isPinching = true;
}

void TouchCamera::UpdatePinch(const PinchUpdate& update) {
    if (!isPinching) return;
    if (enableTilt) {
        pinch.tilt += update.tiltDelta;
        pinch.totalTilt += std::abs(update.tiltDelta);
        if (!pinch.isDecided && update.totalMovement > pinchModeDetectionMoveTreshold) {
            pinch.isDecided = true;
            pinch.isTilt = std::abs(pinch.tilt) > pinchTiltModeThreshold;
            if (pinch.isTilt && isPinchModeExclusive)
                pinch.startGround = GetIntersectionPoint(GetCenterRay());
        }
    }
    if (!pinch.isDecided) return;
    if (isPinchModeExclusive) {
        pinch.center = update.center;
        // Taken for a tilt too early: the fingers zoom or turn.
        const bool isZooming = std::abs(update.distance - pinch.startDistance) > 0.05f;
        const bool isTurning = enableRotation && std::abs(pinch.angle) > rotationLockThreshold;
        if (pinch.isTilt && pinch.totalTilt < 0.025f && (isZooming || isTurning)) {
            BeginPinch(update.center, update.distance);
            pinch.isDecided = true;
        }
    }
    pinch.distance = update.distance;
    if (!enableRotation) return;
    if (std::abs(update.angleDeltaNormalized) > rotationDetectionDeltaThreshold)
        pinch.angle += update.angleDelta;
    if (pinch.distance <= rotationMinPinchDistance) {
        pinch.isRotating = false;
    } else if (!pinch.isRotating) {
        ResetPinchRotation(0);
        pinch.isRotating = true;
    }
}

void TouchCamera::StopPinch() {
    if (isPinching) releaseTime = Time::Real();
    isPinching = false;
    moves.clear();
    pinch.isDecided = pinch.isTilt = false;
}

void TouchCamera::ResetPinchRotation(float angle) {
    pinch.angle = pinch.smoothAngle = pinch.appliedAngle = angle;
    pinch.isRotationLocked = true;
}

void TouchCamera::StepPinch(float seconds) {
    if (!isPinching || !pinch.isDecided) return;
    const bool doesBoth = !isPinchModeExclusive;
    if (pinch.isTilt || doesBoth) {
        TiltBy((pinch.appliedTilt - pinch.tilt) * pinchTiltSpeed);
        pinch.appliedTilt = pinch.tilt;
    }
    if (!pinch.isTilt || doesBoth) {
        if (pinch.isRotating && std::abs(pinch.angle) >= rotationLockThreshold)
            pinch.isRotationLocked = false;
        const float share = IsSmoothingEnabled ? seconds * camFollowFactor : 1;
        pinch.smoothDistance = Lerp(pinch.smoothDistance, pinch.distance, share);
        pinch.smoothCenter = Lerp(pinch.smoothCenter, pinch.center, share);
        if (!pinch.isRotationLocked) pinch.smoothAngle = Lerp(pinch.smoothAngle, pinch.angle, share);
        if (pinch.isRotating && !pinch.isRotationLocked) {
            Object& moved = GetMoved();
            moved.SetRotation(Turn(pinch.smoothAngle - pinch.appliedAngle, GetRefPlane().normal) *
                              moved.GetRotation());
            pinch.appliedAngle = pinch.smoothAngle;
            ComputeCamBoundaries();
        }
        const float spread =
            pinch.startDistance + (pinch.smoothDistance - pinch.startDistance) * customZoomSensitivity;
        const float zoom = std::clamp(pinch.startDistance / std::max(spread, 0.0001f) * pinch.startZoom,
                                      camZoomMin - camOverzoomMargin, camZoomMax + camOverzoomMargin);
        if (enableZoomTilt) ApplyZoomTilt(zoom);
        SetCamZoom(zoom);
    }
    const bool isTiltAlone = pinch.isTilt && isPinchModeExclusive;
    Anchor(isTiltAlone ? GetCenterRay() : cam->ScreenRay(pinch.smoothCenter), pinch.startGround);
}

void TouchCamera::Anchor(const Ray& ray, Vec3 ground) {
    Object& moved = GetMoved();
    targetPosition = Hold(moved.GetPosition() - (GetIntersectionPoint(ray) - ground));
    moved.SetPosition(targetPosition);
}

float TouchCamera::GetTilt() const {
    const Object& moved = GetMoved();
    return Angle(Cross(GetRefPlane().normal, moved.GetRight()), -moved.GetForward());
}

void TouchCamera::TiltBy(float degrees) {
    const Vec3 axis = GetMoved().GetRight(), pivot = GetIntersectionPoint(GetCenterRay());
    TurnAround(pivot, axis, degrees);
    const float tilt = GetTilt(), allowed = std::clamp(tilt, tiltAngleMin, tiltAngleMax);
    if (tilt != allowed) TurnAround(pivot, axis, allowed - tilt);
    ComputeCamBoundaries();
}

void TouchCamera::TurnAround(Vec3 pivot, Vec3 axis, float degrees) {
    Object& moved = GetMoved();
    const Quat turn = Turn(degrees, axis);
    moved.SetPosition(pivot + turn * (moved.GetPosition() - pivot));
    moved.SetRotation(turn * moved.GetRotation());
}

void TouchCamera::ApplyZoomTilt(float zoom) {
    const float span = camZoomMax - camZoomMin;
    TiltBy(Lerp(zoomTiltAngleMin, zoomTiltAngleMax, span > 0 ? (zoom - camZoomMin) / span : 1) - GetTilt());
}

void TouchCamera::ResetZoomTilt() {
    if (cam) ApplyZoomTilt(CamZoom());
}

/// The tilt turns about the ground in the middle of the view, so that stays where it is.
void TouchCamera::StepTiltSpring(float seconds) {
    if (isPinching || !enableTilt || !enableOvertiltSpring) return;
    const float tilt = GetTilt();
    const float excess =
        std::clamp(tilt, tiltAngleMin + camOvertiltMargin, tiltAngleMax - camOvertiltMargin) - tilt;
    if (std::abs(excess) <= minOvertiltSpringPositionThreshold) return;
    TiltBy(excess * Clamp01(seconds * tiltBackSpringFactor));
    GetMoved().SetPosition(Hold(GetMoved().GetPosition()));
}

// --- orders

void TouchCamera::SetDesiredPosition(Vec3 position, float seconds) {
    desiredPosition = GetClampToBoundaries(position);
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
    if (height > 0.01f) {
        const bool isSameSide = plane.GetDistance(ray.origin) > 0;
        target = GetIntersectionPoint({target, isSameSide ? ray.direction : -ray.direction});
    }
    return target + away * std::clamp(CamZoom(), camZoomMin, camZoomMax);
}

void TouchCamera::SetDefault() {
    glide = Vec2(0);
    const Ref<TweenOrthographicSize> zoom = TweenOrthographicSize::Begin(&GetObject(), 0.01f, ZoomDefault);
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
    if (single.Count() == 0 && twice.Count() == 0) return;
    const std::optional<Hit> hit = cast();
    if (!hit) return;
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
