/*
 * Lists the fields of crops, scavenging places, count ranges and farm resources for their class
 * descriptions.
 */
#include "data/config/CropScavengeConfig.h"

#include "data/PhanThuong.h"

namespace rovane {

void CropScavengeConfig::ItemBonus::Describe(Class<ItemBonus>& c) {
    FIELD(TyLe);
    FIELD(PT);
}

void CropScavengeConfig::Describe(Class<CropScavengeConfig>& c) {
    FIELD(Name);
    // Marked as the name of a sprite, while Name stays a plain text.
    FIELD(IconName).Naming(Names::Sprite);
    FIELD(Duration);
    FIELD(FoodHarvest);
    FIELD(ScrapHarvest);
    FIELD(ListItemBonus);
}

void PTFarmCountCfg::Describe(Class<PTFarmCountCfg>& c) {
    FIELD(Name);
    FIELD(Min);
    FIELD(Max);
    // Spelled differently from TyLe in ItemBonus, and a whole number where that one is a fraction
    // type.
    FIELD(Tyle);
}

void FarmResource::Describe(Class<FarmResource>& c) {
    FIELD(type);
    FIELD(resourceType);
    FIELD(CountPerMinute);
}

void MapFarmPositionClass::Describe(Class<MapFarmPositionClass>& c) {
    FIELD(ChapterName);
    FIELD(Position);
}

}  // namespace rovane
