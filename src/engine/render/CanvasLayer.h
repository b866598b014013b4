#pragma once

#include "core/Maths.h"

namespace rovane {

class Canvas;
class Object;

/// Flat things that one camera draws in one go: a Panel is one. Cameras draw their layers by depth, after the
/// 3D scene. Models that stand below this object come right after it, on a depth buffer of their own, so
/// they cover its widgets and the next layer covers them.
class CanvasLayer {
public:
    virtual const Object& GetLayerObject() const = 0;
    virtual int GetLayerDepth() const = 0;
    virtual void Draw(Canvas& canvas) = 0;

    /// What cuts off models below this object, in pixels of the screen; an empty one: nothing.
    virtual Rect GetModelClip() const { return {}; }
    virtual bool HidesAll() const { return false; }  // nobody sees what earlier cameras draw

    /// From OnEnable and OnDisable. Layers of one depth are drawn in the order in which they were shown.
    void ShowLayer();
    void HideLayer();

protected:
    ~CanvasLayer() { HideLayer(); }
};

}  // namespace rovane
