#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class GroundMark;

/// The marks over a soldier who walks without a vehicle: its group's colour, and whether it is selected.
class SoldierNonVehicleIdentity final : public Component {
public:
    Ref<GroundMark> spGrpSoldier;
    Ref<GroundMark> spSelectedSolider;

    static void Describe(Class<SoldierNonVehicleIdentity>& c);
};

}  // namespace rovane
