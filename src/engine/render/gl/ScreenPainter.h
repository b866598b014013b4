#pragma once

#include "engine/render/gl/CanvasPainter.h"
#include "engine/render/gl/SpriteSheet.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

class Camera;
class Renderer;
struct DrawList;

/// Draws what all cameras see, one over the other: each camera's world, then its canvas layers by depth.
class ScreenPainter {
public:
    ScreenPainter() { world.sprites = &sprites; }
    void Paint(int width, int height, Vec2 worldSize);
    const gl::Target& GetPicture() const { return picture; }
    void Prepare();  // a little of what later pictures need

private:
    void PaintCamera(const Camera& camera);
    void PaintWorld(const Camera& camera, const std::vector<Renderer*>& renderers, const Rect& clip);

    WorldPainter world;
    SpriteSheet sprites{world};
    CanvasPainter canvas;
    gl::Target picture, worldPicture;
    float worldScale = 1;  // of its resolution
};

}  // namespace rovane
