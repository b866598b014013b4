/*
 * Declares a panel that is reused for one building after another. Set binds and fills it,
 * InviPanel hides it, and the click handlers do the latter themselves before they lead elsewhere.
 * KeepSignsApart has to be called from outside in each late frame, as the panel has no frame
 * method of its own.
 */
#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class GUIFarmBOC;
class GUIFollow3D;
class GUIForeyContainer;
class GUIRadioTowerContainer;
class GUIScavengerLocation;
class Label;
class PlaceableBuilding;

/// Follows the building that was tapped: its name above it, below it the buttons of its kind.
class BuildingOnClickPanel final : public Component {
public:
    void Set(const Ref<PlaceableBuilding>& building);
    void InviPanel();
    bool IsShownFor(const Ref<Object>& building) const;
    void KeepSignsApart();  // for every late frame

    void OnBtnInfoClick();  // to the building's own screen
    void OnClickTurningVehicleButton();
    void OnClickUpgradeVehicleButton();
    void OnClickCraftVehicleButton();
    void OnClickWeaponBtn();
    void OnClickCraftWeaponBtn();
    void OnClickUpgradeWeaponWorkshopBtn();
    void OnClickRecycleWeaponBtn();

    // Null until the first Set, and kept when the panel hides. Ask IsShownFor to learn whether the
    // panel is showing.
    Ref<PlaceableBuilding> PBuilding;

    static void Describe(Class<BuildingOnClickPanel>& c);

private:
    void ActiveGroup(const std::string& name);
    // Must follow the assignment of PBuilding in Set.
    void CheckNotify(const std::string& name);

    Ref<GUIFollow3D> TopFollow, BotFollow;
    Ref<Label> BuildingName, BuildingLevel;
    Ref<Object> ItemRoot;
    Ref<Object> OneBtnInfoGroupGUI, VehicleGroupGUI, WeaponGroupGUI;
    Ref<GUIFarmBOC> FarmGroupGUI;
    Ref<GUIScavengerLocation> ScavengeGroupUI;
    Ref<GUIForeyContainer> ForeyGroupUI;
    Ref<GUIRadioTowerContainer> RadioGroupGUI;
    // One for each group's upgrade button; they share one state.
    Ref<Object> NotifyUpgradeBuildingBtn, NotifyUpgradeBuildingFarmBtn, NotifyUpgradeBuildingVehicleBtn,
        NotifyUpgradeBuildingWeaponBtn, NotifyUpgradeBuildingRadioTowerBtn, NotifyUpgradeBuildingScavengeBtn,
        NotifyUpgradeBuildingScoutingHutBtn;
    Ref<Object> NotifyCraftVehicleBtn, NotifyUpgradeVehicleBtn, NotifyCraftWeaponBtn, NotifyUpgradeWeaponBtn;
};

}  // namespace rovane
