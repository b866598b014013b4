#pragma once

#include "battle/control/UnitRegister.h"

namespace rovane {

class Grid;
class SelectVehiclePlayItem;

/// The bar with a button for each vehicle of the column, and one for all of them. It shows what is selected,
/// whoever has selected it.
class SelectVehiclePlay final : public Component {
public:
    void Set(const List<Shared<BattleVehicleData>>& column);

    // What becomes of a vehicle. Those without a button are passed over.
    void On3DVehicleSelectedToGUI(const std::string& vehicleId, bool isBuildVeh);
    void On3DSelectAllVehicle(const VehicleList& vehicles);
    void OnVehicleDied(const std::string& vehicleId);
    void LockVehicle(const std::string& vehicleId);
    void UnLockVehicle(const std::string& vehicleId);
    void OnSoldierDied(const std::string& vehicleId, int living);
    void OnVehicleRepair(const std::string& vehicleId, bool isRepairing);
    void OnVehicleHide(const std::string& vehicleId, bool isHidden);
    void Beckon() const;  // to whoever gives orders and has chosen nobody

    void OnCreate() override;
    static void Describe(Class<SelectVehiclePlay>& c);

private:
    void AddButton(const Shared<BattleVehicleData>& vehicle);
    void OnVehicleSelected(const Ref<SelectVehiclePlayItem>& clicked);
    VehicleList GetVehiclesOf(const SelectVehiclePlayItem& button) const;
    Ref<SelectVehiclePlayItem> Find(const std::string& vehicleId) const;

    Ref<Grid> ItemRoot;
    Ref<SelectVehiclePlayItem> AllItem;
    List<Ref<SelectVehiclePlayItem>> listItem = List<Ref<SelectVehiclePlayItem>>::Empty();
    List<Ref<SelectVehiclePlayItem>> mListItem = List<Ref<SelectVehiclePlayItem>>::Empty();  // with a vehicle
};

}  // namespace rovane
