#pragma once

#include "engine/scene/Object.h"

namespace rovane {

struct Bounds;
class WorldPainter;

/// Something that cameras draw, when their mask holds its layer.
class Renderer : public Component {
public:
    bool isShown = true;

    virtual Bounds GetBounds() const = 0;  // in the world
    bool IsVisible() const;                // inside what any camera sees

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Renderer>& c);

protected:
    friend class WorldPainter;
    virtual void Draw(WorldPainter& painter) = 0;
};

}  // namespace rovane
