/*
 * Tests points against a sphere, its surface included, and measures their distance from a ray's
 * line.
 */
#pragma once

#include "core/Maths.h"

namespace rovane {

struct SphereBounds {
    Vec3 Center;
    float Radius;

    SphereBounds(Vec3 center, float radius) : Center(center), Radius(radius) {}
    bool Contains(Vec3 point) const { return Contains(Center, Radius, point); }
    static bool Contains(Vec3 center, float radius, Vec3 point) {
        return Dot(point - center, point - center) <= radius * radius;
    }
};

namespace RayMath {
/// From the ray's whole line, both ways.
inline float DistanceToPoint(const Ray& ray, Vec3 point) {
    // The cross product grows with the direction's length, so this is a distance only for a unit
    // direction.
    return Length(Cross(ray.direction, point - ray.origin));
}
}  // namespace RayMath

}  // namespace rovane
