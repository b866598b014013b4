/*
 * Sends two crowds through each other and drops boxes in their way. Play builds the navigation
 * surfaces first, since the agents need them to find paths, then sends everyone off and starts one
 * ShowBox a second. Those routines overlap, each caring for its own box, and share the agents and
 * the counters.
 */
#include "engine/gallery/CrowdField.h"

#include <cmath>

#include "core/Format.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/NavSurface.h"

namespace rovane {

void CrowdField::OnStart() {
    Run(Play());
}

Routine CrowdField::Play() {
    for (Ref<NavSurface> surface : GetObject().GetAllInChildren<NavSurface>()) co_await surface->Build();
    // Half of them on each side, everyone bound for the place that mirrors his own.
    constexpr int Rows = 25;
    // Neighbouring even and odd numbers swap places. For i = 52 and 53 both column and row are 1,
    // so the place is x = 31.8, z = -19.8; 53 starts at x = -31.8 and heads there.
    for (int i = 0; i < people; ++i) {
        const int column = i / 2 / Rows, row = i / 2 % Rows;
        Send(person, i % 2, {30 + 1.8f * float(column), 0, 1.8f * float(row - Rows / 2)});
    }
    // Eight vehicles stand at z = -18, -6, 6 and 18 on each side.
    for (int i = 0; i < vehicles; ++i) Send(vehicle, i % 2, {46, 0, 12 * (float(i / 2) - 1.5f)});

    while (Time::SinceSceneLoad() < boxesUntil) {
        // Not awaited: a box stands for five seconds, so several overlap.
        Run(ShowBox());
        co_await Seconds(1);
    }
}

void CrowdField::Send(Ref<Object> original, bool isFromWest, Vec3 place) {
    const Vec3 mirrored{-place.x, 0, place.z};
    const Ref<Object> agent = Instantiate(original, isFromWest ? mirrored : place, Quat());
    agent->LookAlong({isFromWest ? 1 : -1, 0, 0});
    agent->SetActive(true);
    agents.Add(agent->Get<NavAgent>());
    agents.Last()->SetDestination(isFromWest ? place : mirrored);
}

Routine CrowdField::ShowBox() {
    const Vec3 place{Random::Float(-22, 22), 0, Random::Float(-22, 22)};
    const Ref<Object> shown = Instantiate(box, place, Euler(0, Random::Float(0, 180), 0));
    // Narrow enough for a vehicle that is caught beneath: it finds the mesh from 3 away.
    shown->SetLocalScale({Random::Float(1, 2.2f), 1.5f, Random::Float(1.5f, 6.5f)});
    shown->SetActive(true);
    ++boxes;
    ++boxesSoFar;
    co_await Seconds(3);
    // Tested in the box's own space, which takes care of its turn. Height is ignored, and an agent
    // caught by two boxes counts twice.
    const Vec3 half = shown->Get<NavObstacle>()->size * 0.5f;
    for (Ref<NavAgent> agent : agents) {
        const Vec3 inside = shown->ToLocal(agent->GetObject().GetPosition());
        caught += std::abs(inside.x) < half.x && std::abs(inside.z) < half.z;
    }
    co_await Seconds(2);
    Destroy(shown);
    --boxes;
}

void CrowdField::OnFrame() {
    // Counted afresh each frame; an agent whose path is still pending is not counted, whatever its
    // distance.
    arrived = 0;
    for (const Ref<NavAgent>& agent : agents)
        arrived += !agent->IsPathPending() && agent->GetRemainingDistance() == 0;
}

std::string CrowdField::GetPlaces() const {
    std::string places;
    // Every 40th agent is enough: 308 agents give 8 places.
    for (int i = 0; i < agents.Count(); i += 40) {
        const Vec3 place = agents[i]->GetObject().GetPosition();
        places += Format("{0:F3},{1:F3} ", place.x, place.z);
    }
    return places;
}

void CrowdField::Describe(Class<CrowdField>& c) {
    FIELD(person).Needed();
    FIELD(vehicle).Needed();
    FIELD(box).Needed();
    FIELD(people).Range(0, 1000);
    FIELD(vehicles).Range(0, 8);
    FIELD(boxesUntil);
    FIELD(arrived).ReadOnly();
    FIELD(boxes).ReadOnly();
    FIELD(boxesSoFar).ReadOnly();
    FIELD(caught).ReadOnly();
    METHOD(GetPlaces);
}
COMPONENT(CrowdField);

}  // namespace rovane
