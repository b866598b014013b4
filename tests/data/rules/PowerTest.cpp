/*
 * Checks how damage and health turn into attack and defence figures, first for a single weapon,
 * then with the bonuses of its vehicle, then summed over a column. The fixture fills the tables
 * and a small set of player data whose IDs link together: a place in the column names a vehicle
 * and its weapons, and those are looked up in the two lists. Some links lead nowhere, which shows
 * what is left out of the sums.
 */
#include "data/StatsCalculator.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "data/rules/Rules.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

struct Power : Rules {
    Power() {
        Fill(config.m_weaponCfg, R"({
            "BAT": {"WeaponType": "BLUNT", "Value": 2, "AllStats": {"RateOfFire": 1, "AimTime": 0.5, "Range": 3},
                    "LevelStats": [{"Damage": 1, "HP": 9}, {"Damage": 30, "HP": 90}, {"Damage": 60, "HP": 180}]},
            "GUN": {"WeaponType": "HANDGUN",
                    "AllStats": {"RateOfFire": 1, "AimTime": 0.5, "AmmoClip": 5, "Reloadtime": 2, "NoiseRange": 9},
                    "LevelStats": [{}, {"Damage": 17, "HP": 45}]},
            "BOMB": {"WeaponType": "PROJECT_TILE", "AllStats": {"AimTime": 1, "AmmoClip": 1, "Reloadtime": 3},
                     "LevelStats": [{}, {"Damage": 40, "HP": 0}]},
            "WALL": {"WeaponType": "SHIELD", "AllStats": {}, "LevelStats": [{}, {"HP": 900}]},
            "BARE": {}})");
        Fill(config.m_vehicleCfg,
             R"({"Van": {"LevelStats": [{}, {"Damage": 10, "HP": 90}, {"Damage": 20, "HP": 180}],
            "ListDongThuocTinh": [
                {"Type": "HP", "Target": "All", "Value": 50, "RequireLevel": 1},
                {"Type": "Damage", "Target": "Melee", "Value": 10, "RequireLevel": 1},
                {"Type": "RateOfFire", "Target": "Range", "Value": 20, "RequireLevel": 2},
                {"Type": "HP", "Target": "Range", "Value": 25, "RequireLevel": 2}]}})");
        // The vehicle and the weapon with an empty ID are real entries with figures of their own.
        // If an empty ID in the column were matched with them, the sums further down would come
        // out higher.
        Fill(vehicles, R"([{"ID": "", "Name": "Van", "Level": 2}, {"ID": "v1", "Name": "Van", "Level": 1},
                           {"ID": "v2", "Name": "Van", "Level": 2}])");
        Fill(weapons, R"([{"WeaponID": "bat", "WeaponName": "BAT"}, {"WeaponID": "gun", "WeaponName": "GUN"},
                          {"WeaponID": "lost", "WeaponName": "GONE"}, {"WeaponID": "", "WeaponName": "BAT"}])");
        Fill(column, R"([{"VehicleID": "v1", "ListSolider": [{"WeaponID": "bat"}, {"WeaponID": ""}]},
                         {"VehicleID": "", "ListSolider": []},
                         {"VehicleID": "v2", "ListSolider": [{"WeaponID": "lost"}]},
                         {"VehicleID": "sold", "ListSolider": [{"WeaponID": "gun"}]}])");
    }

    // The tests pick weapons by position: 0 is the bat, 1 the gun and 2 the one whose code has no
    // entry in the table.
    List<Shared<VehicleData>> vehicles;
    List<Shared<WeaponData>> weapons;
    List<Shared<VehicleDoiHinhInfo>> column;
};

std::vector<float> Values(const StatsCalculator::PowerInfo& power) {
    return {power.AtkPower, power.DefPower};
}

}  // namespace

TEST_F(Power, a_weapon_is_worth_its_damage_over_one_clip_with_the_reload) {
    // Attack of the BAT at level 1 is 30 damage times Value 2 over 1 + 0.5 seconds, which is 40;
    // defence is HP 90 / 9 = 10. The GUN fires 5 * 17 = 85 in five aims (2.5), four pauses (4) and
    // one reload (2), so 85 / 8.5 = 10. Level 99 uses the last row of the table.
    const struct {
        const char* code;
        int level;
        float attack, defence, dps;
    } cases[] = {
        {"BAT", 1, 40, 10, 30},  // aiming counts twice in the last figure
        {"BAT", 2, 80, 20, 60},       {"BAT", 99, 80, 20, 60},
        {"BAT", 0, 0, 0, 1},  // still being made: an empty sheet
        {"GUN", 1, 10, 5, 8.095238f}, {"BOMB", 1, 10, 0, 10},
        {"WALL", 1, 0, 100, 0},  // takes no time and does nothing
        {"BARE", 1, 0, 0, 0},         {"GONE", 1, 0, 0, 0},
    };
    for (const auto& each : cases) {
        // ElementsAre compares these floats exactly, while the check of the last figure allows for
        // rounding.
        EXPECT_THAT(Values(StatsCalculator::GetWeaponPower(each.code, each.level)),
                    ElementsAre(each.attack, each.defence))
            << each.code << each.level;
        WeaponData weapon;
        weapon.WeaponName = each.code;
        weapon.Level = each.level;
        EXPECT_FLOAT_EQ(GameConfig::GetWeaponDps(weapon), each.dps) << each.code << each.level;
    }
}

TEST_F(Power, a_vehicle_strengthens_the_weapons_on_it) {
    const auto linesOf = [&](const char* weapon) {
        return StatsCalculator::GetAttributeLinesForWeapon(column, vehicles, weapon);
    };
    // The bat rides on v1 at level 1, which meets the requirement of two lines; v2 at level 2
    // meets all four.
    EXPECT_EQ(linesOf("bat").Count(), 2);
    EXPECT_EQ(linesOf("lost").Count(), 4);
    // The gun is listed under a vehicle the player does not have, and an empty weapon ID finds
    // nothing even though v1 has a place with one.
    for (const char* weapon : {"", "gun", "nowhere"}) EXPECT_EQ(linesOf(weapon).Count(), 0) << weapon;

    const auto lines = linesOf("lost");
    const auto bat = StatsCalculator::GetWeaponStats(lines, weapons[0]);
    // The extra parentheses keep the macro from splitting its arguments at the commas inside the
    // braces.
    EXPECT_THAT((std::vector{bat->BuffHP, bat->BuffDamage, bat->BuffRateOfFire}), ElementsAre(0.5f, 0.1f, 0));
    // HP is 90 * 1.5 and Damage 30 * 1.1. The interval is RateOfFire 1 plus AimTime 0.5, as the
    // bonus for Range does not reach a melee weapon.
    EXPECT_THAT((std::vector{bat->HP, bat->Damage, bat->GetAttackInterval()}), ElementsAre(135, 33, 1.5f));
    // Both HP lines apply to the gun and are added before use: 0.5 + 0.25 gives 45 * 1.75 = 78.75.
    // RateOfFire is a time, so a bonus of 20 percent shortens it from 1 to 0.8.
    const auto gun = StatsCalculator::GetWeaponStats(lines, weapons[1]);
    EXPECT_THAT((std::vector{gun->BuffHP, gun->BuffDamage, gun->BuffRateOfFire}),
                ElementsAre(0.75f, 0, 0.2f));
    EXPECT_THAT((std::vector{gun->HP, gun->RateOfFire, gun->ReloadTime, gun->NoiseRange}),
                ElementsAre(78.75f, 0.8f, 2, 9));

    // An unknown code gives no sheet at level 1, but level 0 and a missing weapon give an empty
    // one, so callers have to expect both outcomes.
    EXPECT_FALSE(StatsCalculator::GetWeaponStats(lines, weapons[2]));
    EXPECT_EQ(StatsCalculator::GetWeaponStats(lines, nullptr)->HP, 0);
    EXPECT_FALSE(StatsCalculator::GetWeaponStats("GONE", 1));
    EXPECT_EQ(StatsCalculator::GetWeaponStats("GONE", 0)->HP, 0);
}

TEST_F(Power, a_column_adds_up_what_is_there) {
    // v1 10/10 with the bat 44/15, v2 20/20; nothing from the empty place, the lost weapon or the sold
    // vehicle.
    EXPECT_THAT(Values(StatsCalculator::GetColumnPower(column, vehicles, weapons)), ElementsAre(74, 45));
    // Without bonuses: the vehicles 30/30, the bat 30/10, the gun of the sold vehicle 8.1/5.
    EXPECT_THAT(GameConfig::GetColumnPower(column, vehicles, weapons).Items(), ElementsAre(68, 45));
    EXPECT_THAT(GameConfig::GetColumnPower(nullptr, vehicles, weapons).Items(), ElementsAre(0, 0));
    // Bus has no entry in the vehicle table of this fixture.
    EXPECT_THAT(Values(StatsCalculator::GetVehiclePower(New<VehicleData>("Bus"))), ElementsAre(0, 0));
}
