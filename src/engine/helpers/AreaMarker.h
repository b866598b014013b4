#pragma once

#include "engine/scene/Object.h"

namespace rovane {

struct Boundary;
class SpriteView;

/// Shows a rectangle on the ground: a fill and a frame.
class AreaMarker final : public Component {
public:
    Ref<SpriteView> spIn, spOut;

    void Show(const Boundary& area, Color inner, Color outer);
    static void Describe(Class<AreaMarker>& c);
};

}  // namespace rovane
