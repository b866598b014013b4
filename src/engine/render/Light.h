#pragma once

#include "engine/render/Renderer.h"

namespace rovane {

/// A soft disc of light on ground and things: lamps, headlamps, fires.
class Light final : public Renderer {
public:
    Color color{1, 0.85f, 0.55f, 1};
    float range = 5;
    float strength = 1;
    float halo = 0.6f;  // of the lamp itself
    float flicker = 0;  // share of the strength

    Bounds GetBounds() const override;
    static void Describe(Class<Light>& c);

protected:
    void Draw(WorldPainter& painter) override;
};

}  // namespace rovane
