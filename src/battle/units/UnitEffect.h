#pragma once

#include "data/config/WeaponCfg.h"
#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;
class UnitWeapon;

/// A stun, slow, burn ... on one unit, for a time. `UnitBase::AddEffect` puts it there.
class UnitEffect {
public:
    explicit UnitEffect(const EffectConfig& config);

    Shared<EffectConfig> Config;  // its own
    float Duration;               // left
    Ref<UnitBase> OwnerUnit;
    Ref<UnitWeapon> WeaponSrc;  // what caused it: a weapon ...
    Ref<Object> ObjSrc;         // ... or something else
    bool IsActive = false;

    EffectType GetEffectType() const { return Config->Type; }
    void Tick(float seconds);

private:
    void TickSlow();
    void TickDoT();

    float elapsed = 0;
};

}  // namespace rovane
