#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct VehicleData;

/// One seat of a vehicle.
struct SoldierDoiHinhInfo {
    std::string WeaponID;  // empty for an empty seat
    int PosSlot = 0;       // number of the seat

    static void Describe(Class<SoldierDoiHinhInfo>& c);
};

/// One vehicle of a column.
struct VehicleDoiHinhInfo {
    std::string VehicleID;  // empty for an empty place
    List<Shared<SoldierDoiHinhInfo>> ListSolider = List<Shared<SoldierDoiHinhInfo>>::Empty();

    /// With all seats of the vehicle's kind, empty.
    static Shared<VehicleDoiHinhInfo> CreateNewFromVehicle(const VehicleData& vehicle);

    static void Describe(Class<VehicleDoiHinhInfo>& c);
};

/// A saved column.
struct DoiHinhInfo {
    LoaiDoiHinh Loai = LoaiDoiHinh::Default;
    std::string DoiHinhData;  // a list of VehicleDoiHinhInfo as JSON text

    static Shared<DoiHinhInfo> CreateDoiHinhInfo(const List<Shared<VehicleDoiHinhInfo>>& column,
                                                 LoaiDoiHinh kind);

    static void Describe(Class<DoiHinhInfo>& c);
};

}  // namespace rovane
