#pragma once

#include "engine/render/gl/CanvasPainter.h"
#include "engine/render/gl/SpriteSheet.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

class Camera;
class Object;
class Renderer;

/// Draws what all cameras see, one over the other: each camera's world, then its canvas layers by depth.
class ScreenPainter {
public:
    ScreenPainter();
    ~ScreenPainter();
    void Paint(int width, int height, Vec2 worldSize);
    /// Objects that need not live, from the battle's point of view.
    void PaintStill(const std::vector<Ref<Object>>& roots, Vec3 point, float distance, int width, int height);
    const gl::Target& GetPicture() const { return picture; }
    Screen::Cost GetWorldCost() const { return worldCost; }
    void Prepare();  // a little of what later pictures need

private:
    void Begin(int width, int height);
    void PaintCamera(const Camera& camera);
    int FindFirstSeen(const List<Ref<Camera>>& cameras);
    void PaintWorld(const Camera& camera, const std::vector<Renderer*>& renderers, const Rect& clip);

    WorldPainter world;
    SpriteSheet sprites{world};
    CanvasPainter canvas;
    gl::Target picture, wholeWorld, framedWorld;
    float worldScale = 1;  // of its resolution
    Screen::Cost worldCost;
    int hiddenPictures = 0;  // since the last one of the world
};

}  // namespace rovane
