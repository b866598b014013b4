/*
 * Keeps one mesh per agent type in step with a shared list of obstacles and with the crowd.
 * Changes to obstacles only touch the meshes; Carve later updates those that are outdated and has
 * the crowd repair its paths. Walk then lets walkers join and moves them.
 */
#include "engine/navigation/NavWorld.h"

#include <cmath>

namespace rovane {

const NavMesh* NavWorld::SetMesh(int agentType, std::unique_ptr<NavMesh> mesh) {
    std::unique_ptr<NavMesh>& place = meshes[agentType];
    // Walkers hold plain pointers to the old mesh, which the next line destroys.
    if (place) crowd.Leave(*place);
    place = std::move(mesh);
    place->Update(GetShapes());
    crowd.Invite(agentType);
    return place.get();
}

void NavWorld::RemoveMesh(const NavMesh* mesh) {
    for (std::unique_ptr<NavMesh>& place : meshes) {
        // A surface without a mesh passes null, which would otherwise match every empty place.
        if (!mesh || place.get() != mesh) continue;
        crowd.Leave(*mesh);
        place = nullptr;
    }
}

const NavMesh* NavWorld::GetMesh(int agentType) const {
    return agentType >= 0 && agentType < AgentTypes ? meshes[agentType].get() : nullptr;
}

int NavWorld::AddObstacle(const NavShape& shape) {
    // The lowest free number is used again: with 0 and 2 taken, the next obstacle becomes 1.
    std::size_t place = 0;
    while (place < obstacles.size() && obstacles[place].isUsed) ++place;
    if (place == obstacles.size()) obstacles.emplace_back();
    obstacles[place] = {shape, true};
    Touch(shape);
    return int(place);
}

void NavWorld::MoveObstacle(int obstacle, const NavShape& shape) {
    NavShape& now = obstacles[std::size_t(obstacle)].shape;
    // What parks still slides and turns a little: not worth a new mesh every frame.
    const float turn = std::abs(now.axis.x * shape.axis.y - now.axis.y * shape.axis.x);  // its sine
    // The sine of 5 degrees, and a distance in world units. Both are measured from the last shape
    // taken over, so slow drift adds up until it counts.
    constexpr float LeastTurn = 0.0872f, LeastWay = 0.1f;
    if (turn < LeastTurn && glm::distance(now.centre, shape.centre) < LeastWay &&
        now.halfSize == shape.halfSize && now.rounding == shape.rounding)
        return;
    // Both places change: the old one opens up and the new one is cut out.
    Touch(now);
    now = shape;
    Touch(now);
}

void NavWorld::RemoveObstacle(int obstacle) {
    Obstacle& gone = obstacles[std::size_t(obstacle)];
    // The entry stays in the list, since erasing it would shift the numbers that others hold.
    gone.isUsed = false;
    Touch(gone.shape);
}

void NavWorld::Carve() {
    for (int type = 0; type < AgentTypes; ++type) {
        NavMesh* const mesh = meshes[type].get();
        if (!mesh || !mesh->IsOutdated()) continue;
        mesh->Update(GetShapes());
        crowd.Repair(*mesh);
        crowd.Invite(type);
    }
}

void NavWorld::Walk(float seconds) {
    for (int type = 0; type < AgentTypes; ++type) crowd.Join(type, meshes[type].get());
    crowd.Step(seconds);
}

void NavWorld::Touch(const NavShape& shape) {
    for (const std::unique_ptr<NavMesh>& mesh : meshes)
        if (mesh) mesh->Touch(shape);
}

std::vector<NavShape> NavWorld::GetShapes() const {
    std::vector<NavShape> shapes;
    for (const Obstacle& obstacle : obstacles)
        if (obstacle.isUsed) shapes.push_back(obstacle.shape);
    return shapes;
}

}  // namespace rovane
