#pragma once

#include "core/Shared.h"
#include "engine/scene/Object.h"

namespace rovane {

class NavMesh;
class NavWorld;

/// A navigation mesh under way: `co_await surface->Build()`.
class NavBuild {
public:
    bool IsDone() const { return isDone; }
    float Progress() const { return isDone ? 1 : 0; }

private:
    friend class NavSurface;
    bool isDone = false;
};

/// The walkable ground for one type of agent, made from the colliders below this object: layer
/// "Background" is ground and gives the edge, other solid ones block. What moves or vanishes (bodies,
/// obstacles) is left out. The ground lies flat at height 0.
class NavSurface final : public Component {
public:
    int agentType = 0;  // 0: people, 1: vehicles

    Shared<NavBuild> Build();  // takes some frames; until then the old mesh serves
    bool IsBuilt() const { return mesh; }

    void OnDestroy() override;
    static void Describe(Class<NavSurface>& c);

private:
    friend class Navigation;
    void BuildNow(NavWorld& world);
    void Finish();

    Shared<NavBuild> build;  // none: nobody waits for one
    const NavMesh* mesh = nullptr;
};

}  // namespace rovane
