/*
 * Checks what building, weapon and vehicle work costs, how long it takes, what it gives and how it
 * moves the tutorial on. The tests start work on the signed-in player, move the clock, finish it
 * and compare both his data and the lines the Witness took down. Finishing a building leaves
 * payment and experience to the caller, while weapons and vehicles settle theirs within the call.
 * Finishing early costs gems by the time left: 45 seconds cost 1, 60 cost 2 and 90 cost 3.
 */
#include "core/Clock.h"
#include "data/config/CraftCfg.h"
#include "profile/SignedInPlayer.h"
#include "profile/rules/Tutorial.h"

using namespace rovane;

// Farm() looks the building up at each call, so it stays right after SignIn has replaced the
// player.
struct Building : SignedInPlayer {
    BuildingInfo& Farm() { return *User().FindBuilding("B_Farm"); }
};

// Follows one upgrade from payment to completion. The food is exactly the cost of 400: enough to
// pay with, but not for the mark, which asks for more than that.
TEST_F(Building, an_upgrade_is_paid_runs_and_is_completed) {
    Gamer().Food = 400;
    EXPECT_FALSE(
        User().CanUpgradeBuilding(User().FindBuilding("B_Farm")));  // the mark wants more than the cost
    EXPECT_EQ(User().UpgradeBuilding("farm", false), "");
    EXPECT_EQ(witness.Take(), "food building 400\ntop bar runs\n");
    EXPECT_EQ(Gamer().Food, 0);
    EXPECT_EQ(Farm().Level, 1);
    EXPECT_EQ(Farm().EndBuildingTime, Noon() + TimeSpan::FromMinutes(1));
    EXPECT_EQ(User().FindUpgradingBuilding()->ID, "farm");

    MoveClock(TimeSpan::FromSeconds(15));
    auto work = User().FinishBuilding(User().FindBuilding("B_Farm"));  // 45 seconds early
    EXPECT_EQ(work.refusal, "");
    EXPECT_EQ(work.gems, 1);
    EXPECT_EQ(work.exp, 25);
    EXPECT_EQ(Gamer().Gem, 100);  // the caller pays
    EXPECT_EQ(witness.Take(), "celebrate farm\nMes_FinishUpgradeBuilding B_Farm\n");
    EXPECT_EQ(Farm().Level, 2);

    // The first call ended the work, so a second one neither raises the level again nor sends a
    // notice.
    work = User().FinishBuilding(User().FindBuilding("B_Farm"));  // nothing runs any more
    EXPECT_EQ(work.refusal + witness.Take(), "");
    EXPECT_EQ(Farm().Level, 2);
}

// Entry 3 of the headquarters' costs has no Time, so the level rises within the call and no end
// time is left behind.
TEST_F(Building, one_that_takes_no_time_grows_at_once) {
    User().ListBuilding[0]->Level = 3;
    EXPECT_EQ(User().UpgradeBuilding("hq", false), "");
    EXPECT_EQ(User().ListBuilding[0]->Level, 4);
    EXPECT_EQ(User().ListBuilding[0]->EndBuildingTime, DateTime());
}

// Level 0 with an end time stands for a building under construction. Its completion is told with
// the construct notice instead of the upgrade one, and the 15 experience comes from
// B_FarmField_1_Craft. The work ended a second ago, so no gems are due.
TEST_F(Building, a_first_construction_ends_at_level_one) {
    BuildingInfo& field = *User().FindBuilding("B_FarmField");
    field.Level = 0;
    field.EndBuildingTime = Noon() - TimeSpan::FromSeconds(1);
    const auto work = User().FinishBuilding(User().FindBuilding("B_FarmField"));
    EXPECT_EQ(work.gems, 0);
    EXPECT_EQ(work.exp, 15);
    EXPECT_EQ(witness.Take(), "celebrate f1\nMes_FinishConstructBuilding B_FarmField\n");
}

TEST_F(Building, the_mark_shows_what_the_headquarters_and_the_player_allow) {
    // More than the farm's 400, so food does not stand in the way and the levels alone decide.
    Gamer().Food = 500;
    const auto IsMarked = [this](const char* name) {
        return User().CanUpgradeBuilding(User().FindBuilding(name));
    };
    EXPECT_TRUE(IsMarked("B_Farm"));
    EXPECT_FALSE(IsMarked("B_Headquarters"));  // asks for level 3
    EXPECT_FALSE(IsMarked("B_FarmField"));     // has no further level
    Gamer().Level = 3;
    EXPECT_TRUE(IsMarked("B_Headquarters"));
    // The farm at level 1 needs headquarters of level 2, which are now one level short.
    User().ListBuilding[0]->Level = 1;
    EXPECT_FALSE(IsMarked("B_Farm"));
    EXPECT_FALSE(User().CanUpgradeBuilding(nullptr));
}

// Runs through where the tutorial may stand when a building is done. With a step open, that
// overlay is completed; with none open, the player's stored step counts, and no "complete" line
// appears. Tutorial_37 moves on without opening the next step, and steps without a turn, or
// unknown to the table, do nothing. Press and Confirm, whose targets are the finish button and its
// confirmation, are passed together, after the celebration. Then Tutorial_46 opens, or the base
// map runs its checks if it is up.
TEST_F(Building, finishing_one_moves_the_tutorial_on) {
    const struct {
        const char *open, *current;
        bool isBaseMap;
        const char* seen;
    } cases[] = {
        {"Tutorial_41", "Tutorial_41", false,
         "complete Tutorial_41\nTUTORIAL_STEP Tutorial_41 Tutorial_41\nopen Press\ncelebrate farm\n"},
        {"", "Tutorial_37", false, "TUTORIAL_STEP Tutorial_37 Tutorial_37\ncelebrate farm\n"},
        {"", "Tutorial_41", false, "TUTORIAL_STEP Tutorial_41 Tutorial_41\nopen Press\ncelebrate farm\n"},
        {"", "Tutorial_13", false, "celebrate farm\n"},
        {"", "Tutorial_Done", false, "celebrate farm\n"},
        {"", "Press", false,
         "celebrate farm\nTUTORIAL_STEP Press Press\nTUTORIAL_STEP Confirm Confirm\nsend Confirm\n"
         "open Tutorial_46\n"},
        {"Press", "Press", true,
         "celebrate farm\ncomplete Press\nTUTORIAL_STEP Press Press\nTUTORIAL_STEP Confirm Confirm\n"
         "send Confirm\nbase checks\n"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.seen);
        SignIn();
        // Due at this very moment, so no gems come into it.
        Farm().EndBuildingTime = Noon();
        Gamer().CurTut = each.current;
        witness.open = each.open;
        witness.isBaseMap = each.isBaseMap;
        User().FinishBuilding(User().FindBuilding("B_Farm"));
        EXPECT_EQ(witness.seen, each.seen + std::string("Mes_FinishUpgradeBuilding B_Farm\n"));
    }
    SignIn();
    Gamer().CurTut = "Tutorial_37";
    witness.open = "";
    // The step handed over is the field that completing it rewrites. Tutorial_41, which comes
    // next, also turns on BuildingStands, so going on with the changed field would add lines for
    // it; the expected text has Tutorial_37 alone.
    GoOnAfter(Deed::BuildingStands, User(), Gamer().CurTut);  // which moves on meanwhile
    EXPECT_EQ(witness.seen, "TUTORIAL_STEP Tutorial_37 Tutorial_37\n");
}

// --- Weapons and vehicles

struct Workshop : SignedInPlayer {
    WeaponData& Sword() { return *User().ListWeapon[0]; }
    VehicleData& Van() { return *User().ListVehicle[0]; }
};

// Shows the order a caller keeps: check, pay, create, add to the list, and finish later. Paying
// uses up the only blueprint, so nothing is craftable afterwards. The weapon in the making counts
// neither as owned nor as being upgraded.
TEST_F(Workshop, a_weapon_is_crafted_from_its_blueprint) {
    EXPECT_TRUE(User().HasCraftableWeapon());
    const auto check = User().CheckCraftWeapon("SWORD", 1, 1, false);
    ASSERT_EQ(check.refusal, "");
    EXPECT_EQ(User().PayCost(check.requirement->ListComponent), "");
    EXPECT_FALSE(User().HasCraftableWeapon());
    const auto weapon = User().CreateCraftingWeapon("SWORD", 1, 1, float(check.requirement->Time));
    User().ListWeapon.Add(weapon);
    EXPECT_EQ(User().GetCraftingWeapons().Count(), 1);
    EXPECT_EQ(User().GetOwnedWeapons().Count(), 2);
    EXPECT_FALSE(User().FindUpgradingWeapon());
    EXPECT_EQ(User().CheckCraftWeapon("SWORD", 1, 1, true).refusal, "");

    MoveClock(TimeSpan::FromSeconds(30));  // the last half minute is free
    const auto work = User().FinishCraftWeapon(weapon);
    EXPECT_EQ(work.refusal, "");
    EXPECT_EQ(work.exp, 30);
    EXPECT_EQ(weapon->Level, 1);
    EXPECT_EQ(witness.Take(), "level runs\nMes_FinishCraftWeapon SWORD\nbase checks\n");
    // With no experience to give, the "level runs" line is missing the second time, while the
    // notice and the base checks come again.
    EXPECT_EQ(User().FinishCraftWeapon(weapon).exp, 0);  // told again, but worth nothing
    EXPECT_EQ(witness.Take(), "Mes_FinishCraftWeapon SWORD\nbase checks\n");
}

// Starting takes 60 food and 2 of the 6 parts and clears IsNew. While the upgrade runs, no weapon
// is offered for another.
TEST_F(Workshop, a_weapon_is_upgraded_for_parts_and_time) {
    EXPECT_TRUE(User().HasUpgradableWeapon());
    EXPECT_TRUE(User().CanUpgradeWeapon(User().ListWeapon[0]));
    auto work = User().UpgradeWeapon("w1", false);
    EXPECT_EQ(work.refusal, "");
    EXPECT_EQ(witness.Take(), "food weapon 60\ntop bar runs\n");
    EXPECT_EQ(User().FindItem("VP_Blunt_Part")->Quantity, 4);
    EXPECT_FALSE(Sword().IsNew);
    EXPECT_EQ(Sword().Level, 1);
    EXPECT_EQ(Sword().FinishTime, Noon() + TimeSpan::FromMinutes(10));
    EXPECT_EQ(User().FindUpgradingWeapon(), User().ListWeapon[0]);
    EXPECT_FALSE(User().HasUpgradableWeapon());

    MoveClock(TimeSpan::FromMinutes(9));
    // One minute is left, which costs 2 gems. They are taken here, from 100 to 98, unlike with
    // FinishBuilding.
    work = User().FinishUpgradeWeapon("w1");
    EXPECT_EQ(work.gems, 2);
    EXPECT_EQ(Gamer().Gem, 98);
    EXPECT_EQ(Sword().Level, 2);
    EXPECT_EQ(witness.Take(),
              "gold 2 Time\nfast upgrade 2 60\nlevel runs\ntop bar runs\nMes_FinishUpgradeWeapon SWORD\nbase "
              "checks\n");
    // Nothing runs any more, so there is no charge and no notice, but the weapon is still handed
    // back.
    work = User().FinishUpgradeWeapon("w1");
    EXPECT_EQ(work.refusal + witness.Take(), "");
    EXPECT_EQ(work.item, User().ListWeapon[0]);
}

TEST_F(Workshop, nobody_is_called_to_a_weapon_whose_blueprint_allows_no_more) {
    // A weapon may rise LevelsAboveBase levels over its BaseLevel. Lowering the base puts the
    // sword at that limit without touching its level.
    Sword().BaseLevel = Sword().Level - WeaponData::LevelsAboveBase;
    EXPECT_EQ(User().UpgradeWeapon("w1", false).refusal, "Mes_WeaponMaxLevel");
    EXPECT_FALSE(User().HasUpgradableWeapon());
}

// An instant upgrade turns the whole price into one gem entry: 4 for the food, 2 for the parts and
// 20 for the time make 26. The food itself stays at 300, and the level rises within the call.
TEST_F(Workshop, gems_stand_for_parts_and_time_of_an_instant_upgrade) {
    User().ListWeapon.Add(User().CreateCraftingWeapon("SWORD", 1, 1, 60));  // no hindrance
    auto work = User().UpgradeWeapon("w1", true);
    // 60 food, 2 parts of 1 gem, 10 minutes of 20
    EXPECT_EQ(work.requirement->ListComponent.First()->Count, 26);
    EXPECT_EQ(Gamer().Gem, 74);
    EXPECT_EQ(Gamer().Food, 300);
    EXPECT_EQ(Sword().Level, 2);
    EXPECT_EQ(work.exp, 40);
    EXPECT_EQ(
        witness.Take(),
        "gold 26 Instant upgrade weapon SWORD_2\nlevel runs\nMes_FinishUpgradeWeapon SWORD\ntop bar runs\n");
    // Entry 2 has no components, so without a time nothing is left to pay. The list must then be
    // present but empty, and no gold or top bar line appears.
    config.m_upgradeCfg["Own"]->ListUpgradeInfo[2]->Time = 0;
    work = User().UpgradeWeapon("w1", true);
    EXPECT_TRUE(work.requirement->ListComponent && work.requirement->ListComponent.IsEmpty());
    EXPECT_EQ(Sword().Level, 3);
    EXPECT_EQ(witness.Take(), "Mes_FinishUpgradeWeapon SWORD\n");
}

// The requirement handed back must not share its list with the table. The instant price has a
// single entry, while the table must keep its two, food and parts.
TEST_F(Workshop, the_tables_are_not_changed_by_what_is_paid) {
    User().UpgradeWeapon("w1", true).requirement->ListComponent.First()->Count = 0;
    EXPECT_EQ(config.m_upgradeCfg["Own"]->ListUpgradeInfo[1]->ListComponent.Count(), 2);
}

// A running vehicle upgrade blocks crafting, but only until its time is over. Starting the upgrade
// leaves IsNew set, other than with weapons.
TEST_F(Workshop, a_vehicle_is_crafted_and_upgraded) {
    EXPECT_TRUE(User().HasCraftableVehicle());
    EXPECT_TRUE(User().HasUpgradableVehicle());
    EXPECT_TRUE(User().CanUpgradeVehicle(User().ListVehicle[0]));
    EXPECT_EQ(User().UpgradeVehicle("v1", false).refusal, "");
    EXPECT_EQ(witness.Take(), "food vehicle 80\ntop bar runs\n");
    EXPECT_TRUE(Van().IsNew);
    EXPECT_EQ(User().CheckCraftVehicle("Van", 1, 1, false).refusal, "Mess_KhongTheCraftNhieuXeCungLuc");
    MoveClock(TimeSpan::FromMinutes(5));  // over, though nobody has completed it
    EXPECT_EQ(User().CheckCraftVehicle("Van", 1, 1, false).refusal, "");
    EXPECT_EQ(User().FinishUpgradeVehicle("v1").exp, 60);
    EXPECT_EQ(Van().Level, 2);
    witness.Take();

    const auto van = User().CreateCraftingVehicle("Van", 1, 90);
    // FinishCraftVehicle looks the vehicle up by its ID, so the test gives it one it knows. All 90
    // seconds are still left, hence the 3 gems.
    van->ID = "v3";
    User().ListVehicle.Add(van);
    EXPECT_EQ(User().FinishCraftVehicle("v3").gems, 3);
    EXPECT_EQ(
        witness.Take(),
        "gold 3 Time\nfast craft 3 90\nlevel runs\ntop bar runs\nMes_FinishCraftVehicle Van\nbase checks\n");
    EXPECT_EQ(User().GetOwnedVehicles().Count(), 3);
}

// Two lost HP cost one food, rounded down: 60 lost cost 30, and a single one is repaired for
// nothing.
TEST_F(Workshop, a_repair_costs_food_by_the_damage) {
    const struct {
        int health, food;
    } cases[] = {{99, 0}, {98, 1}, {40, 30}, {0, 50}};
    for (const auto& each : cases) {
        SignIn();
        Van().HP = each.health;
        EXPECT_EQ(User().RepairVehicle("v1").refusal, "");
        EXPECT_EQ(Van().HP, 100);
        EXPECT_EQ(Gamer().Food, 300 - each.food);
    }
}

// Each deed turns only the steps that wait for it, so finishing an upgrade leaves Tutorial_65,
// which waits for a made weapon, alone. A turn with a Step opens it without completing the old
// one; a turn without completes the open step and goes to the next in the table. The lambdas
// capture nothing, as they have to convert to plain function pointers.
TEST_F(Workshop, finished_work_moves_the_tutorial_on) {
    const auto CraftWeapon = [](UserInfo& user) { user.FinishCraftWeapon(user.ListWeapon[0]); };
    const auto UpgradeWeapon = [](UserInfo& user) { user.FinishUpgradeWeapon("w1"); };
    const auto CraftVehicle = [](UserInfo& user) { user.FinishCraftVehicle("v1"); };
    const auto UpgradeVehicle = [](UserInfo& user) { user.FinishUpgradeVehicle("v1"); };
    const struct {
        const char* open;
        void (*finish)(UserInfo&);
        const char *seen, *current;
    } cases[] = {
        {"Tutorial_65", CraftWeapon, "open Tutorial_66\n", "Tutorial_66"},
        {"Tutorial_65_Confirm", CraftWeapon,
         "complete Tutorial_65_Confirm\nTUTORIAL_STEP Tutorial_65_Confirm Tutorial_65_Confirm\nopen "
         "Tutorial_66\n",
         "Tutorial_66"},
        {"Tutorial_69_U4", UpgradeWeapon,
         "complete Tutorial_69_U4\nTUTORIAL_STEP Tutorial_69_U4 Tutorial_69_U4\nopen Tutorial_80\n",
         "Tutorial_80"},
        {"Tutorial_65", UpgradeWeapon, "", ""},
        {"Tutorial_80", CraftVehicle, "close Tutorial_80\nshow base\n", "Tutorial_82_FromBase1"},
        {"Tutorial_46", UpgradeVehicle, "open Tutorial_48\n", "Tutorial_48"},
        {"Tutorial_47", UpgradeVehicle,
         "complete Tutorial_47\nTUTORIAL_STEP Tutorial_47 Tutorial_47\nopen Tutorial_48\n", "Tutorial_48"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.open);
        SignIn();
        Sword().NextLevel = Van().NextLevel = 2;
        witness.open = each.open;
        each.finish(User());
        // Skips everything up to the end of the notice's line, such as experience and gems, so
        // that only the tutorial's lines and the base checks are compared.
        const std::size_t notice = witness.seen.find('\n', witness.seen.find("Mes_Finish"));
        EXPECT_EQ(witness.seen.substr(notice + 1), std::string(each.seen) + "base checks\n");
        EXPECT_EQ(Gamer().CurTut, each.current);
    }
    // Where Tutorial_80 leads depends on the screen. Away from base and workshop, the loop saw it
    // closed and the base shown; on the base map, the step that TutorialsActiveFromBase names
    // opens at once.
    witness.isBaseMap = true;
    witness.open = "Tutorial_80";
    CraftVehicle(User());
    EXPECT_EQ(witness.open, "Tutorial_82_FromBase1");
    // The base map flag is still set, so this also shows that the workshop goes first and opens
    // the turn's own Step.
    witness.isVehicleWorkshop = true;
    witness.open = "Tutorial_80";
    CraftVehicle(User());
    EXPECT_EQ(witness.open, "Tutorial_82");
}

// The next step is the one in NextTutName, or else the following entry, and after the last it is
// empty. TutBattle is not in the table: the call still returns true, but the player stays where he
// was and nothing is logged. A step without TutDes is logged with its name as the description.
TEST_F(Workshop, a_tutorial_step_leads_to_the_one_it_names_or_the_next) {
    const struct {
        const char *step, *next, *seen;
    } cases[] = {{"Tutorial_9", "Tutorial_13", "TUTORIAL_STEP Tutorial_9 Nine\n"},
                 {"Tutorial_82_FromBase1", "Tutorial_9",
                  "TUTORIAL_STEP Tutorial_82_FromBase1 Tutorial_82_FromBase1\n"},
                 {"Last", "", "TUTORIAL_STEP Last Last\n"},
                 {"TutBattle", "here", ""}};
    for (const auto& each : cases) {
        Gamer().CurTut = "here";
        EXPECT_TRUE(Gamer().CompleteTutorial(each.step));
        EXPECT_EQ(Gamer().CurTut, each.next);
        EXPECT_EQ(witness.Take(), each.seen);
    }
}
