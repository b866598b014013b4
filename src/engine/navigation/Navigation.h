#pragma once

#include <vector>

#include "engine/navigation/NavWorld.h"

namespace rovane {

class NavAgent;
class NavObstacle;
class NavSurface;

/// Brings the components of the scene together with the meshes, once a frame.
class Navigation {
public:
    NavWorld world;

    std::vector<NavSurface*> waiting;  // for their mesh: one a frame
    std::vector<NavObstacle*> obstacles;
    std::vector<NavAgent*> agents;

    /// At the start of a frame. All questions of the frame see the meshes that this leaves.
    void Carve();
    void MoveAgents(float seconds);
};

}  // namespace rovane
