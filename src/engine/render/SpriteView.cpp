/*
 * Draws a named sprite as triangles in the world. Draw finds it in the atlas, spans a rectangle
 * around the object's position and adds the sprite's plate, if it has one, before the picture
 * itself. A sprite that the atlas does not know draws nothing.
 */
#include "engine/render/SpriteView.h"

#include "engine/render/Atlas.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/SpriteSheet.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

Bounds SpriteView::GetBounds() const {
    // A cube and not a flat box, because a sprite turned to the camera leaves its object's plane.
    // A size of 2 by 1 gives 1 metre to every side.
    const float half = std::max(size.x, size.y) * 0.5f;
    return BoundsAround(Vec3(-half), Vec3(half));
}

void SpriteView::Draw(WorldPainter& painter) {
    const Shared<Atlas> source = atlas ? atlas : Atlas::GetDefault();
    const Sprite2D* sprite = source ? source->Find(spriteName) : nullptr;
    if (!sprite) return;
    const Object& object = GetObject();
    const glm::mat4& view = painter.view->view;
    Vec3 right = object.GetRight(), up = object.GetUp();
    if (facesCamera) {
        // The rows of the view matrix are the camera's axes in the world. glm counts columns
        // first, so a row is read with the second index fixed.
        right = {view[0][0], view[1][0], view[2][0]};
        up = {view[0][1], view[1][1], view[2][1]};
    }
    right *= size.x * 0.5f * object.GetScale().x;
    up *= size.y * 0.5f * object.GetScale().y;
    const auto add = [&](const Rect& uv, std::uint32_t paint, unsigned texture) {
        const Vec3 at = object.GetPosition();
        const MeshVertex corners[] = {{at - right - up, {uv.x, uv.y}, paint},
                                      {at + right - up, {uv.XMax(), uv.y}, paint},
                                      {at - right + up, {uv.x, uv.YMax()}, paint},
                                      {at + right + up, {uv.XMax(), uv.YMax()}, paint}};
        // Both triangles share the corners 1 and 2 and run the same way round.
        const int order[] = {0, 1, 2, 2, 1, 3};
        painter.AddTriangles(corners, order, texture, WorldPainter::Ground::Above);
    };
    if (!sprite->plate.empty()) {
        Color plate = Theme::GetBox(sprite->plate).top;
        plate = {plate.r * color.r, plate.g * color.g, plate.b * color.b, plate.a * color.a};
        // A rectangle without extent gives all four corners the same uv, so the plate is one even
        // colour.
        add({1, 1, 0, 0}, PackColor(plate), 0);
    }
    if (const SpriteSheet::Entry* entry = painter.sprites->Find(*sprite))
        add(entry->uv, PackColor(color), entry->texture);
}

void SpriteView::Describe(Class<SpriteView>& c) {
    c.Base<Renderer>();
    FIELD(atlas);
    FIELD(spriteName).Naming(Names::Sprite);
    FIELD(size);
    FIELD(color);
    FIELD(facesCamera);
}
COMPONENT(SpriteView);

}  // namespace rovane
