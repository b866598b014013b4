/*
 * Behaviours that put chance into an animator: one counts seconds down and sets a trigger, the
 * others draw a whole number into a parameter on entry or exit. The fields listed in each
 * `Describe` are what a copy of the behaviour receives; the counters beside them start afresh.
 */
#include "engine/animation/RandomStates.h"

#include "core/Log.h"
#include "core/Random.h"
#include "core/Time.h"
#include "engine/animation/Animator.h"

namespace rovane {

void RandomSwitchState::OnStateEnter(Animator&, const StateInfo&) {
    timeRandom = Random::Float(MinTime, MaxTime);
}

void RandomSwitchState::OnStateUpdate(Animator& animator, const StateInfo&) {
    timeRandom -= Time::Delta();
    if (timeRandom > 0) return;
    // What the last frame overshot is dropped, so the gaps run slightly long: with 0.01 s left and
    // a frame of 0.03 s, the next wait is still the whole `MaxTime`.
    timeRandom = MaxTime;
    animator.SetTrigger(AnimId(triggerParam));
}

void RandomSwitchState::Describe(Class<RandomSwitchState>& c) {
    FIELD(triggerParam).Needed();
    FIELD(MinTime).Range(0, 1000);
    FIELD(MaxTime).Range(0, 1000);
}
STATE_BEHAVIOUR(RandomSwitchState);

void RandomValueOnEnter::OnEnable(Animator&) {
    isRun = false;
}

void RandomValueOnEnter::OnStateEnter(Animator& animator, const StateInfo&) {
    if (RunOnce && isRun) return;
    isRun = true;
    // The upper end is excluded, hence the + 1: bounds 0 and 1 ask for 0 up to 2.
    animator.SetInt(AnimId(RandomParam), Random::Int(MinRandValue, MaxRandValue + 1));
}

void RandomValueOnEnter::Describe(Class<RandomValueOnEnter>& c) {
    FIELD(RandomParam).Needed();
    FIELD(MinRandValue);
    FIELD(MaxRandValue);
    FIELD(RunOnce);
}
STATE_BEHAVIOUR(RandomValueOnEnter);

void RandomValueOnExit::OnStateExit(Animator& animator, const StateInfo&) {
    const int value = Random::Int(MinRandValue, MaxRandValue + 1);
    animator.SetInt(AnimId(RandomParam), value);
    Log::Info("OnStateExit " + std::to_string(value));
}

void RandomValueOnExit::Describe(Class<RandomValueOnExit>& c) {
    FIELD(RandomParam).Needed();
    FIELD(MinRandValue);
    FIELD(MaxRandValue);
}
STATE_BEHAVIOUR(RandomValueOnExit);

}  // namespace rovane
