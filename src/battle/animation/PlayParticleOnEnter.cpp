/*
 * Spawns a timed effect from the pool when an animator enters the state, if a battle is on, an
 * effect is named and the parameter check passes. OnStateEnter keeps the effect in curPar, so that
 * OnStateExit can switch it off before its time is up.
 */
#include "battle/animation/PlayParticleOnEnter.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitVisual.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SimpleAnimation.h"
#include "ui/tools/BattleState.h"

namespace rovane {

bool PlayParticleOnEnter::VerifyParameter(const Animator& animator) const {
    if (VerifyParam.empty()) return true;
    const int value = animator.GetInt(AnimId(VerifyParam));
    switch (VerifyOperator) {
        case EVerifyOperator::Equal: return value == VerifyValue;
        case EVerifyOperator::Smaller: return value < VerifyValue;
        case EVerifyOperator::Larger: return value > VerifyValue;
        case EVerifyOperator::NotEqual: return value != VerifyValue;
    }
    // Reached only with an operator outside the four named ones; the effect is then shown.
    return true;
}

void PlayParticleOnEnter::OnStateEnter(Animator& animator, const StateInfo& state) {
    constexpr float Afterglow = 2;
    if (!BattleState::IsBattleOn() || FXName.empty() || !VerifyParameter(animator)) return;
    // Found once and kept; as long as there is none, each entry searches the parents again.
    if (!mUnitBase) mUnitBase = animator.GetObject().GetInParents<UnitBase>();
    // A hidden unit shows no effect. An object without a unit, or a unit without a visual, is not
    // held back.
    if (mUnitBase && mUnitBase->unitVisual && !mUnitBase->unitVisual->IsShown()) return;
    const Object& object = animator.GetObject();
    // The effect outlasts the state by the afterglow: a state of 1.5 seconds gives it 3.5.
    const Ref<Object> effect = ObjectPoolManager::SpawnTimed("FX1/Prefabs/" + FXName, object.GetPosition(),
                                                             object.GetRotation(), state.length + Afterglow);
    if (!effect) return;
    curPar = effect;
    // Keeps the effect's own clip in step with a state that plays faster or slower.
    if (const Ref<SimpleAnimation> animation = effect->GetInChildren<SimpleAnimation>())
        animation->speed = state.speed;
}

void PlayParticleOnEnter::OnStateExit(Animator&, const StateInfo&) {
    if (BattleState::IsBattleOn() && TurnOffParWhenExit && curPar) curPar->SetActive(false);
}

void PlayParticleOnEnter::Describe(Class<PlayParticleOnEnter>& c) {
    FIELD(FXName);
    FIELD(VerifyParam);
    FIELD(VerifyValue);
    FIELD(VerifyOperator);
    FIELD(TurnOffParWhenExit);
}
STATE_BEHAVIOUR(PlayParticleOnEnter);

}  // namespace rovane
