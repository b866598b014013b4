#include "engine/render/Light.h"

#include <cmath>

#include "core/Time.h"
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
    const float power = strength * (1 - flicker * wave) * color.a;
    const Color pool{color.r, color.g, color.b, power * 0.30f},
        halo{color.r, color.g, color.b, power * 0.75f};
    if (at.y < range)
        painter.AddPuff({.at = Vec3(at.x, 0, at.z), .radius = range, .isFlat = 1, .color = Pack(pool)}, true);
    painter.AddPuff({.at = at, .radius = range * 0.14f, .color = Pack(halo)}, true);
}

void Light::Describe(Class<Light>& c) {
    c.Base<Renderer>();
    FIELD(color);
    FIELD(range).Range(0, 100);
    FIELD(strength).Range(0, 4);
    FIELD(flicker).Range(0, 1);
}
COMPONENT(Light);

}  // namespace rovane
