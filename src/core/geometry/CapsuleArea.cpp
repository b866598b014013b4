/*
 * Measures how far a point lies from a segment, and takes those within the radius as inside.
 */
#include "core/geometry/CapsuleArea.h"

namespace rovane {

CapsuleArea CapsuleArea::FromCenter(Vec3 centre, Vec3 direction, float length, float radius) {
    const Vec3 half = Normalized(direction) * (length / 2);
    return {centre - half, centre + half, radius};
}

float CapsuleArea::DistanceTo(Vec3 point) const {
    const Vec3 way = End - Start;
    const float length = Dot(way, way);
    // `length` is squared here; when both ends coincide, share 0 measures from Start instead of
    // dividing by zero.
    const float share = length > 0 ? Clamp01(Dot(point - Start, way) / length) : 0;
    return Distance(point, Start + way * share);
}

bool CapsuleArea::Contains(Vec3 point) const {
    return DistanceTo(point) <= Radius;
}

}  // namespace rovane
