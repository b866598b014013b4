/*
 * Turns a mark and its copies into MarkInstances for the painter. Draw fills in one instance and
 * moves only its centre from copy to copy. Marks that hide what lies below are also added as
 * covers, which Ground reads to keep plants off them.
 */
#include "engine/render/GroundMark.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Theme.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

Bounds GroundMark::GetBounds() const {
    const Vec3 half(size.x * 0.5f, 0, size.y * 0.5f),
        way(step.x * float(count - 1), 0, step.y * float(count - 1));
    // The row stretches the box only to the side it runs to: three copies of 1 m with a step of -2
    // reach from -4.5 to 0.5 in x.
    return BoundsAround(-half - Vec3(std::max(-way.x, 0.f), 0, std::max(-way.z, 0.f)),
                        half + Vec3(std::max(way.x, 0.f), 0, std::max(way.z, 0.f)));
}

/// Roads, yards and water do; stains, shadows, dashes and signs don't.
bool GroundMark::CoversGround() const {
    return color.a > 0.9f && blur < 0.5f && ring <= 0 && !isBright && std::min(size.x, size.y) > 1;
}

void GroundMark::Draw(WorldPainter& painter) {
    const Object& object = GetObject();
    const Vec3 right = object.GetRight(), scale = object.GetScale();
    MarkInstance mark;
    mark.half = size * Vec2(scale.x, scale.z) * 0.5f;
    // Only the direction on the ground counts. The lower limit avoids a division by zero when the
    // object's right side points straight up.
    const float length = std::max(std::hypot(right.x, right.z), 1e-4f);
    mark.turn = {right.x / length, right.z / length};
    // Never more than half the shorter side: 4 by 2 m with a radius of 3 gets 1.
    mark.radius = std::min({radius * scale.x, mark.half.x, mark.half.y});
    mark.ring = ring;
    mark.edge = edge;
    mark.blur = blur;
    // One number for three kinds: -1 water, 0 paint, 1 a bright sign. Water wins if both are set.
    mark.glow = isWater ? -1.f : float(isBright);
    mark.rough = rough;
    mark.color = PackColor(color);
    mark.edgeColor = PackColor(Theme::GetColor("ink"));
    for (int i = 0; i < count; ++i) {
        const Vec3 at = object.ToWorld(Vec3(step.x, 0, step.y) * float(i));
        mark.centre = {at.x, at.z};
        painter.AddMark(mark);
        if (CoversGround()) painter.AddCover({mark.centre, mark.half, mark.turn, mark.radius});
    }
}

void GroundMark::Describe(Class<GroundMark>& c) {
    c.Base<Renderer>();
    FIELD(size);
    FIELD(radius).Range(0, 100);
    FIELD(ring).Range(0, 100);
    FIELD(edge).Range(0, 10);
    FIELD(blur).Range(0, 10);
    FIELD(rough).Range(0, 5);
    FIELD(color);
    FIELD(isWater);
    FIELD(isBright);
    FIELD(count).Range(1, 1000);
    FIELD(step);
}
COMPONENT(GroundMark);

}  // namespace rovane
