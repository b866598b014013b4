#pragma once

#include "core/Maths.h"
#include "core/Pools.h"

/// Reach, sectors, lines and circles, angles on the ground, and statistics.
namespace rovane::MathUtils {

int RoundToInt(float x);  // halves go up: 2.5 gives 3, -2.5 gives -2

/// Every component differs by less; a negative tolerance means 0.0001.
bool IsNearlyEqual(Vec2 a, Vec2 b, float tolerance = -1);
bool IsNearlyEqual(Vec3 a, Vec3 b, float tolerance = -1);

/// Where a camera's ray meets the plane. A ray that never does is logged and answers with a point of its
/// line.
Vec3 IntersectRayPlane(const Ray& ray, const Plane& plane);
Vec2 RotateVector2(Vec2 v, float degrees);
float SignedAngleY(Vec3 a, Vec3 b);  // -180 to 180; from x to z is -90
/// Whether c and d lie on different sides of the wall that stands on a and b.
bool OnOppositeSides(Vec3 a, Vec3 b, Vec3 c, Vec3 d);

bool IsWithinReach(Vec3 a, float radiusA, Vec3 b, float radiusB);
/// Whether a round target touches the sector that a weapon at `origin` covers; `arc` is its whole angle.
bool IsInSector(Vec3 target, float targetRadius, Vec3 origin, Vec3 forward, float range, float arc);

/// With `asLine` the line goes on beyond both ends.
bool SegmentIntersectsCircle(Vec3 start, Vec3 end, Vec3 center, float radius, bool asLine);
/// No, one or two points, the one nearer to the start first.
PooledList<Vec3> IntersectSegmentCircle(Vec3 start, Vec3 end, Vec3 center, float radius, bool asLine);

// Of no values: not-a-number. A sample divides by one value less.
float Mean(const List<int>& values);
float Mean(const List<float>& values);
float Variance(const List<int>& values, bool isSample);
float Variance(const List<float>& values, bool isSample);
float StandardDeviation(const List<int>& values, bool isSample);
float GeometricMean(float a, float b);

/// The lower angle, in degrees, at which a shot of this speed comes down at this distance; not-a-number when
/// it is out of reach.
float LaunchAngle(float speed, float gravity, float distance);

/// What a chance that grows by `step` with every failed try comes to.
struct RampedChance {
    int maxTries = 0;
    float nominalTries = 0;  // of the plain chance
    float meanTries = 0;
    float deviation = 0;
    float effectivePercent = 0;
};
RampedChance SimulateRampedChance(int basePercent, float step, int trials);

}  // namespace rovane::MathUtils
