/*
 * Answers questions of reach, angle and crossing for points in space, and works out a few
 * statistics. The sector test builds on the others: it asks for reach first, then for the angle,
 * and at last for the two edges through the circle test. Both circle functions share one solver,
 * which gives crossings as shares of the segment. The statistics run over lists of whole or
 * floating numbers through common templates, and the chance simulation feeds its tries into them.
 */
#include "core/geometry/MathUtils.h"

#include <cmath>

#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Pools.h"
#include "core/Random.h"

namespace rovane::MathUtils {

int RoundToInt(float x) {
    return RoundHalfUp(x);
}

static float ToleranceOf(float tolerance) {
    return tolerance < 0 ? 0.0001f : tolerance;
}

bool IsNearlyEqual(Vec2 a, Vec2 b, float tolerance) {
    const float most = ToleranceOf(tolerance);
    // The comparison is strict, so a tolerance of 0 finds even identical vectors unequal.
    return std::abs(a.x - b.x) < most && std::abs(a.y - b.y) < most;
}

bool IsNearlyEqual(Vec3 a, Vec3 b, float tolerance) {
    return IsNearlyEqual(Vec2(a.x, a.y), Vec2(b.x, b.y), tolerance) &&
           std::abs(a.z - b.z) < ToleranceOf(tolerance);
}

Vec3 IntersectRayPlane(const Ray& ray, const Plane& plane) {
    const float approach = Dot(plane.normal, ray.direction);
    // A ray almost parallel to the plane gets 0, which avoids a huge or infinite quotient; the
    // answer is then the ray's origin. A plane behind the ray gives a negative value, which is
    // logged too, and the point lies behind the origin.
    const float along = Approximately(approach, 0) ? 0 : -plane.GetDistance(ray.origin) / approach;
    if (!(along > 0))
        Log::Error(
            "Failed to compute intersection between camera ray and reference plane. Make sure the camera "
            "Axes are set up correctly.");
    return ray.origin + ray.direction * along;
}

Vec2 RotateVector2(Vec2 v, float degrees) {
    const Vec2 unit = Normalized(v);
    const float angle = degrees * 0.017453292f, sine = std::sin(angle), cosine = std::cos(angle);
    return Vec2(unit.x * cosine - unit.y * sine, unit.x * sine + unit.y * cosine) * Length(v);
}

float SignedAngleY(Vec3 a, Vec3 b) {
    return Cross(a, b).y < 0 ? -Angle(a, b) : Angle(a, b);
}

bool OnOppositeSides(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
    const Vec3 wall = b - a, normal(-wall.z, wall.y, wall.x);
    // The signs tell the sides apart; a point exactly on the wall gives 0 and so counts as on
    // neither side.
    return Dot(normal, c - a) * Dot(normal, d - a) < 0;
}

bool IsWithinReach(Vec3 a, float radiusA, Vec3 b, float radiusB) {
    const float reach = radiusA + radiusB;
    return Dot(a - b, a - b) <= reach * reach;
}

bool IsInSector(Vec3 target, float targetRadius, Vec3 origin, Vec3 forward, float range, float arc) {
    if (!IsWithinReach(target, targetRadius, origin, range)) return false;
    // Here the target's centre lies within the arc. Otherwise its rim may still reach over one of
    // the two edges, which for an arc of 90 stand at 45 and -45 degrees.
    if (Angle(target - origin, forward) <= arc * 0.5f) return true;
    const auto touchesEdge = [&](float degrees) {
        const Vec3 edge = origin + Turn(degrees, Vec3(0, 1, 0)) * forward * range;
        return SegmentIntersectsCircle(origin, edge, target, targetRadius, false);
    };
    return touchesEdge(arc * 0.5f) || touchesEdge(-arc * 0.5f);
}

namespace {
/// How far along the segment, as shares of it, its line meets the circle.
struct Crossing {
    int count = 0;
    float shares[2];
};
}  // namespace

static Crossing FindCrossing(Vec3 start, Vec3 end, Vec3 center, float radius, bool asLine) {
    const Vec3 way = end - start, offset = start - center;
    const float a = Dot(way, way), b = Dot(offset, way);
    // Puts the line into the circle's equation, a*t*t + 2*b*t + c = 0, and halves b throughout.
    // From x = 0 to 10 with the centre at 5 and radius 3: a = 100, b = -50, c = 16, so root = 900
    // and the shares are 0.2 and 0.8. All three components count, so the circle is really a
    // sphere.
    const float root = b * b - a * (Dot(offset, offset) - radius * radius);
    Crossing result;
    const auto add = [&](float share) {
        if (asLine || (share >= 0 && share <= 1)) result.shares[result.count++] = share;
    };
    if (root == 0) add(-b / a);
    if (root > 0) {
        add((-b - std::sqrt(root)) / a);
        add((std::sqrt(root) - b) / a);
    }
    return result;
}

// Only crossings of the rim count: a segment wholly inside the circle gives false, unless it is
// taken as a line.
bool SegmentIntersectsCircle(Vec3 start, Vec3 end, Vec3 center, float radius, bool asLine) {
    return FindCrossing(start, end, center, radius, asLine).count > 0;
}

PooledList<Vec3> IntersectSegmentCircle(Vec3 start, Vec3 end, Vec3 center, float radius, bool asLine) {
    const Crossing crossing = FindCrossing(start, end, center, radius, asLine);
    PooledList<Vec3> points(crossing.count);
    for (int i = 0; i < crossing.count; ++i) points.Add(start + (end - start) * crossing.shares[i]);
    return points;
}

template <class T>
static float MeanOf(const List<T>& values) {
    float sum = 0;
    for (const T value : values) sum += float(value);
    return sum / float(values.Count());
}

template <class T>
static float VarianceOf(const List<T>& values, bool isSample) {
    const float mean = MeanOf(values);
    float sum = 0;
    for (const T value : values) sum += (float(value) - mean) * (float(value) - mean);
    // For 2 and 4 the mean is 3 and the sum 2, which gives 1 for the whole and 2 for a sample. A
    // sample of one value divides 0 by 0.
    return sum / float(isSample ? values.Count() - 1 : values.Count());
}

float Mean(const List<int>& values) {
    return MeanOf(values);
}
float Mean(const List<float>& values) {
    return MeanOf(values);
}
float Variance(const List<int>& values, bool isSample) {
    return VarianceOf(values, isSample);
}
float Variance(const List<float>& values, bool isSample) {
    return VarianceOf(values, isSample);
}
float StandardDeviation(const List<int>& values, bool isSample) {
    return std::sqrt(Variance(values, isSample));
}
float GeometricMean(float a, float b) {
    return std::sqrt(a * b);
}

float LaunchAngle(float speed, float gravity, float distance) {
    // Solves sin(2 * angle) = gravity * distance / speed² for equal heights: speed 10, gravity 10
    // and distance 5 give 0.5, hence 15 degrees.
    return 0.5f * std::asin(gravity * distance / (speed * speed)) * 57.29578f;
}

RampedChance SimulateRampedChance(int basePercent, float step, int trials) {
    RampedChance result;
    result.maxTries = Ceil(1 / step);
    result.nominalTries = 100 / float(basePercent);
    List<int> tries;
    for (int i = 0; i < trials && step > 0; ++i) {
        for (int j = 1; j <= result.maxTries; ++j) {
            // Try j succeeds with chance j * step: a step of 0.25 gives 25, 50, 75 and 100
            // percent, so maxTries is 4. `basePercent` plays no part here.
            if (Random::Float(0, 1) > float(j) * step) continue;
            tries.Add(j);
            break;
        }
    }
    result.meanTries = Mean(tries);
    result.deviation = StandardDeviation(tries, true);
    result.effectivePercent = 100 / result.meanTries;
    return result;
}

}  // namespace rovane::MathUtils
