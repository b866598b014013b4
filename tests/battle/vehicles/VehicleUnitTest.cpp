/*
 * Drives vehicles and their crews through small battles and checks health, seats, layouts,
 * ramming, holding zones, speed and noise. Most tests build a ColumnField from vehicle names and
 * extra scene JSON, give an order, then let PlayUntil or Advance run the frames in which the
 * vehicle's state and its soldiers' states change. An order takes effect over several frames, so a
 * test waits for a state before it reads positions or gives the next order. Seconds passed to
 * PlayUntil are a limit, and ASSERT_TRUE around it ends the test when the state is not reached.
 */
#include <cmath>

#include "battle/scripting/triggers/HoldingVehicleTrigger.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/AddNoiseToVehicleManager.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/vehicles/VehicleSpeedControl.h"
#include "battle/zombies/ZombieBase.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Model.h"

namespace rovane {

using enum UnitState;

TEST(VehicleUnit, takes_its_numbers_from_its_level_and_its_health_from_the_record) {
    StartedApp scene;
    Single<GameConfig>().LoadAll(SampleTables());
    const Ref<Object> body = scene.Load(R"({"id": "car", "components": [
        {"is": "UnitHealth"}, {"is": "VehicleUnit", "set": {"CenterOfMass": "@car"}}]})")[0];
    const Ref<VehicleUnit> car = body->Get<VehicleUnit>();
    const Shared<VehicleCfg> config = New<VehicleCfg>();
    config->Speed = 7;
    // The fraction of the level's health is dropped: 300.9 gives a maximum of 300.
    config->LevelStats = {New<VehicleLevelStats>(VehicleLevelStats{300.9f, 20, 4})};
    car->SetVehicleCfg(config);

    const Shared<BattleVehicleData> data = New<BattleVehicleData>();
    // A new record has no remaining health of its own yet, so the setup starts the car at its
    // maximum and writes that 300 back into the record.
    car->SetupFromBattleData(data);
    EXPECT_EQ(car->unitHealth->HP, 300);
    EXPECT_EQ(data->RemainHP, 300);
    EXPECT_EQ(car->currentSpeed, 7);

    // Health already in the record wins over the maximum and keeps its fraction; MaxHP still comes
    // from the level.
    data->RemainHP = 120.5f;
    car->SetupFromBattleData(data);
    EXPECT_EQ(car->unitHealth->HP, 120.5f);
    EXPECT_EQ(car->unitHealth->MaxHP, 300);

    using Line = DongThuocTinhCfg;
    data->ListDongThuocTinh = {
        New<Line>(Line{RarityType::COMMON, Line::ELoaiDong::RateOfFire, Line::ETarget::All, 15, 1}),
        New<Line>(Line{RarityType::COMMON, Line::ELoaiDong::RateOfFire, Line::ETarget::Melee, 10, 1})};
    // The first argument picks the kind of line and the second the target. With 2 as target both
    // lines count, 15 + 10 = 25 percent; with 1 the melee line drops out and the one for all
    // targets leaves 15. No line matches a first argument of 1, which gives 0.
    EXPECT_FLOAT_EQ(car->GetAttributeBonus(2, 2), 0.25f);
    EXPECT_FLOAT_EQ(car->GetAttributeBonus(2, 1), 0.15f);
    EXPECT_FLOAT_EQ(car->GetAttributeBonus(1, 2), 0);
}

TEST(VehicleUnit, one_that_stands_in_the_scene_joins_with_a_record_of_its_own) {
    ColumnField field({"Sedan_B1"}, R"(,
        {"id": "lorry", "pos": [12, 0, 0], "use": "Prefabs/Vehicle/Profiles/SUV", "change": {"VehicleUnit.VehicleName": "SUV_B1", "VehicleUnit.Level": 2}},
        {"id": "van", "pos": [18, 0, 0], "use": "Prefabs/Vehicle/Profiles/SUV", "change": {"VehicleUnit.VehicleName": "SUV_B1", "VehicleUnit.Level": 2}})");
    ASSERT_EQ(UnitRegister::Instance()->GetVehicles().Count(), 3);
    ASSERT_EQ(UnitRegister::Instance()->GetSceneVehicleData().Count(), 2);
    // The column's own vehicle has ID "1". Those that stand in the scene count down from "0", so
    // their IDs cannot meet those of a column that counts upwards.
    EXPECT_EQ(UnitRegister::Instance()->GetSceneVehicleData()[0]->ID, "0");
    EXPECT_EQ(UnitRegister::Instance()->GetSceneVehicleData()[1]->ID, "-1");
    // Each vehicle takes the health of its own name and level: 320 for the sedan, and 520 * 1.15,
    // about 598 and rounded down, for the two others.
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles())
        EXPECT_FLOAT_EQ(vehicle->unitHealth->MaxHP, vehicle->ID == "1" ? 320 : std::floor(520 * 1.15f));
}

TEST(VehicleUnit, who_shoots_from_the_seat_stays_there_except_on_a_quad) {
    // The pickup's seats 2 and 3 fight on the way; here somebody sits there.
    ColumnField field({"PickUp_B1", "ATV_B1"});
    VehicleUnit &pickup = field.Vehicle(), &quad = field.Vehicle(1);
    for (VehicleUnit* vehicle : {&pickup, &quad}) {
        // Both vehicles get the same kind of shooter in seat 1, so a different outcome can come
        // only from the vehicle.
        vehicle->listSoliders[1]->isCanAttackMove = true;
        vehicle->SwitchLayout(ELayoutVehicle::Both);
        ASSERT_TRUE(
            field.PlayUntil([&] { return vehicle->vehicleControl->GetState() == VehicleMoveState::STOP; }));
        // Applied by hand after the stop, so that the 0.7 of a moving shooter is in place before
        // the second in which it has to go back to 1.
        vehicle->SetMovingAccuracy();
        EXPECT_FLOAT_EQ(vehicle->listSoliders[1]->unitWeapon->wInfo->Accuration, 0.7f);
    }
    field.Advance(1);
    EXPECT_TRUE(pickup.listSoliders[1]->IsOnVehicle);
    EXPECT_TRUE(pickup.listSoliders[1]->GetObject().IsActive());
    // A seated man is carried by the vehicle, so his own agent has to stay off even though his
    // object is active.
    EXPECT_FALSE(pickup.listSoliders[1]->navAgent->IsEnabled());
    // The pickup's other man lacks isCanAttackMove and gets out as usual.
    EXPECT_FALSE(pickup.listSoliders[0]->IsOnVehicle);
    EXPECT_FALSE(quad.listSoliders[1]->IsOnVehicle);
    // Accuracy comes back for the one who stayed seated as well as for the one who got out.
    for (const VehicleUnit* vehicle : {&pickup, &quad})
        EXPECT_FLOAT_EQ(vehicle->listSoliders[1]->unitWeapon->wInfo->Accuration, 1);
}

TEST(VehicleUnit, another_layout_brings_the_crew_aboard_and_out_on_the_other_side) {
    ColumnField field({"SUV_B1"});
    VehicleUnit& vehicle = field.Vehicle();
    vehicle.SwitchLayout(ELayoutVehicle::Left);
    // No frame has run since the order, so the wait for the crew begins within SwitchLayout
    // itself.
    EXPECT_EQ(field.Control().GetState(), VehicleMoveState::WAIT_SOLIDERS_SWITCH_LAYOUT);
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == VehicleMoveState::STOP; }));
    // STOP is reached before the crew has walked to its places, hence the extra seconds. The
    // vehicle stands at x = 0 and looks along +z, which puts its left side at negative x.
    field.Advance(3);
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders)
        EXPECT_LT(soldier->GetObject().GetPosition().x, -1.5f);
}

TEST(VehicleUnit, does_not_wait_for_ever_for_one_whom_others_have_parked_around) {
    ColumnField field;
    // He is moved while the place is still free. The obstacle that follows is 8 by 8 around x =
    // 12, so it covers x from 8 to 16 and leaves him no way to the vehicle.
    field.Vehicle().listSoliders[0]->navAgent->Warp({12, 0, 0});
    field.Load(
        R"({"id": "buses", "pos": [12, 0, 0], "components": [{"is": "NavObstacle", "set": {"size": [8, 2, 8]}}]})");
    field.Send(0, {0, 0, 30});
    // FORWARD shows that the vehicle set off without him.
    EXPECT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == VehicleMoveState::FORWARD; }));
}

TEST(VehicleUnit, only_one_that_nobody_sees_dies_with_its_crew) {
    for (const bool isInvisible : {false, true}) {
        ColumnField field({"Sedan_B1", "SUV_B1"}, "", isInvisible ? R"(, "InvisibleVehicle": true)" : "");
        // A Ref and not a plain reference, because the object may be destroyed below and a Ref
        // then turns false.
        const Ref<VehicleUnit> vehicle = &field.Vehicle();
        vehicle->listSoliders[0]->Die();
        EXPECT_FALSE(vehicle->IsAllSoldierDied);
        vehicle->listSoliders[1]->Die();
        EXPECT_TRUE(vehicle->IsAllSoldierDied);
        // Losing the crew sets IsAllSoldierDied in both cases, but just the invisible vehicle dies
        // from it; a visible one stays on the field as a live unit.
        EXPECT_EQ(vehicle->IsDead(), isInvisible);
        field.Advance(1);
        EXPECT_EQ(bool(vehicle), !isInvisible);
    }
}

TEST(VehicleUnit, throws_a_light_one_into_the_air) {
    for (const bool isHeavy : {false, true}) {
        SCOPED_TRACE(isHeavy ? "heavy" : "light");
        ColumnField field;
        const Ref<Object> zombie =
            field.Load(Format(R"({"id": "zombie", "use": "Zombie/{0}", "pos": [0, 0, 12]})",
                              isHeavy ? "ZomTank" : "Zombie"))[0];
        float highest = 0;
        // The zombie at z = 12 stands in the way to z = 18, and the run ends at z = 15, after the
        // two have met.
        field.Vehicle().MoveToPosition({0, 0, 18});
        field.PlayUntil(
            [&] {
                // The height is sampled inside the condition, once for each check, because the
                // zombie may be down again when the run ends and a single reading would miss the
                // peak.
                highest = std::max(highest, zombie->Get<Model>()->GetJointPosition("").y);
                return field.Place().z > 15;
            },
            5);
        EXPECT_EQ(highest > 0.5f, !isHeavy);
    }
}

TEST(VehicleUnit, rams_what_it_drives_into_and_pays_for_it) {
    struct Case {
        const char* name;
        float least, ownDamage, share;
        float hurtsZombie, hurtsVehicle;
    };
    // A sedan of level 1 rams with 24 and pays back 30 percent.
    const Case cases[] = {{"as configured", 1, 0, 0, 24, 7.2f},
                          {"the scene knows better", 1, 40, 0.5f, 40, 20},
                          {"too slow", 7, 40, 0.5f, 0, 0},
                          {"switched off", 1, -1, 0.5f, 0, 0}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnField field;
        VehicleUnit& vehicle = field.Vehicle();
        // The configuration is copied before it is changed, since the vehicle's own one is shared
        // and a new minimum would reach other users of it.
        const Shared<VehicleCfg> config = New<VehicleCfg>(*vehicle.GetVehicleCfg());
        config->MinimumSpeedToDamageZombie = each.least;
        vehicle.SetVehicleCfg(config);
        // With the crew inactive nobody shoots, so what the zombie loses comes from the collision
        // alone.
        for (const Ref<SoliderBase>& soldier : vehicle.listSoliders) soldier->GetObject().SetActive(false);
        vehicle.overrideCollisionDamage = each.ownDamage;
        vehicle.overrideCollideDamageReturnCoef = each.share;
        // The zombie can neither attack nor chase, so it stays in the lane and what the vehicle
        // loses is the share it pays back. Its 500 health outlasts the strongest hit of 40.
        const Ref<ZombieBase> zombie = field
                                           .Load(R"({"id": "zombie", "layer": "Zombie", "pos": [0, 0, 12],
            "components": [{"is": "Body"}, {"is": "SphereCollider", "set": {"radius": 0.4}},
            {"is": "UnitHealth", "set": {"HP": 500, "MaxHP": 500}},
            {"is": "ZombieBase", "set": {"unitType": "ZOMBIE", "CanAttacking": false, "CanChasing": false, "hasOverrideHP": true}}]})")
                                               [0]
                                           ->Get<ZombieBase>();
        const float before = vehicle.unitHealth->HP;
        vehicle.MoveToPosition({0, 0, 15});
        // Ends one metre beyond the zombie, when the contact is over.
        field.PlayUntil([&] { return field.Place().z > 13; }, 5);
        EXPECT_FLOAT_EQ(500 - zombie->unitHealth->HP, each.hurtsZombie);
        EXPECT_NEAR(before - vehicle.unitHealth->HP, each.hurtsVehicle, 0.01f);
        // A hit that does no damage leaves no attacker behind either.
        EXPECT_EQ(bool(zombie->GetLastAttacker()), each.hurtsZombie > 0);
    }
}

TEST(HoldingVehicleTrigger, holds_who_parks_and_gives_its_crew_posts) {
    // The box is 8 long around z = 15, so the zone reaches from 11 to 19. The post is a child at x
    // = 5 and therefore stands at (5, 0, 15). The null in HoldingPos is an entry without a place,
    // which must be passed over so that the first soldier still gets the post.
    ColumnField field({"Sedan_B1"}, R"(, {"id": "zone", "pos": [0, 0, 15], "layer": "Trigger", "components": [
        {"is": "BoxCollider", "set": {"size": [6, 4, 8], "isTrigger": true}},
        {"is": "HoldingVehicleTrigger", "set": {"HoldingPos": [null, "@post"], "SoldierHoldAtPos": true,
            "TimeBlockVehicle": 5, "UnholdWhenUnblockVehicle": true}}],
        "children": [{"id": "post", "pos": [5, 0, 0]}]})");
    const Ref<HoldingVehicleTrigger> zone = Scenes::Find<HoldingVehicleTrigger>();
    int takenPosts = 0;
    zone->onSoliderGetHold.Add(field.battle, [&] { ++takenPosts; });

    field.Vehicle().MoveToPosition({0, 0, 30});
    // z > 20 lies beyond the zone's end at 19, so the vehicle has crossed all of it by now.
    ASSERT_TRUE(field.PlayUntil([&] { return field.Place().z > 20; }));
    EXPECT_FALSE(zone->vehicleEntered) << "it only drove through";

    field.Vehicle().MoveToPosition({0, 0, 15});
    ASSERT_TRUE(field.PlayUntil([&] { return bool(zone->vehicleEntered); }));
    EXPECT_EQ(field.Control().GetState(), VehicleMoveState::REPAIR);
    const Ref<SoliderBase> guard = field.Vehicle().listSoliders[0];
    // HOLDING is the walk to the post and GETHOLD the standing at it. The stun has to fall between
    // the two, and he must go on with his walk when it ends.
    ASSERT_TRUE(field.PlayUntil([&] { return guard->GetState() == HOLDING; }, 2));
    EffectConfig stun;
    stun.Duration = 0.3f;
    guard->AddEffect(New<UnitEffect>(stun));  // on the way to his post
    ASSERT_TRUE(field.PlayUntil([&] { return guard->GetState() == GETHOLD; }, 4.5f));
    EXPECT_THAT(guard->GetObject().GetPosition(), IsNear(Vec3(5, 0, 15), 1.1f));
    // The interrupted walk counts as one taking of the post, not two.
    EXPECT_EQ(takenPosts, 1);

    // The block lasts 5 seconds. When it is over the vehicle lets go of its trigger, and the guard
    // leaves his post and may chase again.
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == VehicleMoveState::STOP; }, 6));
    EXPECT_FALSE(field.Vehicle().GetHoldingTrigger());
    // The vehicle still stands in the zone during this second, so a zone that could block again
    // would show here.
    field.Advance(1);
    EXPECT_NE(guard->GetState(), GETHOLD);
    EXPECT_TRUE(guard->CanChasing);
    EXPECT_EQ(field.Control().GetState(), VehicleMoveState::STOP) << "it blocks once";
}

TEST(HoldingVehicleTrigger, holds_nobody_who_only_turns_or_slides_out_of_it) {
    // A block of 900 seconds cannot run out during the test, so an empty trigger below means that
    // the vehicle was never held and not that it was released.
    ColumnField field({"Sedan_B1"}, R"(, {"id": "zone", "pos": [0, 0, 15], "layer": "Trigger", "components": [
        {"is": "BoxCollider", "set": {"size": [8, 4, 8], "isTrigger": true}},
        {"is": "HoldingVehicleTrigger", "set": {"TimeBlockVehicle": 900}}]})");
    field.Send(0, {18, 0, 15});
    ASSERT_TRUE(field.PlayUntilParked());
    // The zone ends at x = 4 and the vehicle's middle comes to rest at x = 6, outside it.
    field.Control().TryMoveToFacing({6, 0, 15}, {0, 0, 1}, false);  // its nose is inside until it has turned
    ASSERT_TRUE(field.PlayUntilParked());
    EXPECT_FALSE(field.Vehicle().GetHoldingTrigger());
    // The same zone does hold it once it parks in the middle, which shows that the checks before
    // did not pass because of a dead trigger.
    field.Send(0, {0, 0, 15});
    EXPECT_TRUE(field.PlayUntil([&] { return bool(field.Vehicle().GetHoldingTrigger()); }));
}

TEST(HoldingVehicleTrigger, posts_go_to_who_gets_out_and_are_kept_through_a_fight) {
    // There is one post for two soldiers. The vehicle starts inside the zone, so the hold has to
    // begin without a drive into it.
    ColumnField field({"PickUp_B1"}, R"(, {"id": "zone", "pos": [0, 0, 0], "layer": "Trigger", "components": [
        {"is": "BoxCollider", "set": {"size": [6, 4, 8], "isTrigger": true}},
        {"is": "HoldingVehicleTrigger", "set": {"HoldingPos": ["@post"], "SoldierHoldAtPos": true}}],
        "children": [{"id": "post", "pos": [5, 0, 0]}]})");
    const Ref<SoliderBase> rider = field.Vehicle().listSoliders[0], guard = field.Vehicle().listSoliders[1];
    EXPECT_TRUE(field.PlayUntil([&] { return rider->GetState() == GETHOLD; }, 3)) << "there from the start";
    // From here on the first soldier fights from his seat. The drive away and back makes the zone
    // hand out its post afresh, and it must now go to the second, who gets out.
    rider->isCanAttackMove = true;
    field.Send(0, {0, 0, 21});
    ASSERT_TRUE(field.PlayUntilParked());
    field.Send(0, Vec3(0));
    ASSERT_TRUE(field.PlayUntilParked());
    field.Advance(2);
    EXPECT_EQ(rider->GetState(), IDLE) << "he fights from his seat";
    EXPECT_EQ(guard->GetState(), GETHOLD);

    ZombieSpawn spawn;
    // The zombie appears 4 metres from the post, near enough to draw the guard into a fight.
    spawn.position = {5, 0, 4};
    const Ref<UnitBase> zombie = UnitSpawner::SpawnZombie(spawn)->Get<UnitBase>();
    ASSERT_TRUE(field.PlayUntil([&] { return guard->GetState() == FIGHTING; }, 4));
    zombie->Die();
    field.Advance(1);
    // A fight interrupts the hold but does not give up the post, so he returns to it when the
    // zombie is dead.
    EXPECT_EQ(guard->GetState(), GETHOLD);
}

TEST(HoldingVehicleTrigger, who_fights_at_his_post_when_time_is_up_has_his_weapon_again) {
    ColumnField field({"Sedan_B1"}, R"(, {"id": "zone", "pos": [0, 0, 0], "layer": "Trigger", "components": [
        {"is": "BoxCollider", "set": {"size": [6, 4, 8], "isTrigger": true}},
        {"is": "HoldingVehicleTrigger", "set": {"HoldingPos": ["@post"], "SoldierHoldAtPos": true,
            "HoldingAction": "LowPose", "TimeBlockVehicle": 6, "UnholdWhenUnblockVehicle": true}}],
        "children": [{"id": "post", "pos": [5, 0, 0]}]})");
    const Ref<SoliderBase> guard = field.Vehicle().listSoliders[0];
    ASSERT_TRUE(field.PlayUntil([&] { return guard->GetState() == GETHOLD; }, 3));
    const Ref<Object> weapon = guard->unitVisual->weaponMesh;
    // Working at the post hides the weapon, so whatever ends the hold has to show it again.
    EXPECT_FALSE(weapon->IsActive()) << "he works";
    ZombieSpawn spawn;
    spawn.position = {5, 0, 3};
    const Ref<ZombieBase> zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
    // With 10000 health the zombie outlives the block of 6 seconds, and the hold ends while the
    // guard is in FIGHTING and not in GETHOLD.
    zombie->unitHealth->HP = zombie->unitHealth->MaxHP = 10'000;
    ASSERT_TRUE(field.PlayUntil([&] { return guard->GetState() == FIGHTING; }, 3));
    ASSERT_TRUE(field.PlayUntil([&] { return !field.Vehicle().GetHoldingTrigger(); }, 8));
    EXPECT_TRUE(weapon->IsActive());
}

TEST(VehicleUnit, people_on_foot_keep_their_weapons_when_a_layout_is_asked_for) {
    ColumnField field({"Sedan_B1"}, "", R"(, "InvisibleVehicle": true)");
    // An invisible vehicle has no layouts, so the request is dropped at once: no wait for the crew
    // begins and the state stays STOP.
    field.Vehicle().SwitchLayout(ELayoutVehicle::Left);
    EXPECT_EQ(field.Control().GetState(), VehicleMoveState::STOP);
    EXPECT_FALSE(field.Vehicle().HasLayouts());
}

TEST(HoldingVehicleTrigger, shows_whom_it_has_hidden_once_it_is_switched_off) {
    ColumnField field({"Sedan_B1"}, R"(, {"id": "zone", "layer": "Trigger", "components": [
        {"is": "BoxCollider", "set": {"size": [6, 4, 8], "isTrigger": true}},
        {"is": "HoldingVehicleTrigger", "set": {"HoldingPos": ["@post"], "SoldierHoldAtPos": true, "HideSoliderWhenHold": true}}],
        "children": [{"id": "post", "pos": [5, 0, 0]}]})");
    const Ref<SoliderBase> guard = field.Vehicle().listSoliders[0];
    // HideSoliderWhenHold switches the soldier's whole object off when he reaches the post.
    ASSERT_TRUE(field.PlayUntil([&] { return !guard->GetObject().IsActive(); }, 3));
    Scenes::Find<HoldingVehicleTrigger>()->GetObject().SetActive(false);
    EXPECT_TRUE(guard->IsAlive());
    field.Advance(4);
    // He still has his holdingTrans after the zone is gone and must be found beside it.
    EXPECT_THAT(guard->GetObject().GetPosition(), IsNear(guard->holdingTrans->GetPosition(), 1.1f));
}

TEST(VehicleSpeedControl, zombies_nearby_slow_the_vehicle_down) {
    ColumnField field;
    VehicleUnit& vehicle = field.Vehicle();
    const Ref<VehicleSpeedControl> control = vehicle.GetObject().Add<VehicleSpeedControl>();
    control->RangeSlowDownNearZombie = 5;
    control->SlowDownPercent = 40;
    const Ref<Object> zombie = field.Load(
        R"({"id": "zombie", "pos": [0, 0, 4], "components": [{"is": "UnitBase", "set": {"unitType": "ZOMBIE"}}]})")
                                   [0];
    // The zombie is 4 metres away and the range is 5, so 40 percent of the speed is taken off: 7 *
    // 0.6 = 4.2.
    field.Advance(0.1f);
    EXPECT_FLOAT_EQ(vehicle.navAgent->speed, 7 * 0.6f);
    zombie->SetPosition({0, 0, 20});
    // At 20 metres the zombie no longer counts. The control then writes the full 7 back, even over
    // the 3 that was just set by hand.
    vehicle.OverrideSpeed(3);
    field.Advance(0.1f);
    EXPECT_FLOAT_EQ(vehicle.navAgent->speed, 7);
}

TEST(AddNoiseToVehicleManager, makes_vehicles_loud_and_quiet_again) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    const Ref<AddNoiseToVehicleManager> manager = field.Add<AddNoiseToVehicleManager>();
    // Counts components, because one vehicle can carry several noises at once.
    const auto count = [&](int index) {
        return field.Vehicle(index).GetObject().GetAll<UnitNoise>().Count();
    };
    // An empty ID list matches no vehicle rather than all of them.
    manager->AddToVehicleWithID();
    EXPECT_EQ(count(0) + count(1), 0);
    manager->ListIDVehicle = {"2"};
    manager->AddToVehicleWithID();
    EXPECT_EQ(count(0), 0);
    EXPECT_EQ(count(1), 1);
    EXPECT_TRUE(field.Vehicle(1).GetObject().Get<UnitNoise>()->CanBeHeardAt({6, 0, 29}));
    // The second vehicle already has a noise and gets another, so the counts are 1 and 2. Removal
    // by ID then takes one from vehicle "2" and leaves 1 and 1.
    manager->AddToAll();
    manager->RemoveNoiseWithID();
    EXPECT_EQ(count(0), 1);
    EXPECT_EQ(count(1), 1) << "one of its two";
    manager->RemoveAllNoise();
    EXPECT_EQ(count(0) + count(1), 0);
}

}  // namespace rovane
