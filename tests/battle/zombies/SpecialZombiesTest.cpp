/*
 * Puts zombies of all kinds on an empty field and checks what sets each apart: rat swarms that
 * shrink, groups that warn each other, throwers, trucks and bombs. Horde spawns the zombies and
 * Put adds plain units that start with 100 health, so a loss can be read straight from what is
 * left. Advance runs the seconds between cause and effect. Where a zombie's own attacks would blur
 * the result, canFindTargetAndAttack is switched off first.
 */
#include "battle/projectiles/Bomb.h"
#include "battle/units/UnitAnimation.h"
#include "battle/zombies/Horde.h"
#include "battle/zombies/StoneThrower.h"
#include "battle/zombies/ZombieGroupManager.h"
#include "battle/zombies/ZombieRatManager.h"
#include "core/Maths.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"

namespace rovane {
namespace {

TEST(AllKinds, have_a_body_that_fights_dies_and_leaves) {
    for (const ZombieType kind : ValuesOf<ZombieType>()) {
        SCOPED_TRACE(NameOf(kind));
        Horde field;
        ZombieSpawn spawn;
        spawn.type = kind;
        spawn.WeaponLevel = 1;
        Ref<ZombieBase> zombie;
        // The two human enemies have their own spawn call and need a weapon and a visual group by
        // name.
        if (kind == ZombieType::EnemyMelee || kind == ZombieType::EnemyRange) {
            spawn.WeaponName = kind == ZombieType::EnemyMelee ? "BLUNT_BASIC1" : "HANDGUN_BASIC1";
            spawn.VisualGroupName = "Militia_A_Male";
            zombie = UnitSpawner::SpawnEnemySoldier(spawn);
        } else {
            zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
        }
        const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 4});
        field.Advance(5);
        EXPECT_EQ(zombie->ZombieType, kind);
        EXPECT_LT(soldier->unitHealth->HP, 100);
        EXPECT_EQ(zombie->GetObject().GetLayer(), GetLayer("Zombie"));
        EXPECT_EQ(zombie->navAgent->priority, 99);
        // A kind may already have died during the five seconds, so the blow is dealt just to those
        // still alive.
        if (!zombie->IsDead()) zombie->unitHealth->TakeDamage(1e6f, false);
        EXPECT_TRUE(zombie->IsDead());
        field.Advance(3.2f);
        // Gone can mean destroyed, which empties the Ref, or switched off for later use; both
        // count.
        EXPECT_FALSE(zombie && zombie->GetObject().IsActive());
    }
}

TEST(Rats, are_as_many_as_the_swarm_has_hit_points_for) {
    Horde field;
    const Ref<ZombieBase> swarm = field.Send(Vec3(0), ZombieType::ZomRat);
    field.Advance(0.2f);
    const Ref<ZombieRatManager> rats = swarm->GetObject().Get<ZombieRatManager>();
    const Ref<BoxCollider> body = swarm->GetObject().Get<BoxCollider>();
    const Vec3 size = body->GetSize();
    const float bite = swarm->unitWeapon->wInfo->Damage;
    ASSERT_EQ(rats->CurrentNumberOfRatRemain, 10);

    // One strong hit kills one rat; a burning hurts them all.
    EXPECT_EQ(swarm->LimitEffectDamage(EffectType::PureDam, 500), swarm->unitHealth->MaxHP / 10);
    EXPECT_EQ(swarm->LimitEffectDamage(EffectType::DoT, 10), 20);

    const auto living = [&] {
        int shown = 0;
        for (const Ref<Object>& rat : rats->ratList) shown += rat->IsActiveSelf();
        return shown;
    };
    // Ten rats at 89 percent make 8.9, rounded down to 8. Width and bite shrink to 8 / 10 with
    // them, while the height stays.
    swarm->unitHealth->HP = swarm->unitHealth->MaxHP * 0.89f;
    field.Frame();
    EXPECT_EQ(living(), 8);
    EXPECT_NEAR(body->GetSize().x, size.x * 0.8f, 0.001f);
    EXPECT_NEAR(body->GetSize().y, size.y, 0.001f);
    EXPECT_NEAR(swarm->unitWeapon->wInfo->Damage, bite * 0.8f, 0.001f);
    swarm->unitHealth->HP = swarm->unitHealth->MaxHP;  // healed: the dead stay dead
    field.Frame();
    EXPECT_EQ(living(), 8);
    // 15 percent is 1.5 rats and leaves one. The agent's radius shrinks as well, but not below
    // 0.3.
    swarm->unitHealth->HP = swarm->unitHealth->MaxHP * 0.15f;
    field.Frame();
    EXPECT_EQ(living(), 1);
    EXPECT_GE(swarm->navAgent->radius, 0.3f);

    swarm->Die();
    field.Advance(3.2f);
    // The dead swarm is used again for the next spawn, so rats, size and damage must be back at
    // their full values and not at those of its last life.
    ASSERT_EQ(field.Send({5, 0, 0}, ZombieType::ZomRat), swarm);
    field.Frame();
    EXPECT_EQ(living(), 10);
    EXPECT_EQ(body->GetSize(), size);
    EXPECT_EQ(swarm->unitWeapon->wInfo->Damage, bite);
    swarm->unitAnimation->SetCharge(true);
    for (const Ref<Object>& rat : rats->ratList)
        EXPECT_TRUE(rat->GetInChildren<Animator>()->GetBool(AnimId("charge")))
            << "none of them slides about stiffly";
}

TEST(Groups, know_what_one_of_them_has_found) {
    for (const bool warns : {true, false}) {
        Horde field;
        const Ref<Object> group =
            field.Load(R"({"id": "group", "components": [{"is": "ZombieGroupManager", "set": {
                "ActiveWarningGroup": )" +
                       std::string(warns ? "true" : "false") + R"(,
                "ActiveWanderCfg": true, "LOSRange": 6, "WanderMoveChance": 0}}], "children": [
                {"id": "guard", "use": "Zombie/Zombie", "pos": [0, 0, 0]},
                {"id": "sleeper", "use": "Zombie/Zombie", "pos": [-12, 0, 0]}]})")[0];
        field.Advance(1);
        const Ref<ZombieBase> guard = group->FindChild("guard")->Get<ZombieBase>(),
                              sleeper = group->FindChild("sleeper")->Get<ZombieBase>();
        EXPECT_EQ(guard->LOSRange, 6);
        const Vec3 bed = sleeper->GetObject().GetPosition();
        // The soldier is 5 metres from the guard, inside its sight of 6, but 17 from the sleeper,
        // who can learn of him just through the group.
        const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {5, 0, 0});
        field.Advance(6);
        EXPECT_EQ(guard->target, soldier);
        EXPECT_EQ(bool(sleeper->target), warns);
        EXPECT_EQ(Distance(sleeper->GetObject().GetPosition(), bed) > 1, warns);  // the others sleep on
    }
}

TEST(HeavyZombies, throw_once_in_their_life) {
    Horde field;
    const Ref<ZombieBase> tank = field.Send(Vec3(0), ZombieType::ZomTank);
    const Ref<UnitBase> vehicle = field.Put(UnitType::VEHICLE, {0, 0, 12}),
                        near = field.Put(UnitType::SOLIDER, {1, 0, 13}),
                        away = field.Put(UnitType::SOLIDER, {0, 0, 25});
    // Without ordinary attacks the throw is the one thing here that can cost health.
    tank->canFindTargetAndAttack = false;
    field.Advance(1.2f);
    EXPECT_FALSE(tank->navAgent->IsEnabled());  // stands still to throw
    EXPECT_EQ(vehicle->unitHealth->HP, 100);
    // After 2.4 s the throw has landed and taken 40. The soldier 1.4 metres from the vehicle is
    // caught by it, the one 13 metres behind is not.
    field.Advance(1.2f);
    EXPECT_TRUE(tank->navAgent->IsEnabled());
    EXPECT_EQ(vehicle->unitHealth->HP, 60);
    EXPECT_EQ(near->unitHealth->HP, 60);
    EXPECT_EQ(away->unitHealth->HP, 100);
    // Five more seconds with the target still in place must not bring a second throw.
    field.Advance(5);
    EXPECT_EQ(vehicle->unitHealth->HP, 60);
}

TEST(HeavyZombies, with_stones_throw_at_vehicles_before_them) {
    for (const bool looksAway : {false, true}) {
        Horde field;
        const Ref<ZombieBase> thrower = field.Send(Vec3(0));
        thrower->canFindTargetAndAttack = false;
        // Added to an ordinary zombie, so the throwing comes from the component and not from the
        // kind.
        thrower->GetObject().Add<StoneThrower>();
        thrower->GetObject().LookAlong({0, 0, looksAway ? -1.0f : 1.0f});
        const Ref<UnitBase> vehicle = field.Put(UnitType::VEHICLE, {0, 0, 10});
        vehicle->GetObject().SetLayer(GetLayer("Vehicle"));
        vehicle->GetObject().Get<SphereCollider>()->SetRadius(3);  // a long one, which is struck at its end
        field.Advance(4);
        // One stone takes 40 of 100; a vehicle behind the thrower's back loses nothing.
        EXPECT_EQ(vehicle->unitHealth->HP, looksAway ? 100 : 60);
    }
}

TEST(Trucks, sent_to_one_place_do_not_stand_in_each_other) {
    Horde field;
    const List<Vec3> way{{0, 0, 20}};
    const Ref<ZombieBase> trucks[] = {field.Send({0, 0, -10}, ZombieType::EnemyVehicle, way),
                                      field.Send({0, 0, -18}, ZombieType::EnemyVehicle, way),
                                      field.Send({8, 0, -10}, ZombieType::EnemyVehicle, way)};
    int touches = 0;
    // 20 seconds at 30 frames each.
    for (int frame = 0; frame < 20 * 30; ++frame) {
        field.Frame();
        // j stays below i, so each of the three pairs is tested once a frame and no truck against
        // itself.
        for (int i = 0; i < 3; ++i)
            for (int j = 0; j < i; ++j)
                touches += trucks[i]->GetCollider()->GetSolid().Touches(trucks[j]->GetCollider()->GetSolid());
    }
    EXPECT_LT(touches, 10) << "frames of a thirtieth";
    // They share one goal at z = 20 and cannot all stand on it, so passing z = 10 is enough. It
    // also rules out trucks that avoid each other by not driving at all.
    for (const Ref<ZombieBase>& truck : trucks) EXPECT_GT(truck->GetObject().GetPosition().z, 10);
}

TEST(Bombs, strike_every_zombie_in_reach_and_nobody_else) {
    Horde field;
    const Ref<Bomb> bomb =
        field
            .Load(
                R"({"id": "bomb", "components": [{"is": "Bomb"}, {"is": "UnitWeapon", "set": {"wInfo": {"Damage": 30, "Range": 5}}}]})")
                [0]
            ->Get<Bomb>();
    // The reach is 5: one zombie at 3 is inside, one at 8 is outside, and the soldier at 3 is
    // inside but spared.
    const Ref<UnitBase> near = field.Put(UnitType::ZOMBIE, {3, 0, 0}),
                        far = field.Put(UnitType::ZOMBIE, {8, 0, 0}),
                        soldier = field.Put(UnitType::SOLIDER, {0, 0, 3});
    // No frame follows, so the damage has to be dealt within the call itself.
    bomb->activeBomb();
    EXPECT_EQ(near->unitHealth->HP, 70);
    EXPECT_EQ(far->unitHealth->HP, 100);
    EXPECT_EQ(soldier->unitHealth->HP, 100);
}

}  // namespace
}  // namespace rovane
