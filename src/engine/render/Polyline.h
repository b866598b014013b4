#pragma once

#include "core/List.h"
#include "engine/render/Renderer.h"

namespace rovane {

/// A band through points of the world: routes, ranges, borders, roads. Near the ground it lies flat beneath
/// all solids; higher up it turns to the camera.
class Polyline final : public Renderer {
public:
    List<Vec3> points;
    float width = 0.3f;
    Color color;
    float edge = 0;  // width of an ink line on both sides
    bool isClosed = false;
    bool isRound = false;  // bends through its points in place of corners
    float shift = 0;       // metres to the right of them: the lines of a road have its points
    float dash = 0;        // above 0: pieces of this length ...
    float gap = 0;         // ... and the way between them
    bool isLit = false;    // takes light and shadows, as asphalt does

    Bounds GetBounds() const override;
    static void Describe(Class<Polyline>& c);

protected:
    void Draw(WorldPainter& painter) override;
};

}  // namespace rovane
