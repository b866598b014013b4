#pragma once

#include "data/StatsCalculator.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class BluePrintsAvatar;
class Label;
class PowerWeaponItem;
class ToolTipItem;
class VehicleSheet;
class WeaponAvatar;

/// What can be made from a blueprint, a weapon or a vehicle.
class BlueprintsPopup final : public SinglePopup<BlueprintsPopup> {
public:
    static void Create(const std::string& name, int level, int baseLevel);

    void OnDamageClick(Ref<Object> target);
    void OnAtkTimeClick(Ref<Object> target);
    void OnBackBtnClick() override { Close(); }
    void OnNewPopup(const std::string& newPopup) override;
    void OnDestroyFrontPopup() override;

    static void Describe(Class<BlueprintsPopup>& c);

private:
    void Set(const std::string& name, int level, int baseLevel);
    void SetWeapon(const std::string& name, int level, int baseLevel);
    void SetVehicle(const std::string& name, int level);

    Ref<Object> WeaponGroup;
    Ref<Object> VehicleGroup;
    Ref<BluePrintsAvatar> BAvatar;
    Ref<Label> BluePrintsMoTaLabel;
    Ref<WeaponAvatar> WAvatar;
    Ref<Label> WeaponNameLabel;
    Ref<Label> WeaponHPLabel;
    Ref<Label> WeaponDamageLabel;
    Ref<Label> WeaponAmmoLabel;
    Ref<Label> WeaponReloadLabel;
    Ref<Label> WeaponRangeLabel;
    Ref<Label> WeaponRateOfFireLabel;
    Ref<Object> AmmoGo;
    Ref<Object> ReloadGo;
    Ref<Object> ItemRootSpecial;
    Ref<ToolTipItem> ToolTipObj;
    Ref<PowerWeaponItem> PowerItem;
    Ref<VehicleSheet> Vehicle;
    Ref<Object> Cam3D;
    StatsCalculator::WeaponStats mChiSoBattle;
};

}  // namespace rovane
