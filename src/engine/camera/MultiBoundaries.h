#pragma once

#include "core/List.h"
#include "core/geometry/Boundary.h"

namespace rovane {

/// The area of a touch camera: rectangles on the ground.
struct MultiBoundaries {
    List<Boundary> ListBoundaries;

    bool IsEmpty() const { return ListBoundaries.IsEmpty(); }
    const Boundary& GetNearest(Vec2 point) const;  // the first that holds the point, else the one next to it
    static void Describe(Class<MultiBoundaries>& c);
};

}  // namespace rovane
