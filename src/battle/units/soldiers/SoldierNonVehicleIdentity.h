#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class SpriteView;

/// The marks over a soldier who walks without a vehicle: its group's colour, and whether it is selected.
class SoldierNonVehicleIdentity final : public Component {
public:
    Ref<SpriteView> spGrpSoldier;
    Ref<SpriteView> spSelectedSolider;

    static void Describe(Class<SoldierNonVehicleIdentity>& c);
};

}  // namespace rovane
