#pragma once

#include "formation/ColumnPlace.h"

namespace rovane {

class Toggle;

/// A place of a column in one piece, for scenes without a stage behind the interface: the vehicle's model
/// stands in the place itself, and turns aside when its seats are shown.
class VehicleDoiHinhItem final : public ColumnPlace {
public:
    using OnDrop =
        std::function<void(const Ref<VehicleDoiHinhItem>& dragged, const Ref<VehicleDoiHinhItem>& target)>;
    using OnSelect = std::function<void(const Shared<VehicleData>&, const Shared<VehicleCfg>&)>;

    /// None: an empty place. One whose vehicle is not there any more destroys itself.
    void Set(const Shared<VehicleDoiHinhInfo>& entry);
    void SetSelect(bool isSelected);
    void SetSelectVehicle(bool canSelect, bool isSelected);  // called by nothing
    void SetIndex(int index);
    void SetAction(const OnDrop& onDrop, const OnSelect& onSelect, const OnTap& onWeapon);
    void ChangeToDragWeapon();
    void ChangeToDragVehicle();
    void OnClick();

    Ref<Object> Model3D;

    void OnClone(Ref<Object> source) override;
    void OnDragDropRelease(Ref<Object> surface) override;
    static void Describe(Class<VehicleDoiHinhItem>& c);

private:
    void SetEmpty();
    void ShowVehicleModel();
    void ShowSeats();
    void PoseForVehicle(float seconds);
    void PoseForWeapons(float seconds);
    Routine TurnToWeapons();
    Routine TurnToVehicle();

    Ref<Object> ItemRootModel;
    Ref<Object> EmptySlotObj;
    Ref<Toggle> ToggleObj;
    Vec3 PosSelectVehicle{0, -50, 40}, RotSelectVehicle{50, 180, 0}, ScaleSelectVehicle{150, 150, 150};
    Vec3 PosSelectWeapon{0, 200, 50}, RotSelectWeapon{27, 127, -27}, ScaleSelectWeapon{130, 130, 130};

    OnDrop OnDragLayoutToDoiHinh;
    OnSelect OnSelectVehicle;
    RoutineRef turning;
};

}  // namespace rovane
