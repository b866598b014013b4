#pragma once

#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

class WorldPainter;

/// Something that cameras draw, when their mask holds its layer.
class Renderer : public Component {
public:
    bool isShown = true;

    virtual Bounds GetBounds() const = 0;  // in the world

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Renderer>& c);

protected:
    friend class ScreenPainter;
    virtual void Draw(WorldPainter& painter) = 0;
    /// After all others: for what has to know where they lie.
    virtual void DrawLast(WorldPainter&) {}

    /// Around points of the object's own space.
    Bounds BoundsAround(Vec3 low, Vec3 high) const;

private:
    int place = -1;  // among all that are switched on
};

}  // namespace rovane
