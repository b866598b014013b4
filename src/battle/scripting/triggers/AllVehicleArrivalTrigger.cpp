/*
 * Collects the vehicles that enter the area and compares them with the player's present vehicles.
 * The check runs at each new arrival and at each loss the battle reports. Arrivals are never taken
 * back, so the vehicles need not be inside at the same time.
 */
#include "battle/scripting/triggers/AllVehicleArrivalTrigger.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/scripting/AreaHighlight.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {

void AllVehicleArrivalTrigger::OnStart() {
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->OnLostVehicleEvent.Add(this, [this] { CheckAllArrived(); });
}

void AllVehicleArrivalTrigger::OnEnable() {
    const Ref<BoxCollider> box = GetObject().Get<BoxCollider>();
    if (ShowVisualHightLight && box) highlightObject = ShowAreaHighlight(*box);
}

void AllVehicleArrivalTrigger::OnDisable() {
    if (highlightObject) ObjectPoolManager::Despawn(highlightObject);
    // Cleared so that a second disabling cannot return the same highlight to the pool again.
    highlightObject = nullptr;
}

void AllVehicleArrivalTrigger::OnTriggerEnter(Collider& other) {
    const Ref<VehicleUnit> vehicle = other.GetObject().Get<VehicleUnit>();
    // A vehicle that comes back is not added twice.
    if (!vehicle || arrivedVehicles.Contains(vehicle)) return;
    arrivedVehicles.Add(vehicle);
    CheckAllArrived();
}

void AllVehicleArrivalTrigger::CheckAllArrived() {
    const Ref<Column> column = Column::Instance();
    if (!column) return;
    const Column::Vehicles vehicles = column->GetPlayerVehicles();
    const auto hasArrived = [this](const Ref<VehicleUnit>& vehicle) {
        return arrivedVehicles.Contains(vehicle);
    };
    // The test for an empty column is needed because all_of is true for an empty range, which
    // would fire with no vehicles left.
    if (!vehicles.IsEmpty() && std::ranges::all_of(vehicles, hasArrived)) OnAllVehicleArrival.Fire();
}

void AllVehicleArrivalTrigger::Describe(Class<AllVehicleArrivalTrigger>& c) {
    FIELD(ShowVisualHightLight);
    FIELD(OnAllVehicleArrival).Needed();
}
COMPONENT(AllVehicleArrivalTrigger);

}  // namespace rovane
