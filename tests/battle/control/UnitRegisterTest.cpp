/*
 * Checks who is known to the battle, how often units think and which vehicles can be given orders.
 * ThinkSlots spreads units over the slots of a cycle, and stepping it by hand shows when each is
 * due. The register sorts units by kind, answers who may attack whom and forgets those who leave.
 * The column's list of usable vehicles is watched while VehicleSwitches locks, hides and repairs
 * them.
 */
#include "battle/control/ThinkSlots.h"
#include "battle/units/BattleField.h"
#include "battle/units/FindTargetExceptionList.h"
#include "battle/vehicles/ColumnField.h"

namespace rovane {

namespace {

/// Counts its thoughts.
class Thinker final : public UnitBase {
public:
    void RunStateStep() override { ++thoughts; }
    // Sets by hand what the slots look at, so that a unit without health, weapon or looks can take
    // its turn.
    void InitUnit() override {
        initFinished = true;
        unitType = UnitType::ZOMBIE;
    }
    static void Describe(Class<Thinker>&) {}
    int thoughts = 0;
};

}  // namespace

TEST(ThinkSlots, each_unit_thinks_once_in_a_cycle_and_few_at_a_time) {
    TestScene scene;
    // Fourteen slots in 0.35 seconds are 0.025 seconds apart, so slot 13 is due at 0.325.
    ThinkSlots slots(14, 0.35f);
    std::vector<Ref<Thinker>> units;
    for (int i = 0; i < 15; ++i) {
        units.push_back(scene.Add<Thinker>());
        units.back()->InitUnit();
        slots.AddToLeastLoaded(units.back());
    }
    EXPECT_EQ(units[13]->GapIndex, 13);
    EXPECT_EQ(units[14]->GapIndex, 0) << "the first slot again";

    slots.Step(0.02f);
    EXPECT_EQ(units[0]->thoughts, 1);
    EXPECT_EQ(units[14]->thoughts, 1);
    EXPECT_EQ(units[1]->thoughts, 0);
    // Fifteen more steps make sixteen, or 0.32 seconds, which is just short of 0.325. The
    // seventeenth reaches 0.34 and lets slot 13 think.
    for (int i = 1; i < 16; ++i) slots.Step(0.02f);
    EXPECT_EQ(units[13]->thoughts, 0);
    slots.Step(0.02f);
    EXPECT_EQ(units[13]->thoughts, 1) << "due in the 17th step";
    // Brings the total to 500 steps, which is 10 seconds. At one thought in 0.35 seconds that
    // makes about 28.6, so 28 or 29 thoughts are right for each unit.
    for (int i = 17; i < 500; ++i) slots.Step(0.02f);
    for (const Ref<Thinker>& unit : units) EXPECT_NEAR(unit->thoughts, 10 / 0.35, 1);

    // With fifteen units in fourteen slots, slot 0 holds two and the others one. Once unit 3 is
    // taken out its slot is the only empty one, and therefore the least loaded.
    slots.Remove(units[3]);
    slots.AddToLeastLoaded(units[3]);
    EXPECT_EQ(units[3]->GapIndex, 3) << "its place was free";
}

TEST(UnitRegister, files_units_by_kind) {
    BattleField field;
    const Ref<UnitBase> zombie = field.Put(UnitType::ZOMBIE, {5, 0, 0});
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 0});
    const Ref<UnitBase> ally = field.Put(UnitType::ALLIED, {0, 0, 3});
    const Ref<UnitBase> wall = field.Put(UnitType::WALL, {0, 0, 6});
    GameManager& battle = *field.battle;
    EXPECT_THAT(UnitRegister::Instance()->GetAllUnits(), testing::ElementsAre(zombie, soldier, ally, wall));
    EXPECT_THAT(UnitRegister::Instance()->GetZombieUnits(), testing::ElementsAre(zombie));
    // Soldiers, allies and walls share one list, in the order in which they came, and zombies are
    // kept apart from them.
    EXPECT_THAT(UnitRegister::Instance()->GetCombatUnits(), testing::ElementsAre(soldier, ally, wall));
    // Soldiers and allies think every 0.125 seconds, a wall only at the slower pace of 0.35.
    EXPECT_EQ(soldier->AICycleClockConfig, 0.125f);
    EXPECT_EQ(ally->AICycleClockConfig, 0.125f);
    EXPECT_EQ(wall->AICycleClockConfig, 0.35f);
    EXPECT_EQ(battle.GetZombieCount(), 1);
    UnitRegister::Instance()->RegisterUnit(zombie);
    EXPECT_EQ(battle.GetZombieCount(), 1) << "it is here already";
    EXPECT_EQ(UnitRegister::Instance()->FindUnitById(soldier->unitID), soldier);
    EXPECT_EQ(UnitRegister::Instance()->FindUnitById(99), nullptr);
}

TEST(UnitRegister, who_has_left_is_nobodys_target_and_in_no_list) {
    BattleField field;
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 0});
    const Ref<UnitBase> turncoat = field.Put(UnitType::ZOMBIE, {5, 0, 0});
    soldier->target = turncoat;
    // The kind changes while the unit is registered as a zombie. Removal must not go by the
    // present kind alone, or it would search the wrong list and leave the unit among the zombies.
    turncoat->unitType = UnitType::ALLIED;  // as levels do with enemy soldiers
    UnitRegister::Instance()->UnregisterUnit(turncoat);
    EXPECT_EQ(soldier->target, nullptr);
    EXPECT_THAT(UnitRegister::Instance()->GetAllUnits(), testing::ElementsAre(soldier));
    EXPECT_TRUE(UnitRegister::Instance()->GetZombieUnits().IsEmpty());
}

TEST(UnitRegister, strength_grows_with_the_battles_level) {
    BattleField field;
    // A level below 1 is raised to 1 and the raised value is kept, so the scale never falls below
    // the base.
    field.battle->ZombieLevel = 0;
    EXPECT_EQ(field.battle->GetZombieLevelScale(), 1);
    EXPECT_EQ(field.battle->ZombieLevel, 1);
    field.battle->ZombieLevel = 3;
    // The factor is applied once for each level above the first: level 3 gives 1.15 times 1.15, or
    // 1.3225.
    EXPECT_FLOAT_EQ(field.battle->GetZombieLevelScale(), 1.15f * 1.15f);
}

TEST(UnitRegister, everybody_may_be_attacked_unless_the_level_says_otherwise) {
    BattleField field;
    EXPECT_TRUE(UnitRegister::Instance()->CanTarget(UnitType::ZOMBIE, UnitType::VEHICLE));
    const Ref<FindTargetExceptionList> exceptions = field.Add<FindTargetExceptionList>();
    // The exception names the target first and the attacker second, the other way round from
    // CanTarget.
    exceptions->AddException(UnitType::VEHICLE, UnitType::ZOMBIE);
    UnitRegister::Instance()->SetTargetExceptions(exceptions);
    EXPECT_FALSE(UnitRegister::Instance()->CanTarget(UnitType::ZOMBIE, UnitType::VEHICLE));
    EXPECT_TRUE(UnitRegister::Instance()->CanTarget(UnitType::ZOMBIE, UnitType::SOLIDER));
}

TEST(ColumnControl, locks_count_from_one_and_all_else_from_zero) {
    ColumnField field({"Sedan_B1", "PickUp_B1", "ATV_B1"});
    const auto getLeft = [] {
        std::vector<std::string> ids;
        for (const Ref<VehicleUnit>& vehicle : Column::Instance()->GetPlayerVehicles())
            ids.push_back(vehicle->ID);
        return ids;
    };
    // The lock for 1 reaches the first vehicle, at index 0, whereas hiding 1 and repairing 2 below
    // reach the vehicles at those very indices. Each of the three states takes a vehicle out of
    // the column's list.
    VehicleSwitches::Instance()->LockVehicle(1);
    EXPECT_TRUE(field.Control(0).IsLocked);
    EXPECT_THAT(getLeft(), testing::ElementsAre("2", "3"));
    VehicleSwitches::Instance()->HideVehicle(1);
    EXPECT_FALSE(field.Vehicle(1).GetObject().IsActive());
    EXPECT_THAT(getLeft(), testing::ElementsAre("3"));
    VehicleSwitches::Instance()->SetRepairVehicle(2, true);
    EXPECT_EQ(field.Control(2).GetState(), VehicleMoveState::REPAIR);
    EXPECT_THAT(getLeft(), testing::ElementsAre());

    VehicleSwitches::Instance()->UnLockVehicle(1);
    VehicleSwitches::Instance()->UnHideVehicle(1);
    VehicleSwitches::Instance()->SetRepairVehicle(2, false);
    EXPECT_FALSE(field.Control(0).IsLocked);
    // The order is left open, since vehicles come back in the order of their release and not by
    // ID.
    EXPECT_THAT(getLeft(), testing::UnorderedElementsAre("1", "2", "3"));
    // Numbers that belong to no vehicle are ignored. For locks 0 is one of them, as they count
    // from one.
    for (const int nobody : {-1, 0, 7}) VehicleSwitches::Instance()->LockVehicle(nobody);
    VehicleSwitches::Instance()->HideVehicle(-1);
    EXPECT_EQ(getLeft().size(), 3u);
}

TEST(ColumnControl, who_has_lost_the_crew_stays_locked) {
    ColumnField field({"Sedan_B1", "PickUp_B1"});
    VehicleSwitches::Instance()->LockAllVehicles();
    EXPECT_TRUE(Column::Instance()->GetPlayerVehicles().IsEmpty());
    // Runs over a copy, because the dying may leave the list while the loop is still on it.
    for (const Ref<SoliderBase>& soldier : field.Vehicle(1).listSoliders.Copy()) soldier->Die();
    VehicleSwitches::Instance()->UnLockAllVehicles();
    EXPECT_FALSE(field.Control(0).IsLocked);
    EXPECT_TRUE(field.Control(1).IsLocked);
}

}  // namespace rovane
