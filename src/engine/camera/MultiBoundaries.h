#pragma once

#include "core/List.h"
#include "core/geometry/Boundary.h"

namespace rovane {

/// The area of a touch camera: rectangles on the ground, the nearest of which counts.
struct MultiBoundaries {
    List<Boundary> ListBoundaries;

    bool IsEmpty() const { return ListBoundaries.IsEmpty(); }
    static void Describe(Class<MultiBoundaries>& c);
};

}  // namespace rovane
