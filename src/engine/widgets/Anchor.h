#pragma once

#include <cmath>

#include "core/Type.h"

namespace rovane {

/// Where one side of a widget lies: `share` of the way across its parent (0 left or bottom, 1 right or top),
/// then `offset` units on. In data [share, offset]; a side that is not given is free.
struct AnchorSide {
    float share = NAN;
    float offset = 0;
    bool IsSet() const { return !std::isnan(share); }
};

/// Both sides of a direction set the size, one alone moves the widget.
struct Anchor {
    AnchorSide left{}, right{}, bottom{}, top{};
    static void Describe(Class<Anchor>& c);
};

/// Data gives a side as it gives a point: two numbers.
template <>
struct TypeFor<AnchorSide> {
    static const Type& Get();
};

}  // namespace rovane
