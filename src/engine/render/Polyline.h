#pragma once

#include "core/List.h"
#include "engine/render/Renderer.h"

namespace rovane {

/// A band through points of the world, flat on the ground: routes, ranges, borders.
class Polyline final : public Renderer {
public:
    List<Vec3> points;
    float width = 0.3f;
    Color color;
    float edge = 0;  // width of an ink line on both sides
    bool isClosed = false;
    float dash = 0;  // above 0: pieces of this length with gaps as long

    Bounds GetBounds() const override;
    static void Describe(Class<Polyline>& c);

protected:
    void Draw(WorldPainter& painter) override;
};

}  // namespace rovane
