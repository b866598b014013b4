/*
 * Turns the rectangles of allowed ground into limits for the camera's own position, and finds
 * where rays meet the ground. ComputeCamBoundaries measures how far the view reaches from the
 * camera, LimitsWithin takes that reach off a rectangle, GetLimits chooses among rectangles, and
 * the clamps apply the result. The reach is stored, not measured on demand, so after a turn, tilt
 * or zoom it must be computed again before limits are asked for.
 */
#include "engine/camera/TouchCamera.h"

#include <algorithm>
#include <limits>

#include "core/geometry/MathUtils.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

namespace rovane {

// --- limits

void TouchCamera::ResetCameraBoundaries() {
    ComputeCamBoundaries();
}

// Without a camera the old reach stays in force. Otherwise rays through the middles of the four
// screen edges are followed to the ground, and the box around their hits is kept relative to the
// camera, so that sliding along the plane does not change it.
void TouchCamera::ComputeCamBoundaries() {
    if (!cam) return;
    const Vec2 screen = seenScreen = Screen::GetSize();
    const Vec2 own = ProjectVector3(GetMoved().GetPosition());
    const Vec2 edges[] = {
        {screen.x, screen.y / 2}, {0, screen.y / 2}, {screen.x / 2, screen.y}, {screen.x / 2, 0}};
    // Starts inside out, so that the first hit sets both corners.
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
    // If the view reaches 10 to either side, a rectangle from -1000 to 1000 leaves the camera -990
    // to 990.
    Limits limits{boundaryLow - viewLow, boundaryHigh - viewHigh};
    for (int i = 0; i < 2; ++i) {
        // Each axis is judged by itself. A rectangle from 0 to 12 under a reach of 5 leaves 5 to
        // 7, narrower than twice a margin of 5, so it becomes 1 to 11 around the middle, 6. Limits
        // that crossed, because the view is larger than the rectangle, are put in order the same
        // way.
        if (limits.high[i] - limits.low[i] >= 2 * camOverdragMargin) continue;
        const float middle = (limits.low[i] + limits.high[i]) / 2;
        limits.low[i] = middle - camOverdragMargin;
        limits.high[i] = middle + camOverdragMargin;
    }
    return limits;
}

// Should low exceed high, low wins; std::clamp would be undefined there.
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
        // Distances from `from` within 0.01 of each other count as equal, and then the smaller
        // move decides. Where rectangles overlap around the camera, this lets a drag pass from one
        // into the next.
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

// The point serves as both `position` and `from`, so the rectangle nearest to it is taken wherever
// the camera is now; Hold starts from the camera instead. The margin narrows the limits, which
// LimitsWithin has kept at least two margins wide.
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
// Lying exactly on a limit counts, so a position that was just clamped to one is reported too.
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

Vec3 TouchCamera::GetIntersectionPoint(const Ray& ray) const {
    return MathUtils::IntersectRayPlane(ray, GetRefPlane());
}

Vec3 TouchCamera::GetIntersectionPointUnsafe(const Ray& ray) const {
    const Vec3 normal = GetRefPlane().normal;
    return ray.origin - ray.direction * (Dot(normal, ray.origin) / Dot(normal, ray.direction));
}

// A terrain collider replaces the plane altogether: a ray that misses it yields nothing, even if
// it would meet the plane.
std::optional<Vec3> TouchCamera::RaycastGround(const Ray& ray) const {
    if (terrainCollider) {
        const std::optional<Hit> hit = terrainCollider->Raycast(ray.origin, ray.direction, Physics::Far);
        return hit ? std::optional(hit->point) : std::nullopt;
    }
    const std::optional<float> way = GetRefPlane().Raycast(ray);
    return way ? std::optional(ray.origin + ray.direction * *way) : std::nullopt;
}

// The origin also stands for no camera, no finger, or a ray that misses the ground.
Vec3 TouchCamera::GetFinger0PosWorld() const {
    if (!cam || Input::Fingers().empty()) return Vec3(0);
    return RaycastGround(cam->ScreenRay(Input::Fingers().front().position)).value_or(Vec3(0));
}

}  // namespace rovane
