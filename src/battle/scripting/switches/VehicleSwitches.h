#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// What a mission does to the column's vehicles; scenes call it on the battle's controller, beside which it
/// stands. A vehicle's position is its place in the column: locks count from 1, all else from 0, and scenes
/// rely on both. Unknown ones change nothing.
class VehicleSwitches final : public Component {
public:
    static Ref<VehicleSwitches> Instance();  // none outside a battle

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
    /// A new weapon for the soldier on this seat, or a new soldier where nobody lives there.
    void ReplaceSoldierWeapon(int vehicleIndex, int seat, const std::string& weaponName, int level);

    static void Describe(Class<VehicleSwitches>& c);

private:
    static List<Ref<VehicleUnit>> FindLivingAt(const List<int>& positions);  // counted from 1
};

}  // namespace rovane
