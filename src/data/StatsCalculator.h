#pragma once

#include "core/List.h"
#include "data/config/VehicleCfg.h"

namespace rovane {

struct VehicleData;
struct VehicleDoiHinhInfo;
struct WeaponData;

/// What weapons, vehicles and columns are worth in battle, with the bonuses that a vehicle gives the weapons
/// of its crew. Levels beyond a table count as its last one.
namespace StatsCalculator {
using Lines = List<Shared<DongThuocTinhCfg>>;

/// The stat sheet of a weapon at one level.
struct WeaponStats {
    float Damage = 0;
    int AmmoClip = 0;  // 0: never reloads
    float AimTime = 0;
    float ReloadTime = 0;
    float HP = 0;
    float Value = 0;  // factor of its power; 0 counts as 1
    float RateOfFire = 0;
    float Range = 0;
    float NoiseRange = 0;
    // Shares of the level's own figures, already in those above: 0.25 is 25 % more.
    float BuffHP = 0;
    float BuffDamage = 0;
    float BuffRateOfFire = 0;

    float GetAttackInterval() const { return RateOfFire + AimTime; }
};
struct PowerInfo {
    float AtkPower = 0;
    float DefPower = 0;

    void Add(const PowerInfo& other);
};

/// The bonuses that a vehicle has unlocked.
Lines GetActiveAttributeLines(const Shared<VehicleData>& vehicle);
/// Those of the vehicle that carries this weapon.
Lines GetAttributeLinesForWeapon(const List<Shared<VehicleDoiHinhInfo>>& column,
                                 const List<Shared<VehicleData>>& vehicles, const std::string& weaponId);
float SumAttributeBuff(const Lines& lines, DongThuocTinhCfg::ELoaiDong kind,
                       DongThuocTinhCfg::ETarget target);

/// Without bonuses, also of a weapon that is still being made. None for one that the tables do not know.
Shared<WeaponStats> ReadWeaponStats(const std::string& code, int level);
// The same, but zeros for no weapon; by its code also for a level below 1.
Shared<WeaponStats> GetWeaponStats(const Lines& lines, const Shared<WeaponData>& weapon);
Shared<WeaponStats> GetWeaponStats(const std::string& code, int level);

PowerInfo ComputeWeaponPower(const WeaponStats& stats);
// Zeros for what the tables do not know.
PowerInfo GetWeaponPower(const std::string& code, int level);
PowerInfo GetVehiclePower(const Shared<VehicleData>& vehicle);
/// Vehicles that are not owned add nothing, nor does their crew.
PowerInfo GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column,
                         const List<Shared<VehicleData>>& vehicles, const List<Shared<WeaponData>>& weapons);
}  // namespace StatsCalculator

}  // namespace rovane
