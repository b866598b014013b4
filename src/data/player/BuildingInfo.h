#pragma once

#include "core/Class.h"

namespace rovane {

struct BuildingCfg;

/// One building of the home base.
struct BuildingInfo {
    BuildingInfo() = default;
    /// As the player places it: under construction, unless that takes no time. ID and place follow.
    explicit BuildingInfo(const BuildingCfg& cfg);

    std::string ID;
    std::string GID;
    std::string Name;          // its key in the table
    int Level = 0;             // 0 during the first construction
    std::string Position;      // "(x, y, z)", one decimal each
    DateTime EndBuildingTime;  // of the construction or upgrade under way

    /// The base map must be drawn anew. End times may differ by 5 seconds. Called by nothing.
    static bool CheckDifferent(const Shared<BuildingInfo>& a, const Shared<BuildingInfo>& b);

    static void Describe(Class<BuildingInfo>& c);
};

/// Carried with the player's data, read by nothing.
struct HQInfo {
    HQInfo();

    static constexpr int MaxPopulation = 10;
    static constexpr int MaxFuel = 10;
    static constexpr int MaxFood = 10000;
    static constexpr int MaxScraps = 10000;

    int HQLevel = 1;
    int TentLvls = 1;
    int RefineryLvls = 1;
    int FarmLvls = 1;
    int RadioLvls = 1;
    int GarageLvls = 1;
    int ParkingLotLvls = 1;
    int FactoryLvls = 1;
    int TrainingCampLvls = 1;
    int ArmoryLvls = 1;
    int MissionIdx = 0;
    DateTime LastTimeFight;
    DateTime LastTimeGetFuel;
    int FarmCollectKey = 0;
    std::string FarmCollectTime;
    int CarpentryCollectKey = 0;
    std::string CarpentryCollectTime;
    int CarpentryLvls = 1;
    int FuelStorageLvls = 1;
    int FoodStorageLvls = 1;
    int ScrapStorageLvls = 1;
    DateTime LastTimeGetRadioLog;

    static void Describe(Class<HQInfo>& c);
};

}  // namespace rovane
