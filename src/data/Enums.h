#pragma once

#include "core/Enum.h"

// The kinds that tables, player, battle and screens share. Keys of tables and texts are built from the
// members' names, and stored data holds their numbers: neither may change.
namespace rovane {

/// What a reward or cost is.
ENUM(LoaiPhanThuong, Scrap, Food, Survivor, Gem, VatPhamTieuThu, Weapon, Time, Vehicle, BluePrints, Exp,
     Chest)

ENUM(WeaponType, SWORD, BLUNT, SPEAR, CROSSBOW, HANDGUN, SHOTGUN, DAGGER, BEAM, SILENT, SMG, SHIELD,
     PROJECT_TILE)

/// Traits that the weapon views list.
ENUM(ESpecialWeapon, AOE, AREA_BLOW, AREA_IMPACT, PIERCE, SILENCE, BURN, GAURDIAN, SLOW, CRITICAL_HIT,
     RAPIDFIRE, FASTER_ATTACK_1, FASTER_ATTACK_2, FASTER_ATTACK_3, HIGHER_DAMAGE_1, HIGHER_DAMAGE_2,
     HIGHER_DAMAGE_3, TANKIER_1, TANKIER_2, TANKIER_3, LARGER_CLIP_1, LARGER_CLIP_2, LARGER_CLIP_3,
     FASTER_RELOAD_1, FASTER_RELOAD_2, FASTER_RELOAD_3, MORE_CRITICAL, HEAVIER_CRITICAL, WIDER_STUN,
     HEAVIER_STUN, NARROW_SPREAD, FASTER_AIM)

ENUM(RarityType, COMMON, UNCOMMON, RARE, EPIC, LEGEND)

ENUM(ResourceType, Population, Fuel, Scrap, Food, None)

ENUM(EffectType, Stun, Pierce, Slow, DoT, PureDam, Crit)

ENUM(CraftType, Vehicle, Weapon)

ENUM(TIME_COLLECT, MIN_1 = 1, MIN_5 = 5, MIN_30 = 30, MIN_60 = 60, MIN_180 = 180)

ENUM(EPlayMode, Default, PVPDef, PVPAtk, MiniMission, FarmPUBG, FarmWave, Farm2, NewPvP)

ENUM(SideMissionType, Collection = 1, CombatMission, Trader, PvP)

ENUM(SideMissionRemoveOnPlay, NonRemove = 1, RemoveOnPlay, RemoveOnWin)

/// The goal of a daily or map mission.
ENUM(EDailyMissionType, CallSurvivor, Combat_KillZombie, Farm, FindResource, RepairVehicle, Scavenge, Trader,
     UpgradeVehicle, UpgradeWeapon, Wait, TraderStack)

/// Where a vehicle's crew sits; COUNT is the number of kinds.
ENUM(ELayoutVehicle, Left, Both, Right, COUNT)

/// Long or short words in a duration.
ENUM(ETimeParse, Long, Short)

/// What a saved column is for.
ENUM(LoaiDoiHinh, Default, PvP_Def, PvP_Atk)

ENUM(MAIL_STATUS, Unread, Read, Received)

/// A gift, or a message of the system.
ENUM(MAIL_TYPE, QuaTang, TinNhanHeThong)

ENUM(FarmState, FarmNormal, FarmBonus)

ENUM(EnumStatusEndGame, Win = 1, Lose, Retreat)

/// Why a battle was lost.
ENUM(LoseType, LOSE, WIPED_OUT, TIME_OUT, RETREATED, FAILED_PROTECTION)

}  // namespace rovane
