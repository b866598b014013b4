#include <algorithm>

#include "battle/control/GameManager.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/physics/Physics.h"

// The arena: three columns, each on its lane, from one zone to the next.
namespace rovane {

void GameManager::OnLane0ZoneIncrease() {
    ++lanes.zones[0];
    CheckLaneOutcome();
}

void GameManager::OnOpponentZone(int team) {
    ++lanes.zones[team];
    Run(RacingRoutine(team));
    CheckLaneOutcome();
}

void GameManager::OnStartPvPRacing() {
    Run(RacingRoutine(1));
    Run(RacingRoutine(2));
}

void GameManager::CheckLaneOutcome() {
    if (ListPvPOps.IsEmpty()) {  // alone on the road: to its end
        if (!HasLivingVehicleOfTeam(0)) LoseGame();
        return;
    }
    const bool hasOpponent = HasLivingVehicleOfTeam(1) || HasLivingVehicleOfTeam(2);
    switch (lanes.GetOutcome(HasLivingVehicleOfTeam(0), hasOpponent)) {
        case ArenaLanes::Outcome::Open: return;
        case ArenaLanes::Outcome::Won: return CAOIXYZSIH();
        case ArenaLanes::Outcome::Lost: return LoseGame();
    }
}

bool GameManager::HasLivingVehicleOfTeam(int team) const {
    return std::any_of(vehicles.begin(), vehicles.end(), [team](const Ref<VehicleUnit>& vehicle) {
        return vehicle && vehicle->TeamID == team && !vehicle->IsDead();
    });
}

/// Sends a team's vehicles through their next zone, all as fast as the slowest. The lanes run along +x.
Routine GameManager::RacingRoutine(int team) {
    constexpr float Reach = 60, FrontOfVehicle = 1.45f, BeyondTheZone = 6;
    static const LayerMask zones = LayerMask::Of({"Trigger"});
    VehicleList racing = VehicleList::Empty();
    float speed = 0;
    for (const Ref<VehicleUnit>& vehicle : vehicles) {
        if (!vehicle || vehicle->TeamID != team || vehicle->IsDead()) continue;
        speed = racing.IsEmpty() ? vehicle->currentSpeed : std::min(speed, vehicle->currentSpeed);
        racing.Add(vehicle);
    }
    for (int i = 0; i < racing.Count(); ++i, co_await NextFrame()) {
        const Ref<VehicleUnit> vehicle = racing[i];
        if (!vehicle || vehicle->IsDead()) continue;
        const Object& object = vehicle->GetObject();
        const Vec3 front = object.GetPosition() + object.GetForward() * FrontOfVehicle;
        const std::optional<Hit> zone = Physics::Raycast(front, {1, 0, 0}, Reach, zones);
        if (!zone) continue;
        vehicle->OverrideSpeed(speed);
        vehicle->vehicleControl->TryMoveTo(
            GridSnapHelper::SnapToGrid(zone->point + Vec3(BeyondTheZone, 0, 0)));
    }
}

}  // namespace rovane
