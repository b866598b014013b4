#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Canvas;

/// Flat things that one camera draws in one go: a Panel is one. Cameras draw their layers by depth, after the
/// 3D scene. Models that stand below this object come right after it, on a depth buffer of their own, so
/// they cover its widgets and the next layer covers them.
class CanvasLayer : public Component {
public:
    virtual int GetLayerDepth() const = 0;
    virtual void Draw(Canvas& canvas) = 0;

    /// What cuts off models below this object, in pixels of the picture; an empty one: nothing.
    virtual Rect GetModelClip() const { return {}; }

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace rovane
