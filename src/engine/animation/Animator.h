#pragma once

#include "engine/animation/AnimatorAsset.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/StateBehaviour.h"

namespace rovane {

/// Runs a state machine: game code sets parameters, clips pose a model and send their events to this object.
/// It runs without a window and off screen. Parameters that its machine does not have are ignored.
///
///     static constexpr AnimId Attack("attack");
///     animator->SetTrigger(Attack);
class Animator final : public ClipPlayer {
public:
    Asset<AnimatorAsset> machine;

    void SetTrigger(AnimId id);  // waits for a move that takes it; nothing while switched off
    void SetBool(AnimId id, bool value);
    void SetFloat(AnimId id, float value);
    void SetInt(AnimId id, int value);
    bool GetBool(AnimId id) const;
    float GetFloat(AnimId id) const;
    int GetInt(AnimId id) const;

    std::string GetState() const;  // by its name in the file
    float GetStateTime() const;    // shares of the clip since it was entered; above 1 in a loop

    /// Switched off, it goes back to the first state, and its parameters to the file's values.
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Animator>& c);

private:
    void Step(float seconds) override;
    void TakeMachine();
    void EnableBehaviours();
    void Reset();
    void Enter(int next, float blend);
    bool Leave();
    bool Holds(const AnimatorAsset::Move& move) const;
    float GetSpeed() const;
    void Tell(std::string_view hook, void (StateBehaviour::*call)(Animator&, const StateInfo&));
    void Set(AnimId id, AnimatorAsset::Parameter::Kind kind, float value);
    float Get(AnimId id) const;

    Asset<AnimatorAsset> running;  // what `machine` was when all below was made
    std::vector<float> values;     // by parameter
    std::vector<std::vector<Shared<StateBehaviour>>> behaviours;  // by state
    int state = 0;
    bool hasEntered = false;
    bool isSettled = false;  // no move leads on until a parameter changes
};

}  // namespace rovane
