/*
 * Evaluates a cubic Bezier curve and measures it by chords. Set stores the points and works out
 * isStraight from them, which lets GetLength skip the sampling; writing to the point fields
 * directly does not renew that flag.
 */
#include "core/geometry/BezierCurve.h"

#include "core/Format.h"
#include "core/Maths.h"

namespace rovane {

void BezierCurve::Set(Vec3 newP1, Vec3 newH1, Vec3 newH2, Vec3 newP2) {
    p1 = newP1;
    h1 = newH1;
    h2 = newH2;
    p2 = newP2;
    isStraight = CheckStraight();
}

bool BezierCurve::CheckStraight() const {
    // Compares a squared length, so a cross product shorter than 0.00001 counts as zero.
    const auto isZero = [](Vec3 v) { return Dot(v, v) < 1e-10f; };
    return isZero(Cross(p2 - p1, h1 - p1)) && isZero(Cross(p2 - p1, h2 - p2));
}

Vec3 BezierCurve::GetPoint(float t) const {
    const float u = 1 - t;
    return p1 * (u * u * u) + h1 * (3 * u * u * t) + h2 * (3 * u * t * t) + p2 * (t * t * t);
}

// The derivative, not brought to length 1: at t = 0 it is 3 * (h1 - p1).
Vec3 BezierCurve::GetTangent(float t) const {
    const float u = 1 - t;
    return (h1 - p1) * (3 * u * u) + (h2 - h1) * (6 * u * t) + (p2 - h2) * (3 * t * t);
}

float BezierCurve::GetLength(int steps) const {
    if (isStraight) return Distance(p1, p2);
    if (steps < 1) return 0;
    float length = 0;
    Vec3 last = p1;
    // Four steps sample 0.25, 0.5 and 0.75; the last chord ends in p2 itself, free of rounding.
    for (int i = 1; i < steps; ++i) {
        const Vec3 next = GetPoint(float(i) / float(steps));
        length += Distance(last, next);
        last = next;
    }
    return length + Distance(last, p2);
}

std::string BezierCurve::ToString() const {
    std::string text = "BezierCurve contents:";
    const auto add = [&](const char* name, Vec3 v) {
        text += Format("\n{0} ({1:F1}, {2:F1}, {3:F1})", name, v.x, v.y, v.z);
    };
    add("P1", p1);
    add("H1", h1);
    add("H2", h2);
    add("P2", p2);
    return text;
}

}  // namespace rovane
