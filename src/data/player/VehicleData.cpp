#include "data/player/VehicleData.h"

namespace rovane {

void VehicleData::Describe(Class<VehicleData>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Level);
    FIELD(NextLevel);
    FIELD(HP);
    FIELD(IsNew);
    FIELD(FinishTime);
}

void SetHPVehicleData::Describe(Class<SetHPVehicleData>& c) {
    FIELD(VehicleName).NullWhenEmpty();
    FIELD(VehicleID).NullWhenEmpty();
    FIELD(HPValue);
}

}  // namespace rovane
