/*
 * Sets up a newly placed building from its table row, tells whether two copies of a building
 * differ, and names the stored fields of buildings and of the base's general record.
 */
#include "data/player/BuildingInfo.h"

#include "core/Clock.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/AreApart.h"

namespace rovane {

// Level 1 stays if the first step has no cost entry or takes no time. Otherwise the building falls
// back to level 0 with an end time: a Time of 60 ends 60 seconds from the server's present time.
BuildingInfo::BuildingInfo(const BuildingCfg& cfg) : Name(cfg.Name), Level(1) {
    const Shared<ResourcesValue> cost = cfg.GetUpgradeCostByLevel(0);
    if (!cost || cost->Time <= 0) return;
    Level = 0;
    EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(cost->Time);
}

bool BuildingInfo::CheckDifferent(const Shared<BuildingInfo>& a, const Shared<BuildingInfo>& b) {
    // Two missing records are alike; one missing beside one present is a difference.
    if (!a || !b) return a || b;
    if (a->ID != b->ID || a->GID != b->GID || a->Name != b->Name || a->Level != b->Level ||
        a->Position != b->Position)
        return true;
    return AreTimersApart(a->EndBuildingTime, b->EndBuildingTime);
}

// LastTimeGetFuel copies LastTimeFight, so both start at the same instant. This needs
// LastTimeFight to be declared first, since members are initialised in the order of their
// declaration.
HQInfo::HQInfo() : LastTimeFight(UtcNow()), LastTimeGetFuel(LastTimeFight) {}

void BuildingInfo::Describe(Class<BuildingInfo>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Level).Range(0, 1000);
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
