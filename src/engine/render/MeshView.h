#pragma once

#include "core/List.h"
#include "engine/render/Renderer.h"
#include "engine/resources/Asset.h"

namespace rovane {

class Texture;

/// Triangles that code sets, in the object's own space. Without a texture the first UV number is the opacity.
class MeshView final : public Renderer {
public:
    List<Vec3> vertices;
    List<Color> colors;  // none, or one for each vertex
    List<Vec2> uv;
    List<int> triangles;  // three indices each
    Asset<Texture> texture;
    Color color;

    Bounds GetBounds() const override;
    static void Describe(Class<MeshView>& c);

protected:
    void Draw(WorldPainter& painter) override;
};

}  // namespace rovane
