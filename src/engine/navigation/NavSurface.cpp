/*
 * Turns the colliders below an object into a navigation mesh, some time after it was asked for.
 * Build only queues the surface and hands out a shared ticket. Navigation takes one surface a
 * frame from that queue and calls BuildNow, which gathers ground and blockers, gives the mesh to
 * the NavWorld and closes the ticket through Finish.
 */
#include "engine/navigation/NavSurface.h"

#include "core/Host.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

Shared<NavBuild> NavSurface::Build() {
    // Whoever asks again before the build has run gets the same ticket, so the surface stands in
    // the queue only once.
    if (!build) {
        build = New<NavBuild>();
        Single<Navigation>().waiting.push_back(this);
    }
    return build;
}

void NavSurface::BuildNow(NavWorld& world) {
    if (GetObject().IsDying()) return Finish();
    // What hangs above all heads or lies under all feet bars no way.
    constexpr float Head = 2.5f, Foot = 0.1f;
    const int background = GetLayer("Background");
    std::vector<NavShape> fixed;
    std::optional<Bounds> ground;
    for (const Ref<Collider>& collider : GetObject().GetAllInChildren<Collider>()) {
        const Object& object = collider->GetObject();
        const Bounds& bounds = collider->GetBounds();
        if (collider->isTrigger || !collider->IsEnabled()) continue;
        if (object.GetLayer() == background) {
            // Stays empty until the first ground collider, which is how missing ground is noticed
            // below.
            if (!ground) ground = bounds;
            ground->Include(bounds);
        } else if (bounds.Min().y < Head && bounds.Max().y > Foot && !object.GetInParents<Body>() &&
                   !object.GetInParents<NavObstacle>()) {
            fixed.push_back(NavShape::Of(collider->GetSolid()));
        }
    }
    if (agentType < 0 || agentType >= NavWorld::AgentTypes)
        Log::Error("'" + GetObject().name + "': there is no agent type " + std::to_string(agentType));
    else if (!ground)
        Log::Error("'" + GetObject().name + "': no ground below it, a collider on the layer Background");
    else
        mesh = world.SetMesh(agentType, std::make_unique<NavMesh>(Vec2(ground->Min().x, ground->Min().z),
                                                                  Vec2(ground->Max().x, ground->Max().z),
                                                                  NavWorld::AgentRadius[agentType], fixed));
    // Also after an error, when the former mesh stays: otherwise those who wait would wait for
    // ever.
    Finish();
}

void NavSurface::Finish() {
    if (build) build->isDone = true;
    build = nullptr;
}

void NavSurface::OnDestroy() {
    Navigation& navigation = Single<Navigation>();
    // The queue holds plain pointers, so this one must be gone before the surface is.
    std::erase(navigation.waiting, this);
    navigation.world.RemoveMesh(mesh);
    mesh = nullptr;
    Finish();
}

void NavSurface::Describe(Class<NavSurface>& c) {
    FIELD(agentType).Range(0, NavWorld::AgentTypes - 1);
    METHOD(IsBuilt);
}
COMPONENT(NavSurface);

}  // namespace rovane
