#include <cmath>

#include "Curves.h"
#include "Tables.h"
#include "core/Format.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"

namespace rovane::tables {

namespace {

struct Row {
    const char* key;
    int width, depth;             // tiles of three metres
    int food, seconds;            // to build it
    int headquarters;             // needed to build it; each further level needs one as high as itself
    List<std::int64_t> values;    // by level from 1 on; what they mean is the building's business
    std::int64_t unfinished = 0;  // its value before the first level stands
};

constexpr double FoodGrowth = 2.2, TimeGrowth = 3;  // from level to level

// clang-format off
const Row buildings[] = {
    //                    tiles  food secs office
    {"B_Headquarters",    3, 3,   60, 10, 0, {1, 2, 3, 4, 4, 4}, 1},     // vehicles in the column
    {"B_Tent",            2, 2,   40, 10, 1, {8, 12, 18, 24, 30}},    // people
    {"B_FoodStorage",     2, 2,   30, 10, 1, {800, 2000, 5000, 10000, 20000, 40000}},
    {"B_RadioTower",      1, 1,   50, 10, 1, {270, 210, 150, 105, 75, 55}, 270},  // seconds until somebody hears it
    {"B_Farm",            2, 2,   40, 10, 1, {2, 4, 6, 8, 10}},       // fields
    {"B_FarmField",       2, 2,  120, 60, 1, {1}},
    {"B_Vehicle",         3, 2,   70, 10, 2, {3, 6, 9, 12, 15, 18}},      // highest level of what is made there
    {"B_WeaponWorkshop",  2, 2,   50, 10, 2, {3, 6, 9, 12, 15, 18}},
    {"B_ScoutingHut",     2, 2,   80, 20, 2, {10, 15, 20, 25, 30, 35}},   // percent
    {"B_ScavengerHut",    2, 2,  120, 20, 3, {10, 20, 30, 40, 50, 60}},
    {"B_SurvivorGate",    4, 1,    0,  0, 0, {1}},
};
// clang-format on

// The player's level for headquarters of level 1, 2, 3 ...
const List<int> headquartersNeed = {1, 1, 3, 7, 12, 14};

Shared<BuildingCfg> Make(const Row& row) {
    const Shared<BuildingCfg> building = New<BuildingCfg>();
    building->Size = Format("({0}, 1, {1})", row.width, row.depth);
    building->ValueByLevel = {row.unfinished};
    building->ValueByLevel.AddAll(row.values);
    for (int level = 0; level < row.values.Count(); ++level) {
        const Shared<ResourcesValue> cost = New<ResourcesValue>();
        cost->Food = Tidy(row.food * std::pow(FoodGrowth, level));
        cost->Time = Tidy(row.seconds * std::pow(TimeGrowth, level));
        building->UpgradeCostByLevel.Add(cost);
        if (row.headquarters > 0) building->ListHeadQuatersReq.Add(std::max(level + 1, row.headquarters));
    }
    if (row.depth != 2) {  // signs stand a little outside; without offsets as far as two tiles need
        const float half = 1.5f * float(row.depth);
        building->TopOffset = Format("(0, 3, {0})", half + 0.3f);
        building->BotOffset = Format("(0, 3, {0})", -half - 0.5f);
    }
    return building;
}

}  // namespace

Dict<int> GetBuildings() {
    Dict<int> levels;
    for (const Row& row : buildings) levels.Set(row.key, row.values.Count());
    return levels;
}

void MakeBuildings(Texts& texts) {
    Dict<Shared<BuildingCfg>> table;
    for (const Row& row : buildings) table.Set(row.key, Make(row));
    table["B_Headquarters"]->ListUserLvlReq = headquartersNeed;
    texts.Set("Building", WriteReadable(table));
}

}  // namespace rovane::tables
