#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Marks its object, and nothing more.
class EmptyMarker final : public Component {
public:
    static void Describe(Class<EmptyMarker>& c);
};

}  // namespace rovane
