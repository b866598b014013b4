/*
 * Tests triggers that watch who reaches a place. The first test drives one of two vehicles to a
 * goal and then removes the other, which must complete the arrival. The second sends a zombie
 * through a box on its patrol and watches its route index move on.
 */
#include "battle/scripting/triggers/AllVehicleArrivalTrigger.h"
#include "battle/scripting/triggers/LostVehicleTrigger.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/zombies/Horde.h"

namespace rovane {
namespace {

TEST(Arrival, is_complete_when_the_last_one_missing_is_lost) {
    ColumnField field({"Sedan_B1", "Sedan_B1"}, R"(, {"id": "goal", "pos": [0, 0, 15], "components": [
        {"is": "BoxCollider", "set": {"size": [6, 2, 6], "isTrigger": true}},
        {"is": "AllVehicleArrivalTrigger"}, {"is": "LostVehicleTrigger"}]})");
    const Ref<Object> goal = Scenes::Find("goal");
    int arrived = 0, lost = 0;
    goal->Get<AllVehicleArrivalTrigger>()->OnAllVehicleArrival.Add(goal, [&] { ++arrived; });
    goal->Get<LostVehicleTrigger>()->OnLostVehicle.Add(goal, [&] { ++lost; });
    // Only the first vehicle is sent; the second stays behind and keeps the arrival open for the
    // whole 12 seconds.
    field.Vehicle(0).MoveToPosition({0, 0, 15});
    field.Advance(12);
    EXPECT_EQ(arrived + lost, 0);
    field.Vehicle(1).Die();
    field.Advance(0.5f);
    // Each event may come more than once, so the test asks for at least one call.
    EXPECT_GE(arrived, 1);
    EXPECT_GE(lost, 1);
}

TEST(Waypoints, send_a_walker_on_before_it_stands_on_its_point) {
    Horde field;
    // The box reaches from z = 3 to z = 5, while the first patrol point lies at z = 8. An index of
    // 1 with the zombie still below z = 6 therefore comes from the box and not from reaching the
    // point.
    field.Load(R"({"id": "waypoint", "pos": [0, 0, 4], "components": [
        {"is": "BoxCollider", "set": {"size": [4, 2, 2], "isTrigger": true}},
        {"is": "FinishPatrolBoxTrigger", "set": {"TargetMask": ["Zombie"]}}]})");
    const Ref<ZombieBase> zombie = field.Send(Vec3(0), ZombieType::Zombie, {{0, 0, 8}, {8, 0, 4}});
    for (int i = 0; i < 300 && zombie->patrolPosIndex == 0; ++i) field.Frame();
    EXPECT_EQ(zombie->patrolPosIndex, 1);
    EXPECT_LT(zombie->GetObject().GetPosition().z, 6);
}

}  // namespace
}  // namespace rovane
