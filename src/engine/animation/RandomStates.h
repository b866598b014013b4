#pragma once

#include <string>

#include "engine/animation/StateBehaviour.h"

// Variety for those who move alike.
namespace rovane {

/// Sets a trigger after a while in the state: the first time by chance, then every `MaxTime` seconds.
class RandomSwitchState final : public StateBehaviour {
public:
    std::string triggerParam;
    float MinTime = 0, MaxTime = 0;

    void OnStateEnter(Animator& animator, const StateInfo& state) override;
    void OnStateUpdate(Animator& animator, const StateInfo& state) override;
    static void Describe(Class<RandomSwitchState>& c);

private:
    float timeRandom = 0;  // left
};

/// Draws a number when the state is entered; both bounds can come.
class RandomValueOnEnter final : public StateBehaviour {
public:
    std::string RandomParam;
    int MinRandValue = 0, MaxRandValue = 1;
    bool RunOnce = false;  // until the animator is switched on again

    void OnEnable(Animator& animator) override;
    void OnStateEnter(Animator& animator, const StateInfo& state) override;
    static void Describe(Class<RandomValueOnEnter>& c);

private:
    bool isRun = false;
};

/// Draws a number when the state is left; both bounds can come.
class RandomValueOnExit final : public StateBehaviour {
public:
    std::string RandomParam;
    int MinRandValue = 0, MaxRandValue = 1;

    void OnStateExit(Animator& animator, const StateInfo& state) override;
    static void Describe(Class<RandomValueOnExit>& c);
};

}  // namespace rovane
