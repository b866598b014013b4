/*
 * Computes attack and defence power from the configuration tables, for a weapon, a vehicle or a
 * whole column. A weapon's path is to read its sheet for the level, apply the bonus lines its
 * vehicle has unlocked, then turn the sheet into power. The column total repeats this for each
 * crew seat and adds the vehicle's own power. Nothing is cached, so each call reads the tables
 * again.
 */
#include "data/StatsCalculator.h"

#include "core/Host.h"
#include "data/AtLevel.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"

namespace rovane {

using Line = DongThuocTinhCfg;

void StatsCalculator::PowerInfo::Add(const PowerInfo& other) {
    AtkPower += other.AtkPower;
    DefPower += other.DefPower;
}

StatsCalculator::Lines StatsCalculator::GetActiveAttributeLines(const Shared<VehicleData>& vehicle) {
    Lines active = Lines::Empty();
    const Shared<VehicleCfg> cfg = vehicle ? Single<GameConfig>().m_vehicleCfg.Find(vehicle->Name) : nullptr;
    if (!cfg) return active;
    // A line counts from its required level on, that level included. A missing vehicle or one
    // without a configuration gives an empty list rather than none.
    for (const Shared<Line>& line : cfg->ListDongThuocTinh)
        if (line->RequireLevel <= vehicle->Level) active.Add(line);
    return active;
}

StatsCalculator::Lines StatsCalculator::GetAttributeLinesForWeapon(
    const List<Shared<VehicleDoiHinhInfo>>& column, const List<Shared<VehicleData>>& vehicles,
    const std::string& weaponId) {
    // The first place with a soldier holding the weapon decides, and the search ends there even if
    // its vehicle is not among those given; the result is then empty.
    for (const Shared<VehicleDoiHinhInfo>& place : column)
        if (FindById(&SoldierDoiHinhInfo::WeaponID, weaponId, place->ListSolider))
            return GetActiveAttributeLines(FindById(&VehicleData::ID, place->VehicleID, vehicles));
    return Lines::Empty();
}

float StatsCalculator::SumAttributeBuff(const Lines& lines, Line::ELoaiDong kind, Line::ETarget target) {
    // Percentages add up and do not compound: lines of 10 and 15 give 0.25. Lines aimed at All
    // count for either target.
    float percent = 0;
    for (const Shared<Line>& line : lines)
        if (line->Type == kind && (line->Target == Line::ETarget::All || line->Target == target))
            percent += line->Value;
    return percent / 100;
}

Shared<StatsCalculator::WeaponStats> StatsCalculator::ReadWeaponStats(const std::string& code, int level) {
    const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(code);
    const Shared<LevelStats> row = cfg ? AtLevel(cfg->LevelStats, level) : nullptr;
    if (!row) return nullptr;
    const Shared<WeaponStats> stats = New<WeaponStats>();
    stats->Damage = row->Damage;
    stats->HP = row->HP;
    // Damage and HP come from the level's row; the figures from here on belong to the weapon as a
    // whole and are the same at every level.
    stats->AmmoClip = cfg->AllStats->AmmoClip;
    stats->AimTime = cfg->AllStats->AimTime;
    stats->ReloadTime = cfg->AllStats->Reloadtime;
    stats->RateOfFire = cfg->AllStats->RateOfFire;
    stats->Range = cfg->AllStats->Range;
    stats->NoiseRange = cfg->AllStats->NoiseRange;
    stats->Value = cfg->Value == 0 ? 1 : cfg->Value;
    return stats;
}

Shared<StatsCalculator::WeaponStats> StatsCalculator::GetWeaponStats(const std::string& code, int level) {
    // An empty code or a level below 1 gives a sheet of zeros, whereas a code missing from the
    // tables gives null, so callers must still check.
    return code.empty() || level < 1 ? New<WeaponStats>() : ReadWeaponStats(code, level);
}

Shared<StatsCalculator::WeaponStats> StatsCalculator::GetWeaponStats(const Lines& lines,
                                                                     const Shared<WeaponData>& weapon) {
    if (!weapon) return New<WeaponStats>();
    const Shared<WeaponStats> stats = ReadWeaponStats(weapon->WeaponName, weapon->Level);
    if (!stats) return nullptr;
    // Indexing is fine here because a sheet was returned, which proves that the table has this
    // weapon.
    const bool isMelee = Single<GameConfig>().m_weaponCfg[weapon->WeaponName]->IsMelee();
    const Line::ETarget target = isMelee ? Line::ETarget::Melee : Line::ETarget::Range;
    stats->BuffHP = SumAttributeBuff(lines, Line::ELoaiDong::HP, target);
    stats->BuffDamage = SumAttributeBuff(lines, Line::ELoaiDong::Damage, target);
    stats->BuffRateOfFire = SumAttributeBuff(lines, Line::ELoaiDong::RateOfFire, target);
    stats->HP *= 1 + stats->BuffHP;
    stats->Damage *= 1 + stats->BuffDamage;
    // RateOfFire is a time that goes into the attack interval, so the bonus shortens it: 0.5 with
    // a bonus of 0.2 becomes 0.4.
    stats->RateOfFire *= 1 - stats->BuffRateOfFire;
    return stats;
}

StatsCalculator::PowerInfo StatsCalculator::ComputeWeaponPower(const WeaponStats& stats) {
    const float value = stats.Value == 0 ? 1 : stats.Value;
    float shots = 1, time = stats.GetAttackInterval();
    // Averages over a full clip: the first shot costs only the aiming, each later one a whole
    // interval, and then comes the reload. With damage 12, a clip of 5, aiming 0.5, rate 0.5,
    // reload 1.5 and value 1, that is 60 damage in 0.5 + 4 + 1.5 = 6, so power 10. Without a clip
    // it is one shot per interval.
    if (stats.AmmoClip != 0) {
        shots = float(stats.AmmoClip);
        time = stats.AimTime + (shots - 1) * time + stats.ReloadTime;
    }
    // An empty sheet takes no time: no power, and no 0 / 0 that would upset sums and orders.
    return {time > 0 ? value * stats.Damage * shots / time : 0, stats.HP / 9};
}

StatsCalculator::PowerInfo StatsCalculator::GetWeaponPower(const std::string& code, int level) {
    const Shared<WeaponStats> stats = GetWeaponStats(code, level);
    return stats ? ComputeWeaponPower(*stats) : PowerInfo();
}

StatsCalculator::PowerInfo StatsCalculator::GetVehiclePower(const Shared<VehicleData>& vehicle) {
    const Shared<VehicleCfg> cfg = vehicle ? Single<GameConfig>().m_vehicleCfg.Find(vehicle->Name) : nullptr;
    const Shared<VehicleLevelStats> stats = cfg ? AtLevel(cfg->LevelStats, vehicle->Level) : nullptr;
    // Vehicle damage is taken as attack power directly, without interval or value factor; HP is
    // divided by 9 as for weapons, which keeps the two defence figures addable.
    return stats ? PowerInfo{stats->Damage, stats->HP / 9} : PowerInfo();
}

StatsCalculator::PowerInfo StatsCalculator::GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column,
                                                           const List<Shared<VehicleData>>& vehicles,
                                                           const List<Shared<WeaponData>>& weapons) {
    PowerInfo power;
    for (const Shared<VehicleDoiHinhInfo>& place : column) {
        const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, place->VehicleID, vehicles);
        if (!vehicle) continue;
        power.Add(GetVehiclePower(vehicle));
        // Gathered once per vehicle, as all its seats share the same bonuses.
        const Lines lines = GetActiveAttributeLines(vehicle);
        for (const Shared<SoldierDoiHinhInfo>& seat : place->ListSolider) {
            const Shared<WeaponStats> stats =
                GetWeaponStats(lines, FindById(&WeaponData::WeaponID, seat->WeaponID, weapons));
            // A seat whose weapon is not found gets a sheet of zeros and adds no power; a weapon
            // that the tables do not know gives null and is skipped.
            if (stats) power.Add(ComputeWeaponPower(*stats));
        }
    }
    return power;
}

}  // namespace rovane
