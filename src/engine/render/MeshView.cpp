/*
 * Draws triangles that other code has set. Draw moves each vertex into the world itself,
 * multiplies its colour by that of the whole mesh, checks the indices and passes everything to the
 * painter in one call.
 */
#include "engine/render/MeshView.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/render/gl/PlaceModel.h"
#include "engine/render/gl/TextureHandle.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

Bounds MeshView::GetBounds() const {
    if (vertices.IsEmpty()) return {GetObject().GetPosition(), Vec3(0)};
    Vec3 low = vertices[0], high = low;
    for (const Vec3& vertex : vertices) {
        low = glm::min(low, vertex);
        high = glm::max(high, vertex);
    }
    return BoundsAround(low, high);
}

void MeshView::Draw(WorldPainter& painter) {
    const Object& object = GetObject();
    glm::mat3 turn = ToMatrix(object.GetRotation());
    // Scales the columns, so a vertex is first scaled along the object's own axes and then turned.
    for (int i = 0; i < 3; ++i) turn[i] *= object.GetScale()[i];
    const Vec3 at = object.GetPosition();

    // All MeshViews share this list, so only one may draw at a time.
    static std::vector<MeshVertex> corners;  // kept for its memory: the fog has 63,000
    corners.resize(std::size_t(vertices.Count()));
    const int colored = colors.Count(), mapped = uv.Count();
    const std::uint32_t plain = PackColor(color);
    for (int i = 0; i < vertices.Count(); ++i) {
        MeshVertex& corner = corners[std::size_t(i)];
        corner.at = turn * vertices.begin()[i] + at;
        // Without a texture the first number is the opacity, so a vertex without UV is fully
        // visible.
        corner.uv = i < mapped ? uv.begin()[i] : Vec2(1, 0);
        corner.color = plain;
        // Vertices beyond the end of `colors` keep the plain colour.
        if (i >= colored) continue;
        const Color& own = colors.begin()[i];
        corner.color = PackColor({own.r * color.r, own.g * color.g, own.b * color.b, own.a * color.a});
    }
    // Drops an unfinished triangle at the end: of 8 indices 6 are used.
    const int count = triangles.Count() / 3 * 3;
    // Checked before the painter gets them, as an index outside the list would read foreign
    // memory.
    const bool isSound = std::all_of(triangles.begin(), triangles.begin() + count,
                                     [&](int index) { return index >= 0 && index < vertices.Count(); });
    if (!isSound) ThrowNone("a vertex of MeshView");
    painter.AddTriangles(corners, {triangles.begin(), std::size_t(count)},
                         texture ? TextureHandle::Of(*texture) : 0, WorldPainter::Ground::Above);
}

void MeshView::Describe(Class<MeshView>& c) {
    c.Base<Renderer>();
    FIELD(vertices);
    FIELD(colors);
    FIELD(uv);
    FIELD(triangles);
    FIELD(texture);
    FIELD(color);
}
COMPONENT(MeshView);

}  // namespace rovane
