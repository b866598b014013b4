#pragma once

#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

class BuildWallContainer;
class Label;
class Sprite;
class Toggle;
class VehicleUnit;
class Widget;
struct BattleVehicleData;

/// One button of the vehicle bar: how a vehicle of the column is doing.
class SelectVehiclePlayItem final : public Component {
public:
    /// None: an empty place. The bar is filled again when a vehicle joins: what has happened to this one
    /// stays.
    void Set(const Shared<BattleVehicleData>& data);
    void SetVehicleDied(bool isDied);
    void LockVehicle(bool isLocked);
    void SetNumSoldier(int count);
    void SetRepair(bool isRepairing);
    void Select(bool isSelected, bool isAlone = false);

    void OnSoliderDirectionBtnClick();  // the next way for its crew to sit

    static void Describe(Class<SelectVehiclePlayItem>& c);

    Ref<Toggle> toggle;  // on while it is selected
    Ref<BuildWallContainer> buildWallGrp;
    Shared<BattleVehicleData> VData;

private:
    void ShowLayout() const;

    Ref<Sprite> VehicleIcon;
    Ref<Widget> grpVehicleInfo;
    Ref<Object> RepairGroup;
    Ref<Label> lblNumSoldiers;
    Ref<Widget> spDied;
    Ref<Widget> wLock;
    Ref<Object> layoutBtn;  // shown while this vehicle alone is selected
    List<Ref<Widget>> layoutDots = List<Ref<Widget>>::Empty();
    Ref<VehicleUnit> mVehicle;
    int Layout = int(ELayoutVehicle::Both);
};

}  // namespace rovane
