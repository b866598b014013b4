#pragma once

#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

/// For what hangs on a widget that follows something: near a border it moves back onto the screen. Stands on
/// an object with a widget, below the screen's panel.
class StaysInView final : public Component {
public:
    // What else lies along the borders, in canvas units.
    Vec2 lowerLeft{32, 32};
    Vec2 upperRight{32, 32};
    Vec2 takenCorner{0, 0};  // at the upper left: width and height of what lies there

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(Class<StaysInView>& c);

private:
    Vec3 home{0, 0, 0};
};

}  // namespace rovane
