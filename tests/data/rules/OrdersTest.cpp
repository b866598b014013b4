/*
 * Checks the sort orders of weapons, blueprints and vehicles by sorting a mixed list and comparing
 * the outcome with one line of text. The fixture fills the weapon and vehicle tables that the
 * comparisons draw on, SortedBy sorts and prints, and each test runs a table of comparison
 * functions with the lines they should give. The lists contain ties and, for weapons and
 * blueprints, an empty entry, so the expected lines also pin down the tie-breaks.
 */
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "data/rules/Rules.h"

using namespace rovane;

namespace {

struct Orders : Rules {
    Orders() {
        // The rows of LevelStats are indexed by level, so the empty row in front belongs to level
        // 0 and BLUNT_A has Damage 10 at level 2. HUNTING_A and BOW_A share Damage 7, and at level
        // 1 DAGGER_A and BLUNT_A share HP 1; these are the ties the tests rely on.
        Fill(config.m_weaponCfg, R"({
            "BLUNT_A":   {"Rarity": "COMMON", "AllStats": {"RateOfFire": 1}, "LevelStats": [{}, {"Damage": 9, "HP": 1}, {"Damage": 10, "HP": 5}]},
            "DAGGER_A":  {"Rarity": "RARE",   "AllStats": {"RateOfFire": 1}, "LevelStats": [{}, {"Damage": 5, "HP": 1}]},
            "HUNTING_A": {"Rarity": "COMMON", "AllStats": {"RateOfFire": 1}, "LevelStats": [{}, {"Damage": 7, "HP": 3}]},
            "BOW_A":     {"Rarity": "COMMON", "AllStats": {"RateOfFire": 1}, "LevelStats": [{}, {"Damage": 7, "HP": 2}]},
            "BOW_B":     {"Rarity": "LEGEND", "AllStats": {"RateOfFire": 1}, "LevelStats": [{}, {"Damage": 1, "HP": 9}]}})");
        Fill(config.m_vehicleCfg, R"({"Van": {"Rarity": "RARE"}, "Bus": {}, "Car": {}})");
    }
};

/// The names in order, with their levels where these are not 1.
template <class R, class Compare>
std::string SortedBy(Compare compare, List<Shared<R>> items, std::string R::* name) {
    // This reorders the list itself. The callers pass a Copy(), so that each case starts from the
    // same order, which matters where equal items are expected to stay as they were.
    Sort(items, compare);
    std::string text;
    for (const Shared<R>& each : items) {
        text += text.empty() ? "" : " ";
        text += each ? (*each).*name : "none";
        if (each && each->Level != 1) text += ":" + std::to_string(each->Level);
    }
    return text;
}

}  // namespace

TEST_F(Orders, weapons) {
    const auto weapons = Json::Read<List<Shared<WeaponData>>>(R"([
        null, {"WeaponName": "GONE"}, {"WeaponName": "BOW_B"}, {"WeaponName": "BOW_A", "Level": 0},
        {"WeaponName": "BOW_A"}, {"WeaponName": "HUNTING_A"}, {"WeaponName": "DAGGER_A"},
        {"WeaponName": "BLUNT_A", "Level": 2}, {"WeaponName": "BLUNT_A"}])");
    // Equal figures are settled by further criteria, not by the order of the input: by offense
    // HUNTING_A precedes BOW_A, though both have Damage 7 and BOW_A is listed first. By level the
    // unknown GONE, at level 1, comes before BOW_A:0, whereas the other four orders put it behind.
    const struct {
        int (*order)(const GameConfig::Weapon&, const GameConfig::Weapon&);
        const char* names;
    } cases[] = {
        {GameConfig::CompareWeaponsByOffense,
         "BLUNT_A:2 BLUNT_A HUNTING_A BOW_A DAGGER_A BOW_B BOW_A:0 GONE none"},
        {GameConfig::CompareWeaponsByDefense,
         "BOW_B BLUNT_A:2 HUNTING_A BOW_A DAGGER_A BLUNT_A BOW_A:0 GONE none"},
        {GameConfig::CompareWeaponsByRarity,
         "BOW_B DAGGER_A BLUNT_A:2 BLUNT_A HUNTING_A BOW_A BOW_A:0 GONE none"},
        {GameConfig::CompareWeaponsByType,
         "BLUNT_A:2 BLUNT_A DAGGER_A HUNTING_A BOW_B BOW_A BOW_A:0 GONE none"},
        {GameConfig::CompareWeaponsByLevel,
         "BLUNT_A:2 BOW_B DAGGER_A BLUNT_A HUNTING_A BOW_A GONE BOW_A:0 none"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(SortedBy(each.order, weapons.Copy(), &WeaponData::WeaponName), each.names);
}

TEST_F(Orders, blueprints) {
    const auto blueprints = Json::Read<List<Shared<BlueprintData>>>(R"([
        {"Name": "Van", "Level": 1}, null, {"Name": "Bus", "Level": 1}, {"Name": "BOW_B", "Level": 1},
        {"Name": "HUNTING_A", "Level": 1}, {"Name": "DAGGER_A", "Level": 1}, {"Name": "BLUNT_A", "Level": 1},
        {"Name": "Bus", "Level": 2}, {"Name": "BLUNT_A", "Level": 2}])");
    // The order by type follows the codes as plain text: BOW_B, Bus, DAGGER_A, since a capital O
    // sorts before a small u. Among equal codes the higher level leads.
    const struct {
        int (*order)(const GameConfig::Blueprint&, const GameConfig::Blueprint&);
        const char* names;
    } cases[] = {
        // Vehicles are no weapons: they come last, as they were.
        {GameConfig::CompareBlueprintsByOffense,
         "BLUNT_A:2 BLUNT_A HUNTING_A DAGGER_A BOW_B Van Bus Bus:2 none"},
        {GameConfig::CompareBlueprintsByDefense,
         "BOW_B BLUNT_A:2 HUNTING_A DAGGER_A BLUNT_A Van Bus Bus:2 none"},
        {GameConfig::CompareBlueprintsByRarity,
         "BOW_B DAGGER_A BLUNT_A:2 BLUNT_A HUNTING_A Van Bus Bus:2 none"},
        {GameConfig::CompareBlueprintsByLevel,
         "BLUNT_A:2 Bus:2 BOW_B DAGGER_A BLUNT_A HUNTING_A Van Bus none"},
        {GameConfig::CompareBlueprintsByType,
         "BLUNT_A:2 BLUNT_A BOW_B Bus:2 Bus DAGGER_A HUNTING_A Van none"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(SortedBy(each.order, blueprints.Copy(), &BlueprintData::Name), each.names);
}

TEST_F(Orders, things_of_the_column_have_their_place) {
    const auto column = Json::Read<GameConfig::Column>(
        R"([{"VehicleID": "c1", "ListSolider": [{"WeaponID": "w3"}]}, {"VehicleID": ""}])");
    const auto vehicles = Json::Read<List<Shared<VehicleData>>>(R"([
        {"ID": "", "Name": "Car"}, {"ID": "b1", "Name": "Bus"}, {"ID": "c1", "Name": "Car"},
        {"ID": "b2", "Name": "Bus", "Level": 2}, {"ID": "v1", "Name": "Van"}])");
    // Van is RARE and leads the first order, while the other two put Bus:2 ahead of it for its
    // level. With use first just one Car leads: c1 stands in the column, and the Car with the
    // empty ID is not matched with the place whose VehicleID is empty.
    const struct {
        int (*order)(const GameConfig::Vehicle&, const GameConfig::Vehicle&, const GameConfig::Column&);
        const char* names;
    } cases[] = {{GameConfig::CompareVehicles, "Van Bus:2 Car Bus Car"},
                 {GameConfig::CompareVehiclesInUseFirst, "Car Bus:2 Van Bus Car"},
                 {GameConfig::CompareVehiclesByLevel, "Bus:2 Van Car Bus Car"}};
    for (const auto& each : cases) {
        const auto order = [&](const auto& a, const auto& b) { return each.order(a, b, column); };
        EXPECT_EQ(SortedBy(order, vehicles.Copy(), &VehicleData::Name), each.names);
        // A missing vehicle compares as equal to a present one, while a missing weapon is sorted
        // to the end.
        EXPECT_EQ(order(vehicles[1], nullptr), 0);
    }
    const auto weapons = Json::Read<List<Shared<WeaponData>>>(R"([
        {"WeaponID": "w2", "WeaponName": "BOW_A"}, {"WeaponID": "w1", "WeaponName": "BOW_A"},
        {"WeaponID": "w3", "WeaponName": "BOW_A"}, {"WeaponID": "w4", "WeaponName": "BOW_B"},
        {"WeaponID": "w5", "WeaponName": "BOW_A", "Level": 2}])");
    const auto order = [&](const auto& a, const auto& b) {
        return GameConfig::CompareWeaponsInUseFirst(a, b, column);
    };
    // w3 is in the column, w5 has the higher level and w4 is LEGEND. w1 and w2 differ in nothing
    // but their IDs and come out in ID order, although w2 is listed first.
    EXPECT_EQ(SortedBy(order, weapons.Copy(), &WeaponData::WeaponID), "w3 w5:2 w4 w1 w2");
}
