#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Gives one soldier of the column another weapon.
class ReplaceWeaponHelper final : public Component {
public:
    // Counted from 1.
    int VehicleSlot = 0;
    int SoldierSlot = 0;
    std::string WeaponName;
    int Level = 0;

    void ReplaceWeapon();

    static void Describe(Class<ReplaceWeaponHelper>& c);
};

}  // namespace rovane
