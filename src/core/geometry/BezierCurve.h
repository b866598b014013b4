#pragma once

#include <string>

#include "core/Vec.h"

namespace rovane {

/// One cubic Bezier segment from p1 to p2 with their handles.
class BezierCurve {
public:
    BezierCurve() = default;
    BezierCurve(Vec3 p1, Vec3 h1, Vec3 h2, Vec3 p2) { Set(p1, h1, h2, p2); }
    void Set(Vec3 p1, Vec3 h1, Vec3 h2, Vec3 p2);
    bool CheckStraight() const;

    Vec3 GetPoint(float t) const;  // 0 to 1 from end to end, and beyond
    Vec3 GetTangent(float t) const;
    float GetLength(int steps) const;  // of so many chords
    std::string ToString() const;

    Vec3 p1{0}, h1{0}, p2{0}, h2{0};
    bool isStraight = true;
};

}  // namespace rovane
