/*
 * Resizes, moves and blends a flat box kept as two corners. Each setter reads the property to
 * preserve before it overwrites the corners.
 */
#include "core/geometry/Boundary.h"

#include "core/Class.h"

namespace rovane {

void Boundary::SetSize(Vec2 size) {
    const Vec2 center = GetCenter();
    // Around the center (5, 5), a size of (4, 2) gives (3, 4) to (7, 6).
    boundMin = center - size * 0.5f;
    boundMax = center + size * 0.5f;
}

void Boundary::SetCenter(Vec2 center) {
    const Vec2 half = GetSize() * 0.5f;
    boundMin = center - half;
    boundMax = center + half;
}

Boundary Boundary::Lerp(const Boundary& a, const Boundary& b, float share) {
    // The qualified name is needed because the member Lerp hides the free one.
    return {rovane::Lerp(a.boundMin, b.boundMin, share), rovane::Lerp(a.boundMax, b.boundMax, share)};
}

void Boundary::Describe(Class<Boundary>& c) {
    FIELD(boundMin);
    FIELD(boundMax);
}

}  // namespace rovane
