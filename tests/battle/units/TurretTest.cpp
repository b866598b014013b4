/*
 * Checks a mounted gun from three sides: whom it shoots at, how it is manned and left, and how its
 * hit points follow the zombie level. The gun idles until a soldier is handed to it, fights while
 * he is there, and idles again once it is switched off. One test makes those calls itself; another
 * lets a trigger zone make them as a vehicle comes and goes. Time only passes when a test advances
 * its field.
 */
#include "battle/units/TruSungBase.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/zombies/ZombieBase.h"

namespace rovane {
namespace {

/// A gun that looks north, with a soldier at it.
struct MannedGun : ColumnField {
    explicit MannedGun(int zombieLevel = 1) : ColumnField({"Sedan_B1"}) {
        // The level is set before the gun is loaded, so that the gun already finds it when it
        // enters the battle.
        battle->ScaleDesignUnitByZombieLevel = true;
        battle->ZombieLevel = zombieLevel;
        gun = Load(R"({"id": "gun", "use": "Env/Nest", "pos": [20, 0, 0]})")[0]->Get<TruSungBase>();
        gun->SetEnabled(true);  // it sleeps until somebody comes
        Frame();
    }
    // The zombie gets one frame to start before its settings are overwritten. It then neither
    // walks nor attacks, so the place given here stays true, and 1000 HP keep it alive under long
    // fire. This hides the Send of ColumnField that the next test uses.
    Ref<ZombieBase> Send(Vec3 place) {
        ZombieSpawn spawn;
        spawn.position = place;
        const Ref<ZombieBase> zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
        Frame();
        zombie->CanChasing = zombie->CanAttacking = false;
        zombie->unitHealth->HP = zombie->unitHealth->MaxHP = 1000;
        return zombie;
    }
    Ref<TruSungBase> gun;
};

TEST(MountedGun, fires_within_its_cone_for_whoever_mans_it) {
    MannedGun field;
    // Seen from the gun at (20, 0, 0), near is 8.9 away and 27 degrees off north, farther is 14.9
    // away and 20 degrees off. Aside is the closest of all at 8, but 90 degrees off, so only the
    // cone can spare it.
    const Ref<ZombieBase> near = field.Send({16, 0, 8}), farther = field.Send({25, 0, 14}),
                          aside = field.Send({28, 0, 0});
    field.Advance(2);
    EXPECT_EQ(near->unitHealth->HP, 1000) << "nobody is there";

    const Ref<SoliderBase> soldier = field.Vehicle(0).listSoliders[0];
    soldier->unitHealth->HP = 1000;
    field.gun->SwitchToFightState(soldier);
    EXPECT_FALSE(field.gun->unmanned->IsActive()) << "its sign calls for nobody now";
    field.Advance(2);
    EXPECT_LT(near->unitHealth->HP, 1000);
    EXPECT_EQ(farther->unitHealth->HP, 1000) << "the nearest comes first";
    EXPECT_EQ(aside->unitHealth->HP, 1000);
    EXPECT_EQ(near->GetLastAttacker(), field.gun) << "who is paid for it";

    soldier->ChangeState(UnitState::GETHOLD);
    field.gun->SwitchOffFight();
    EXPECT_EQ(field.gun->GetState(), UnitState::IDLE);
    EXPECT_TRUE(field.gun->unmanned->IsActive());
    EXPECT_FALSE(soldier->GetObject().GetParent()) << "he is free to go";
}

TEST(MountedGun, is_left_by_its_gunner_when_his_vehicle_calls_him) {
    ColumnField field;
    // The zone reaches from z 6 to z 18, so goals 12 and 9 lie inside and 30 lies outside. Its
    // events hand the held soldier to the gun and switch the gun off when he is let go.
    const std::vector<Ref<Object>> nest = field.Load(R"({"objects": [
        {"id": "gun", "layer": "Tru", "pos": [5, 0, 14], "components": [
            {"is": "BoxCollider"}, {"is": "UnitHealth", "set": {"HP": 500, "MaxHP": 500}},
            {"is": "UnitWeapon", "set": {"wInfo": {"weaponType": "BEAM", "TargetMask": ["Zombie"]}}},
            {"is": "TruSungBase", "set": {"unitType": "TRU", "TurretTrans": "@barrel", "Range": 20, "Angle": 90}}],
            "children": [{"id": "barrel"}]},
        {"id": "post", "pos": [5, 0, 12]},
        {"id": "zone", "pos": [0, 0, 12], "layer": "Trigger", "components": [
            {"is": "BoxCollider", "set": {"size": [8, 4, 12], "isTrigger": true}},
            {"is": "HoldingVehicleTrigger", "set": {"HoldingPos": ["@post"], "SoldierHoldAtPos": true, "SoldierDontAttack": true,
                "onSoliderGetHold": [{"call": "@gun/TruSungBase.SwitchToFightState", "args": [{"read": "@zone/HoldingVehicleTrigger.soliderGetHold"}]}],
                "onSoliderUnHold": [{"call": "@gun/TruSungBase.SwitchOffFight"}]}}]}]})");
    const Ref<TruSungBase> gun = nest[0]->Get<TruSungBase>();
    const Ref<SoliderBase> gunner = field.Vehicle().listSoliders[0];
    // Within the zone he takes his post again, out of it he goes along.
    for (const Vec3 goal : {Vec3(0, 0, 12), Vec3(0, 0, 9), Vec3(0, 0, 30)}) {
        SCOPED_TRACE(goal.z);
        field.Send(0, goal);
        // Each round begins with the gunner back on board, which must already have set the gun to
        // idle. The rounds share one field, so the second starts from a manned gun.
        ASSERT_TRUE(field.PlayUntil([&] { return gunner->IsOnVehicle; }));
        EXPECT_EQ(gun->GetState(), UnitState::IDLE);
        ASSERT_TRUE(field.PlayUntilParked());
        field.Advance(3);
        const bool isManned = goal.z < 20;
        EXPECT_EQ(gun->GetState(), isManned ? UnitState::FIGHTING : UnitState::IDLE);
        // The gunner hangs under a parent only while he mans the gun.
        EXPECT_EQ(bool(gunner->GetObject().GetParent()), isManned);
        EXPECT_THAT(gunner->GetObject().GetPosition(), IsNear(gunner->holdingTrans->GetPosition(), 1.2f));
    }
}

TEST(MountedGun, grows_with_the_level_of_the_zombies) {
    const auto measure = [](int level) {
        // Each level gets a battle of its own, and the hit points are copied out before it ends.
        const MannedGun field(level);
        EXPECT_EQ(field.gun->unitHealth->HP, field.gun->unitHealth->MaxHP);
        return field.gun->unitHealth->HP;
    };
    EXPECT_EQ(measure(1), 600);
    EXPECT_GT(measure(5), 600);
}

}  // namespace
}  // namespace rovane
