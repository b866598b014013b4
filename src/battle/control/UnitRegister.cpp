#include "battle/control/UnitRegister.h"

#include <cmath>

#include "battle/BattleScreen.h"
#include "battle/units/FindTargetExceptionList.h"
#include "battle/units/UnitPlaces.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BattleVehicleData.h"

namespace rovane {

void UnitRegister::RegisterUnit(const Ref<UnitBase>& unit) {
    if (allUnits.Contains(unit)) return;
    const Ref<BattleScreen> screen = BattleScreen::Find();
    if (unit->IsZombie()) {
        ++zombieCount;
        if (screen) screen->OnZombieSpawn(zombieCount);
        zombieUnits.Add(unit);
    } else {
        if (unit->IsVehicle()) RegisterVehicle(dynamic_cast<VehicleUnit*>(unit.Get()));
        if (unit->IsAllied()) ++alliedCount;
        combatUnits.Add(unit);
    }
    if (unit->IsZombie() || unit->IsAllied()) ShowCounts();
    if (unit->IsSoldierOrAllied())
        fastThinkUnits.AddInTurn(unit);
    else
        slowThinkUnits.AddToLeastLoaded(unit);
    allUnits.Add(unit);
    Single<UnitPlaces>().Forget();
}

void UnitRegister::RegisterVehicle(const Ref<VehicleUnit>& vehicle) {
    if (!vehicle || vehicles.Contains(vehicle)) return;
    if (vehicle->VIndex < 0) vehicle->VIndex = vehicles.Count();
    vehicles.Add(vehicle);
    if (IsPlayerVehicle(*vehicle) && !vehicle->isPvpDefVehicle) playerVehicles.Add(vehicle);
}

void UnitRegister::UnregisterUnit(const Ref<UnitBase>& unit) {
    for (const Ref<UnitBase>& other : allUnits)
        if (other && other->target == unit) other->target = nullptr;
    // From all lists: a unit that has changed sides stands where its former kind belongs.
    zombieUnits.Remove(unit);
    combatUnits.Remove(unit);
    slowThinkUnits.Remove(unit);
    fastThinkUnits.Remove(unit);
    allUnits.Remove(unit);
    Single<UnitPlaces>().Forget();
}

bool UnitRegister::IsPlayerVehicle(const VehicleUnit& vehicle) {
    return vehicle.TeamID == 0;
}

Ref<UnitBase> UnitRegister::FindUnitById(int id) const {
    for (const Ref<UnitBase>& unit : allUnits)
        if (unit && unit->unitID == id) return unit;
    return nullptr;
}

float UnitRegister::GetThinkInterval(const UnitBase& unit) const {
    return unit.IsSoldierOrAllied() ? fastThinkUnits.interval : slowThinkUnits.interval;
}

float UnitRegister::GetZombieLevelScale() {
    ZombieLevel = std::max(ZombieLevel, 1);
    return std::pow(Single<GameConfig>().OtherCfg->RateScaleByZombieLevel, float(ZombieLevel - 1));
}

bool UnitRegister::CanTarget(UnitType attacker, UnitType target) const {
    return !targetExceptions || targetExceptions->CanTarget(attacker, target);
}

void UnitRegister::LinkNearestZombie(const Ref<ZombieBase>& zombie) {
    // On the way towards somebody far off a wide circle follows; near him each looks for himself.
    constexpr float FarDistance = 10, FarRadius = 3, NearRadius = 1;
    const float distance =
        Distance(zombie->GetObject().GetPosition(), zombie->target->GetObject().GetPosition());
    const UnitList& around =
        zombie->FindUnitsInRadius(distance >= FarDistance ? FarRadius : NearRadius, {UnitType::ZOMBIE});
    for (const Ref<UnitBase>& unit : around)
        if (ZombieBase* const other = dynamic_cast<ZombieBase*>(unit.Get()); other && !(unit == zombie))
            other->SetLinkedZombie(zombie);
}

void UnitRegister::ShowCounts() const {
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->SetZombieCount(zombieCount, alliedCount);
}

void UnitRegister::DestroyUnits() {
    for (const Ref<UnitBase>& unit : allUnits.Copy())
        if (unit) Destroy(&unit->GetObject());
    allUnits.Clear();
    Single<UnitPlaces>().Forget();
}

void UnitRegister::StepThinking(float seconds) {
    slowThinkUnits.Step(seconds);
    fastThinkUnits.Step(seconds);
}

void UnitRegister::Describe(Class<UnitRegister>& c) {
    FIELD(ZombieLevel).Range(1, 16);
    FIELD(ScaleDesignUnitByZombieLevel);
    FIELD(zombieCount).ReadOnly();
    FIELD(alliedCount).ReadOnly();
}

}  // namespace rovane
