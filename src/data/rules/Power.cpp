/*
 * Works out attack and defence figures for weapons, vehicles and a whole column. The formulas lie
 * in StatsCalculator; the code here looks up the pieces by ID, passes them on and adds up. The
 * pairs it returns hold attack at index 0 and defence at index 1.
 */
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/StatsCalculator.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"

// Power figures without the crew's bonuses.
namespace rovane {

float GameConfig::GetWeaponDps(const WeaponData& weapon) {
    const Shared<StatsCalculator::WeaponStats> stats =
        StatsCalculator::ReadWeaponStats(weapon.WeaponName, weapon.Level);
    if (!stats) return 0;
    // The sum must be in place before ComputeWeaponPower reads the stats: a RateOfFire of 1.5 with
    // an AimTime of 0.5 goes in as 2.
    stats->RateOfFire += stats->AimTime;  // in these figures aiming counts twice for every shot
    return StatsCalculator::ComputeWeaponPower(*stats).AtkPower;
}

List<float> GameConfig::GetVehiclePower(const Vehicle& vehicle) {
    const StatsCalculator::PowerInfo power = StatsCalculator::GetVehiclePower(vehicle);
    return {power.AtkPower, power.DefPower};
}

List<int> GameConfig::GetColumnPower(const Column& column, const List<Vehicle>& vehicles,
                                     const List<Weapon>& weapons) {
    float attack = 0, defence = 0;
    for (const Shared<VehicleDoiHinhInfo>& place : column) {
        const List<float> power = GetVehiclePower(FindById(&VehicleData::ID, place->VehicleID, vehicles));
        attack += power[0];
        defence += power[1];
    }
    // A seat whose WeaponID matches nothing in weapons adds nothing.
    for (const Shared<VehicleDoiHinhInfo>& place : column)
        for (const Shared<SoldierDoiHinhInfo>& seat : place->ListSolider)
            if (const Weapon weapon = FindById(&WeaponData::WeaponID, seat->WeaponID, weapons)) {
                attack += weapon->GetOffense();
                defence += weapon->GetDefense();
            }
    // Truncating once, after the sum, keeps the fractions: 10.6 and 10.6 give 21, not 20.
    return {Truncate(attack), Truncate(defence)};
}

int GameConfig::GetRarityStatBonus(RarityType rarity) {
    switch (rarity) {
        case RarityType::COMMON: return -1;
        case RarityType::UNCOMMON: return 0;
        case RarityType::RARE: return 1;
        case RarityType::EPIC: return 3;
        case RarityType::LEGEND: return 5;
    }
    return 0;  // tables may hold other numbers
}

}  // namespace rovane
