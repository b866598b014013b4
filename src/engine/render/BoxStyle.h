#pragma once

#include "core/Vec.h"

namespace rovane {

/// How a panel, button, cell, bar or badge looks: everything but its place. `Theme::GetBox` has the usual
/// ones.
struct BoxStyle {
    enum class Shape { Box, Diamond, Circle };
    Shape shape = Shape::Box;
    float radius = 0;  // of the outer corners; never more than half the shorter side
    float edge = 0;    // width of the outline, inside the size
    float lip = 0;     // the darker lower border that gives a button its height
    float sink = 0;    // how far a pressed face has gone down; the lip shrinks by as much

    Color edgeColor{0, 0, 0, 0};
    Color lipColor{0, 0, 0, 0};
    Color top{1, 1, 1, 1}, bottom{1, 1, 1, 1};  // the face, as a gradient
    Color shine{0, 0, 0, 0};                    // a thin light along the face's upper side

    Color shadow{0, 0, 0, 0};
    float shadowY = 0;  // downwards
    float shadowBlur = 0;

    Color ring{0, 0, 0, 0};  // a second line: inside a sign, outside a chosen cell
    float ringWidth = 0;
    float ringInset = 0;  // from the outer border; below 0 it runs outside

    Color stripe{0, 0, 0, 0};  // hazard stripes over the face
    float stripeWidth = 0;
};

}  // namespace rovane
