/*
 * Puts battle vehicles in order by their number of seats and names the fields of a vehicle and of
 * its armed seats for the class description.
 */
#include "data/player/BattleVehicleData.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"

namespace rovane {

int BattleVehicleData::CompareBySeatCount(const Shared<BattleVehicleData>& a,
                                          const Shared<BattleVehicleData>& b) {
    if (!a) return 1;
    if (!b) return -1;
    const auto seats = [](const BattleVehicleData& vehicle) {
        const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle.VehicleName);
        // The seats come from the vehicle table, not from ListSoliders. A name without a row
        // counts as 0 seats.
        return cfg ? cfg->Count : 0;
    };
    const int first = seats(*a), second = seats(*b);
    // The comparison yields 1 or 0 as an int: 2 and 4 seats give -1, 4 and 2 give 1, 3 and 3 give
    // 0.
    return first < second ? -1 : first > second;
}

void BattleSoliderData::Describe(Class<BattleSoliderData>& c) {
    FIELD(WeaponName).NullWhenEmpty();
    FIELD(Level).Range(0, 1000);
    FIELD(BuffHP);
    FIELD(PosSlot).Range(0, 100);
    FIELD(RemainHP);
    FIELD(MaxHP);
    FIELD(IsDied);
}

void BattleVehicleData::Describe(Class<BattleVehicleData>& c) {
    FIELD(VehicleName).NullWhenEmpty();
    FIELD(Level).Range(0, 1000);
    FIELD(ID).NullWhenEmpty();
    FIELD(RemainHP);
    FIELD(MaxHP);
    FIELD(IsDied);
    FIELD(ListSoliders);
    FIELD(ListDongThuocTinh);
}

}  // namespace rovane
