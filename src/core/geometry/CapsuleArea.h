#pragma once

#include "core/Maths.h"

namespace rovane {

/// All points that are near enough to a line between two points: rounded at both ends.
class CapsuleArea {
public:
    CapsuleArea(Vec3 start, Vec3 end, float radius) : Start(start), End(end), Radius(radius) {}

    Vec3 GetStart() const { return Start; }
    Vec3 GetEnd() const { return End; }
    float GetRadius() const { return Radius; }
    bool Contains(Vec3 point) const;

private:
    Vec3 Start, End;
    float Radius;
};

}  // namespace rovane
