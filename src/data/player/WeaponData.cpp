#include "data/player/WeaponData.h"

namespace rovane {

void WeaponData::Describe(Class<WeaponData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(WeaponID).NullWhenEmpty();
    FIELD(WeaponName).NullWhenEmpty();
    FIELD(BaseLevel);
    FIELD(Level);
    FIELD(NextLevel);
    FIELD(IsNew);
    FIELD(FinishTime);
}

void BlueprintData::Describe(Class<BlueprintData>& c) {
    FIELD(Name).NullWhenEmpty();
    FIELD(BaseLevel);
    FIELD(Level);
    FIELD(Quantity);
    FIELD(GID).NullWhenEmpty();
}

void VPTTData::Describe(Class<VPTTData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Quantity);
}

}  // namespace rovane
