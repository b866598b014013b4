#pragma once

#include "core/Class.h"

namespace rovane {

/// One owned vehicle. Level 0 while it is crafted; an upgrade runs while `NextLevel` is above `Level`.
struct VehicleData {
    VehicleData() = default;
    explicit VehicleData(const std::string& name) : Name(name) {}

    std::string ID;  // empty until the service has given one
    std::string GID;
    std::string Name;  // its key in the table
    int Level = 1;
    int NextLevel = 0;
    int HP = 0;  // percent
    bool IsNew = true;
    DateTime FinishTime;

    static void Describe(Class<VehicleData>& c);
};

/// The condition of a vehicle after a battle.
struct SetHPVehicleData {
    std::string VehicleName;
    std::string VehicleID;
    int HPValue = 0;  // percent

    static void Describe(Class<SetHPVehicleData>& c);
};

}  // namespace rovane
