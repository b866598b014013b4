#pragma once

#include "core/Vec.h"

namespace rovane {

/// Of a picture: as it is, of what one can't use or have yet, in the shade; and of a number that isn't
/// enough, as light as it must be on a dark panel.
inline constexpr Color White{1, 1, 1, 1}, Grey{0.5f, 0.5f, 0.5f, 1}, Dark{0.3f, 0.3f, 0.3f, 1},
    Red{1, 0.42f, 0.35f, 1};

}  // namespace rovane
