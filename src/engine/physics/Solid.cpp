/*
 * Does the geometry of Solid: its bounds, whether two of them touch, and where a ray meets one.
 * The radius is kept apart from the inner box throughout, so touching means that the inner boxes
 * are no further apart than both radii together. Rays are first turned into the solid's own axes,
 * where simple tests for a ball, a capsule or a box around the origin suffice.
 */
#include "engine/physics/Solid.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace rovane {

namespace {

// Dot products undo the rotation only because the axes have length 1 and stand square to each
// other. The centre is not taken off here; callers do that for points.
Vec3 ToAxes(const Solid& solid, Vec3 direction) {
    return {glm::dot(direction, solid.axes[0]), glm::dot(direction, solid.axes[1]),
            glm::dot(direction, solid.axes[2])};
}

btTransform PlaceOf(const Solid& solid, Vec3 origin) {
    // Bullet takes the matrix row by row, so the axes end up as its columns. Places relative to an
    // origin nearby keep the floats small and exact far out in the world.
    const Vec3 at = solid.centre - origin, x = solid.axes[0], y = solid.axes[1], z = solid.axes[2];
    return btTransform(btMatrix3x3(x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z), btVector3(at.x, at.y, at.z));
}

float GetGap(const Solid& a, const Solid& b) {
    btBoxShape first(btVector3(a.halfSize.x, a.halfSize.y, a.halfSize.z));
    btBoxShape second(btVector3(b.halfSize.x, b.halfSize.y, b.halfSize.z));
    // Bullet takes a margin off the inside of a box by default, which would make the gap too wide.
    first.setMargin(0);
    second.setMargin(0);
    const Vec3 between = b.centre - a.centre;
    btGjkEpaSolver2::sResults result;
    const bool isApart =
        btGjkEpaSolver2::Distance(&first, PlaceOf(a, a.centre), &second, PlaceOf(b, a.centre),
                                  btVector3(between.x, between.y, between.z), result);
    return isApart ? result.distance : 0;
}

/// From outside, to a ball around the origin.
std::optional<float> MeetBall(Vec3 from, Vec3 direction, float radius) {
    const float along = -glm::dot(from, direction);
    const Vec3 nearest = from + direction * along;
    // The square of half the chord. From (-5, 4, 0) along x with radius 5, the nearest point is
    // (0, 4, 0), half is 25 - 16 = 9, and the ball is met at 5 - 3 = 2.
    const float half = radius * radius - glm::dot(nearest, nearest);
    if (half < 0 || along < 0) return {};
    return along - std::sqrt(half);
}

/// From outside, to an upright capsule around the origin.
std::optional<float> MeetCapsule(Vec3 from, Vec3 direction, float halfHeight, float radius) {
    const float a = direction.x * direction.x + direction.z * direction.z;
    const float b = from.x * direction.x + from.z * direction.z;
    const float c = from.x * from.x + from.z * from.z - radius * radius;
    // Tries the endless cylinder first, unless the ray runs along it or starts within it, where
    // only the end balls can be met. A ray that misses the cylinder misses the balls too; one that
    // meets it above or below the capsule's straight part may still meet a ball.
    if (a > 1e-9f && c > 0) {
        const float root = b * b - a * c;
        if (root < 0) return {};
        const float along = (-b - std::sqrt(root)) / a;
        if (std::abs(from.y + direction.y * along) <= halfHeight)
            return along >= 0 ? std::optional<float>(along) : std::nullopt;
    }
    std::optional<float> nearest;
    for (float cap : {-halfHeight, halfHeight}) {
        const std::optional<float> met = MeetBall(from - Vec3(0, cap, 0), direction, radius);
        if (met && (!nearest || *met < *nearest)) nearest = met;
    }
    return nearest;
}

/// From outside, to a box around the origin.
std::optional<float> MeetBox(Vec3 from, Vec3 direction, Vec3 half) {
    // The ray is inside the box while it is between all three pairs of faces. From x = -3 along x
    // to a half size of 1, it enters at 2 and leaves at 4. As enter starts at 0, a box behind the
    // start is missed.
    float enter = 0, leave = INFINITY;
    for (int i = 0; i < 3; ++i) {
        if (direction[i] == 0) {
            if (std::abs(from[i]) > half[i]) return {};
            continue;
        }
        const float one = (-half[i] - from[i]) / direction[i], other = (half[i] - from[i]) / direction[i];
        enter = std::max(enter, std::min(one, other));
        leave = std::min(leave, std::max(one, other));
    }
    return enter <= leave ? std::optional<float>(enter) : std::nullopt;
}

}  // namespace

Bounds Solid::GetBounds() const {
    // Each axis adds its reach in every world direction: a square of half size 1, turned by 45
    // degrees, reaches 0.71 + 0.71 = 1.41.
    const Vec3 half = glm::abs(axes[0]) * halfSize.x + glm::abs(axes[1]) * halfSize.y +
                      glm::abs(axes[2]) * halfSize.z + radius;
    return {centre, half * 2.0f};
}

bool Solid::Touches(const Solid& other) const {
    const float reach = radius + other.radius;
    const bool isPoint = halfSize == Vec3(0), isOtherPoint = other.halfSize == Vec3(0);
    if (!isPoint && !isOtherPoint) return GetGap(*this, other) <= reach;
    const Solid &point = isPoint ? *this : other, &box = isPoint ? other : *this;
    // With a point on one side, the distance to the box is simple and needs no solver. A ball of
    // radius 0.5 whose centre is 2.4 from the middle of a box of half size 2 is off by 0.4 and
    // touches.
    const Vec3 off = glm::max(glm::abs(ToAxes(box, point.centre - box.centre)) - box.halfSize, Vec3(0));
    return glm::dot(off, off) <= reach * reach;
}

std::optional<float> Solid::Raycast(Vec3 from, Vec3 direction, float length) const {
    const Vec3 start = ToAxes(*this, from - centre), along = ToAxes(*this, direction);
    const Vec3 off = glm::max(glm::abs(start) - halfSize, Vec3(0));
    // The tests below hold only for a start outside, so a start inside or on the surface ends
    // here.
    if (glm::dot(off, off) <= radius * radius) return {};
    // The capsule case reads its height from y alone and expects the other half sizes to be zero.
    const std::optional<float> met = radius == 0           ? MeetBox(start, along, halfSize)
                                     : halfSize == Vec3(0) ? MeetBall(start, along, radius)
                                                           : MeetCapsule(start, along, halfSize.y, radius);
    return met && *met <= length ? met : std::nullopt;
}

}  // namespace rovane
