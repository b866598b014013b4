#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct CropScavengeConfig;
struct MapCfg;
struct PhanThuong;
struct PTFarmCountCfg;
struct TutorialData;

/// A colour (red, green, blue) or position of the tables.
struct Vec3Cap {
    float x = 0;
    float y = 0;
    float z = 0;

    Vec3 GetVector3() const { return {x, y, z}; }
    Color GetColor() const { return {x, y, z, 1}; }

    static void Describe(Class<Vec3Cap>& c);
};

/// How often sounds of one group may play.
struct SFXConfig {
    float CountingTime = 0;  // seconds for which a play counts
    int MaxShotInTime = 0;
    bool IsLoop = false;

    static void Describe(Class<SFXConfig>& c);
};

/// General tuning: limits, times in seconds, positions of the world map as "(x, y, z)".
struct OtherConfig {
    /// A style of floating damage numbers.
    struct DmgHudCfg {
        float Duration = 0;
        float FontSize = 0;  // percent of `DefaultBattleTextSize`
        Shared<Vec3Cap> Color;

        static void Describe(Class<DmgHudCfg>& c);
    };
    struct PipeBombOtherConfig {
        float ExplosionDelay = 0;

        static void Describe(Class<PipeBombOtherConfig>& c);
    };
    struct SMGOtherConfig {
        struct HitBySizeCfg {
            float BodyRadius = 0;
            float HitChance = 0;

            static void Describe(Class<HitBySizeCfg>& c);
        };

        float SMGHitBoxSizeX = 0;
        float SMGHitBoxSizeY = 0;
        float SMGHitBoxSizeZ = 0;
        int NumTargetHitForSure = 0;
        List<HitBySizeCfg> HitBySizes;

        static void Describe(Class<SMGOtherConfig>& c);
    };
    struct GeneralAICfg {
        float WanderCycleMinTime = 0;
        float WanderCycleMaxTime = 0;
        float WanderRadius = 0;
        float WanderSpeed = 0;
        float WanderMoveChance = 0;
        float BlockDamageChange = 0;
        float MinHeightToCheck = 0;
        float ZombieBoomDamageWall = 0;  // of an exploding enemy's ordinary attack
        float VelocityManitudeStuckCheck = 0;
        float CheckStuckCountPerSecond = 0;
        float ZombieTankThrowRange = 0;
        float ZombieTankThrowStun = 0;
        float ZomebieTankThrowDamage = 0;
        float ZombieTankThrowAOE = 0;
        float ZombieTankThrowSpeed = 0;

        static void Describe(Class<GeneralAICfg>& c);
    };
    struct MiniBattleConfig {
        struct MiniMissionData {
            std::string MapName;
            List<Shared<PhanThuong>> ListPhanThuong;

            static void Describe(Class<MiniMissionData>& c);
        };
        struct ChapterMiniMissionData {
            int ChapterIndex = 0;
            List<Shared<MiniMissionData>> ListMiniMission;

            static void Describe(Class<ChapterMiniMissionData>& c);
        };

        int MaxBattleInDay = 0;
        int MinSecondAdd = 0;  // between two battles; the upper bound is excluded
        int MaxSecondAdd = 0;
        List<Shared<ChapterMiniMissionData>> MiniMission;

        static void Describe(Class<MiniBattleConfig>& c);
    };
    struct RadioConfig {
        int MaxNumCallFree = 0;      // read by nothing
        int SecondsAddCallFree = 0;  // read by nothing
        int GemCall = 0;
        float TyLeExSurvivor = 0;    // read by nothing
        float TyLeSurvivorWait = 0;  // of the survivor cap: how many the gate holds
        List<std::string> ListRadioName;
        List<std::string> ListRadioContent;
        List<std::string> ListRadioAnswer;

        static void Describe(Class<RadioConfig>& c);
    };
    struct Gaussian {
        int Mean = 0;
        float SD = 0;

        static void Describe(Class<Gaussian>& c);
    };

    // Texts and sound
    float TimeNextTip = 5;
    Dict<List<std::string>> TipConfig;  // keys, by chapter
    int DefaultBattleTextSize = 46;
    List<DmgHudCfg> DmgHudConfig;
    Dict<std::string> SoundFXGrp;  // sound to group
    Dict<SFXConfig> SoundFXConfig;
    List<std::string> Languages;                // the first is the fallback
    Dict<std::string> TutorialsActiveFromBase;  // where the hub takes the tutorial up again; own table
    Dict<Shared<TutorialData>> Tutorials;       // own table

    // Battle
    float RateScaleByZombieLevel = 0;  // raised to (enemy level - 1)
    PipeBombOtherConfig PipeBombCfg;
    SMGOtherConfig SMGOtherCfg;
    Shared<GeneralAICfg> GeneralAI;
    float CommonRatio = 0;  // weapons' stats are multiplied by their rarity's ratio
    float UnCommonRatio = 0;
    float RareRatio = 0;
    float EpicRatio = 0;
    float LegendRatio = 0;

    // World map
    Dict<Shared<MapCfg>> MapFarm2ByChapter;
    List<std::string> PvPMaps;
    Dict<List<std::string>> ListMainMapPos = Dict<List<std::string>>::Empty();  // these four by chapter
    Dict<List<std::string>> ListSideMapPos = Dict<List<std::string>>::Empty();
    Dict<List<std::string>> ListScavengerPos = Dict<List<std::string>>::Empty();
    Dict<List<std::string>> ListForayPos = Dict<List<std::string>>::Empty();
    List<std::string> ListDailyMissionPos = List<std::string>::Empty();
    std::string MiniMapUrl;  // + map name + ".jpg"
    Shared<MiniBattleConfig> MiniBattleCfg;
    int NumDailyMissionInDay = 0;
    int MaxScavengeDeploy = 0;
    int ScavengeCoolDown = 0;  // minutes
    int TimeCoolDownScout = 0;
    int TimeCoolDownFarm2Scout = 0;
    int TimeFarmMission = 0;
    int TimeRemoveScavenger = 0;
    int CostForayReset = 0;
    int MaxAdsForay = 0;  // adverts a day
    int MaxAdsSurvivor = 0;
    int MaxAdsRuongDaily = 0;

    // Home base
    std::string BuildingArea;  // "(min x, max z, max x, min z)"
    Dict<List<std::string>> DicBuildingGroup;
    List<Shared<CropScavengeConfig>> ListCropConfig;
    int LoopBonusToShow = 0;  // below 1 counts as 1
    Shared<RadioConfig> RadioCfg;
    List<std::int64_t> MaxExp;  // to leave level i + 1

    // Items
    Dict<Shared<PTFarmCountCfg>> RecycleWeaponCfg = Dict<Shared<PTFarmCountCfg>>::Empty();  // by code prefix
    List<float> ListGiaPartTrungBinhTheoChap = List<float>::Empty();  // price of a part, by chapter index
    float SellingCostPerVPTT = 100;                                   // price of any other item
    List<std::string> ListModelNameChest3D = List<std::string>::Empty();
    int StackVPInventory = 10;

    int NetworkTimeout = 30;

    // Carried by the table, read by nothing.
    List<int> ListZomApproach;
    float WinPvPValue = 0;
    float LosePvPValue = 0;
    std::int64_t FoodStackCount = 0;
    List<Shared<PhanThuong>> ListPTNewUser;
    Dict<List<Shared<PTFarmCountCfg>>> PTFarmCount = Dict<List<Shared<PTFarmCountCfg>>>::Empty();
    Dict<List<Shared<PTFarmCountCfg>>> PTFarm2Count = Dict<List<Shared<PTFarmCountCfg>>>::Empty();
    float PvpVehicleHP = 0;
    int SecondsGenTraderStackMission = 300;
    List<std::string> ListVPGenTraderStackMission = List<std::string>::Empty();
    Dict<float> DicGiaPartTrungBinh = Dict<float>::Empty();
    Shared<Gaussian> Weapon_LEGEND_Gaussian;
    Shared<Gaussian> Weapon_EPIC_Gaussian;
    Shared<Gaussian> Weapon_RARE_Gaussian;
    List<std::string> ListRuongGaussian;
    float HeSoFoodKillZombie = 1;

    /// 1 for a value that is no rarity.
    float GetRarityPerkRate(RarityType rarity) const;

    static void Describe(Class<OtherConfig>& c);
};

}  // namespace rovane
