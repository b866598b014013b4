#pragma once

#include "core/Class.h"

namespace rovane {

struct VehicleDoiHinhInfo;

/// One owned weapon. Level 0 while it is crafted; an upgrade runs while `NextLevel` is above `Level`.
struct WeaponData {
    static constexpr int LevelsAboveBase = 3;  // that it can reach

    std::string GID;
    std::string WeaponID;
    std::string WeaponName;  // its key in the table
    int BaseLevel = 1;       // at which it was crafted
    int Level = 1;
    int NextLevel = 0;
    bool IsNew = true;
    DateTime FinishTime;

    Shared<WeaponData> Clone() const { return New<WeaponData>(*this); }
    /// Some seat of the column's vehicles holds it.
    bool IsWeaponInUsed(const List<Shared<VehicleDoiHinhInfo>>& column) const;
    bool IsAtLimit() const { return Level >= BaseLevel + LevelsAboveBase; }
    bool IsValid() const { return !GID.empty() && !WeaponID.empty() && !WeaponName.empty(); }
    // Both 0 for a weapon that the table does not know.
    float GetDefense() const;
    float GetOffense() const;

    static void Describe(Class<WeaponData>& c);
};

/// A stack of blueprints. Levels tell the stacks of one code apart.
struct BlueprintData {
    std::string Name;
    int BaseLevel = 0;
    int Level = 0;
    int Quantity = 0;
    std::string GID;

    static void Describe(Class<BlueprintData>& c);
};

/// A stack of consumable items.
struct VPTTData {
    std::string GID;
    std::string Name;
    int Quantity = 0;

    static void Describe(Class<VPTTData>& c);
};

}  // namespace rovane
