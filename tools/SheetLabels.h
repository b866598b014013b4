#pragma once

#include <vector>

#include "engine/render/Camera.h"
#include "engine/render/CanvasLayer.h"

namespace rovane {

/// Bare ground, a camera to be placed, and names below what stands there. `ShowLayer` draws them, too.
class SheetLabels final : public CanvasLayer {
public:
    explicit SheetLabels(float height = 0);  // of the letters, in pixels; 0: as the theme's labels

    const Object& GetLayerObject() const override { return camera->GetObject(); }
    int GetLayerDepth() const override { return 0; }
    void Draw(Canvas& canvas) override;

    const Ref<Camera> camera;
    std::vector<std::pair<std::string, Vec3>> texts;

private:
    float height;
};

}  // namespace rovane
