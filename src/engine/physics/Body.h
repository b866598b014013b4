#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Marks what moves through the world. Only colliders on or below a body enter triggers and touch
/// others, so scenery reports nothing.
class Body final : public Component {
public:
    static void Describe(Class<Body>& c);
};

}  // namespace rovane
