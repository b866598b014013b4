#pragma once

#include "core/Maths.h"

namespace rovane {

/// A rectangle on the ground: x and z as the two components.
struct Boundary {
    Vec2 boundMin{0};
    Vec2 boundMax{0};

    Vec2 GetSize() const { return boundMax - boundMin; }
    void SetSize(Vec2 size);  // the centre stays
    Vec2 GetCenter() const { return (boundMin + boundMax) * 0.5f; }
    void SetCenter(Vec2 center);  // the size stays

    static Boundary Lerp(const Boundary& a, const Boundary& b, float share);
    bool operator==(const Boundary&) const = default;
    static void Describe(Class<Boundary>& c);
};

}  // namespace rovane
