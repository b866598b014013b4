/*
 * Turns the movement of two fingers into zoom, rotation and tilt. UpdatePinch only records what
 * the fingers did and decides whether they tilt or zoom; StepPinch later eases towards those
 * values and moves the camera. Each step ends with Anchor, which shifts the camera until the
 * ground point remembered in pinch.startGround is back under its ray. Changes of angle recompute
 * the reach of the view, since the limits that Hold applies depend on it.
 */
#include "engine/camera/TouchCamera.h"

#include <algorithm>
#include <cmath>

#include "core/Time.h"
#include "engine/camera/Gestures.h"
#include "engine/render/Camera.h"

namespace rovane {

void TouchCamera::StartPinch(Vec2 center, float distance) {
    if (IsActiveAndEnabled() && !IsLockPiching) BeginPinch(center, distance);
}

// Skips the checks of StartPinch, so UpdatePinch can begin afresh in the middle of a gesture even
// when new pinches are locked.
void TouchCamera::BeginPinch(Vec2 center, float distance) {
    pinch = {};
    pinch.startZoom = CamZoom();
    pinch.startGround = GetIntersectionPoint(cam->ScreenRay(center));
    pinch.center = pinch.smoothCenter = center;
    pinch.startDistance = pinch.distance = pinch.smoothDistance = distance;
    // Without tilt there is nothing to tell apart, so zooming starts at once.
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
            // Opposite tilt movements cancel out here, while totalTilt adds them all up.
            pinch.isTilt = std::abs(pinch.tilt) > pinchTiltModeThreshold;
            // A tilt by itself is anchored to the middle of the view in StepPinch, so the
            // remembered ground must come from there too, or the view would jump.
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
            // Starting over makes the present distance and zoom the new reference, so the zoom
            // does not leap. The reset also clears isTilt, and the decision is then marked as
            // made.
            BeginPinch(update.center, update.distance);
            pinch.isDecided = true;
        }
    }
    pinch.distance = update.distance;
    if (!enableRotation) return;
    if (std::abs(update.angleDeltaNormalized) > rotationDetectionDeltaThreshold)
        pinch.angle += update.angleDelta;
    // Fingers too close together give no turn. Once they part again the angle restarts at 0 and is
    // locked, so nothing gathered meanwhile turns the view.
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
        // Only the part not yet applied is turned: tilt going from 0 to 0.05 at a speed of 180
        // gives -9 degrees.
        TiltBy((pinch.appliedTilt - pinch.tilt) * pinchTiltSpeed);
        pinch.appliedTilt = pinch.tilt;
    }
    if (!pinch.isTilt || doesBoth) {
        // Once past the threshold the turn stays unlocked, even if the fingers turn back.
        if (pinch.isRotating && std::abs(pinch.angle) >= rotationLockThreshold)
            pinch.isRotationLocked = false;
        // At 60 frames a second and a factor of 15, each frame covers a quarter of the remaining
        // way.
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
        // Fingers going from 0.2 to 0.4 apart halve the zoom, say from 8 to 4. The lower bound on
        // spread prevents a division by zero or a negative zoom when the sensitivity is above 1.
        const float zoom = std::clamp(pinch.startDistance / std::max(spread, 0.0001f) * pinch.startZoom,
                                      camZoomMin - camOverzoomMargin, camZoomMax + camOverzoomMargin);
        if (enableZoomTilt) ApplyZoomTilt(zoom);
        SetCamZoom(zoom);
    }
    const bool isTiltAlone = pinch.isTilt && isPinchModeExclusive;
    // Must come last: tilt, turn and zoom have all shifted the ground under the fingers.
    Anchor(isTiltAlone ? GetCenterRay() : cam->ScreenRay(pinch.smoothCenter), pinch.startGround);
}

// If the ray meets the ground at x = 12 and the point lies at 10, the camera moves by -2. At a
// limit Hold cuts this short and the ground slips.
void TouchCamera::Anchor(const Ray& ray, Vec3 ground) {
    Object& moved = GetMoved();
    targetPosition = Hold(moved.GetPosition() - (GetIntersectionPoint(ray) - ground));
    moved.SetPosition(targetPosition);
}

// 90 degrees means looking straight at the ground.
float TouchCamera::GetTilt() const {
    const Object& moved = GetMoved();
    return Angle(Cross(GetRefPlane().normal, moved.GetRight()), -moved.GetForward());
}

void TouchCamera::TiltBy(float degrees) {
    const Vec3 axis = GetMoved().GetRight(), pivot = GetIntersectionPoint(GetCenterRay());
    TurnAround(pivot, axis, degrees);
    const float tilt = GetTilt(), allowed = std::clamp(tilt, tiltAngleMin, tiltAngleMax);
    // The excess is turned back about the same pivot and axis: from 50 degrees, -9 leads to 41,
    // and 4 are returned to reach 45.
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
    // Zoom 8 between 4 and 12 lies halfway, so angles of 45 and 90 give 67.5. TiltBy still applies
    // its own limits.
    TiltBy(Lerp(zoomTiltAngleMin, zoomTiltAngleMax, span > 0 ? (zoom - camZoomMin) / span : 1) - GetTilt());
}

void TouchCamera::ResetZoomTilt() {
    if (cam) ApplyZoomTilt(CamZoom());
}

/// The tilt turns about the ground in the middle of the view, so that stays where it is.
void TouchCamera::StepTiltSpring(float seconds) {
    if (isPinching || !enableTilt || !enableOvertiltSpring) return;
    const float tilt = GetTilt();
    // With limits 45 to 90 and a margin of 5, a tilt of 47 is 3 short of 50.
    const float excess =
        std::clamp(tilt, tiltAngleMin + camOvertiltMargin, tiltAngleMax - camOvertiltMargin) - tilt;
    if (std::abs(excess) <= minOvertiltSpringPositionThreshold) return;
    // Clamp01 keeps a long frame from swinging past the goal.
    TiltBy(excess * Clamp01(seconds * tiltBackSpringFactor));
    GetMoved().SetPosition(Hold(GetMoved().GetPosition()));
}

}  // namespace rovane
