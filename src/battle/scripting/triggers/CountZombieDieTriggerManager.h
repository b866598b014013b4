/*
 * Declares the one place to report a death to, which hands it on to the listed counters. Instance
 * searches the scenes anew at each call and keeps nothing.
 */
#pragma once

#include "engine/scene/Scenes.h"

namespace rovane {

class CountZombieDieTrigger;
class ZombieBase;

/// Tells a scene's counters of every zombie's death.
class CountZombieDieTriggerManager final : public Component {
public:
    static Ref<CountZombieDieTriggerManager> Instance() {
        return Scenes::Find<CountZombieDieTriggerManager>();
    }

    List<Ref<CountZombieDieTrigger>> ListCountTrigger = List<Ref<CountZombieDieTrigger>>::Empty();

    void OnZombieDie(const Ref<ZombieBase>& zombie);

    static void Describe(Class<CountZombieDieTriggerManager>& c);
};

}  // namespace rovane
