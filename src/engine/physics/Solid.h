#pragma once

#include <optional>

#include "core/Maths.h"

namespace rovane {

/// A box turned any way, with rounded edges. Without a size it is a ball, with a height alone a capsule:
/// so every collider and every question is one of these.
struct Solid {
    Vec3 centre{0};
    Vec3 axes[3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};  // where its own x, y and z point, of length 1
    Vec3 halfSize{0};                                  // without the rounding
    float radius = 0;

    Bounds GetBounds() const;
    bool Touches(const Solid& other) const;
    /// How far along the direction, of length 1, the surface is. A ray does not hit what it starts in.
    std::optional<float> Raycast(Vec3 from, Vec3 direction, float length) const;
};

}  // namespace rovane
