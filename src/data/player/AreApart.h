#pragma once

#include <cmath>

#include "core/DateTime.h"

namespace rovane {

/// Whether two copies of one date differ so much that it shows: each reply reckons them anew.
inline bool AreApart(DateTime a, DateTime b) {
    return std::abs((a - b).TotalSeconds()) > 5;
}

/// The same for timers: one that does not run is not apart from anything.
inline bool AreTimersApart(DateTime a, DateTime b) {
    return a != DateTime() && b != DateTime() && AreApart(a, b);
}

}  // namespace rovane
