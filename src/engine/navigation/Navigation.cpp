#include "engine/navigation/Navigation.h"

#include <algorithm>
#include <span>

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/NavSurface.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/World.h"

namespace rovane {

void Navigation::Carve() {
    for (NavObstacle* obstacle : obstacles) obstacle->Update(world);
    world.Carve();
    if (waiting.empty()) return;
    NavSurface* const surface = waiting.front();
    waiting.erase(waiting.begin());
    surface->BuildNow(world);
}

void Navigation::MoveAgents(float seconds) {
    for (NavAgent* agent : agents) agent->Prepare();
    world.Walk(seconds);
    // Group by group: those who hear of the moves lie far apart, and come from memory for a whole group at
    // once.
    constexpr std::size_t Group = 16;
    PhysicsWorld& physics = Single<PhysicsWorld>();
    for (std::size_t first = 0; first < agents.size(); first += Group) {
        const std::span group = std::span(agents).subspan(first, std::min(Group, agents.size() - first));
        for (const NavAgent* agent : group) World::FetchForPlace(agent->GetObject());
        for (NavAgent* agent : group) agent->Follow(seconds);
        // Left to the next question about colliders, this would come twice in some frames.
        physics.Flush();
    }
}

}  // namespace rovane
