/*
 * Switches an object on or off in each frame of a battle, by comparing the places that are held
 * with the crews that could hold them. A place counts through the vehicle that its
 * HoldingVehicleTrigger has noted, if that is still manned.
 */
#include "battle/scripting/triggers/HoldAllTrigger.h"

#include <algorithm>
#include <utility>

#include "battle/control/Column.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/triggers/HoldingVehicleTrigger.h"
#include "battle/vehicles/VehicleUnit.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void HoldAllTrigger::OnFrame() {
    if (!Work || !BattleState::IsBattleOn()) return;
    const auto isHeld = [](const Ref<HoldingVehicleTrigger>& place) {
        return place && place->vehicleEntered && place->vehicleEntered->IsManned();
    };
    const auto isCrew = [](const Ref<VehicleUnit>& vehicle) {
        return vehicle && Column::IsPlayerVehicle(*vehicle) && vehicle->IsActiveAndEnabled() &&
               vehicle->IsManned() && !vehicle->IsWallBuilder();
    };
    const auto held = std::ranges::count_if(Places, isHeld);
    const auto crews = std::ranges::count_if(UnitRegister::Instance()->GetVehicles(), isCrew);
    // With 3 places and 5 crews all 3 must be held; with 2 crews left, 2 are enough. With no crews
    // the minimum is 0, so at least one held place is asked for as well.
    const bool goesOn = held > 0 && held >= std::min<std::ptrdiff_t>(crews, Places.Count());
    Work->SetActive(goesOn);
    // The flag is set only when the first two conditions hold, so the event fires once, at the
    // first time the work goes on short of places.
    if (goesOn && held < Places.Count() && !std::exchange(isShort, true)) OnTooFewCrews.Fire();
}

void HoldAllTrigger::Describe(Class<HoldAllTrigger>& c) {
    FIELD(Places).Needed();
    FIELD(Work).Needed();
    FIELD(OnTooFewCrews);
}
COMPONENT(HoldAllTrigger);

}  // namespace rovane
