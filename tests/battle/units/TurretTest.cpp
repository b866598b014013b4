#include "battle/units/TruSungBase.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/zombies/ZombieBase.h"

namespace rovane {
namespace {

/// A gun that looks north, with a soldier at it.
struct MannedGun : ColumnField {
    explicit MannedGun(int zombieLevel = 1) : ColumnField({"Sedan_B1"}) {
        battle->ScaleDesignUnitByZombieLevel = true;
        battle->ZombieLevel = zombieLevel;
        gun = Load(R"({"id": "gun", "layer": "Tru", "pos": [20, 0, 0], "components": [
            {"is": "BoxCollider"}, {"is": "UnitHealth", "set": {"HP": 500, "MaxHP": 500}},
            {"is": "UnitWeapon", "set": {"wInfo": {"weaponType": "BEAM", "TargetMask": ["Zombie"]}}},
            {"is": "TruSungBase", "set": {"unitType": "TRU", "TurretTrans": "@barrel", "Damage": 40, "RateOfFire": 0.2, "Range": 20,
              "Angle": 90, "Beam": 1}}],
            "children": [{"id": "barrel"}]})")[0]
                  ->Get<TruSungBase>();
        Frame();
    }
    Ref<ZombieBase> Send(Vec3 place) {
        ZombieSpawn spawn;
        spawn.position = place;
        const Ref<ZombieBase> zombie = battle->SpawnZombie(spawn)->Get<ZombieBase>();
        Frame();
        zombie->CanChasing = zombie->CanAttacking = false;
        zombie->unitHealth->HP = zombie->unitHealth->MaxHP = 1000;
        return zombie;
    }
    Ref<TruSungBase> gun;
};

TEST(MountedGun, fires_within_its_cone_for_whoever_mans_it) {
    MannedGun field;
    const Ref<ZombieBase> ahead = field.Send({20, 0, 8}), aside = field.Send({28, 0, 0});
    field.Advance(2);
    EXPECT_EQ(ahead->unitHealth->HP, 1000) << "nobody is there";

    const Ref<SoliderBase> soldier = field.Vehicle(0).listSoliders[0];
    soldier->unitHealth->HP = 1000;
    field.gun->SwitchToFightState(soldier);
    field.Advance(2);
    EXPECT_LT(ahead->unitHealth->HP, 1000);
    EXPECT_EQ(aside->unitHealth->HP, 1000);

    soldier->ChangeState(UnitState::GETHOLD);
    field.gun->SwitchOffFight();
    EXPECT_EQ(field.gun->GetState(), UnitState::IDLE);
    EXPECT_FALSE(soldier->GetObject().GetParent()) << "he is free to go";
}

TEST(MountedGun, grows_with_the_level_of_the_zombies) {
    const auto measure = [](int level) {
        const MannedGun field(level);
        EXPECT_EQ(field.gun->unitHealth->HP, field.gun->unitHealth->MaxHP);
        return field.gun->unitHealth->HP;
    };
    EXPECT_EQ(measure(1), 500);
    EXPECT_GT(measure(5), 500);
}

}  // namespace
}  // namespace rovane
