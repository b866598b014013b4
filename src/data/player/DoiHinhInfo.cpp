/*
 * Builds the entries of a column and packs a whole column into a record for saving. An entry
 * refers to its vehicle by ID, while its seats are derived from the table row of the vehicle's
 * name.
 */
#include "data/player/DoiHinhInfo.h"

#include "core/Host.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"

namespace rovane {

Shared<VehicleDoiHinhInfo> VehicleDoiHinhInfo::CreateNewFromVehicle(const VehicleData& vehicle) {
    Shared<VehicleDoiHinhInfo> entry = New<VehicleDoiHinhInfo>();
    entry->VehicleID = vehicle.ID;
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle.Name);
    // A Count of 3 gives the seats 0, 1 and 2. A vehicle without a row gets an entry without
    // seats.
    for (int seat = 0; cfg && seat < cfg->Count; ++seat)
        entry->ListSolider.Add(New<SoldierDoiHinhInfo>("", seat));
    return entry;
}

Shared<DoiHinhInfo> DoiHinhInfo::CreateDoiHinhInfo(const List<Shared<VehicleDoiHinhInfo>>& column,
                                                   LoaiDoiHinh kind) {
    // The column is written out as text at this moment; later changes to the list do not reach the
    // record.
    return New<DoiHinhInfo>(kind, Json::Write(column));
}

void SoldierDoiHinhInfo::Describe(Class<SoldierDoiHinhInfo>& c) {
    FIELD(WeaponID).NullWhenEmpty();
    FIELD(PosSlot).Range(0, 100);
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
