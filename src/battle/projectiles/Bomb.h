#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class UnitWeapon;

/// Lies in a scene until that sets it off, and strikes every zombie in reach of the weapon beside it.
class Bomb final : public Component {
public:
    void activeBomb();

    void OnStart() override;
    static void Describe(Class<Bomb>& c);

private:
    Ref<UnitWeapon> weapon;
};

}  // namespace rovane
