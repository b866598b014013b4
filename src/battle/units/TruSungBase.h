#pragma once

#include "battle/units/UnitBase.h"

namespace rovane {

class SoliderBase;

/// A gun that stands in the scene. It fires for whoever mans it, within a cone about the way it was put up.
class TruSungBase final : public UnitBase {
public:
    Ref<Object> TurretTrans;  // the barrel
    float Damage = 0;
    float RateOfFire = 0;
    float Range = 0;
    float Angle = 0;           // of the whole cone
    float Beam = 0;            // how wide a shot is
    Ref<Object> unmanned;      // seen from afar while it stands idle
    Ref<Object> gunParPrefab;  // its muzzle, while it fires

    void SwitchToFightState(const Ref<SoliderBase>& soldier);
    void SwitchOffFight();

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    Routine StartRoutine() override;
    void Die() override;
    void UpdateIdle() override;
    void UpdateFighting() override;
    static void Describe(Class<TruSungBase>& c);

private:
    Object& GetBarrel() const { return TurretTrans ? *TurretTrans : GetObject(); }
    void OnGunnerDied();
    void CeaseFire();
    void ShowFire(bool isFiring) const;
    void ShowUnmanned(bool isFree) const;
    Ref<UnitBase> ChooseTarget();
    bool HasLineOfFire(const UnitBase& unit) const;

    Ref<SoliderBase> gunner;
    Vec3 restDirection{0, 0, 1}, aimDirection{0, 0, 1};
    Ref<Object> gunEffect;
};

}  // namespace rovane
