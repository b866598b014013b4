/*
 * Runs scripted triggers inside a live battle and checks what they report: boxes that notice
 * vehicles, clocks, counters of events, units and deaths, and explosions. The usual path is to
 * build a trigger from JSON text, attach listeners that write to a string or bump a counter, let
 * field time pass, and compare the record with what should have been said by then. Order and
 * pauses matter as much as the result, so the strings keep the sequence of firings. The last test
 * leaves the battle aside and reads the scene files under content/scenes.
 */
#include <filesystem>

#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/scripting/triggers/BoxTrigger.h"
#include "battle/scripting/triggers/CountEventTrigger.h"
#include "battle/scripting/triggers/CountUnitTrigger.h"
#include "battle/scripting/triggers/CountZombieDieManualTrigger.h"
#include "battle/scripting/triggers/CountZombieDieTrigger.h"
#include "battle/scripting/triggers/ExplosionTrigger.h"
#include "battle/scripting/triggers/TimerTrigger.h"
#include "battle/zombies/Horde.h"
#include "battle/zombies/ZombieTriggerSpawner.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/GroundMark.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SceneFile.h"

namespace rovane {
namespace {

/// A gate, somebody who walks through it, and what the gate says.
struct Gate : BattleField {
    // The text of `fields` is pasted straight after TargetMask inside "set", so it must be empty
    // or begin with a comma, as in `, "DelayOnEnter": 1`.
    explicit Gate(const std::string& fields) {
        trigger = Load(R"({"id": "gate", "components": [
            {"is": "BoxCollider", "set": {"size": [4, 2, 4], "isTrigger": true}},
            {"is": "BoxTrigger", "set": {"TargetMask": ["Vehicle"])" +
                       fields + "}}]}")[0]
                      ->Get<BoxTrigger>();
        // The listeners hold the address of this Gate, so it must stay where it was built for as
        // long as the trigger can fire.
        trigger->onEnter.Add(trigger, [this] { said += "in "; });
        trigger->onExit.Add(trigger, [this] { said += "out "; });
        trigger->onStay.Add(trigger, [this] { isInside = true; });
    }
    // The van starts at z 9, well outside a gate that is 4 deep and stands at the origin. A layer
    // other than Vehicle gives a body that the gate's mask leaves out.
    Ref<Object> Park(const std::string& layer = "Vehicle") {
        return Load(R"({"id": "van", "pos": [0, 0, 9], "layer": ")" + layer + R"(", "components": [
            {"is": "Body"}, {"is": "BoxCollider"}]})")[0];
    }
    // Sets the place outright instead of driving there, then lets 0.2 seconds pass so that the
    // trigger can notice the change.
    void Drive(const Ref<Object>& van, float z) {
        van->SetPosition(Vec3(0, 0, z));
        Advance(0.2f);
    }

    Ref<BoxTrigger> trigger;
    std::string said;
    bool isInside = false;
};

TEST(BoxTrigger, for_once_follows_the_first_and_is_gone_after_enter_and_exit) {
    Gate gate("");
    const Ref<Object> first = gate.Park(), second = gate.Park(), soldier = gate.Park("Solider");
    gate.Drive(soldier, 0);
    EXPECT_EQ(gate.said, "");
    gate.Drive(first, 0);
    // The first van is still inside, so the second adds no further "in" and does not replace
    // LastColliderEnter.
    gate.Drive(second, 0);
    EXPECT_EQ(gate.said, "in ");
    EXPECT_TRUE(gate.isInside);
    EXPECT_EQ(gate.trigger->LastColliderEnter, first);
    // The second van leaving is no exit for this trigger, which waits for the one it let in. That
    // is why it is still there afterwards.
    gate.Drive(second, 9);
    EXPECT_EQ(gate.said, "in ");
    EXPECT_TRUE(gate.trigger);
    gate.Drive(first, 9);
    EXPECT_EQ(gate.said, "in out ");
    // The Ref turns false once the trigger is gone, which happens only after both enter and exit
    // have been told.
    EXPECT_FALSE(gate.trigger);
}

TEST(BoxTrigger, that_waits_to_fire_outlives_who_has_left) {
    Gate gate(R"(, "DelayOnEnter": 1)");
    const Ref<Object> van = gate.Park();
    gate.Drive(van, 0);
    // The van is in and out again within 0.4 seconds, before the delay of 1 second is over. The
    // exit is therefore heard first, and the trigger has to stay until the late "in" has been
    // said.
    gate.Drive(van, 9);
    EXPECT_EQ(gate.said, "out ");
    EXPECT_TRUE(gate.trigger);
    gate.Advance(1);
    EXPECT_EQ(gate.said, "out in ");
    EXPECT_FALSE(gate.trigger);
}

TEST(BoxTrigger, fires_every_time_or_draws_some_of_its_entries) {
    Gate gate(R"(, "TriggerOnce": false, "RandomEventDelegate": true, "NumDelegateCall": 2)");
    int calls[3]{};
    // Takes out the Gate's own "in" listener, so that the draws are shared among the three
    // counters alone.
    gate.trigger->onEnter.Clear();
    for (int& call : calls) gate.trigger->onEnter.Add(gate.trigger, [&call] { ++call; });
    const Ref<Object> van = gate.Park();
    for (int i = 1; i <= 20; ++i) {
        gate.Drive(van, 0);
        gate.Drive(van, 9);
        // Each entry calls two of the three listeners: after round 3 the sum is 6, after round 20
        // it is 40. Exits do not count, as the counters hang on onEnter only.
        EXPECT_EQ(calls[0] + calls[1] + calls[2], 2 * i);
        for (const int call : calls) EXPECT_LE(call, i);  // nobody twice in one firing
    }
    // This rests on chance. With an even draw a listener is passed over one time in three, so
    // missing 20 rounds running has odds of about 3 in 10 billion.
    for (const int call : calls) EXPECT_GT(call, 0);
}

TEST(Triggers, on_a_clock_fire_in_time_and_again_after_a_restart) {
    BattleField field;
    // Two entries share a time, to show that they fire in list order. The third keeps the default
    // time, which must lie later than 2.1 seconds.
    const Ref<TimerTrigger> timer =
        field.Add<TimerTrigger>(R"({"EventsData": [{"TimeFromStart": 2}, {"TimeFromStart": 2}, {}]})");
    std::string said;
    for (int i = 0; i < 3; ++i)
        timer->EventsData[i]->Events.Add(timer, [&said, i] { said += std::to_string(i); });
    timer->Pause();
    // The 3 seconds spent paused must not count. Only 1.9 and 0.2 do, which together just pass the
    // mark of 2.
    field.Advance(3);
    timer->UnPause();
    field.Advance(1.9f);
    EXPECT_EQ(said, "");
    field.Advance(0.2f);
    EXPECT_EQ(said, "01");
    // The restart sets the clock back to zero and lets entries that have fired do so again. The
    // third entry has its first turn in the longer wait at the end.
    timer->Restart();
    field.Advance(2.1f);
    EXPECT_EQ(said, "0101");
    field.Advance(3);
    EXPECT_EQ(said, "01012");
}

TEST(Triggers, count_what_they_are_told) {
    BattleField field;
    for (const bool once : {true, false}) {
        const Ref<CountEventTrigger> trigger = field.Add<CountEventTrigger>(R"({"NumberOfEvent": 3})");
        // Set before the first frame, so the trigger runs with the wanted value from the
        // beginning.
        trigger->TriggerOnce = once;
        field.Frame();
        int fired = 0;
        trigger->Events.Add(trigger, [&] { ++fired; });
        // With a limit of 3 the first two events are silent and the third fires. A fourth fires
        // again unless TriggerOnce is set, so the count is not started afresh at the limit.
        for (const int expected : {0, 0, 1, once ? 1 : 2}) {
            trigger->IncreaseEvent();
            EXPECT_EQ(fired, expected);
        }
    }
}

TEST(Triggers, count_each_unit_once) {
    Horde field;
    for (const bool resets : {true, false}) {
        const Ref<CountUnitTrigger> trigger =
            field.Add<CountUnitTrigger>(R"({"UnitType": "SOLIDER", "NumCount": 2})");
        trigger->resetOnReach = resets;
        const Ref<MissionMessageHelper> message = trigger->GetObject().Add<MissionMessageHelper>();
        field.Frame();
        int fired = 0;
        trigger->onReachNumCount.Add(trigger, [&] { ++fired; });
        const Ref<Object> zombie = &field.Send({9, 0, 9})->GetObject(),
                          first = &field.Put(UnitType::SOLIDER, Vec3(0))->GetObject(),
                          second = &field.Put(UnitType::SOLIDER, Vec3(0))->GetObject(),
                          third = &field.Put(UnitType::SOLIDER, Vec3(0))->GetObject();
        // The zombie is of the wrong type and the first soldier comes twice, so these three calls
        // count as one unit, short of the two needed.
        for (const Ref<Object>& one : {zombie, first, first}) trigger->AddUnit(one);
        EXPECT_EQ(fired, 0);
        trigger->AddUnit(second);
        EXPECT_EQ(fired, 1);
        trigger->AddUnit(third);
        EXPECT_EQ(fired, 1);
        // On reaching 2 the list is either emptied, so that the third soldier is alone in it, or
        // kept, so that he makes three. Neither way does he fire the event again.
        EXPECT_EQ(trigger->ListUnit.Count(), resets ? 1 : 3);
        EXPECT_EQ(message->Count, resets ? " ([c][ffee00]1[-][/c])" : " ([c][ffee00]3[-][/c])");
    }
}

TEST(Triggers, count_deaths_by_where_the_zombies_came_from) {
    Horde field;
    // The four entries are told apart by index below: 0 waits for two from the den, 1 for one that
    // stood in the scene, 2 for three of whatever origin, 3 for three from spawners.
    const std::vector<Ref<Object>> scene = field.Load(R"({"objects": [
        {"id": "den", "components": [{"is": "ZombieTriggerSpawner", "set": {"Quantity": 2}}]},
        {"id": "placed", "use": "Zombie/Zombie", "pos": [5, 0, 0]},
        {"id": "count", "components": [
            {"is": "CountZombieDieTriggerManager", "set": {"ListCountTrigger": ["@count"]}},
            {"is": "CountZombieDieTrigger", "set": {"CountZombieData": [
                {"Type": "FromSpecificSpawner", "ZombieDieCount": 2, "SpecificSpawner": ["@den"]},
                {"Type": "Setup", "ZombieDieCount": 1}, {"Type": "All", "ZombieDieCount": 3},
                {"Type": "FromSpawner", "ZombieDieCount": 3}]}}]}]})");
    const Ref<CountZombieDieTrigger> counter = scene[2]->Get<CountZombieDieTrigger>();
    std::string said;
    for (int i = 0; i < 4; ++i)
        counter->CountZombieData[i]->Events.Add(counter, [&said, i] { said += std::to_string(i); });
    scene[0]->Get<ZombieTriggerSpawner>()->Spawn();
    field.Advance(1);
    const List<Ref<ZombieBase>> sent = scene[0]->GetAllInChildren<ZombieBase>();
    ASSERT_EQ(sent.Count(), 2);

    const Ref<ZombieBase> stranger = field.Send({-5, 0, 0});
    // A death during the pause is lost for good: CountAll is still 0 after UnPause.
    counter->Pause();
    stranger->Die();
    counter->UnPause();
    EXPECT_EQ(counter->CountAll, 0);
    sent[0]->Die();
    EXPECT_EQ(said, "");
    scene[1]->Get<ZombieBase>()->Die();
    EXPECT_EQ(said, "1");
    // This is the second from the den, so entry 0 fires, and the third death overall, so entry 2
    // does. Entry 3 has seen only two, as the placed zombie came from no spawner, and stays
    // silent.
    sent[1]->Die();
    EXPECT_EQ(said, "102");
}

TEST(Explosion, hurts_each_unit_once_and_leaves) {
    Horde field;
    const Ref<ExplosionTrigger> drum = field.Add<ExplosionTrigger>(
        R"({"explosionRadius": 4, "explosionDamage": 30, "m_TargetMask": ["Solider"]})");
    const Ref<UnitBase> near = field.Put(UnitType::SOLIDER, {0, 0, 3}),
                        far = field.Put(UnitType::SOLIDER, {0, 0, 6});
    NewObject("arm", &near->GetObject())->Add<SphereCollider>();  // a second collider
    drum->StartExplosion(nullptr);
    // Two colliders of this unit are in play, yet it is hurt once: 100 - 30 = 70, where a hit for
    // each collider would leave 40.
    EXPECT_EQ(near->unitHealth->HP, 70);
    EXPECT_EQ(far->unitHealth->HP, 100);
    field.Frame();
    EXPECT_FALSE(drum);
}

TEST(Explosion, reaches_as_far_as_the_ring_round_it_shows) {
    // The path is relative, so the tests must be run from the folder that holds content. The
    // iterator throws if the directory is missing.
    for (const auto& file : std::filesystem::directory_iterator("content/scenes")) {
        SCOPED_TRACE(file.path().stem());
        TestScene scene;
        Resources::OpenSources("content");
        std::vector<Ref<Object>> roots;
        ASSERT_TRUE(ReadScene(file.path().stem(), roots));
        for (const Ref<Object>& root : roots)
            for (const Ref<ExplosionTrigger>& drum : root->GetAllInChildren<ExplosionTrigger>(true)) {
                const Ref<Object> reach = drum->GetObject().FindChild("reach");
                // A missing ring ends the whole test at once, because the next line reads through
                // it. A wrong radius is only noted, and the remaining scenes are still looked at.
                ASSERT_TRUE(reach) << drum->GetObject().name;
                EXPECT_EQ(reach->Get<GroundMark>()->radius, drum->explosionRadius) << drum->GetObject().name;
            }
    }
}

}  // namespace
}  // namespace rovane
