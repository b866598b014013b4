/*
 * Plays out how men on foot, vehicle crews and an allied spawner behave in a running battle. Squad
 * posts complete soldiers through UnitSpawner, while Crew starts with a vehicle whose two men have
 * got out. Enemies come from Put and do nothing by themselves, so a test moves, kills or
 * strengthens them by hand and then reads the soldier's state, place and hit points. A Ref that
 * turns false tells that its unit has left the battle. Several tests switch a soldier off while
 * they set the scene, because adding a unit runs a frame.
 */
#include "battle/units/BattleField.h"
#include "battle/units/UnitAnimEvent.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "battle/units/soldiers/AlliedSoliderSpawner.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "data/StatsCalculator.h"
#include "data/config/VehicleCfg.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {
namespace {

struct Squad : BattleField {
    /// A soldier on foot, as he comes out of his templates.
    Ref<AlliedSoliderBase> Post(const std::string& weapon, Vec3 place, const List<Vec3>& patrol = {}) {
        AlliedSoldierSpawn spawn;
        spawn.WeaponName = weapon;
        spawn.WeaponLevel = 1;
        // The place to hold is the place of arrival, so a soldier who has finished a patrol or a
        // fight returns to `place`.
        spawn.position = spawn.holdPosition = place;
        spawn.holdInProtectRange = true;
        // A patrol that was left out is replaced by an empty list before it goes into the spawn
        // data.
        spawn.patrolPoints = patrol ? patrol : List<Vec3>::Empty();
        const Ref<AlliedSoliderBase> soldier = UnitSpawner::SpawnAlliedSoldier(spawn);
        Advance(0.1f);
        return soldier;
    }
};

TEST(Soldiers, choose_their_targets_by_kind_then_distance) {
    // `fields` goes to Put unchanged, and the order in the list matters: Case::chosen is an index
    // into it.
    struct Enemy {
        UnitType kind;
        Vec3 place;
        const char* fields = "";
    };
    struct Case {
        const char* rule;
        const char* weapon;
        std::vector<Enemy> enemies;
        int chosen;  // -1: nobody
    };
    const UnitType zombie = UnitType::ZOMBIE, obstacle = UnitType::OBSTACLE;
    const char* const wanted = R"("HighPriorityForSolider": true)";
    // Distances count from a soldier at the origin: (3, 0, 4) and (-3, 0, 4) are both 5 away, a
    // tie that goes to the later entry. With the handgun a zombie at 10 is within reach and one at
    // 11.5 is not.
    const Case cases[] = {
        {"the nearest", "HANDGUN_BASIC1", {{zombie, {0, 0, 6}}, {zombie, {0, 0, 4}}, {zombie, {0, 0, 9}}}, 1},
        {"of two at one distance the last", "HANDGUN_BASIC1", {{zombie, {3, 0, 4}}, {zombie, {-3, 0, 4}}}, 1},
        {"a zombie before a thing that is nearer",
         "HANDGUN_BASIC1",
         {{obstacle, {0, 0, 2}}, {zombie, {0, 0, 10}}},
         1},
        {"a marked thing before all",
         "HANDGUN_BASIC1",
         {{zombie, {0, 0, 2}}, {obstacle, {0, 0, 9}, wanted}},
         1},
        {"nobody out of range", "HANDGUN_BASIC1", {{zombie, {0, 0, 11.5f}}}, -1},
        {"nobody of his own team", "HANDGUN_BASIC1", {{zombie, {0, 0, 5}, R"("TeamID": 0)"}}, -1},
        {"no wall", "HANDGUN_BASIC1", {{UnitType::WALL, {0, 0, 3}}}, -1},
        {"with a blade whoever is near", "BLUNT_BASIC1", {{zombie, {0, 0, 9.5f}}, {zombie, {0, 0, 8}}}, 1},
        {"throws at nobody who is near a friend",
         "MOLOTOV_RARE1",
         {{zombie, {0, 0, 4}}, {zombie, {0, 0, 8}}},
         1},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.rule);
        Squad field;
        const Ref<AlliedSoliderBase> soldier = field.Post(each.weapon, Vec3(0));
        // Put runs a frame for each enemy. A soldier left on could pick and attack the first one
        // before the others exist.
        soldier->SetEnabled(false);  // until all are there
        UnitList enemies = UnitList::Empty();
        for (const Enemy& enemy : each.enemies) enemies.Add(field.Put(enemy.kind, enemy.place, enemy.fields));
        soldier->SetEnabled(true);
        // IndexOf gives -1 for a target that is not in the list, which is how a choice of nobody
        // matches the cases marked -1.
        EXPECT_EQ(enemies.IndexOf(soldier->ChooseTarget()), each.chosen);
    }
}

TEST(Soldiers, attack_as_often_as_the_card_of_their_weapon_says) {
    for (const char* code : {"SPEAR_RARE1", "HUNTING_RIFLE_COMMON1", "BOW_UNCOMMON1", "NAILER_LEGEND1"}) {
        SCOPED_TRACE(code);
        Squad field;
        field.Post(code, Vec3(0));
        const Ref<UnitHealth> target = field.Put(UnitType::ZOMBIE, {0, 0, 2})->unitHealth;
        // Refills the target and runs frames until it has lost something, then returns the time.
        // The high number keeps it alive through heavy hits, and the limit of 200 frames ends the
        // wait for a weapon that never strikes.
        const auto awaitHit = [&] {
            target->HP = target->MaxHP = 10'000;
            for (int i = 0; i < 200 && target->HP == target->MaxHP; ++i) field.Frame();
            return Time::SinceSceneLoad();
        };
        // The two waits run in the order written. The interval is taken from hit to hit, so the
        // time needed to notice the target and start the first attack stays out of it.
        const float first = awaitHit(), second = awaitHit();
        // A hit is noticed only after the frame in which it lands, so the measured times are a
        // little coarse.
        EXPECT_NEAR(second - first, StatsCalculator::GetWeaponStats(code, 1)->GetAttackInterval(), 0.1f);
    }
}

TEST(Soldiers, shoot_at_nobody_behind_cover) {
    Squad field;
    const Ref<AlliedSoliderBase> soldier = field.Post("HANDGUN_BASIC1", Vec3(0));
    soldier->SetEnabled(false);
    const Ref<UnitBase> near = field.Put(UnitType::ZOMBIE, {0, 0, 4});
    const Ref<UnitBase> far = field.Put(UnitType::ZOMBIE, {6, 0, 4});
    EXPECT_EQ(soldier->ChooseTarget(), near);
    // The wreck stands at z 2, on the straight line to the zombie at (0, 0, 4). The line to (6, 0,
    // 4) passes z 2 at x 3, clear of it, so the farther zombie becomes the choice.
    field.Load(
        R"({"id": "wreck", "layer": "ObstacleGunFire", "pos": [0, 1, 2], "components": [{"is": "BoxCollider"}]})");
    EXPECT_EQ(soldier->ChooseTarget(), far);
    // Even with a free line to the second zombie, a soldier who may not attack picks nobody.
    soldier->CanAttacking = false;
    EXPECT_FALSE(soldier->ChooseTarget());
}

TEST(Soldiers, allies_walk_their_patrol_fight_and_come_back) {
    Squad field;
    const Ref<AlliedSoliderBase> soldier = field.Post("BLUNT_BASIC1", Vec3(0), {{0, 0, 5}, {5, 0, 5}});
    const auto isNear = [&](Vec3 point) {
        return Distance(soldier->GetObject().GetPosition(), point) < 1.5f;
    };
    field.Advance(0.5f);
    EXPECT_EQ(soldier->GetState(), UnitState::PATROLING);
    // Both points lie within this time: 5 units to the first and 5 more to the second.
    field.Advance(3);
    EXPECT_TRUE(isNear({5, 0, 5}));
    field.Advance(5);
    EXPECT_TRUE(isNear(Vec3(0))) << "he guards the place where he was put";

    // The zombie stands 6 away, too far for a club, so the soldier must walk up to it first. The
    // states below are checked in that order.
    const Ref<UnitBase> zombie = field.Put(UnitType::ZOMBIE, {0, 0, 6});
    field.Advance(0.5f);
    EXPECT_EQ(soldier->GetState(), UnitState::CHASING);
    field.Advance(2);
    EXPECT_EQ(soldier->GetState(), UnitState::FIGHTING);
    EXPECT_LT(zombie->unitHealth->HP, 100);
    field.Advance(12);
    EXPECT_TRUE(zombie->IsDead());
    EXPECT_TRUE(isNear(Vec3(0)));
}

TEST(Soldiers, who_guard_a_place_pursue_nobody_beyond_their_leash) {
    Squad field;
    const Ref<AlliedSoliderBase> guard = field.Post("BLUNT_BASIC1", Vec3(0));
    const Ref<UnitBase> zombie = field.Put(UnitType::ZOMBIE, {0, 0, 5});
    // The bait retreats half a unit every 0.1 seconds, about 5 units a second, from z 5 to z 35.
    // The guard's post is the origin, so his z is also his distance from it. The 1 unit on top
    // allows for some overshoot.
    for (float z = 5; z < 35; z += 0.5f) {
        zombie->GetObject().SetPosition({0, 0, z});
        field.Advance(0.1f);
        EXPECT_LT(guard->GetObject().GetPosition().z, guard->MaxChasingRange + 1);
    }
}

TEST(Soldiers, give_their_body_back_for_the_next_one) {
    Squad field;
    const Ref<AlliedSoliderBase> first = field.Post("HANDGUN_BASIC1", Vec3(0));
    const Ref<UnitVisual> body = first->unitVisual;
    ASSERT_TRUE(body);
    // These steps leave the body in as bad a state as they can: weapon hidden, figure hidden, a
    // shot just fired. The next owner must find none of it.
    first->unitAnimation->PlayAction(UnitPose::Drive);  // hides the weapon
    body->Hide();
    first->unitWeapon->Attack(field.Put(UnitType::ZOMBIE, {0, 0, 5}));
    first->unitHealth->Die();
    field.Advance(3.5f);
    // The soldier is gone but his body is not, so it was handed back and not destroyed with him.
    EXPECT_FALSE(first);
    ASSERT_TRUE(body);

    const Ref<AlliedSoliderBase> second = field.Post("HANDGUN_BASIC1", {20, 0, 20});
    ASSERT_EQ(second->unitVisual, body) << "out of the pool";
    EXPECT_TRUE(body->IsShown());
    EXPECT_TRUE(body->weaponMesh->IsActive());
    // The weapon and the animation travel with the body and must name the new owner. Otherwise
    // they would still point to the dead one.
    EXPECT_EQ(second->unitWeapon->myUnitBase, second);
    // A full magazine again, although the first owner had attacked with it.
    EXPECT_EQ(second->unitWeapon->GetAmmo(), 6);
    EXPECT_EQ(second->unitAnimation->unitBase, second);
    EXPECT_FALSE(second->unitWeapon->IsCoolingDown());
}

TEST(Soldiers, sit_down_in_the_middle_of_a_shot_and_hold_nothing) {
    Squad field;
    const Ref<AlliedSoliderBase> archer = field.Post("BOW_UNCOMMON1", Vec3(0));
    const Ref<UnitVisual> body = archer->unitVisual;
    const Ref<Animator> animator = body->GetObject().Get<Animator>();
    // So many hit points that the target outlasts the wait, and the archer keeps a reason to
    // shoot.
    field.Put(UnitType::ZOMBIE, {0, 0, 8})->unitHealth->HP = 1e6f;
    // Runs up to 100 frames to catch him inside the attack itself. The assertion after it stops
    // the test if he never got there.
    for (int i = 0; i < 100 && animator->GetState() != "attack"; ++i) field.Frame();
    ASSERT_EQ(animator->GetState(), "attack");

    archer->SetCanAttacking(false);
    archer->unitAnimation->PlayAction(UnitPose::Drive);
    field.Advance(0.1f);
    EXPECT_EQ(animator->GetState(), "drive");
    // An animation event can still arrive after its shot was broken off. It must not put an arrow
    // into the hand of a man who is sitting.
    body->GetObject().Get<UnitAnimEvent>()->NewArrow(0);  // of the shot that he has broken off
    EXPECT_FALSE(body->arrow->IsActive());
    archer->unitAnimation->StopAction();
    // Leaving the pose gives back what it had hidden, here the arrow of the bow.
    EXPECT_TRUE(body->arrow->IsActive());
}

// --- The crew of a vehicle

/// A pickup with a gunner and a man with a club, parked; both have got out.
struct Crew : BattleField {
    // The order of ListSoliders is the order of listSoliders below: the handgun is index 0 and the
    // club index 1. The 3 seconds at the end are for both to climb out.
    Crew()
        : BattleField(R"([{"VehicleName": "Sedan_B1", "Level": 1, "ListSoliders": [
            {"WeaponName": "HANDGUN_BASIC1", "Level": 1}, {"WeaponName": "BLUNT_BASIC1", "Level": 1}]}])") {
        vehicle = UnitRegister::Instance()->GetVehicles()[0];
        gunner = vehicle->listSoliders[0];
        fighter = vehicle->listSoliders[1];
        Advance(3);
    }
    // Measures from the nearest point of the vehicle's box, not from its centre, so the result is
    // 0 for a man who stands inside the box.
    float GetDistance(const Ref<SoliderBase>& soldier) const {
        const Vec3 place = soldier->GetObject().GetPosition();
        return Distance(vehicle->GetBoxCollider()->GetBounds().ClosestPoint(place), place);
    }
    Ref<VehicleUnit> vehicle;
    Ref<SoliderBase> gunner, fighter;
};

TEST(Crews, get_out_guard_their_posts_and_get_in_again) {
    Crew field;
    for (const Ref<SoliderBase>& soldier : {field.gunner, field.fighter}) {
        EXPECT_TRUE(soldier->IsAlive());
        EXPECT_FALSE(soldier->IsOnVehicle);
        EXPECT_LT(Distance(soldier->GetObject().GetPosition(), soldier->holdingTrans->GetPosition()), 1);
    }
    field.vehicle->vehicleControl->TryMoveTo({0, 0, 21});
    while (!field.gunner->IsOnVehicle && field.GetDistance(field.gunner) > 0) field.Frame();
    // The wait above ends when he has reached the box or is aboard. By then his figure must
    // already be hidden, even if he does not yet count as on the vehicle.
    EXPECT_FALSE(field.gunner->unitVisual->IsShown()) << "his head would stick through the roof";
    field.Advance(2);
    EXPECT_TRUE(field.gunner->IsOnVehicle);
    EXPECT_FALSE(field.gunner->GetObject().IsActive()) << "one does not see who sits in it";
    // Time enough to arrive near z 21 and get out again, so beyond 15 he has travelled with the
    // car and not stayed behind.
    field.Advance(8);
    EXPECT_FALSE(field.gunner->IsOnVehicle);
    EXPECT_TRUE(field.gunner->unitVisual->IsShown());
    EXPECT_GT(field.gunner->GetObject().GetPosition().z, 15);
}

TEST(Crews, are_not_seen_again_between_door_and_seat) {
    Crew field;
    // Put 1.5 units behind the middle of the car, so that he has hardly any way to go before he
    // boards.
    field.gunner->GetObject().SetPosition(field.vehicle->GetObject().GetPosition() - Vec3(0, 0, 1.5f));
    field.vehicle->vehicleControl->TryMoveTo({0, 0, 21});
    while (field.gunner->unitVisual->IsShown()) field.Frame();
    // Looks at each frame from the moment he is hidden until he is seated, since a single frame of
    // showing him again would be seen as a flicker.
    for (; !field.gunner->IsOnVehicle; field.Frame()) EXPECT_FALSE(field.gunner->unitVisual->IsShown());
}

TEST(Crews, chase_no_farther_than_their_leash) {
    Crew field;
    const Ref<UnitBase> bait = field.Put(UnitType::ZOMBIE, {0, 0, 8});
    bait->unitHealth->HP = 1e6f;
    field.Advance(1);
    EXPECT_EQ(field.fighter->GetState(), UnitState::CHASING);
    // The bait moves 0.4 a frame for 80 frames, 32 units in all, from z 8 to z 40. The fighter's
    // leash is measured from the parked vehicle, and must hold in each of these frames.
    for (int i = 0; i < 80; ++i) {
        bait->GetObject().SetPosition(bait->GetObject().GetPosition() + Vec3(0, 0, 0.4f));
        field.Frame();
        EXPECT_LT(field.GetDistance(field.fighter), field.fighter->MaxChasingRange + 1);
    }
    // Only now does the chase end. With nobody left to hunt he has 5 seconds to walk back and
    // become idle.
    bait->Die();
    field.Advance(5);
    EXPECT_EQ(field.fighter->GetState(), UnitState::IDLE);
    EXPECT_LT(field.GetDistance(field.fighter), 2) << "back at his post";
}

TEST(Crews, are_safe_from_stuns_aboard_and_held_by_a_brute_on_foot) {
    Crew field;
    // Placed far off in a corner, so that it matters only as the one who holds the fighter.
    const Ref<UnitBase> brute = field.Put(UnitType::ZOMBIE, {30, 0, 30});
    EffectConfig stun;
    stun.Duration = 1;
    field.fighter->AddEffect(New<UnitEffect>(stun));
    EXPECT_EQ(field.fighter->GetState(), UnitState::STUN);
    field.Advance(1.5f);
    EXPECT_EQ(field.fighter->GetState(), UnitState::IDLE);

    field.fighter->GetObject().SetPosition({6, 0, 0});
    field.Advance(0.1f);
    field.fighter->SetPinTimer(brute, 2);
    field.vehicle->vehicleControl->TryMoveTo({0, 0, 21});
    // Held, he cannot follow the order to board. After 3.5 seconds in all the pin of 2 seconds is
    // over and the brute is dead as well, and he gets in.
    field.Advance(1);
    EXPECT_FALSE(field.fighter->IsOnVehicle);
    brute->Die();
    field.Advance(2.5f);
    EXPECT_TRUE(field.fighter->IsOnVehicle);
    // The same stun that took hold on foot has no effect now that he is aboard.
    field.fighter->AddEffect(New<UnitEffect>(stun));
    EXPECT_FALSE(field.fighter->IsStunned());
}

TEST(Crews, share_a_hit_with_the_vehicle_they_sit_in) {
    Crew field;
    // The table gives whole per cent. A shield of 40 would make the share 0.4, so of 10 damage the
    // man aboard takes 6 and the vehicle 4. On foot he takes all 10.
    const float share = float(field.vehicle->GetVehicleCfg()->SoliderShield) / 100;
    ASSERT_GT(share, 0);
    UnitHealth &man = *field.gunner->unitHealth, &car = *field.vehicle->unitHealth;
    man.Armor = 0;
    WeaponInfo claws;
    claws.Damage = 10;
    for (const bool isAboard : {false, true}) {
        // Sets the flag directly, without any boarding. It is still true after the loop, which the
        // check of the armour below relies on.
        field.gunner->IsOnVehicle = isAboard;
        man.HP = car.HP = 100;
        man.TakeWeaponHit(claws, 0, nullptr);
        EXPECT_FLOAT_EQ(man.HP, isAboard ? 100 - 10 * (1 - share) : 90);
        EXPECT_FLOAT_EQ(car.HP, isAboard ? 100 - 10 * share : 100);
    }
    int hits = 0;
    car.AddDamageTakenListener(field.vehicle, [&hits](float) { ++hits; });
    // Armour of 100 stops the blow before it is shared out, so the vehicle's listener must hear
    // nothing.
    man.Armor = 100;
    man.TakeWeaponHit(claws, 0, nullptr);
    EXPECT_EQ(hits, 0) << "what his armour stops does not reach the vehicle";
}

TEST(Crews, die_with_their_vehicle_while_it_counts_them) {
    Crew field;
    // He dies with a living target set, so his death is tried with that link in place.
    field.gunner->target = field.Put(UnitType::ZOMBIE, {0, 0, 8});
    field.gunner->unitHealth->Die();
    // One of two is dead, which is not yet the whole crew.
    EXPECT_FALSE(field.vehicle->IsAllSoldierDied);
    // The vehicle's death takes the fighter with it, at once and without a frame in between.
    field.vehicle->unitHealth->Die();
    EXPECT_TRUE(field.fighter->IsDead());
    field.Advance(4);
    EXPECT_FALSE(field.fighter);
    EXPECT_FALSE(field.gunner);
}

TEST(AlliedSpawner, sends_its_waves_and_tells_when_all_have_fallen) {
    Squad field;
    // Three waves of two would make six, but MaxSolider stops at five: two at the start, two more,
    // then one.
    const Ref<AlliedSoliderSpawner> den =
        field
            .Load(R"({"id": "den", "components": [{"is": "AlliedSoliderSpawner",
        "set": {"MaxWave": 3, "MaxSolider": 5, "SpawnData": [{"WeaponName": "BLUNT_BASIC1", "WeaponLevel": 1,
            "Quantity": 2, "Delay": 1, "spawnOnce": false, "spawnAtStart": true}]}}]})")[0]
            ->Get<AlliedSoliderSpawner>();
    int fallen = 0, wipedOut = 0;
    den->OnAnySoldierDie.Add(den, [&] { ++fallen; });
    den->OnAllSoldierDie.Add(den, [&] { ++wipedOut; });
    field.Advance(0.5f);
    EXPECT_EQ(den->GetSoldiers().Count(), 2);
    field.Advance(6);
    EXPECT_EQ(den->GetSoldiers().Count(), 5) << "no more than allowed, though a wave has two";
    // A single death is told to the first listener only. KillAll then fells the remaining four,
    // which makes five in all and one report that nobody is left.
    den->GetSoldiers()[1]->Die();
    EXPECT_EQ(fallen, 1);
    EXPECT_EQ(wipedOut, 0);
    den->KillAll();
    EXPECT_EQ(fallen, 5);
    EXPECT_EQ(wipedOut, 1);
}

}  // namespace
}  // namespace rovane
