/*
 * Supplies configuration tables as JSON texts, small enough to work out results by hand. Tests
 * load them as a whole and then replace what they need. Many expected values rest on these figures
 * and on the order of the lists, so a change here can break tests elsewhere.
 */
#pragma once

#include <string>

#include "core/Dict.h"

namespace rovane {

/// The smallest set of configuration texts that loads, with one of everything that rules look up.
inline Dict<std::string> TinyTables() {
    Dict<std::string> texts;
    // Index repeats the place in the list, which the table check insists on. The side map Ring
    // carries the PvP flag and School does not, so both kinds can be told apart.
    texts.Set("Map", R"({"Chapter1": {
        "MainMap": [{"Index": 0, "Name": "Road", "BattleConfig": {"ZombieLevel": 1}}, {"Index": 1, "Name": "Yard"}],
        "SideMap": [{"Index": 0, "Name": "School", "IsSide": true}, {"Index": 1, "Name": "Ring", "IsPvPRovane": true}],
        "TimeFarmBonus": 8, "ListPhanThuongFarmBonus": ["VP_Loa1"]}})");
    texts.Set("FarmWaves", R"({"Chapter1": {"Name": "Barn", "IsFarmWave": true}})");
    texts.Set("FarmPUBG", "{}");
    // Each range spans one step and its upper end is excluded, so the draws are fixed at 2
    // survivors and 4 of each good.
    texts.Set("ScapScavenge", R"({"Chapter1": {"MinSurvivor": 2, "MaxSurvivor": 3, "Time": 3600,
        "ListVatPham": ["VP_Loa1", "VP_Blunt_Part"], "RewardPerMap": 5, "RewardMinCount": 4, "RewardMaxCount": 5}})");
    texts.Set(
        "Vehicle",
        R"({"Van": {"Count": 4, "LevelStats": [{"HP": 90, "Damage": 10}, {"HP": 180, "Damage": 20}]}})");
    texts.Set("Weapon", R"({
        "BLUNT_BASIC1": {"StatConfigName": "Club"},
        "BOW_RARE1": {"StatConfigName": "Club", "Rarity": "RARE", "EffectName": "Slow"},
        "SWORD": {"StatConfigName": "Club", "WeaponType": "SMG", "UpgradeCodeName": "Own"}})");
    // The first two levels are alike; only the third differs, so a result shows whether the last
    // level was read.
    texts.Set("WeaponStats",
              R"({"Club": {"AllStats": {"RateOfFire": 1, "AimTime": 0.5, "AmmoClip": 4, "Reloadtime": 2},
        "LevelStats": [{"Damage": 30, "HP": 90}, {"Damage": 30, "HP": 90}, {"Damage": 33, "HP": 99}]}})");
    texts.Set("WeaponEffects", R"({"Slow": {"Effect": {"Type": "Slow", "Duration": 3}}})");
    texts.Set("Building", R"({"B_Farm": {"UpgradeCostByLevel": [{"Time": 60}]}, "B_Gate": {}})");
    texts.Set("VPTT", R"({"VP_Loa1": {}, "VP_Blunt_Part": {"HeSoGiaTri": 1}})");
    texts.Set("Zombie", R"({"ZomTank": {"Speed": 1}})");
    texts.Set("CraftInfo", "{}");
    texts.Set("UpgradeInfo", "{}");
    texts.Set("UserLevel", R"({"BLUNT_BASIC1_2_Craft": 12, "BLUNT_BASIC1_2_Upgrade": 7, "Van_2_Craft": 20})");
    texts.Set("DailyMission", "{}");
    texts.Set("MapMission", "{}");
    texts.Set("Tutorial", R"({"TutorialsActiveFromBase": {"Two": "One"},
        "Tutorials": {"One": {}, "Two": {"NextTutName": "One"}, "Three": {}}})");
    // Three prices for levels: beyond them experience is only collected.
    texts.Set("Other", R"({"CommonRatio": 1, "RareRatio": 1.5, "MaxExp": [100, 200, 300],
        "MapFarm2ByChapter": {"Chapter1": {"Name": "Scrapyard"}}})");
    return texts;
}

}  // namespace rovane
