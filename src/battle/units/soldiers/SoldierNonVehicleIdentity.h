#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Sprite;

/// The marks over a soldier who walks without a vehicle: its group's colour, and whether it is selected.
class SoldierNonVehicleIdentity final : public Component {
public:
    Ref<Sprite> spGrpSoldier;
    Ref<Sprite> spSelectedSolider;

    static void Describe(Class<SoldierNonVehicleIdentity>& c);
};

}  // namespace rovane
