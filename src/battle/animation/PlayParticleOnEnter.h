#pragma once

#include "core/Enum.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;

/// Shows an effect where somebody enters a state, in battles only.
class PlayParticleOnEnter final : public StateBehaviour {
public:
    NESTED_ENUM(EVerifyOperator, Equal, Smaller, Larger, NotEqual)

    std::string FXName;
    // Only while this parameter stands so to the value; none: always.
    std::string VerifyParam;
    int VerifyValue = 0;
    EVerifyOperator VerifyOperator = EVerifyOperator::Equal;
    bool TurnOffParWhenExit = false;

    void OnStateEnter(Animator& animator, const StateInfo& state) override;
    void OnStateExit(Animator& animator, const StateInfo& state) override;
    static void Describe(Class<PlayParticleOnEnter>& c);

private:
    bool VerifyParameter(const Animator& animator) const;

    Ref<Object> curPar;
    Ref<UnitBase> mUnitBase;
};

}  // namespace rovane
