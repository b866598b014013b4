/*
 * Checks civilians who walk, call for help and stroll. People come from an NPCTriggerSpawner,
 * which sends them along its patrol and reports each arrival; PeopleAlarm watches the same spawner
 * and tells when they are hurt and when they are safe again. Strollers need no spawner and follow
 * a BezierPath, whose measuring of places is checked first. Events are counted through handlers
 * that are added before anybody is spawned.
 */
#include "battle/npc/BezierPath.h"
#include "battle/npc/NPCBase.h"
#include "battle/npc/NPCBuilding.h"
#include "battle/npc/NPCTriggerSpawner.h"
#include "battle/npc/PathPoint.h"
#include "battle/npc/PeopleAlarm.h"
#include "battle/units/BattleField.h"
#include "battle/vehicles/ColumnField.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {
namespace {

TEST(People, walk_their_way_and_tell_when_they_have_arrived) {
    BattleField field;
    const auto objects = field.Load(R"({"objects": [
        {"id": "goal", "pos": [0, 0, 8]}, {"id": "later", "pos": [6, 0, 8]},
        {"id": "bus", "components": [{"is": "NPCTriggerSpawner", "set": {"TriggerOnce": true, "Quantity": 2, "aoeSpawnRange": 1,
            "overideHP": 130, "dieWhenFinishPatrol": false, "listPatrol": ["@goal"]}},
          {"is": "NPCHelper", "set": {"spawner": "@bus", "targetMove": "@later"}}]}]})");
    const Ref<NPCTriggerSpawner> bus = objects[2]->Get<NPCTriggerSpawner>();
    int arrived = 0;
    bus->FinishPatrolEvents.Add(bus, [&] { ++arrived; });
    bus->Spawn();
    field.Advance(1);
    // TriggerOnce makes this second call do nothing, so the count below stays at two people
    // instead of four.
    bus->Spawn();  // once is enough
    field.Advance(6);
    ASSERT_EQ(bus->GetNpcs().Count(), 2);
    EXPECT_EQ(bus->GetNpcs()[0]->unitHealth->HP, 130);
    // The event is raised once for each person and not once for the group.
    EXPECT_EQ(arrived, 2);
    EXPECT_EQ(bus->GetNpcs()[0]->GetState(), UnitState::IDLE);

    // Sends the same two on to another goal. Their arrival is reported again, which brings the
    // count from 2 to 4. They are still there to be sent because dieWhenFinishPatrol is off.
    objects[2]->Get<NPCHelper>()->MoveToTarget();
    field.Advance(5);
    EXPECT_EQ(arrived, 4);
    const Vec3 first = bus->GetNpcs()[0]->GetObject().GetPosition();
    EXPECT_NEAR(first.x, 6, 1.5);
    EXPECT_GT(Distance(first, bus->GetNpcs()[1]->GetObject().GetPosition()), 1) << "each has room";

    EXPECT_EQ(field.battle->GetAllyCount(), 2);
    bus->GetNpcs()[0]->Die();
    EXPECT_EQ(field.battle->GetAllyCount(), 1) << "the screen counts who lives";
}

TEST(People, get_past_a_crew_that_stands_in_their_way) {
    BattleField field;
    // The cars leave a gap of 1.6, from -0.8 to 0.8, with the crew member in its middle. With a
    // radius of 0.42 he leaves 0.38 on either side, too little for somebody of his own size, so
    // whoever wants to pass has to get by him and not around him.
    const auto objects = field.Load(R"({"objects": [
        {"id": "car1", "pos": [-10.8, 0, 4], "components": [{"is": "NavObstacle", "set": {"size": [20, 2, 2]}}]},
        {"id": "car2", "pos": [10.8, 0, 4], "components": [{"is": "NavObstacle", "set": {"size": [20, 2, 2]}}]},
        {"id": "crew", "pos": [0, 0, 4], "components": [{"is": "NavAgent", "set": {"radius": 0.42, "priority": 10}}]},
        {"id": "goal", "pos": [0, 0, 8]},
        {"id": "school", "components": [{"is": "NPCTriggerSpawner", "set": {"Quantity": 1, "dieWhenFinishPatrol": false,
            "listPatrol": ["@goal"]}}]}]})");
    const Ref<NPCTriggerSpawner> school = objects[4]->Get<NPCTriggerSpawner>();
    int arrived = 0;
    school->FinishPatrolEvents.Add(school, [&] { ++arrived; });
    school->Spawn();
    field.Advance(8);
    EXPECT_EQ(arrived, 1);
}

TEST(People, call_for_help_once_until_they_have_been_safe_for_a_while) {
    BattleField field;
    const auto objects = field.Load(R"({"objects": [
        {"id": "school", "components": [{"is": "NPCTriggerSpawner", "set": {"Quantity": 2, "overideHP": 130, "aoeSpawnRange": 3}}]},
        {"id": "alarm", "pos": [50, 0, 0], "components": [{"is": "PeopleAlarm", "set": {"spawner": "@school", "QuietTime": 2}}]}]})");
    const Ref<NPCTriggerSpawner> school = objects[0]->Get<NPCTriggerSpawner>();
    const Ref<PeopleAlarm> alarm = objects[1]->Get<PeopleAlarm>();
    int calls = 0, ends = 0;
    alarm->OnHurt.Add(alarm, [&] { ++calls; });
    alarm->OnSafe.Add(alarm, [&] { ++ends; });
    school->Spawn();
    field.Advance(3);
    ASSERT_EQ(school->GetNpcs().Count(), 2);
    EXPECT_EQ(calls, 0);

    // The second person is hurt 1.5 seconds after the first, which starts the 2 quiet seconds
    // anew. When the loop ends, 3 seconds have passed since the first injury but only 1.5 since
    // the last, so there is one call and no end to it yet.
    for (const Ref<NPCBase>& person : school->GetNpcs()) {
        person->unitHealth->TakeDamage(5, false);
        field.Advance(1.5f);
        // The alarm began 50 units away, so being this near shows that it goes to whoever was hurt
        // last.
        EXPECT_LT(Distance(alarm->GetObject().GetPosition(), person->GetObject().GetPosition()), 0.5f);
    }
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(ends, 0);
    // Now 2.5 seconds have passed without an injury, which is more than the QuietTime of 2. The
    // alarm ends, and the next injury may call again.
    field.Advance(1);
    EXPECT_EQ(ends, 1);
    school->GetNpcs()[0]->unitHealth->TakeDamage(5, false);
    EXPECT_EQ(calls, 2);
}

TEST(People, call_nobody_who_stands_beside_them) {
    ColumnField field;
    const auto objects = field.Load(R"({"objects": [
        {"id": "school", "components": [{"is": "NPCTriggerSpawner", "set": {"Quantity": 1, "overideHP": 130}}]},
        {"id": "alarm", "components": [{"is": "PeopleAlarm", "set": {"spawner": "@school"}}]}]})");
    const Ref<NPCTriggerSpawner> school = objects[0]->Get<NPCTriggerSpawner>();
    int calls = 0;
    objects[1]->Get<PeopleAlarm>()->OnHurt.Add(objects[1], [&] { ++calls; });
    school->Spawn();
    field.Advance(1);
    ASSERT_EQ(school->GetNpcs().Count(), 1);
    const Ref<NPCBase> person = school->GetNpcs()[0];
    // The column is close by, so the injury raises no call.
    person->unitHealth->TakeDamage(5, false);
    EXPECT_EQ(calls, 0);
    // At 20 units from the column the same injury does raise one, and at once, without a frame in
    // between. The first injury must not have used up the call.
    person->GetObject().SetPosition(field.Place() + Vec3(0, 0, 20));
    person->unitHealth->TakeDamage(5, false);
    EXPECT_EQ(calls, 1);
}

/// Three points in a line, 10 and 30 apart, with handles along it.
Ref<BezierPath> AddPath(BattleField& field) {
    // Because the handles lie on the line itself the curves stay straight. The length is then
    // simply 40, and a place along the path can be read from z.
    return field
        .Load(
            R"({"id": "path", "components": [{"is": "BezierPath", "set": {"PathPoints": ["@a", "@b", "@c"]}}], "children": [
        {"id": "a", "components": [{"is": "PathPoint", "set": {"mLocalHandle": [0, 0, 3]}}]},
        {"id": "b", "pos": [0, 0, 10], "components": [{"is": "PathPoint", "set": {"mLocalHandle": [0, 0, 3]}}]},
        {"id": "c", "pos": [0, 0, 40], "components": [{"is": "PathPoint", "set": {"mLocalHandle": [0, 0, 3]}}]}]})")
            [0]
        ->Get<BezierPath>();
}

TEST(BezierPath, counts_places_by_length_or_by_points) {
    BattleField field;
    const Ref<BezierPath> path = AddPath(field);
    field.Frame();
    EXPECT_NEAR(path->GetTotalLength(), 40, 1e-3);
    // A quarter of the length is 10, exactly where the second of the three points stands. Counted
    // by points the same place is index 1, although it is halfway through the points.
    EXPECT_NEAR(path->GetPointAt(0.25f).z, 10, 1e-3);
    EXPECT_NEAR(path->GetPointAt(1).z, 40, 1e-3);
    EXPECT_NEAR(path->GetPointAtIndex(1).z, 10, 1e-3);
    EXPECT_NEAR(path->GetPointAtIndex(5).z, 40, 1e-3) << "held at the last point";
    EXPECT_GT(path->GetTangentAt(0.5f).z, 0);

    Destroy(&path->PathPoints[1]->GetObject());
    // The frame lets the destruction take effect before the path is rebuilt; rebuilding then drops
    // the lost point from the list.
    field.Frame();
    path->RebuildCurves();
    EXPECT_EQ(path->PathPoints.Count(), 2);
    EXPECT_NEAR(path->GetTotalLength(), 40, 1e-3) << "its neighbours join";
}

TEST(Strollers, go_there_and_back) {
    BattleField field;
    const Ref<BezierPath> path = AddPath(field);
    const Ref<Object> walker =
        field.Load(R"({"id": "walker", "components": [{"is": "NPCBuilding", "set": {"NPCSpeed": 10}}]})")[0];
    walker->Get<NPCBuilding>()->paths.Add(path);
    // At speed 10 he has covered 30 of the 40 units after 3 seconds and reaches the end after 4.
    field.Advance(3);
    EXPECT_NEAR(walker->GetPosition().z, 30, 2);
    field.Advance(3);
    const float back = walker->GetPosition().z;
    // The bound is loose on purpose: turning at once would bring him back to about 20, but a pause
    // at the end is allowed. The last second only has to show that he is still heading home.
    EXPECT_LT(back, 39) << "on its way home";
    field.Advance(1);
    EXPECT_LT(walker->GetPosition().z, back);
}

}  // namespace
}  // namespace rovane
