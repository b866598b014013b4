/*
 * Lists the fields of crafting, upgrading, food and experience settings for their class
 * descriptions.
 */
#include "data/config/CraftCfg.h"

#include "data/RequirementInfo.h"

namespace rovane {

void CraftCfg::Describe(Class<CraftCfg>& c) {
    FIELD(CodeName);
    FIELD(Type);
    FIELD(CraftInfoCfg);
}

void UpgradeCfg::Describe(Class<UpgradeCfg>& c) {
    FIELD(CodeName);
    FIELD(Type);
    // Found by index, where CraftInfoCfg goes by text keys: the step from level 1 is entry 1, not
    // a key "1".
    FIELD(ListUpgradeInfo);
}

void TotalFoodUpgradeConfig::UpgradeItem::Describe(Class<UpgradeItem>& c) {
    FIELD(Level);
    FIELD(FoodCount);
}

void TotalFoodUpgradeConfig::Describe(Class<TotalFoodUpgradeConfig>& c) {
    FIELD(BaseLevel);
    FIELD(ListFoodTotal);
}

void UserLevelConfig::Describe(Class<UserLevelConfig>& c) {
    FIELD(ExpCraft);
    FIELD(ExpUpgrade);
}

}  // namespace rovane
