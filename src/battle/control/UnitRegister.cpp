/*
 * Keeps the lists of units in step with each other. RegisterUnit sorts a newcomer by kind, gives
 * it a thinking slot and then tells the battle; UnregisterUnit undoes this and clears the targets
 * that point to the unit. StepThinking drives both groups of slots, and the find methods walk the
 * lists from the front and return the first match.
 */
#include "battle/control/UnitRegister.h"

#include "battle/control/GameManager.h"
#include "battle/units/FindTargetExceptionList.h"
#include "battle/units/UnitPlaces.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "data/player/BattleVehicleData.h"

namespace rovane {

void UnitRegister::OnCreate() {
    targetExceptions = GetObject().Get<FindTargetExceptionList>();
}

void UnitRegister::RegisterUnit(const Ref<UnitBase>& unit) {
    if (allUnits.Contains(unit)) return;
    if (unit->IsZombie()) {
        zombieUnits.Add(unit);
    } else {
        // A vehicle stands in two lists, vehicles and combatUnits.
        if (unit->IsVehicle()) RegisterVehicle(dynamic_cast<VehicleUnit*>(unit.Get()));
        combatUnits.Add(unit);
    }
    if (unit->IsSoldierOrAllied())
        fastThinkUnits.AddInTurn(unit);
    else
        slowThinkUnits.AddToLeastLoaded(unit);
    allUnits.Add(unit);
    // Goes with every change of allUnits; a new method that alters the list needs it too.
    Single<UnitPlaces>().Forget();
    // Last, so that the battle finds the unit in all lists when it is told.
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->OnUnitJoined(*unit);
}

void UnitRegister::RegisterVehicle(const Ref<VehicleUnit>& vehicle) {
    if (!vehicle || vehicles.Contains(vehicle)) return;
    // A position set beforehand is kept. Otherwise the third vehicle gets 2, which is why the
    // count is read before the vehicle is added.
    if (vehicle->VIndex < 0) vehicle->VIndex = vehicles.Count();
    vehicles.Add(vehicle);
}

void UnitRegister::UnregisterUnit(const Ref<UnitBase>& unit) {
    for (const Ref<UnitBase>& other : allUnits)
        if (other && other->target == unit) other->target = nullptr;
    // From all lists: a unit that has changed sides stands where its former kind belongs.
    zombieUnits.Remove(unit);
    combatUnits.Remove(unit);
    slowThinkUnits.Remove(unit);
    fastThinkUnits.Remove(unit);
    // The list of vehicles is left alone, so its count, from which new positions are taken, does
    // not shrink.
    allUnits.Remove(unit);
    Single<UnitPlaces>().Forget();
}

Ref<UnitBase> UnitRegister::FindUnitById(int id) const {
    for (const Ref<UnitBase>& unit : allUnits)
        if (unit && unit->unitID == id) return unit;
    return nullptr;
}

float UnitRegister::GetThinkInterval(const UnitBase& unit) const {
    return unit.IsSoldierOrAllied() ? fastThinkUnits.interval : slowThinkUnits.interval;
}

bool UnitRegister::CanTarget(UnitType attacker, UnitType target) const {
    // Without a list of exceptions every kind may attack every other.
    return !targetExceptions || targetExceptions->CanTarget(attacker, target);
}

void UnitRegister::LinkNearestZombie(const Ref<ZombieBase>& zombie) {
    // On the way towards somebody far off a wide circle follows; near him each looks for himself.
    constexpr float FarDistance = 10, FarRadius = 3, NearRadius = 1;
    const float distance =
        Distance(zombie->GetObject().GetPosition(), zombie->target->GetObject().GetPosition());
    // A target 12 away gives a radius of 3, one 6 away a radius of 1; exactly 10 counts as far.
    const UnitList& around =
        zombie->FindUnitsInRadius(distance >= FarDistance ? FarRadius : NearRadius, {UnitType::ZOMBIE});
    for (const Ref<UnitBase>& unit : around)
        if (ZombieBase* const other = dynamic_cast<ZombieBase*>(unit.Get()); other && !(unit == zombie))
            other->SetLinkedZombie(zombie);
}

Ref<VehicleUnit> UnitRegister::FindVehicle(const std::string& vehicleId) const {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (vehicle && vehicle->ID == vehicleId) return vehicle;
    return nullptr;
}

Ref<VehicleUnit> UnitRegister::FindVehicleAt(int position) const {
    for (const Ref<VehicleUnit>& vehicle : vehicles)
        if (position >= 0 && vehicle && vehicle->VIndex == position) return vehicle;
    return nullptr;
}

void UnitRegister::AddSceneVehicle(const Shared<BattleVehicleData>& data) {
    // Read before the record is added, so the first one gets 0 and the second -1.
    data->ID = std::to_string(-sceneVehicleData.Count());
    sceneVehicleData.Add(data);
}

void UnitRegister::StepThinking(float seconds) {
    slowThinkUnits.Step(seconds);
    fastThinkUnits.Step(seconds);
}

void UnitRegister::OnDestroy() {
    // Walks a copy, so that a unit that unregisters while it is being destroyed cannot change the
    // list under the loop.
    for (const Ref<UnitBase>& unit : allUnits.Copy())
        if (unit) Destroy(&unit->GetObject());
    allUnits.Clear();
    Single<UnitPlaces>().Forget();
}
COMPONENT(UnitRegister);

}  // namespace rovane
