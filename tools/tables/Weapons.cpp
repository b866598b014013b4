#include "Curves.h"
#include "Tables.h"
#include "data/config/WeaponCfg.h"

namespace rovane::tables {

namespace {

/// Stats that several weapons share, at level 1. Seconds and metres.
struct Set {
    const char* name;
    float damage;
    float hp;  // of whoever carries it
    AllStats stats;
    float blocksShots = 0;  // gun hits up to this damage may be caught
};

const Set sets[] = {
    // Hand to hand. A melee fighter leaves his post for whoever comes within ProtectRange.
    {"Blunt", 20, 160, {.RateOfFire = 1.2f, .Range = 1.7f}},
    {"Knife", 14, 130, {.RateOfFire = 0.7f, .Range = 1.6f}},
    {"Spear", 22, 140, {.RateOfFire = 1.2f, .Range = 2.8f}},
    {"Blade", 18, 150, {.RateOfFire = 1.1f, .Range = 1.9f, .AOERange = 1.5f, .AOEMaxTarget = 3}},
    {"Shield", 12, 260, {.RateOfFire = 1.4f, .Range = 1.6f, .Armor = 25}, 40},
    // Guns: the longer the reach, the further the dead hear them.
    {"Pistol",
     14,
     100,
     {.RateOfFire = 0.9f,
      .Range = 11,
      .NoiseRange = 15,
      .AmmoClip = 6,
      .Reloadtime = 1.6f,
      .FiringParticle = "FX_Shot"}},
    {"Rifle",
     46,
     90,
     {.RateOfFire = 2.2f,
      .Range = 18,
      .NoiseRange = 27,
      .AimTime = 0.5f,
      .AmmoClip = 4,
      .Reloadtime = 2.4f,
      .FiringParticle = "FX_Shot"}},
    // Its AOERange is the angle of the spread; beyond AOERangeMin the shot thins out to AOEDamageMin percent.
    {"Shotgun",
     48,
     120,
     {.RateOfFire = 1.5f,
      .Range = 8,
      .NoiseRange = 24,
      .AmmoClip = 2,
      .Reloadtime = 2,
      .AOERange = 20,
      .AOERangeMin = 3,
      .AOEDamageMin = 40,
      .FiringParticle = "FX_Blast"}},
    {"Bow", 26, 95, {.RateOfFire = 1.6f, .Range = 13, .AimTime = 0.3f, .FiringParticle = "FX_Arrow"}},
    // Just below 0.2 s, from where shots wait for no animation.
    {"Smg",
     6.5f,
     105,
     {.RateOfFire = 0.199f,
      .Range = 10,
      .NoiseRange = 20,
      .AmmoClip = 20,
      .Reloadtime = 2.4f,
      .FiringParticle = "FX_Shot"}},
    {"Nailer",
     22,
     110,
     {.RateOfFire = 1.2f,
      .Range = 14,
      .NoiseRange = 22,
      .AimTime = 0.2f,
      .BeamWidth = 0.8f,
      .AmmoClip = 6,
      .Reloadtime = 2,
      .FiringParticle = "FX_Beam"}},
    // Thrown. The fire covers half of AOERange, the clock rings as far as its NoiseRange.
    {"Bottle", 22, 95, {.RateOfFire = 6, .Range = 12, .RangeMin = 5, .AimTime = 0.4f, .AOERange = 6.4f}},
    {"Clock",
     22,
     95,
     {.RateOfFire = 6, .Range = 12, .RangeMin = 5, .NoiseRange = 25, .AimTime = 0.4f, .AOERange = 3.2f}},
};

struct Effect {
    const char* name;
    int chance;
    EffectConfig config;
    const char* impact = "";
};

// An effect takes the place of the blow that brings it, so each keeps the full damage (100) or raises it.
const Effect effects[] = {
    {"Stun", 15, {.Type = EffectType::Stun, .Duration = 1.5f, .Param1 = 100}, "FX_Stun"},
    {"Crit", 20, {.Type = EffectType::Crit, .Param1 = 250}, "FX_Crit"},
    {"Bash", 25, {.Type = EffectType::PureDam, .Param1 = 200}, "FX_Crit"},
    {"Slow", 25, {.Type = EffectType::Slow, .Duration = 3, .Param1 = 40, .Param2 = 100}, "FX_Slow"},
    {"Burn", 100, {.Type = EffectType::DoT, .Duration = 5, .Param1 = 1, .Param2 = 25}},  // percent a second
    {"Pierce", 100, {.Type = EffectType::Pierce, .Param1 = 3}},                          // targets
};

// Styles of damage numbers, in the order of `OtherConfig.DmgHudConfig`.
enum Numbers { Plain, Heavy, Fire, Quick };

struct Row {
    const char* code;
    RarityType rarity;
    const char* set;
    const char* effect;
    List<ESpecialWeapon> special;
    rovane::WeaponType type = {};  // only for codes whose first word says none
    Numbers numbers = Plain;
    float value = 0;  // of its power figure, where one attack hits several
};

using enum RarityType;
using enum ESpecialWeapon;
using Kind = rovane::WeaponType;

const Row weapons[] = {
    {"BLUNT_BASIC1", COMMON, "Blunt", "", {}},
    {"BLUNT_COMMON1", UNCOMMON, "Blunt", "Stun", {HEAVIER_STUN}},
    {"DAGGER_COMMON1", COMMON, "Knife", "Crit", {CRITICAL_HIT}},
    {"SPEAR_RARE1", RARE, "Spear", "", {HIGHER_DAMAGE_1}},
    {"SWORD_EPIC1", EPIC, "Blade", "Crit", {AREA_BLOW, CRITICAL_HIT}, {}, Heavy, 1.5f},
    {"SHIELD_UNCOMMON1", UNCOMMON, "Shield", "Bash", {GAURDIAN, TANKIER_1}},
    {"HANDGUN_BASIC1", COMMON, "Pistol", "", {}},
    {"HUNTING_RIFLE_COMMON1", COMMON, "Rifle", "", {HIGHER_DAMAGE_2}, Kind::HANDGUN, Heavy},
    {"SHOTGUN_UNCOMMON1", UNCOMMON, "Shotgun", "", {AREA_IMPACT}, {}, Heavy},
    {"BOW_UNCOMMON1", UNCOMMON, "Bow", "Slow", {SILENCE, SLOW}},
    {"SMG_RARE1", RARE, "Smg", "", {RAPIDFIRE, LARGER_CLIP_1}, Kind::SMG, Quick},
    {"MOLOTOV_RARE1", RARE, "Bottle", "Burn", {BURN, AOE}, Kind::PROJECT_TILE, Fire, 3},
    {"PIPE_BOMB_RARE1", RARE, "Clock", "", {AOE}, Kind::PROJECT_TILE, Fire},
    {"NAILER_LEGEND1", LEGEND, "Nailer", "Pierce", {PIERCE, HIGHER_DAMAGE_3}, Kind::BEAM, Heavy, 2},
};

bool ReachesFar(const AllStats& stats) {
    return stats.Range > 4;
}

}  // namespace

Dict<RarityType> GetWeapons() {
    Dict<RarityType> codes;
    for (const Row& row : weapons) codes.Set(row.code, row.rarity);
    return codes;
}

bool IsGun(const std::string& weapon) {
    for (const Row& row : weapons)
        for (const Set& set : sets)
            if (row.code == weapon && set.name == std::string_view(row.set)) return ReachesFar(set.stats);
    return false;
}

void MakeWeapons(Texts& texts) {
    Dict<Shared<WeaponStatCfg>> stats;
    for (const Set& set : sets) {
        const Shared<AllStats> all = New<AllStats>(set.stats);
        all->ProtectRange = ReachesFar(*all) ? 0 : 9;
        all->MaxChasingRange = ReachesFar(*all) ? 6 : 11;
        if (all->BeamWidth == 0) all->BeamWidth = 1;
        const auto levels = ByLevel(ItemLevels, [&](int level) {
            return New<LevelStats>(Grown(set.damage, level), Grown(set.hp, level),
                                   Grown(set.blocksShots, level));
        });
        stats.Set(set.name, New<WeaponStatCfg>(all, levels));
    }

    Dict<Shared<WeaponEffectConfig>> table;
    for (const Effect& effect : effects) {
        const Shared<WeaponEffectConfig> made = New<WeaponEffectConfig>();
        made->Effect = New<EffectConfig>(effect.config);
        // A weapon above the recommended level triggers up to half as often again, one below it less.
        made->Rand = New<RandomConfig>(RandomConfig::DistributionMethod::Pseudo, effect.chance, 50, 10);
        made->ParImpact = effect.impact;
        table.Set(effect.name, made);
    }

    Dict<Shared<WeaponCfg>> items;
    for (const Row& row : weapons) {
        const Shared<WeaponCfg> weapon = New<WeaponCfg>();
        weapon->Rarity = row.rarity;
        weapon->DmgHudConfigIdx = row.numbers;
        weapon->Visual2DName = weapon->Visual3DName = row.code;
        weapon->StatConfigName = row.set;
        weapon->EffectName = row.effect;
        weapon->ListSpecial = row.special;
        weapon->WeaponType = row.type;
        weapon->UpgradeCodeName = IsGun(row.code) ? "HANDGUN" : "SWORD";
        weapon->Value = row.value;
        for (const std::string& effect : {stats[row.set]->AllStats->FiringParticle,
                                          table.Has(row.effect) ? table[row.effect]->ParImpact : ""})
            if (!effect.empty()) weapon->ListCacheParticles.Add(effect);
        items.Set(row.code, weapon);
    }

    texts.Set("WeaponStats", WriteReadable(stats));
    texts.Set("WeaponEffects", WriteReadable(table));
    texts.Set("Weapon", WriteReadable(items));
}

}  // namespace rovane::tables
