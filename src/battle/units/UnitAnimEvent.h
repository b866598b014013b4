#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class UnitWeapon;

/// Hands the moments of an attack from the animator on the same object to the weapon.
class UnitAnimEvent final : public Component {
public:
    Ref<UnitWeapon> weapon;

    // Called by clips; the number means nothing.
    void HitEvent(int);
    void NewArrow(int);
    void LostArrow(int);

    void OnCreate() override;
    static void Describe(Class<UnitAnimEvent>& c);

private:
    void ShowArrow(bool);
};

}  // namespace rovane
