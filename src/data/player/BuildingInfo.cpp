#include "data/player/BuildingInfo.h"

namespace rovane {

void BuildingInfo::Describe(Class<BuildingInfo>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Level);
    FIELD(Position).NullWhenEmpty();
    FIELD(EndBuildingTime);
}

void HQInfo::Describe(Class<HQInfo>& c) {
    FIELD(HQLevel);
    FIELD(TentLvls);
    FIELD(RefineryLvls);
    FIELD(FarmLvls);
    FIELD(RadioLvls);
    FIELD(GarageLvls);
    FIELD(ParkingLotLvls);
    FIELD(FactoryLvls);
    FIELD(TrainingCampLvls);
    FIELD(ArmoryLvls);
    FIELD(MissionIdx);
    FIELD(LastTimeFight);
    FIELD(LastTimeGetFuel);
    FIELD(FarmCollectKey);
    FIELD(FarmCollectTime).NullWhenEmpty();
    FIELD(CarpentryCollectKey);
    FIELD(CarpentryCollectTime).NullWhenEmpty();
    FIELD(CarpentryLvls);
    FIELD(FuelStorageLvls);
    FIELD(FoodStorageLvls);
    FIELD(ScrapStorageLvls);
    FIELD(LastTimeGetRadioLog);
}

}  // namespace rovane
