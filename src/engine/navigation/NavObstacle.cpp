/*
 * Keeps one obstacle in the world in step with its object's place, rotation and scale. `OnEnable`
 * only enlists it; the first `Update` adds the shape, later ones move it by the number in `cut`,
 * and `OnDisable` takes it out.
 */
#include "engine/navigation/NavObstacle.h"

#include <algorithm>

#include "core/Host.h"
#include "engine/navigation/Navigation.h"

namespace rovane {

void NavObstacle::OnEnable() {
    Single<Navigation>().obstacles.push_back(this);
}

void NavObstacle::OnDisable() {
    Navigation& navigation = Single<Navigation>();
    std::erase(navigation.obstacles, this);
    if (cut >= 0) navigation.world.RemoveObstacle(cut);
    // Negative means not in the world, so the next `Update` adds it afresh.
    cut = -1;
}

void NavObstacle::Update(NavWorld& world) {
    const Object& object = GetObject();
    Solid box;
    box.centre = object.ToWorld(center);
    for (Vec3& axis : box.axes) axis = object.GetRotation() * axis;
    box.halfSize = glm::abs(size * object.GetScale()) * 0.5f;
    if (hasRoundEnds) {
        // Half sizes 1 and 3 give radius 1 and leave 0 and 2, so the outer size stays.
        box.radius = std::min(box.halfSize.x, box.halfSize.z);
        box.halfSize -= Vec3(box.radius, 0, box.radius);
    }
    const NavShape shape = NavShape::Of(box);
    if (cut < 0)
        cut = world.AddObstacle(shape);
    else
        world.MoveObstacle(cut, shape);
}

void NavObstacle::Describe(Class<NavObstacle>& c) {
    FIELD(center);
    FIELD(size);
    FIELD(hasRoundEnds);
}
COMPONENT(NavObstacle);

}  // namespace rovane
