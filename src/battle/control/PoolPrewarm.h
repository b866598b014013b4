#pragma once

#include "engine/scene/Routine.h"

/// Makes in advance what a scene's spawners will need, so that no battle stops to build it.
namespace rovane::PoolPrewarm {

Routine PrewarmSpawners();

}  // namespace rovane::PoolPrewarm
