#pragma once

#include "core/Enum.h"
#include "engine/animation/AnimId.h"
#include "engine/scene/Object.h"

namespace rovane {

class Animator;
class UnitBase;

/// What somebody does who sits or works: the animator's "action_type".
ENUM(UnitPose, None, UseGun, LowPose, HighPose, Drive)

/// Turns what a unit does into parameters of its animators; decides nothing.
class UnitAnimation final : public Component {
public:
    Ref<UnitBase> unitBase;
    float AttackNumber = 0.8f;  // share of several bodies that strike at once

    void InitUnit();  // nobody moves in step

    void SetSpeed(float speed, float maxSpeed);
    void SetCharge(bool);
    void SetWalk(bool);
    void SetPatrol(bool);
    void SetFighting(bool);
    void SetGetHit(bool);
    void SetReloading(bool isReloading, float speed = 1);
    void SetStunned(bool);
    void SetGunAttack(bool);

    void PlaySpawn();
    void PlayHit();
    void PlayAttack(float speed);  // never slower than 1
    void PlaySpecialAttack(float speed);
    void PlayAction(UnitPose pose);  // puts the weapon away
    void StopAction();
    bool IsActing() const;  // sits or works, with empty hands
    void PlayDie();
    void SpawnDieEffect(const std::string& name, const Ref<Object>& anchor);

    void OnEnable() override;
    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(Class<UnitAnimation>& c);

private:
    void FindUnit();
    Routine SpawnDieEffectLater(float seconds, std::string name, Ref<Object> anchor);
    void SetBool(AnimId id, bool value, bool alsoInactive = false);
    void SetTrigger(AnimId id, bool alsoInactive = false);
    void ShowWeapon(bool);

    List<Ref<Animator>> AnimatorList = List<Ref<Animator>>::Empty();
};

}  // namespace rovane
