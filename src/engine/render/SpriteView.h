#pragma once

#include "engine/render/Renderer.h"
#include "engine/resources/Asset.h"

namespace rovane {

class Atlas;

/// A sprite in the world: flat on its object's x and y axes, or turned to the camera.
class SpriteView final : public Renderer {
public:
    Asset<Atlas> atlas;  // none: the game's own
    std::string spriteName;
    Vec2 size{1, 1};  // in metres
    Color color;
    bool facesCamera = false;

    Bounds GetBounds() const override;
    static void Describe(Class<SpriteView>& c);

protected:
    void Draw(WorldPainter& painter) override;
};

}  // namespace rovane
