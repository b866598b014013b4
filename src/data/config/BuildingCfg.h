#pragma once

#include "core/Class.h"

namespace rovane {

struct ResourcesValue;

/// One kind of building. Sizes and offsets are texts of three numbers: "(x, y, z)".
struct BuildingCfg {
    std::string Name;                                 // from the table's key
    std::string Size;                                 // in tiles
    List<std::int64_t> ValueByLevel;                  // capacity, production or time, by kind of building
    List<Shared<ResourcesValue>> UpgradeCostByLevel;  // of the step from each level
    List<int> ListHeadQuatersReq;                     // headquarters level for the step from each level
    std::int64_t FoodStorage = 0;
    std::int64_t ScrapStorage = 0;  // read by nothing
    int SurvivorStorage = 0;        // read by nothing
    List<int> ListUserLvlReq;       // player level for the step from each level; headquarters only
    std::string TopOffset;
    std::string BotOffset;

    /// The last value for any higher level; -1 below 0 or without values.
    std::int64_t GetValueByLevel(int level) const;
    std::int64_t GetMaxValue() const;
    /// None outside the list.
    Shared<ResourcesValue> GetUpgradeCostByLevel(int level) const;
    bool IsHighest(int level) const { return level >= UpgradeCostByLevel.Count(); }

    static void Describe(Class<BuildingCfg>& c);
};

}  // namespace rovane
