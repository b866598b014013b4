#pragma once

#include "battle/control/ThinkSlots.h"
#include "battle/units/UnitKinds.h"
#include "engine/scene/Scenes.h"

namespace rovane {

class FindTargetExceptionList;
class UnitBase;
class VehicleUnit;
class ZombieBase;
struct BattleVehicleData;

using UnitList = List<Ref<UnitBase>>;
using VehicleList = List<Ref<VehicleUnit>>;

/// Who is in the battle: every unit by its kind, when each of them thinks, and what they ask about each
/// other. The lists are the register's own, read them only; they change while units fight, so walk a copy
/// where a unit may die. Stands beside the battle's controller.
class UnitRegister final : public Component {
public:
    static Ref<UnitRegister> Instance() { return Scenes::Find<UnitRegister>(); }  // none outside a battle

    void RegisterUnit(const Ref<UnitBase>& unit);
    void UnregisterUnit(const Ref<UnitBase>& unit);  // nobody targets it any more

    const UnitList& GetAllUnits() const { return allUnits; }        // in the order of their arrival
    const UnitList& GetZombieUnits() const { return zombieUnits; }  // counted as such when they arrived
    const UnitList& GetCombatUnits() const { return combatUnits; }  // all others
    const VehicleList& GetVehicles() const { return vehicles; }     // of every team, dead ones too
    Ref<UnitBase> FindUnitById(int id) const;
    Ref<VehicleUnit> FindVehicle(const std::string& vehicleId) const;
    /// The first one in the column's position, counted from 0; none below 0.
    Ref<VehicleUnit> FindVehicleAt(int position) const;
    int NextUnitId() { return ++unitIdCounter; }

    float GetThinkInterval(const UnitBase& unit) const;  // seconds between two thoughts
    void StepThinking(float seconds);

    /// Whether one kind may attack the other in this battle.
    bool CanTarget(UnitType attacker, UnitType target) const;
    Ref<FindTargetExceptionList> GetTargetExceptions() const { return targetExceptions; }
    void SetTargetExceptions(const Ref<FindTargetExceptionList>& list) { targetExceptions = list; }
    /// The zombies beside this one, who has a target, follow it.
    void LinkNearestZombie(const Ref<ZombieBase>& zombie);

    /// Keeps the record of a vehicle that stands in the scene, and gives it an ID: 0, -1, -2 ...
    void AddSceneVehicle(const Shared<BattleVehicleData>& data);
    const List<Shared<BattleVehicleData>>& GetSceneVehicleData() const { return sceneVehicleData; }

    void OnCreate() override;
    void OnDestroy() override;
    static void Describe(Class<UnitRegister>&) {}

private:
    void RegisterVehicle(const Ref<VehicleUnit>& vehicle);

    UnitList allUnits = UnitList::Empty(), zombieUnits = UnitList::Empty(), combatUnits = UnitList::Empty();
    VehicleList vehicles = VehicleList::Empty();
    ThinkSlots slowThinkUnits{14, 0.35f}, fastThinkUnits{5, 0.125f};
    int unitIdCounter = 0;
    Ref<FindTargetExceptionList> targetExceptions;
    List<Shared<BattleVehicleData>> sceneVehicleData = List<Shared<BattleVehicleData>>::Empty();
};

}  // namespace rovane
