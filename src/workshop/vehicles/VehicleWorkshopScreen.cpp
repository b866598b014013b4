/*
 * Runs the vehicle workshop screen with its three tabs for vehicles, crafting and the building
 * upgrade. SetGUI looks up the building, sets the badges and fills the current tab anew. After
 * that SelectTab changes CurrentTab, and ShowTab switches the containers, the camera and the
 * toggles to match. OnFrame refreshes the portrait and the badges when the watched profile
 * sections have news.
 */
#include "workshop/vehicles/VehicleWorkshopScreen.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/BuildingPortrait.h"
#include "workshop/VWUpgradeContainer.h"
#include "workshop/VWVehicleContainer.h"
#include "workshop/vehicles/VWCraftContainer.h"

namespace rovane {

void VehicleWorkshopScreen::OnActive() {
    VehicleWorkshopView::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::TopBar);
    SetGUI();
}

void VehicleWorkshopScreen::SetGUI() {
    mBuildingInfo = User().FindBuilding("B_Vehicle"_building);
    // Without the building, badges and tabs are left as they are; the portrait still gets the
    // null.
    if (mBuildingInfo) {
        ShowBadges();
        // Hard, because CurrentTab already is this tab and a plain selection would skip ShowTab.
        SelectTab(CurrentTab, true);
    }
    Portrait->Show(mBuildingInfo);
}

void VehicleWorkshopScreen::ShowBadges() {
    goods.Note();
    const UserInfo& user = User();
    NotifyUpgradeBuilding->SetActive(user.CanUpgradeBuilding(mBuildingInfo));
    NotifyUpgradeVehicle->SetActive(user.HasUpgradableVehicle());
    NotifyCraftVehicle->SetActive(user.HasCraftableVehicle());
}

/// The tabs look after themselves.
void VehicleWorkshopScreen::OnFrame() {
    // A screen that found no building stays idle until SetGUI runs again.
    if (!mBuildingInfo || !goods.HasNews()) return;
    // Looked up again so that the portrait and the upgrade badge work on the profile's present
    // record, not on the one held since SetGUI.
    mBuildingInfo = User().FindBuilding("B_Vehicle"_building);
    Portrait->Show(mBuildingInfo);
    ShowBadges();
}

// Choosing the open tab again leaves its contents alone and just sets the title. CurrentTab is
// written before ShowTab, which reads it for its switches.
void VehicleWorkshopScreen::SelectTab(ETabVW tab, bool hardSelect) {
    if (tab != CurrentTab || hardSelect) {
        CurrentTab = tab;
        ShowTab();
    }
    TitleLabel->text = L(tab == ETabVW::Vehicle   ? "TenHienThi_VehicleGroup"_text
                         : tab == ETabVW::Upgrade ? "GUI_Building"_text
                                                  : "CraftLabel"_text);
}

// ShowNewOne comes second so that a newly opened tab is active and filled by then; it also runs if
// the tab was open before.
void VehicleWorkshopScreen::OnTabVehicleClick() {
    SelectTab(ETabVW::Vehicle, false);
    VehicleCont->ShowNewOne();
}

// The chosen container is switched on before its SetGUI is called.
void VehicleWorkshopScreen::ShowTab() {
    UpgradeCont->GetObject().SetActive(CurrentTab == ETabVW::Upgrade);
    CraftCont->GetObject().SetActive(CurrentTab == ETabVW::Craft);
    VehicleCont->GetObject().SetActive(CurrentTab == ETabVW::Vehicle);
    BuildingCamera->SetActive(CurrentTab != ETabVW::Vehicle);
    // Finds the tab's toggle through the badge, so a badge must stay beneath its Toggle.
    const auto choose = [](const Ref<Object>& badge) { badge->GetInParents<Toggle>()->Set(true); };
    switch (CurrentTab) {
        case ETabVW::Upgrade: choose(NotifyUpgradeBuilding); return UpgradeCont->SetGUI(mBuildingInfo);
        case ETabVW::Craft: choose(NotifyCraftVehicle); return CraftCont->SetGUI();
        case ETabVW::Vehicle: choose(NotifyUpgradeVehicle); return VehicleCont->SetGUI();
    }
}

// Asks the container itself rather than CurrentTab, so a tab that is chosen but not active doesn't
// count.
bool VehicleWorkshopScreen::IsCraftShown() const {
    return CraftCont->IsActiveAndEnabled();
}

// Ignored on the other tabs; a caller has to select the vehicle tab first.
void VehicleWorkshopScreen::ShowInfoVehicle(const Shared<VehicleData>& vehicle) {
    if (CurrentTab == ETabVW::Vehicle) VehicleCont->ShowInfoVehicle(vehicle);
}

void VehicleWorkshopScreen::Describe(Class<VehicleWorkshopScreen>& c) {
    c.Base<VehicleWorkshopView>();
    FIELD(NotifyUpgradeBuilding).Needed();
    FIELD(NotifyUpgradeVehicle).Needed();
    FIELD(NotifyCraftVehicle).Needed();
    FIELD(TitleLabel).Needed();
    FIELD(CraftCont).Needed();
    FIELD(VehicleCont).Needed();
    FIELD(UpgradeCont).Needed();
    FIELD(Portrait).Needed();
    FIELD(BuildingCamera).Needed();
    METHOD(OnTabVehicleClick);
    METHOD(OnTabUpgradeClick);
    METHOD(OnTabCraftClick);
}
COMPONENT(VehicleWorkshopScreen);

}  // namespace rovane
