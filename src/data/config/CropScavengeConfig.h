#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct PhanThuong;

/// A crop of the farm, or a place to scavenge.
struct CropScavengeConfig {
    struct ItemBonus {
        float TyLe = 0;  // read by nothing
        Shared<PhanThuong> PT;

        static void Describe(Class<ItemBonus>& c);
    };

    std::string Name;
    std::string IconName;
    int Duration = 0;     // seconds
    int FoodHarvest = 0;  // of one field
    int ScrapHarvest = 0;
    List<Shared<ItemBonus>> ListItemBonus;

    static void Describe(Class<CropScavengeConfig>& c);
};

/// "Food" or an item's code, with a range of counts.
struct PTFarmCountCfg {
    std::string Name;
    int Min = 0;
    int Max = 0;
    int Tyle = 0;  // read by nothing

    static void Describe(Class<PTFarmCountCfg>& c);
};

/// A resource that grows by the minute. Held by no table.
struct FarmResource {
    std::string type;
    ResourceType resourceType = ResourceType::Population;
    int CountPerMinute = 0;

    static void Describe(Class<FarmResource>& c);
};

/// Held by no table.
struct MapFarmPositionClass {
    std::string ChapterName;
    List<std::string> Position;

    static void Describe(Class<MapFarmPositionClass>& c);
};

}  // namespace rovane
