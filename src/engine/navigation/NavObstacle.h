#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class NavWorld;

/// A box that, while switched on, is cut out of every navigation mesh: gone and back in the next frame.
class NavObstacle final : public Component {
public:
    Vec3 center{0}, size{1};
    bool hasRoundEnds = false;  // seen from above

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<NavObstacle>& c);

private:
    friend class Navigation;
    void Update(NavWorld& world);

    int cut = -1;  // its number there, once it is cut out
};

}  // namespace rovane
