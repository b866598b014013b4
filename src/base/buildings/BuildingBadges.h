#pragma once

#include <vector>

#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// The round badges over a building. They stand in the world, and whatever the screen shows lies over them:
/// where that would cover half of one, they hang lower on their building, or give way.
class BuildingBadges final : public Component {
public:
    /// Those of all buildings, beside the names, clocks and buttons on this screen. For every late frame,
    /// once these have their places.
    static void KeepClear(const Object& screen, const Camera& world);

    void OnCreate() override;
    static void Describe(Class<BuildingBadges>& c);

private:
    Vec3 home{0};
};

}  // namespace rovane
