#pragma once

#include "engine/render/Renderer.h"

namespace rovane {

/// A flat shape on the ground below its object: a straight road, lane dashes, stains, selection rings,
/// targets.
class GroundMark final : public Renderer {
public:
    Vec2 size{1, 1};   // in metres, along the object's x and z
    float radius = 0;  // of the corners; half the size makes a circle
    float ring = 0;    // above 0 only a band of this width shows
    float edge = 0;    // width of the ink line along its borders
    float blur = 0;
    float rough = 0;  // metres that the border crumbles: old asphalt, a shore
    Color color;
    bool isWater = false;   // ripples, with foam along the border
    bool isBright = false;  // a sign, not paint: bright in the shadow too, and over all else on the ground
    int count = 1;          // copies in a row ...
    Vec2 step{0, 0};        // ... so far apart

    Bounds GetBounds() const override;
    static void Describe(Class<GroundMark>& c);

protected:
    bool CoversGround() const;
    void Draw(WorldPainter& painter) override;
};

}  // namespace rovane
