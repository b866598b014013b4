#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class BoxCollider;

/// Frames an area on the ground. Give it back to the pool.
Ref<Object> ShowAreaHighlight(const BoxCollider& area);

}  // namespace rovane
