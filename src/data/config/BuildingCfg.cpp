/*
 * Looks up a building's values and upgrade costs by level and lists its fields for the class
 * description. The lists end differently: values go on with their last entry, costs stop with
 * null.
 */
#include "data/config/BuildingCfg.h"

#include "data/AtLevel.h"
#include "data/RequirementInfo.h"

namespace rovane {

std::int64_t BuildingCfg::GetValueByLevel(int level) const {
    // AtLevel must not get an empty list, so that case leaves here.
    if (level < 0 || ValueByLevel.IsEmpty()) return -1;
    return AtLevel(ValueByLevel, level);
}

std::int64_t BuildingCfg::GetMaxValue() const {
    return ValueByLevel.IsEmpty() ? 0 : ValueByLevel.Last();
}

Shared<ResourcesValue> BuildingCfg::GetUpgradeCostByLevel(int level) const {
    // With three costs, levels 0 to 2 have one; level 3 gives null, just where IsHighest turns
    // true.
    if (level < 0 || level >= UpgradeCostByLevel.Count()) return nullptr;
    return UpgradeCostByLevel[level];
}

void BuildingCfg::Describe(Class<BuildingCfg>& c) {
    FIELD(Name);
    FIELD(Size);
    FIELD(ValueByLevel).Needed();
    FIELD(UpgradeCostByLevel);
    FIELD(ListHeadQuatersReq);
    FIELD(FoodStorage);
    FIELD(ScrapStorage);
    FIELD(SurvivorStorage);
    FIELD(ListUserLvlReq);
    FIELD(TopOffset);
    FIELD(BotOffset);
}

}  // namespace rovane
