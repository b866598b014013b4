#include "Curves.h"
#include "Tables.h"
#include "data/config/WeaponCfg.h"

namespace rovane::tables {

namespace {

/// Seconds: a whole movement of the animator, and when it hits.
struct Movement {
    float whole, hit;
};
constexpr Movement Strike{0.6, 0.25}, Shoot{0.4, 0.06}, Spray{0.2, 0.03}, Draw{1, 0.5}, Throw{1, 0.45};

/// Stats that several weapons share, at level 1. Seconds and metres.
struct Set {
    const char* name;
    Movement movement;
    float damage, time;  // of one attack; nobody aims first: cards would add that time, battles do not
    float range, hp;     // hit points of whoever carries it
    float noise = 0;     // how far the dead hear it
    int clip = 0;
    float reload = 0;
    const char* shot = "";  // effect: a flash and its trace, or the trail of a blow
};

// Damage is cut to whole numbers after the rarity's share: small ones need a little more than it seems. Below
// 0.2 seconds no shot waits for its movement.
// clang-format off
const Set sets[] = {
    //                   damage  time   range   hp  noise  clip  reload
    {"Blunt",   Strike,  20,     1.2,    1.7,  160,   0,    0,    0,    "FX_Swing"},
    {"Knife",   Strike,  16,     0.7,    1.6,  130,   0,    0,    0,    "FX_Slash"},
    {"Spear",   Strike,  33,     1.2,    2.8,  140,   0,    0,    0,    "FX_Thrust"},
    {"Blade",   Strike,  18,     1.1,    1.9,  150,   0,    0,    0,    "FX_Sweep"},
    {"Shield",  Strike,  12,     1.4,    1.6,  300,   0,    0,    0,    "FX_Shove"},
    {"Pistol",  Shoot,   14,     0.9,   11,    100,  15,    6,    1.6,  "FX_Shot"},
    {"Rifle",   Shoot,   43,     2.4,   18,     90,  27,    4,    2.4,  "FX_Rifle"},
    {"Shotgun", Shoot,   45,     1.5,    8,    120,  24,    2,    2,    "FX_Blast"},
    {"Bow",     Draw,    26,     1.7,   13,     95,   0,    0,    0,    "FX_Arrow"},
    {"Smg",     Spray,    6.7,   0.199, 10,    105,  20,   20,    2.4,  "FX_Burst"},
    {"Nailer",  Shoot,   12,     1.2,   14,    110,  22,    6,    2,    "FX_Beam"},
    {"Bottle",  Throw,   45,     6,     12,     95},
    {"Clock",   Throw,    0,     6,     12,     95,  25},  // it rings as far as that, and hurts nobody
};
// clang-format on

struct Effect {
    const char* name;
    int chance;
    EffectConfig config;
    const char* impact = "";
};

// An effect takes the place of the blow that brings it, so each keeps the full damage (100) or raises it.
const Effect effects[] = {
    {"Stun", 35, {.Type = EffectType::Stun, .Duration = 2, .Param1 = 100}, "FX_Stun"},
    {"Crit", 20, {.Type = EffectType::Crit, .Param1 = 250}, "FX_Crit"},
    {"Bash", 25, {.Type = EffectType::PureDam, .Param1 = 200}, "FX_Crit"},
    {"Slow", 25, {.Type = EffectType::Slow, .Duration = 3, .Param1 = 40, .Param2 = 100}, "FX_Slow"},
    {"Burn", 100, {.Type = EffectType::DoT, .Duration = 5, .Param1 = 1, .Param2 = 20}},  // percent a second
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
    rovane::WeaponType type = {};  // how it fights, where the code's first word is not in DeriveWeaponType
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
    {"SWORD_EPIC1", EPIC, "Blade", "Crit", {AREA_BLOW, CRITICAL_HIT}, {}, Heavy, 1.5},
    {"SHIELD_UNCOMMON1", UNCOMMON, "Shield", "Bash", {GAURDIAN, TANKIER_1}},
    {"HANDGUN_BASIC1", COMMON, "Pistol", "", {}},
    {"HUNTING_RIFLE_COMMON1", COMMON, "Rifle", "", {HIGHER_DAMAGE_2}, Kind::HANDGUN, Heavy},
    {"SHOTGUN_UNCOMMON1", UNCOMMON, "Shotgun", "", {AREA_IMPACT}, {}, Heavy},
    {"BOW_UNCOMMON1", UNCOMMON, "Bow", "Slow", {SILENCE, SLOW}},
    {"SMG_RARE1", RARE, "Smg", "", {RAPIDFIRE, LARGER_CLIP_1}, Kind::SMG, Quick},
    {"MOLOTOV_RARE1", RARE, "Bottle", "Burn", {BURN, AOE}, Kind::PROJECT_TILE, Fire, 3},
    {"PIPE_BOMB_RARE1", RARE, "Clock", "", {AOE}, Kind::PROJECT_TILE, Fire},
    {"NAILER_LEGEND1", LEGEND, "Nailer", "Pierce", {PIERCE}, Kind::BEAM, Heavy, 2},
};

bool ReachesFar(const Set& set) {
    return set.range > 4;
}

Shared<WeaponStatCfg> Make(const Set& set) {
    const Shared<AllStats> all = New<AllStats>();
    all->RateOfFire = set.time;
    all->Range = set.range;
    all->NoiseRange = set.noise;
    all->AnimAttackTime = set.movement.whole;
    all->AnimGetHitTime = set.movement.hit;
    all->BeamWidth = 1;
    all->AmmoClip = set.clip;
    all->Reloadtime = set.reload;
    // Who fights hand to hand leaves his post for whoever comes close, and follows him a little way.
    all->ProtectRange = ReachesFar(set) ? 0 : 9;
    all->MaxChasingRange = ReachesFar(set) ? 6 : 11;
    all->FiringParticle = set.shot;
    return New<WeaponStatCfg>(all, ByLevel(ItemLevels, [&](int level) {
                                  return New<LevelStats>(Grown(set.damage, level), Grown(set.hp, level));
                              }));
}

/// What only one of them does.
void AddSpecialities(Dict<Shared<WeaponStatCfg>>& stats) {
    stats["Blade"]->AllStats->AOERange = 1.5f;
    stats["Blade"]->AllStats->AOEMaxTarget = 3;

    stats["Shield"]->AllStats->Armor = 25;
    for (int level = 0; level <= ItemLevels; ++level)  // gun hits up to this damage may be caught
        stats["Shield"]->LevelStats[level]->BlockGunDamageThreshold = Grown(40, level < 1 ? 1 : level);

    const Shared<AllStats> shotgun = stats["Shotgun"]->AllStats;
    shotgun->AOERange = 20;      // the angle of the spread
    shotgun->AOERangeMin = 3;    // whole up to here, then thinning out ...
    shotgun->AOEDamageMin = 40;  // ... to this percentage

    stats["Nailer"]->AllStats->BeamWidth = 0.8f;
    stats["Bottle"]->AllStats->AOERange = 6.4f;  // twice the radius of the fire
    for (const char* thrown : {"Bottle", "Clock"}) stats[thrown]->AllStats->RangeMin = 5;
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
            if (row.code == weapon && set.name == std::string_view(row.set)) return ReachesFar(set);
    return false;
}

void MakeWeapons(Texts& texts) {
    Dict<Shared<WeaponStatCfg>> stats;
    for (const Set& set : sets) stats.Set(set.name, Make(set));
    AddSpecialities(stats);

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
