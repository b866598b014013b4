#include "core/geometry/CapsuleArea.h"

namespace rovane {

bool CapsuleArea::Contains(Vec3 point) const {
    const Vec3 way = End - Start;
    const float length = Dot(way, way);
    const float share = length > 0 ? Clamp01(Dot(point - Start, way) / length) : 0;
    return Distance(point, Start + way * share) <= Radius;
}

}  // namespace rovane
