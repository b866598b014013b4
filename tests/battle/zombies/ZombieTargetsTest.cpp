/*
 * Checks how a zombie chooses whom to go for and when it lets go. The first test puts pairs of
 * units straight to IsBetterTarget with the clock standing still; the others let a battle run and
 * read the target that came out of sight, noise, memory, team limits, neighbours and blocked ways.
 * Units that could not be reached go into the zombie's StuckAttackerList, which weighs in the
 * comparison. Several tests switch CanChasing off, so that the zombie stays where it is and
 * distances depend on the soldiers alone.
 */
#include "battle/units/UnitNoise.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/zombies/Horde.h"
#include "core/Maths.h"

namespace rovane {
namespace {

constexpr UnitType Soldier = UnitType::SOLIDER, Vehicle = UnitType::VEHICLE, Wall = UnitType::WALL,
                   Lure = UnitType::TARGET;

TEST(ZombieTargets, are_preferred_by_eight_rules_in_order) {
    // A stuckTime above 0 means that the zombie has this unit on its list of those it could not
    // get to.
    struct Unit {
        UnitType kind;
        float distance;
        const char* fields = "";
        float stuckTime = 0;
        bool rides = false;
        bool isArmed = false;
    };
    struct Case {
        const char* rule;
        Unit liked, other;
    };
    // In many rows a later rule speaks for the other unit, so that the rule named has to win by
    // rank. The marked wall, for example, stands at 12 and is on the stuck list, yet beats a
    // soldier at 1. The border between near and far lies somewhere between 4 and 8: units up to 4
    // count as near here, those from 8 on as far.
    const Case cases[] = {
        {"marked by the level before all", {Wall, 12, R"("HighPriorityForZombie": true)", 1}, {Soldier, 1}},
        {"a soldier on foot before one who rides", {Soldier, 12}, {Soldier, 1, "", 0, true}},
        {"even when it could not get to him", {Soldier, 12, "", 1}, {Soldier, 1, "", 0, true}},
        {"whom it can get to", {Wall, 12}, {Soldier, 1, "", 1}},
        {"of two it could not get to the later one", {Wall, 12, "", 2}, {Soldier, 1, "", 1}},
        {"a near soldier before a far lure", {Soldier, 3}, {Lure, 8}},
        {"a near wall before a far vehicle", {Wall, 3}, {Vehicle, 8}},
        {"a far soldier before a near vehicle", {Soldier, 8}, {Vehicle, 3}},
        {"by kind when both are near", {Lure, 4}, {Soldier, 1}},
        {"by kind when both are far", {Lure, 12}, {Soldier, 8}},
        {"who has a weapon", {Soldier, 4, "", 0, false, true}, {Soldier, 1}},
        {"the nearer one", {Soldier, 6}, {Soldier, 7}},
    };
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    zombie->SetEnabled(false);  // the question alone
    const auto put = [&](const Unit& unit) {
        Ref<UnitBase> made;
        if (unit.kind == Soldier) {
            const Ref<SoliderBase> soldier =
                NewObject("soldier")->Add<SoliderBase>();  // never let out: only its fields count
            // This soldier does not come from Put, so its type and priority are set by hand.
            soldier->unitType = Soldier;
            soldier->Priority = 3;
            soldier->IsOnVehicle = unit.rides;
            made = soldier;
        } else {
            made = field.Put(unit.kind, Vec3(0), unit.fields);
        }
        made->GetObject().SetPosition(Vec3(0, 0, unit.distance));
        if (unit.isArmed) made->unitWeapon = made->GetObject().Add<UnitWeapon>();
        // The later the time remembered, the better the unit ranks among those on the list.
        if (unit.stuckTime > 0) zombie->StuckAttackerList.Remember(made, unit.stuckTime);
        return made;
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.rule);
        const Ref<UnitBase> liked = put(each.liked), other = put(each.other);
        // The second argument is the candidate: true means it should replace the first. Asking
        // both ways round shows that the rule does not depend on the order. A null on either side
        // gives false, so this call alone never picks a first target.
        EXPECT_TRUE(zombie->IsBetterTarget(other, liked));
        EXPECT_FALSE(zombie->IsBetterTarget(liked, other));
        EXPECT_FALSE(zombie->IsBetterTarget(nullptr, liked));
        EXPECT_FALSE(zombie->IsBetterTarget(liked, nullptr));
    }
}

TEST(ZombieTargets, are_heard_and_seen_but_never_of_its_own_team) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    const Ref<UnitBase> far = field.Put(Soldier, {0, 0, 20});
    field.Advance(1);
    EXPECT_FALSE(zombie->target);

    // At 20 units the soldier was not noticed; a noise with a range of 25 reaches the zombie.
    const Ref<UnitNoise> horn = far->GetObject().Add<UnitNoise>();
    horn->Range = 25;
    horn->isOn = true;
    field.Advance(1);
    EXPECT_EQ(zombie->target, far);
    EXPECT_EQ(zombie->GetState(), UnitState::CHASING);

    // The horn still sounds, so it is the shared team alone that makes the zombie drop its target.
    far->TeamID = zombie->TeamID;
    field.Advance(1);
    EXPECT_FALSE(zombie->target);
    EXPECT_EQ(zombie->GetState(), UnitState::IDLE);
}

TEST(ZombieTargets, that_come_back_into_sight_are_remembered_anew) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    zombie->CanChasing = false;  // as if something held it
    const Ref<UnitBase> soldier = field.Put(Soldier, {0, 0, 6});
    // It forgets by a frame for each thought.
    const float memory = zombie->timeOutOfLOS * 30 * zombie->AICycleClockConfig;
    const auto hide = [&](float seconds) {
        soldier->GetObject().SetPosition({0, 0, 35});
        field.Advance(seconds);
    };
    field.Advance(1);
    // Three absences of 0.6 add up to 1.8 times the memory. If the two seconds in sight did not
    // start it anew, the target would be lost during the second absence, at 1.2.
    for (int times = 0; times < 3; ++times) {
        hide(memory * 0.6f);
        EXPECT_EQ(zombie->target, soldier);
        soldier->GetObject().SetPosition({0, 0, 6});
        field.Advance(2);
    }
    // One unbroken absence longer than the memory is enough to forget.
    hide(memory * 1.2f);
    EXPECT_FALSE(zombie->target);
}

TEST(ZombieTargets, can_be_limited_to_some_teams) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    // No spawner, only the limit to team 7: the soldier at 6 must be passed over for the one at
    // 12.
    zombie->SetSpawner(nullptr, {7});
    field.Put(Soldier, {0, 0, 6});
    const Ref<UnitBase> wanted = field.Put(Soldier, {0, 0, 12}, R"("TeamID": 7)");
    field.Advance(1);
    EXPECT_EQ(zombie->target, wanted);
}

TEST(ZombieTargets, who_has_died_are_not_handed_on_to_neighbours) {
    // Two who stand close take turns in looking around. The one that only listens must not stare at the dead.
    Horde field;
    const Ref<ZombieBase> first = field.Send({0.4f, 0, 0}), second = field.Send({-0.4f, 0, 0});
    const Ref<UnitBase> victim = field.Put(Soldier, {0, 0, 4}), next = field.Put(Soldier, {0, 0, 13});
    field.Advance(0.8f);
    // Both must hold the victim first, or its death would not test what a neighbour passes on.
    ASSERT_EQ(first->target, victim);
    ASSERT_EQ(second->target, victim);
    victim->Die();
    field.Advance(0.8f);
    EXPECT_EQ(first->target, next);
    EXPECT_EQ(second->target, next);
}

TEST(ZombieTargets, that_it_cannot_get_to_are_given_up_for_a_while) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    zombie->CanChasing = false;  // as if something held it
    const Ref<UnitBase> near = field.Put(Soldier, {0, 0, 6}), far = field.Put(Soldier, {0, 0, 9});
    // The nearer soldier is still the target after 30 seconds, although the zombie has not moved
    // towards him.
    field.Advance(30);
    EXPECT_EQ(zombie->target, near);
    field.Advance(20);  // four long measures without getting anywhere
    // Being on the list counts for more than distance, so the soldier at 9 now beats the one at 6.
    // He is just as much out of reach, but that has not been found out yet.
    EXPECT_TRUE(zombie->StuckAttackerList.Has(near));
    EXPECT_EQ(zombie->target, far);
}

TEST(ZombieTargets, behind_a_closed_wall_make_it_turn_to_the_wall) {
    Horde field;
    // Lets a zombie without a way to its goal look for a wall. The four walls below are 9 long and
    // 1 thick, with their centres 4 from the origin, so they reach from -4.5 to 4.5, overlap at
    // the corners and leave no gap.
    field.battle->ZombieFindWallWhileCantFindPath = true;
    // A pen without a gate.
    for (const auto& [place, size] : {std::pair("0, 0, 4", "9, 3, 1"), std::pair("0, 0, -4", "9, 3, 1"),
                                      std::pair("4, 0, 0", "1, 3, 9"), std::pair("-4, 0, 0", "1, 3, 9")})
        field.Load(R"({"id": "wall", "layer": "Wall", "pos": [)" + std::string(place) + R"(], "components": [
            {"is": "BoxCollider", "set": {"size": [)" +
                   size + R"(]}},
            {"is": "NavObstacle", "set": {"size": [)" +
                   size + R"(]}},
            {"is": "UnitHealth", "set": {"HP": 100, "MaxHP": 100}},
            {"is": "UnitBase", "set": {"unitType": "WALL"}}]})");
    const Ref<UnitBase> inside = field.Put(Soldier, Vec3(0));
    const Ref<ZombieBase> zombie = field.Send({0, 0, 9});
    // Gives the zombie a goal inside the pen, which it cannot reach from outside.
    zombie->SetPatrolPath({Vec3(0)});
    field.Advance(1.5f);
    ASSERT_TRUE(zombie->target);
    EXPECT_EQ(zombie->target->unitType, Wall);
    // The dead wall opens the pen, and the soldier inside becomes the target within five seconds.
    zombie->target->Die();
    field.Advance(5);
    EXPECT_EQ(zombie->target, inside);
}

}  // namespace
}  // namespace rovane
