#pragma once

#include "core/Dict.h"
#include "core/List.h"
#include "engine/render/Renderer.h"

namespace rovane {

/// The plane that a scene stands on, in three colours that run into each other, with grass and pebbles.
/// Without one, cameras see through to what was drawn before.
class Ground final : public Renderer {
public:
    std::string light;   // hour and weather, of the theme's "world.light"; none: a clear evening
    List<Color> colors;  // pale, dark, green; none: the theme's
    float fogFrom = 0;   // metres from the middle of the picture; 0: begins at its border
    float fogTo = 0;
    Color fog{0, 0, 0, 0};  // transparent: the theme's
    float grass = 0.10f;    // tufts for each square metre
    float pebbles = 0.02f;
    float scrub = 0.008f;
    Dict<float> plants;  // models that one walks through; each number multiplies `scrub`
    List<Rect> bare;     // nothing grows here, nor on roads, yards and water
    Rect neighbour;      // another scene stands there: who looks at it sees its ground and its light
    int seed = 1;        // neighbours share it, or the pattern leaps where they meet
    float daylight = 1;  // below 1 dusk falls

    Ground();
    Bounds GetBounds() const override;
    static void Describe(Class<Ground>& c);

protected:
    void Draw(WorldPainter& painter) override;
    void DrawLast(WorldPainter& painter) override;

private:
    float GetShare(Vec2 at) const;
    void Scatter(WorldPainter& painter, const std::string& plant, float perMetre, int salt,
                 const std::vector<std::uint32_t>& paint) const;
    bool IsBare(const WorldPainter& painter, Vec2 at) const;
};

}  // namespace rovane
