#include "engine/navigation/Navigation.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/NavSurface.h"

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
    for (NavAgent* agent : agents) agent->Follow(seconds);
}

}  // namespace rovane
