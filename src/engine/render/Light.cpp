/*
 * Gives the painter one lamp for each light, with a strength that flickers with the game time.
 */
#include "engine/render/Light.h"

#include <cmath>

#include "core/Time.h"
#include "engine/render/gl/WorldLight.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

Bounds Light::GetBounds() const {
    return {GetObject().GetPosition(), Vec3(2 * range)};
}

void Light::Draw(WorldPainter& painter) {
    const Vec3 at = GetObject().GetPosition();
    // Two waves without a common beat look like a flame.
    const float wave =
        0.5f + 0.25f * std::sin(Time::Now() * 17 + at.x) + 0.25f * std::sin(Time::Now() * 29 + at.z);
    // The wave stays between 0 and 1, so a flicker of 0.3 leaves 70 to 100% of the strength.
    const float power = strength * (1 - flicker * wave) * color.a;
    // The range is measured from the lamp itself: to reach 5 m along the ground from a height of 3
    // it must be 5.83.
    painter.AddLamp({.at = at,
                     .range = std::hypot(range, at.y),
                     .color = Linear(color, power * 1.6f),
                     .halo = PackColor({color.r, color.g, color.b, power * halo})});
}

void Light::Describe(Class<Light>& c) {
    c.Base<Renderer>();
    FIELD(color);
    FIELD(range).Range(0, 100);
    FIELD(strength).Range(0, 4);
    FIELD(halo).Range(0, 1);
    FIELD(flicker).Range(0, 1);
}
COMPONENT(Light);

}  // namespace rovane
