/*
 * Checks how units, columns and whole battles come into being. Single units are made by
 * UnitSpawner from a filled-in spawn record and compared with the numbers and looks that their
 * kind, level or weapon calls for. Columns are made from the JSON of a scene, which decides on
 * vehicles, seats and starting points, and VehicleSwitches later changes a soldier in place. The
 * last two cases follow the loading of a battle up to the point where it may start, or may not.
 */
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/SoldierEquipment.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/units/BattleField.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/zombies/ZombieBase.h"
#include "data/config/VehicleCfg.h"
#include "net/ClientScene.h"

namespace rovane {

using testing::ElementsAre;

TEST(UnitSpawner, people_look_like_their_weapon) {
    WeaponCfg blade, gun;
    blade.WeaponType = WeaponType::SWORD;
    gun.WeaponType = WeaponType::HANDGUN;
    // The weapon's type picks the ending: a sword gives _Melee and a handgun _Range. A name that
    // already has an ending is kept, even where the weapon would call for the other one.
    EXPECT_EQ(GetVisualGroupName("Militia", blade), "Militia_Melee");
    EXPECT_EQ(GetVisualGroupName("Militia", gun), "Militia_Range");
    EXPECT_EQ(GetVisualGroupName("Militia_Range", blade), "Militia_Range") << "a whole name stays";
}

TEST(UnitSpawner, enemies_come_with_the_numbers_of_kind_and_level) {
    BattleField field;
    // Level 1 is the base, so level 2 applies the factor 1.15 once: 48 becomes 55.2, and the
    // tolerance of 0.5 also admits a health rounded to 55.
    field.battle->ZombieLevel = 2;
    ZombieSpawn spawn;
    spawn.position = {4, 0, 5};
    // Whoever must finish the patrol first may not look for targets on the way, which is what
    // canFindTargetAndAttack shows below.
    spawn.mustFinishPatrol = true;
    const Ref<ZombieBase> zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
    EXPECT_NEAR(zombie->unitHealth->MaxHP, 48 * 1.15f, 0.5f);
    EXPECT_FALSE(zombie->canFindTargetAndAttack);
    EXPECT_THAT(zombie->GetObject().GetPosition(), IsNear(Vec3(4, 0, 5), 0.01f));

    // The same record is used again, so position and patrol duty carry over from the zombie; only
    // what makes it an armed soldier is added.
    spawn.type = ZombieType::EnemyRange;
    spawn.WeaponName = "HANDGUN_BASIC1";
    spawn.WeaponLevel = 1;
    spawn.VisualGroupName = "Militia_A_Male";
    const Ref<ZombieBase> soldier = UnitSpawner::SpawnEnemySoldier(spawn);
    EXPECT_EQ(soldier->unitHealth->MaxHP, 100) << "that of who carries this weapon";
    EXPECT_EQ(soldier->unitWeapon->WeaponName, "HANDGUN_BASIC1");
    // The group was given without an ending, and the handgun has added _Range.
    EXPECT_EQ(soldier->unitVisual->VisualGrpName, "Militia_A_Male_Range");
    EXPECT_EQ(soldier->unitWeapon->GetObject().GetLayer(), GetLayer("Zombie"));

    AlliedSoldierSpawn ally;
    ally.WeaponName = "BLUNT_BASIC1";
    ally.WeaponLevel = 1;
    EXPECT_EQ(UnitSpawner::SpawnAlliedSoldier(ally)->unitHealth->MaxHP, 160);
}

TEST(UnitSpawner, says_what_it_cannot_make) {
    BattleField field;
    ZombieSpawn spawn;
    spawn.ZombieName = "Nobody";
    // The message is announced before the call that causes it, because the error is raised while
    // the spawner runs. The result must be null as well, so that callers can tell.
    field.ExpectError("SpawnZombie err: Nobody");
    EXPECT_FALSE(UnitSpawner::SpawnZombie(spawn));
    spawn.type = ZombieType::EnemyMelee;
    spawn.WeaponName = "Broom";
    field.ExpectError("Fail load Zombie Enemy Broom");
    EXPECT_FALSE(UnitSpawner::SpawnEnemySoldier(spawn));
    AlliedSoldierSpawn ally;
    ally.WeaponName = "Broom";
    field.ExpectError("Fail load Allied Solider Broom");
    EXPECT_FALSE(UnitSpawner::SpawnAlliedSoldier(ally));
    EXPECT_FALSE(UnitSpawner::SpawnVehicle("Broom", Vec3(0), {})) << "without a word";
}

TEST(UnitSpawner, a_column_on_foot_has_vehicles_that_nobody_sees) {
    // The last argument is spliced into the scene's JSON as further fields, hence its leading
    // comma.
    ColumnField field({"Sedan_B1"}, "", R"(, "InvisibleVehicle": true, "ForceRangeFogRevealer": 25)");
    const VehicleUnit& vehicle = field.Vehicle();
    EXPECT_EQ(vehicle.GetObject().name, "Sedan_B1");
    // The object keeps the name that was asked for, while its numbers come from the entry for
    // invisible vehicles. Code that needs the original kind must not rely on the config's CodeName
    // here.
    EXPECT_EQ(vehicle.GetVehicleCfg()->CodeName, "InviVeh4");
    EXPECT_FALSE(vehicle.vehicleVisualEffect);
    EXPECT_FALSE(UnitRegister::Instance()->CanTarget(UnitType::ZOMBIE, UnitType::VEHICLE));
    EXPECT_TRUE(vehicle.listSoliders[0]->unitVisual->VisualGrpName.starts_with("Militia"));
}

TEST(ColumnSpawn, the_scene_says_who_starts_where) {
    // Five soldiers are listed for four seats. The first takes seat 0, the unknown weapon leaves
    // seat 1 empty, the next two take 2 and 3, and the fifth finds no place. The entry's position
    // in the list thus decides the seat, and nobody moves up.
    const std::string crew =
        R"("ListSoliders": [{"WeaponName": "BLUNT_BASIC1", "Level": 1}, {"WeaponName": "Broom"},
        {"WeaponName": "HANDGUN_BASIC1", "Level": 1}, {"WeaponName": "BLUNT_BASIC1"}, {"WeaponName": "BLUNT_BASIC1"}])";
    BattleField field(R"([{"VehicleName": "OldMustang", "Level": 1, )" + crew +
                      R"(}, {"VehicleName": "ATV_B1"}])");
    ASSERT_EQ(UnitRegister::Instance()->GetVehicles().Count(), 1)
        << "without points the first one starts in the middle";
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->GetVehicles()[0];
    EXPECT_EQ(vehicle->VehicleName, "Sedan_B1") << "its former name";
    EXPECT_EQ(vehicle->ID, "1");
    std::vector<int> seats;
    for (const Ref<SoliderBase>& soldier : vehicle->listSoliders) seats.push_back(soldier->SoliderSlotIdx);
    EXPECT_THAT(seats, ElementsAre(0, 2, 3)) << "an unknown weapon leaves its seat empty, and there are four";
    EXPECT_EQ(Column::Instance()->GetCurrentVehicleData()->ID, "1") << "the only one is selected";
}

TEST(ColumnSpawn, nobody_starts_in_the_end_of_a_bus) {
    const std::vector<Vec3> twoByTwo = {{0, 0, 0}, {0, 0, -6}, {3, 0, 0}, {3, 0, -6}};
    // The bus is tried at each of the four places, with the others closing up around it. In each
    // round all six pairs of bodies are compared, since a long vehicle may reach into the row
    // behind as well as to the side.
    for (int place = 0; place < 4; ++place) {
        SCOPED_TRACE(place);
        std::vector<std::string> names = {"SUV_B1", "Sedan_B1", "PickUp_B1"};
        names.insert(names.begin() + place, "Bus_B1");
        ColumnField field(names, "", "", twoByTwo);
        for (int i = 0; i < 4; ++i)
            for (int other = 0; other < i; ++other) EXPECT_FALSE(field.Body(i).Touches(field.Body(other)));
    }
}

TEST(ColumnSpawn, a_soldier_gets_another_weapon_or_a_successor) {
    ColumnField field;
    const Ref<SoliderBase> gunner = field.Vehicle().listSoliders[1];
    const std::string look = gunner->unitVisual->VisualGrpName;
    // Kept from before the exchange, because unitWeapon points to the new weapon afterwards and
    // the old one could no longer be looked at.
    const Ref<Object> gun = &gunner->unitWeapon->GetObject();
    // Standing 4 units away from where he was makes a jump back to his seat show up as a distance
    // above the 2 allowed below.
    const Vec3 place = gunner->GetObject().GetPosition() + Vec3(0, 0, 4);
    gunner->GetObject().SetPosition(place);
    VehicleSwitches::Instance()->ReplaceSoldierWeapon(0, 1, "SPEAR_RARE1", 2);
    field.Advance(0.5f);
    EXPECT_LT(Distance(gunner->GetObject().GetPosition(), place), 2) << "not back in his seat";
    EXPECT_EQ(gunner->unitWeapon->WeaponName, "SPEAR_RARE1");
    // Only the part after the last underscore changes: Militia_A_Male_Range would become
    // Militia_A_Male_Melee. He remains the same person with another weapon.
    EXPECT_EQ(gunner->unitVisual->VisualGrpName, look.substr(0, look.rfind('_')) + "_Melee");
    EXPECT_FALSE(gun->IsActive()) << "back in its pool";

    gunner->Die();
    // The seat's soldier is dead now, so the same call has to bring a new one instead of arming
    // the old.
    VehicleSwitches::Instance()->ReplaceSoldierWeapon(0, 1, "HANDGUN_BASIC1", 1);
    // There is no seat 9; the call must pass without adding anybody.
    VehicleSwitches::Instance()->ReplaceSoldierWeapon(0, 9, "HANDGUN_BASIC1", 1);
    field.Advance(0.5f);
    VehicleSwitches::Instance()->ReplaceSoldierWeapon(0, 1, "SPEAR_RARE1", 2);  // the successor's
    field.Advance(0.5f);
    int living = 0;
    for (const Ref<SoliderBase>& soldier : field.Vehicle().listSoliders)
        if (soldier && !soldier->IsDead()) ++living;
    // One soldier untouched and one successor. A third would mean that the call for seat 9, or the
    // second exchange, had created somebody as well.
    EXPECT_EQ(living, 2);
}

/// A mini mission: its scene stands over the home base, which says when the battle begins.
TEST(BattleSetup, over_the_home_base_the_battle_waits_for_the_base) {
    StartedApp scene;
    Single<GameConfig>().LoadAll(SampleTables());
    Scenes::Load("Main");
    scene.Advance(0.2f);
    // The pool exists before the battle's scene is loaded, so it belongs to the base and must
    // outlive the unloading of that scene.
    ObjectPoolManager::EnsureInstance();
    scene.app->LoadScene("Skirmish", true);
    scene.Advance(3);
    const Ref<GameManager> battle = GameManager::Instance();
    ASSERT_TRUE(battle);
    // Loading is complete, and still nothing plays until StartGame is called: being ready and
    // having begun are separate states.
    EXPECT_EQ(battle->GetLoadingProgress(), 1);
    EXPECT_FALSE(battle->IsPlaying());
    battle->StartGame();
    EXPECT_TRUE(battle->IsPlaying());
    Scenes::Unload("Skirmish");
    scene.Advance(0.2f);
    EXPECT_FALSE(GameManager::Instance());
    EXPECT_TRUE(ObjectPoolManager::instance) << "the base goes on with it";
}

TEST(BattleSetup, there_is_no_battle_without_its_scenery) {
    ClientScene game;
    game.AllowErrors();
    game.Load(R"({"objects": [
        {"id": "camera", "tag": "MainCamera", "components": [{"is": "Camera"}]},
        {"id": "mesh", "components": [{"is": "NavSurface"}]},
        {"id": "battle", "components": [
            {"is": "GameManager", "set": {"NavmeshSurfaceObject": "@mesh", "mEnviScene": "Env_Nowhere"}}]}]})");
    // Closing the popup starts another attempt, so it has to appear again in each round. The
    // progress stays below 0.4 because the scenery named in the scene cannot be loaded, and the
    // battle never counts as on.
    for (int attempt = 0; attempt < 3; ++attempt) {
        game.Advance(1);
        EXPECT_EQ(Said<OKPopup>(), "This road would not open. Try once more?");
        EXPECT_LT(GameManager::Instance()->GetLoadingProgress(), 0.4f);
        OKPopup::instance->OnBackBtnClick();
    }
    EXPECT_FALSE(BattleState::IsBattleOn());
}

}  // namespace rovane
