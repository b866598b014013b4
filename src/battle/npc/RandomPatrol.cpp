/*
 * Switches the child objects off at the start, wakes them together after a delay, and gives each
 * zombie among them its own scattered copy of the patrol points.
 */
#include "battle/npc/RandomPatrol.h"

#include "battle/zombies/ZombieBase.h"
#include "core/Random.h"

namespace rovane {

void RandomPatrol::OnStart() {
    Run(WakeRoutine());
}

Routine RandomPatrol::WakeRoutine() {
    // Taken once before the wait, so exactly those switched off here are woken later.
    const std::vector<Ref<Object>> sleepers = GetObject().Children();
    for (const Ref<Object>& sleeper : sleepers) sleeper->SetActive(false);
    co_await Seconds(DelayTime);
    for (const Ref<Object>& sleeper : sleepers) {
        // It may have been destroyed during the wait.
        if (!sleeper) continue;
        sleeper->SetActive(true);
        const Ref<ZombieBase> zombie = sleeper->Get<ZombieBase>();
        if (!zombie) continue;
        List<Vec3> points = List<Vec3>::Empty();
        for (const Ref<Object>& point : PatrolPoints) {
            Vec3 place = point->GetPosition();
            // With MaxRandom 2, a point at x = 10 lands between 8 and 12; the height stays as it
            // is.
            place.x += Random::Float(-MaxRandom, MaxRandom);
            place.z += Random::Float(-MaxRandom, MaxRandom);
            points.Add(place);
        }
        zombie->SetPatrolPath(points);
    }
}

void RandomPatrol::Describe(Class<RandomPatrol>& c) {
    FIELD(PatrolPoints).Needed();
    FIELD(MaxRandom).Range(0, 100);
    FIELD(DelayTime).Range(0, 10000);
}
COMPONENT(RandomPatrol);

}  // namespace rovane
