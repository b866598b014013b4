#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Rings that draw the eye to something on the map, below `parent`; none without their template.
Ref<Object> ShowHighlight(const Ref<Object>& parent);

}  // namespace rovane
