/*
 * Registers the keys of a vehicle, its levels and its crew bonuses for loading. The vehicle's
 * Describe takes in the other two types through its lists LevelStats and ListDongThuocTinh.
 */
#include "data/config/VehicleCfg.h"

namespace rovane {

void VehicleLevelStats::Describe(Class<VehicleLevelStats>& c) {
    FIELD(HP);
    FIELD(Damage);
    FIELD(ResourceSlot);
}

void DongThuocTinhCfg::Describe(Class<DongThuocTinhCfg>& c) {
    FIELD(Rarity);
    FIELD(Type);
    FIELD(Target);
    FIELD(Value);
    FIELD(RequireLevel);
}

void VehicleCfg::Describe(Class<VehicleCfg>& c) {
    FIELD(CodeName);
    FIELD(ProfileName);
    FIELD(Speed);
    FIELD(Count);
    FIELD(ListAttackMove);
    FIELD(Rarity);
    FIELD(Scale);
    FIELD(SoldierVisualGrp);
    FIELD(MinimumSpeedToDamageZombie);
    FIELD(CollideDamageReturnCoef);
    FIELD(AccurationMoving);
    FIELD(SoliderShield);
    // The one field here marked as needed; the others have defaults or may stay empty.
    FIELD(LevelStats).Needed();
    FIELD(ListDongThuocTinh);
    FIELD(BuildScrapsCost);
    FIELD(UpgradeScrapsCost);
    FIELD(FuelPlayCost);
    FIELD(RequireFactoryLevel);
    FIELD(Level);
}

}  // namespace rovane
