#pragma once

#include <vector>

namespace rovane {

class Camera;
class CanvasLayer;
class Renderer;

/// All that can be drawn right now, each kind in the order in which it was switched on.
struct DrawList {
    std::vector<Camera*> cameras;
    std::vector<Renderer*> renderers;
    std::vector<CanvasLayer*> layers;
};

}  // namespace rovane
