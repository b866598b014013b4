#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Animator;
class Particles;
class SimpleAnimation;

/// For scenes: sets its object moving when an event says so.
class PlayCustomAnim final : public Component {
public:
    Ref<Particles> par;

    void PlayAnim();       // the animator's trigger "Play", and the particles
    void PlayAnimation();  // the clip of its SimpleAnimation

    void OnStart() override;
    static void Describe(Class<PlayCustomAnim>& c);

private:
    Ref<Animator> animator;
    Ref<SimpleAnimation> animation;
};

/// Leaves some of its object's children out, by chance: no two heaps look alike.
class RandomDisableChildOnAwake final : public Component {
public:
    int DisableRandFac = 80;  // percent that go

    void OnCreate() override;
    static void Describe(Class<RandomDisableChildOnAwake>& c);
};

}  // namespace rovane
