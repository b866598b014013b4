/*
 * Declares a popup that its static Create opens and fills for one blueprint. The private setters
 * then leave one of two groups active, for a weapon or for a vehicle, and the two popup callbacks
 * switch the model's camera object off and on.
 */
#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

// Names are enough for the Ref fields below; the source file includes the full types that it
// calls.
class BluePrintsAvatar;
class Label;
class VehicleSheet;
class WeaponAvatar;
class WeaponSheet;

/// What can be made from a blueprint, a weapon or a vehicle.
class BlueprintsPopup final : public SinglePopup<BlueprintsPopup> {
public:
    static void Create(const std::string& name, int level, int baseLevel);

    void OnBackBtnClick() override { Close(); }
    void OnNewPopup(const std::string& newPopup) override;
    void OnDestroyFrontPopup() override;

    static void Describe(Class<BlueprintsPopup>& c);

private:
    // Chooses between the two setters below, which count on the name being in their table.
    void Set(const std::string& name, int level, int baseLevel);
    void SetWeapon(const std::string& name, int level, int baseLevel);
    void SetVehicle(const std::string& name, int level);

    // Each setter switches both groups, so nothing is left over from the scene's own state.
    Ref<Object> WeaponGroup;
    Ref<Object> VehicleGroup;
    Ref<BluePrintsAvatar> BAvatar;
    Ref<Label> BluePrintsMoTaLabel;
    Ref<WeaponAvatar> WAvatar;
    Ref<WeaponSheet> Weapon;
    Ref<VehicleSheet> Vehicle;
    Ref<Object> Cam3D;
};

}  // namespace rovane
