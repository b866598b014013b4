#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

/// One level of a weapon.
struct LevelStats {
    float Damage = 0;
    float HP = 0;  // of the soldier who carries it
    float BlockGunDamageThreshold = 0;

    Shared<LevelStats> Clone() const { return New<LevelStats>(*this); }
    /// Damage and hit points are whole numbers afterwards, the threshold is not.
    Shared<LevelStats> ApplyPerk(float rate) const;
    /// New stats raised by the rate that `OtherConfig` gives the rarity.
    static List<Shared<LevelStats>> GetStatFromRarity(const List<Shared<LevelStats>>& originStats,
                                                      RarityType rarity);

    static void Describe(Class<LevelStats>& c);
};

/// What all levels of a weapon share. Seconds and metres.
struct AllStats {
    float RateOfFire = 0;  // time of one attack, without aiming
    float Range = 0;
    float RangeMin = 0;
    float NoiseRange = 0;
    float AimTime = 0;
    float AnimAttackTime = 0.5f;
    float AnimReloadTime = 1;
    float AnimGetHitTime = 0.2f;
    float BeamWidth = 0;
    int AmmoClip = 0;  // 0: never reloads
    int AmmoReloadPhase = 0;
    float ReloadDelayTime = 0.2f;
    float Reloadtime = 0;
    float AOERange = 0;
    float AOERangeMin = 0;
    float AOEDamageMin = 0;
    int AOEMaxTarget = 0;
    float ProtectRange = 0;
    float MaxChasingRange = 0;
    float Armor = 0;
    int ItemCount = 0;  // read by nothing
    std::string FiringParticle;
    std::string FiringParticleSpec;  // read by nothing

    /// Firing, clip, area and armour; noise, chasing, animations and particles start anew.
    Shared<AllStats> Clone() const;

    static void Describe(Class<AllStats>& c);
};

/// Stats that several weapons share.
struct WeaponStatCfg {
    Shared<rovane::AllStats> AllStats;
    List<Shared<rovane::LevelStats>> LevelStats;

    static void Describe(Class<WeaponStatCfg>& c);
};

/// A timed effect. Clone before changing one: tables and scenes share theirs.
struct EffectConfig {
    EffectType Type = EffectType::Stun;
    float Duration = 0;
    float Damage = 0;
    float Param1 = 0;  // their meaning depends on the type
    float Param2 = 0;
    float Param3 = 0;

    Shared<EffectConfig> Clone() const { return New<EffectConfig>(*this); }

    static void Describe(Class<EffectConfig>& c);
};

/// When an effect triggers.
struct RandomConfig {
    NESTED_ENUM(DistributionMethod, Normal, Pseudo)

    DistributionMethod Dist = DistributionMethod::Normal;
    int Chance = 0;                 // percent
    int DoLechXacSuatToiDa = 0;     // greatest change of the chance, in percent of it ...
    int MaxPowerLevelVariance = 0;  // ... reached at this difference to the battle's recommended level

    static void Describe(Class<RandomConfig>& c);
};

struct WeaponEffectConfig {
    Shared<EffectConfig> Effect;
    Shared<RandomConfig> Rand;
    float AOERadius = 0;
    float AOEMaxTarget = 0;
    float AOEAngle = 0;
    std::string ParImpact;

    static void Describe(Class<WeaponEffectConfig>& c);
};

struct WeaponCfg {
    std::string CodeName;  // from the table's key
    RarityType Rarity = RarityType::COMMON;
    int DmgHudConfigIdx = 0;  // style of its damage numbers in `OtherConfig`
    std::string Visual2DName;
    std::string Visual3DName;
    std::string StatConfigName;
    std::string EffectName;
    std::string Effect2Name;  // read by nothing
    List<ESpecialWeapon> ListSpecial;
    List<std::string> ListCacheParticles;
    rovane::WeaponType WeaponType = rovane::WeaponType::SWORD;  // from the code, if that begins with one
    Shared<rovane::AllStats> AllStats;            // linked: shared by all weapons of one stat set
    List<Shared<rovane::LevelStats>> LevelStats;  // derived: the stat set's, raised by the rarity
    Shared<WeaponEffectConfig> Effect;            // linked
    std::string UpgradeCodeName;                  // its row in the upgrade table
    float Value = 0;                              // factor of its power; 0 counts as 1

    bool IsMelee() const;
    bool IsLeftHand() const { return WeaponType == rovane::WeaponType::SHIELD; }
    float GetAtkTime() const { return AllStats->RateOfFire + AllStats->AimTime; }
    /// Damage per second; unless `isSimpleDPS`, with the reload spread over the clip.
    float CalculateDPS(int level, bool isSimpleDPS) const;

    static void Describe(Class<WeaponCfg>& c);
};

}  // namespace rovane
