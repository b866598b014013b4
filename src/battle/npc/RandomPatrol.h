#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Wakes the zombies below it after a while and lets each stray round the same points in its own way.
class RandomPatrol final : public Component {
public:
    List<Ref<Object>> PatrolPoints = List<Ref<Object>>::Empty();
    float MaxRandom = 0;  // how far from them, to each side
    float DelayTime = 0;

    void OnStart() override;
    static void Describe(Class<RandomPatrol>& c);

private:
    Routine WakeRoutine();
};

}  // namespace rovane
