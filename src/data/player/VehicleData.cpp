/*
 * Describes the fields of an owned vehicle and of its condition after a battle. `HP` has the range
 * of a percentage, while `HPValue` is given none.
 */
#include "data/player/VehicleData.h"

namespace rovane {

void VehicleData::Describe(Class<VehicleData>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Level).Range(0, 1000);
    FIELD(NextLevel).Range(0, 1000);
    FIELD(HP).Range(0, 100);
    FIELD(IsNew);
    FIELD(FinishTime);
}

void SetHPVehicleData::Describe(Class<SetHPVehicleData>& c) {
    FIELD(VehicleName).NullWhenEmpty();
    FIELD(VehicleID).NullWhenEmpty();
    FIELD(HPValue);
}

}  // namespace rovane
