#pragma once

#include "core/Maths.h"

namespace rovane {

/// All points that are near enough to a line between two points: rounded at both ends.
class CapsuleArea {
public:
    CapsuleArea(Vec3 start, Vec3 end, float radius) : Start(start), End(end), Radius(radius) {}

    /// Lies along the direction, its middle at the centre.
    static CapsuleArea FromCenter(Vec3 centre, Vec3 direction, float length, float radius);

    Vec3 GetStart() const { return Start; }
    Vec3 GetEnd() const { return End; }
    Vec3 GetCenter() const { return (Start + End) * 0.5f; }
    float GetRadius() const { return Radius; }
    float DistanceTo(Vec3 point) const;  // from the line
    bool Contains(Vec3 point) const;

private:
    Vec3 Start, End;
    float Radius;
};

}  // namespace rovane
