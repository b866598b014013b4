#include "data/config/BuildingCfg.h"

#include "data/RequirementInfo.h"

namespace rovane {

void BuildingCfg::Describe(Class<BuildingCfg>& c) {
    FIELD(Name);
    FIELD(Size);
    FIELD(ValueByLevel);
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
