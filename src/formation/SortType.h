#pragma once

#include "core/Enum.h"

namespace rovane {

/// What the editor's lists are ordered by. Vehicles know the first two.
ENUM(SortType, Level, Rarity, Type, Offense, Defense)

}  // namespace rovane
