#include "data/player/DoiHinhInfo.h"

namespace rovane {

void SoldierDoiHinhInfo::Describe(Class<SoldierDoiHinhInfo>& c) {
    FIELD(WeaponID).NullWhenEmpty();
    FIELD(PosSlot);
}

void VehicleDoiHinhInfo::Describe(Class<VehicleDoiHinhInfo>& c) {
    FIELD(VehicleID).NullWhenEmpty();
    FIELD(ListSolider);
}

void DoiHinhInfo::Describe(Class<DoiHinhInfo>& c) {
    FIELD(Loai);
    FIELD(DoiHinhData).NullWhenEmpty();
}

}  // namespace rovane
