#pragma once

#include "battle/control/UnitRegister.h"
#include "data/Enums.h"

namespace rovane {

/// What a level and the battle's screen may do to the player's vehicles; `Column` leads them. A vehicle's
/// position is its place in the column: locks count from 1, all else from 0, and scenes rely on both. Unknown
/// ones change nothing.
class ColumnControl : public UnitRegister {
public:
    List<Shared<BattleVehicleData>> ListVehicleData = List<Shared<BattleVehicleData>>::Empty();

    // A locked vehicle stays where it is. Dead ones are left alone.
    void LockVehicle(int position);
    void UnLockVehicle(int position);
    void LockVehicles(List<int> positions);
    void UnlockVehicles(List<int> positions);
    void LockAllVehicles();
    void UnLockAllVehicles();  // those that still have a crew

    void SetRepairVehicle(int position, bool repair);  // until it is ended
    void SetRepairAllVehicle();                        // for 3 seconds
    void HideVehicle(int position);                    // with its crew
    void UnHideVehicle(int position);
    void TurnOnVehicleRevealer();
    void TurnOffVehicleRevealer();
    /// The enemy's soldiers change sides, and back.
    void TurnOnAlliedEnemy() { SetAlliedEnemy(true); }
    void TurnOffAlliedEnemy() { SetAlliedEnemy(false); }
    void SetAlliedEnemy(bool isAllied);

    // --- Between the battle's screen and the column
    void SelectAllVehicles();
    void SelectVehicleFromHud(const std::string& vehicleId);
    void OnVehicleSelected3D(const std::string& vehicleId, bool isBuildVeh);  // "": none any more
    void OnAllVehiclesSelected3D(const VehicleList& list);                    // none: no longer
    void SwitchVehicleLayout(const std::string& vehicleId, ELayoutVehicle layout);
    Shared<BattleVehicleData> GetCurrentVehicleData() const;  // of the selected vehicle; called by nothing

    /// The first one in the column's position, counted from 0; none below 0.
    Ref<VehicleUnit> FindVehicleAt(int position) const;
    Ref<VehicleUnit> FindVehicle(const std::string& vehicleId) const;

    static void Describe(Class<ColumnControl>& c);

private:
    void Lock(const VehicleList& list);
    void Unlock(const VehicleList& list);
    VehicleList FindLivingAt(const List<int>& positions) const;  // counted from 1
};

}  // namespace rovane
