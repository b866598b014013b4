#pragma once

#include "ui/tools/SectionWatch.h"
#include "ui/views/WorkshopViews.h"

namespace rovane {

class BuildingPortrait;
class Label;
class VWCraftContainer;
class VWUpgradeContainer;
class VWVehicleContainer;
struct BuildingInfo;
struct VehicleData;

/// The garage: the player's vehicles, new ones from blueprints, and the building itself, a tab for each.
class VehicleWorkshopScreen final : public VehicleWorkshopView {
public:
    void OnActive() override;
    void SetGUI();
    void SelectTab(ETabVW tab, bool hardSelect);  // `hardSelect` fills the present one anew
    bool IsCraftShown() const override;
    void ShowInfoVehicle(const Shared<VehicleData>& vehicle);

    void OnTabVehicleClick();
    void OnTabUpgradeClick() { SelectTab(ETabVW::Upgrade, false); }
    void OnTabCraftClick() { SelectTab(ETabVW::Craft, false); }

    void OnFrame() override;
    static void Describe(Class<VehicleWorkshopScreen>& c);

private:
    void ShowTab();
    void ShowBadges();

    // Each badge sits on its tab.
    Ref<Object> NotifyUpgradeBuilding, NotifyUpgradeVehicle, NotifyCraftVehicle;
    Ref<Label> TitleLabel;
    Ref<VWCraftContainer> CraftCont;
    Ref<VWVehicleContainer> VehicleCont;
    Ref<VWUpgradeContainer> UpgradeCont;
    Ref<BuildingPortrait> Portrait;
    Ref<Object> BuildingCamera;  // off while a vehicle fills the picture
    Shared<BuildingInfo> mBuildingInfo;
    SectionWatch goods{Section::Building | Section::Vehicle | Section::Blueprint | Section::Vptt};
};

}  // namespace rovane
