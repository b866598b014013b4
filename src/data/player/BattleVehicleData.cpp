#include "data/player/BattleVehicleData.h"

#include "data/config/VehicleCfg.h"

namespace rovane {

void BattleSoliderData::Describe(Class<BattleSoliderData>& c) {
    FIELD(WeaponName).NullWhenEmpty();
    FIELD(Level);
    FIELD(BuffHP);
    FIELD(PosSlot);
    FIELD(RemainHP);
    FIELD(MaxHP);
    FIELD(IsDied);
}

void BattleVehicleData::Describe(Class<BattleVehicleData>& c) {
    FIELD(VehicleName).NullWhenEmpty();
    FIELD(Level);
    FIELD(ID).NullWhenEmpty();
    FIELD(RemainHP);
    FIELD(MaxHP);
    FIELD(IsDied);
    FIELD(ListSoliders);
    FIELD(ListDongThuocTinh);
}

}  // namespace rovane
