#pragma once

#include "data/config/WeaponCfg.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;

/// An area that does something to whoever stands in it: hurts once, slows, or burns.
class TriggerEffect final : public Component {
public:
    Shared<EffectConfig> Effect;
    LayerMask TargetMask;
    bool TriggerOnce = false;  // what hurts once is used up by the first who enters
    float Duration = 0;        // 0: for ever
    int SourceTeamID = -1;     // unharmed
    Ref<UnitBase> source;      // who has lit it, if somebody has: what dies in it is his

    void SetEffect(const EffectConfig& effect, LayerMask mask, float duration, int sourceTeam);

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    static void Describe(Class<TriggerEffect>& c);

private:
    void OnUnitEnter(const Ref<UnitBase>& unit);
    void Strike(const Ref<UnitBase>& unit) const;
    void SlowStep(float step);
    void DamageOverTimeStep(float step);
    Routine DamageOverTimePass();
    void Apply(const Ref<UnitBase>& unit, float duration, float damage);
    void ForgetLost();

    List<Ref<UnitBase>> unitsInside = List<Ref<UnitBase>>::Empty();
    float elapsed = 0;
    float effectTimer = -1;  // below 0: nobody has been inside yet
    float tickTimer = 0.1f;
    bool isOfWeapon = false;  // its damage has grown with the weapon's level, not with the battle's
};

}  // namespace rovane
