#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class BoxCollider;
class NavAgent;
class UnitHealth;
class UnitWeapon;
class ZombieBase;

/// Makes one zombie a swarm: as many rats are left as its hit points are worth, and with fewer of them it
/// takes less room and bites less.
class ZombieRatManager final : public Component {
public:
    List<Ref<Object>> ratList = List<Ref<Object>>::Empty();
    int CurrentNumberOfRatRemain = 10;

    void Setup(int rats, float dotFactor);
    float GetDotFactor() const { return multilpleDoTDamage; }  // of damage over time; 0: as it is

    void OnStart() override { Init(); }
    void OnFrame() override;
    static void Describe(Class<ZombieRatManager>& c);

private:
    void Init();
    void Shrink(int remaining);

    Ref<ZombieBase> zombieBase;
    Ref<UnitHealth> unitHealth;
    Ref<NavAgent> navAgent;
    Ref<UnitWeapon> unitWeapon;
    Ref<BoxCollider> boxCollider;
    float multilpleDoTDamage = 0;
    int maxRats = 10;
    float hpPerRat = 50;
    Vec3 baseColliderSize{1};
    float ratBaseRadius = 0.6f;
    float baseDamage = 0;  // of the whole swarm
    bool initialised = false;
    bool hpPerRatReady = false;
};

}  // namespace rovane
