#pragma once

#include "core/Shared.h"
#include "engine/scene/Object.h"

namespace rovane {

/// A navigation mesh under way: `co_await surface->Build()`.
class NavBuild {
public:
    bool IsDone() const { return progress >= 1; }
    float Progress() const { return progress; }

private:
    friend class NavSurface;
    float progress = 0;
};

/// The walkable ground for one type of agent, made from the colliders below this object: layer
/// "Background" is ground and gives the edge, other solid ones block.
class NavSurface final : public Component {
public:
    int agentType = 0;

    Shared<NavBuild> Build();  // takes some frames; until then the old mesh serves
    bool IsBuilt() const;

    void OnDestroy() override;
    static void Describe(Class<NavSurface>& c);
};

}  // namespace rovane
