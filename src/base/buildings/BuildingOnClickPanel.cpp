/*
 * Fills the panel of a tapped building and handles its buttons. Set binds the panel to the
 * building, places its two followers, and then picks the group of buttons by the building's name
 * and updates the badges on them. The button handlers hide the panel before they open a screen or
 * a workshop view. Hiding does not unbind the building, so the checks elsewhere cannot rely on
 * PBuilding alone. KeepSignsApart works separately from Set, on the signs of both the panel and
 * the building.
 */
#include "base/buildings/BuildingOnClickPanel.h"

#include <algorithm>

#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/BuildingScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "base/farm/GUIFarmBOC.h"
#include "base/follow/FollowTimer.h"
#include "base/radio/GUIRadioTowerContainer.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/show/StaysInView.h"
#include "ui/views/WorkshopViews.h"
#include "worldmap/HutPanels.h"

namespace rovane {

// Needs a base map screen, as the camera is taken from its instance unchecked.
static void Follow(const Ref<GUIFollow3D>& follow, const Ref<Object>& building, const std::string& offset,
                   Vec3 usual) {
    float own[3];
    // An offset from the config wins if three numbers can be read from it; if not, the array is
    // ignored and the usual place stays.
    if (GameUtils::ParseNumbers(offset, own, 3)) usual = {own[0], own[1], own[2]};
    follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    follow->SetScaleHeight(FollowTimer::OwnSizeHeight);
    follow->SetTarget(building, usual);
}

// The order counts: PBuilding must be stored before CheckNotify, which reads the level and the
// config through it.
void BuildingOnClickPanel::Set(const Ref<PlaceableBuilding>& building) {
    GetObject().SetActive(true);
    PBuilding = building;
    const Ref<Object> object = &building->GetObject();
    const BuildingInfo& info = *building->BuildingData;
    Follow(TopFollow, object, building->BCfg->TopOffset, {0, 3, 3.3f});
    Follow(BotFollow, object, building->BCfg->BotOffset, {0, 3, -3.5f});

    const bool hasName = info.Name != "B_FarmField"_building;
    BuildingName->GetObject().SetActive(hasName);
    BuildingLevel->GetObject().SetActive(hasName);
    BuildingName->text = GameConfig::GetDisplayName(info.Name);
    // A building at level 0 is shown as level 1, since max(0, 1) is 1; level 4 stays 4.
    BuildingLevel->text = L("ShortLevelLabel"_text) + std::to_string(std::max(info.Level, 1));

    // An end later than the server's time means that work is still going on. The item that follows
    // the building may be missing, hence the second check.
    if (info.EndBuildingTime > ServerNow() && building->FollowBuildingItem)
        building->FollowBuildingItem->Get<FollowTimer>()->SetLong();
    // While a new building looks for its place, only that one has buttons: these would lie over them.
    const Ref<BaseMapControler> map = BaseMapScreen::BMControler();
    // A building without an ID gets no buttons. Without a map controller, nothing counts as being
    // placed.
    const bool hasButtons = !info.ID.empty() && !(map && map->IsPlacing());
    ItemRoot->SetActive(hasButtons);
    // Leaves before the groups and badges are touched, so these keep the state of the building
    // shown before until the next full Set.
    if (!hasButtons) return;
    ActiveGroup(info.Name);
    CheckNotify(info.Name);
    // ActiveGroup has switched the matching group on by now; these groups also have content of
    // their own to fill, unlike the plain ones.
    if (info.Name == "B_Farm"_building || info.Name == "B_FarmField"_building) FarmGroupGUI->Show(info.Name);
    if (info.Name == "B_ScavengerHut"_building) ScavengeGroupUI->Show();
    if (info.Name == "B_ScoutingHut"_building) ForeyGroupUI->Show();
    if (info.Name == "B_RadioTower"_building) RadioGroupGUI->Show();
}

void BuildingOnClickPanel::InviPanel() {
    GetObject().SetActive(false);
}

// PBuilding outlives InviPanel, so a match alone would also hold for a hidden panel. The panel
// must be active, too, and the objects are compared by identity, not by kind.
bool BuildingOnClickPanel::IsShownFor(const Ref<Object>& building) const {
    return IsActiveAndEnabled() && PBuilding && building.Get() == &PBuilding->GetObject();
}

/// Zoomed in, or near a border, its signs would lie on each other.
void BuildingOnClickPanel::KeepSignsApart() {
    // Before the first Set there is no building to take signs from.
    if (!PBuilding) return;
    const PlaceableBuilding& building = *PBuilding;
    // The order of this array becomes the order of the list for KeepApart: first the items of the
    // workshops, then the panel's buttons, the building's own items and at last its name. A new
    // sign has to be put in at its height.
    const Ref<Object> fromBelow[] = {building.FollowWeaponUpgradeItem,
                                     building.FollowWeaponCraftItem,
                                     building.FollowVehicleUpgradeItem,
                                     building.FollowVehicleCraftItem,
                                     ItemRoot,
                                     building.FollowBuildingItem,
                                     building.FollowStatusItem,
                                     &TopFollow->GetObject()};
    List<Ref<StaysInView>> signs = List<Ref<StaysInView>>::Empty();
    // A building need not have all of these items, so empty references are skipped.
    for (const Ref<Object>& each : fromBelow)
        if (each) signs.AddAll(each->GetAllInChildren<StaysInView>());
    StaysInView::KeepApart(signs);
}

// Every group is set on each call, on or off, so that nothing remains from the building before. No
// name stands in two groups, so at most one is on, and an unknown name leaves all of them off.
void BuildingOnClickPanel::ActiveGroup(const std::string& name) {
    // B_ScrapStorage is an agreed name, too, though no table has it.
    OneBtnInfoGroupGUI->SetActive(name == "B_FoodStorage"_building || name == "B_ScrapStorage" ||
                                  name == "B_Tent"_building || name == "B_Headquarters"_building);
    VehicleGroupGUI->SetActive(name == "B_Vehicle"_building);
    WeaponGroupGUI->SetActive(name == "B_WeaponWorkshop"_building);
    FarmGroupGUI->GetObject().SetActive(name == "B_Farm"_building || name == "B_FarmField"_building);
    ScavengeGroupUI->GetObject().SetActive(name == "B_ScavengerHut"_building);
    ForeyGroupUI->GetObject().SetActive(name == "B_ScoutingHut"_building);
    RadioGroupGUI->GetObject().SetActive(name == "B_RadioTower"_building);
}

// Reads the building from PBuilding, while the name only decides which workshop badges are asked
// for.
void BuildingOnClickPanel::CheckNotify(const std::string& name) {
    const UserInfo& user = User();
    const bool canUpgrade = user.CanUpgradeBuilding(PBuilding->BuildingData);
    const bool isHighest = PBuilding->BCfg->IsHighest(PBuilding->BuildingData->Level);
    // The badges of all groups get the same answer, so this need not know which group is on. Each
    // caption is found through the badge's parent, which must therefore have a child named
    // "caption" with a Label.
    for (const Ref<Object>& badge :
         {NotifyUpgradeBuildingBtn, NotifyUpgradeBuildingFarmBtn, NotifyUpgradeBuildingVehicleBtn,
          NotifyUpgradeBuildingWeaponBtn, NotifyUpgradeBuildingRadioTowerBtn,
          NotifyUpgradeBuildingScavengeBtn, NotifyUpgradeBuildingScoutingHutBtn}) {
        badge->SetActive(canUpgrade);
        // The button leads to the building's page, which still tells what it does.
        badge->GetParent()->FindChild("caption")->Get<Label>()->key =
            isHighest ? "GUI_Building"_text : "GUI_Upgrade"_text;
    }
    // The badges for crafting and upgrading items belong to the two workshops, so the user's items
    // are searched just for these.
    if (name == "B_Vehicle"_building) {
        NotifyCraftVehicleBtn->SetActive(user.HasCraftableVehicle());
        NotifyUpgradeVehicleBtn->SetActive(user.HasUpgradableVehicle());
    } else if (name == "B_WeaponWorkshop"_building) {
        NotifyCraftWeaponBtn->SetActive(user.HasCraftableWeapon());
        NotifyUpgradeWeaponBtn->SetActive(user.HasUpgradableWeapon());
    }
}

// --- buttons

void BuildingOnClickPanel::OnBtnInfoClick() {
    // Kinds without a screen of their own, such as B_FarmField, give no value; the button then
    // merely closes the panel. The same happens while no building is set.
    const std::optional<GAME_SCREEN> screen =
        PBuilding ? BuildingScreen::FindScreen(PBuilding->BuildingData->Name) : std::nullopt;
    InviPanel();
    if (screen) ScreenManager::setScreen(*screen);
}

// The vehicle and weapon handlers from here on share one order: hide the panel, then open the
// workshop's view on the tab that fits the button.
void BuildingOnClickPanel::OnClickTurningVehicleButton() {
    InviPanel();
    VehicleWorkshopView::Open(VehicleWorkshopView::ETabVW::Vehicle);
}

void BuildingOnClickPanel::OnClickUpgradeVehicleButton() {
    InviPanel();
    VehicleWorkshopView::Open(VehicleWorkshopView::ETabVW::Upgrade);
}

void BuildingOnClickPanel::OnClickCraftVehicleButton() {
    InviPanel();
    VehicleWorkshopView::Open(VehicleWorkshopView::ETabVW::Craft);
}

void BuildingOnClickPanel::OnClickWeaponBtn() {
    InviPanel();
    WeaponWorkshopView::Open(WeaponWorkshopEnum::Weapon);
}

void BuildingOnClickPanel::OnClickCraftWeaponBtn() {
    InviPanel();
    WeaponWorkshopView::Open(WeaponWorkshopEnum::Craft);
}

// The weapon workshop has no row in BuildingScreen's table, so OnBtnInfoClick would find no screen
// for it. Its upgrade is a tab of the workshop's view instead.
void BuildingOnClickPanel::OnClickUpgradeWeaponWorkshopBtn() {
    InviPanel();
    WeaponWorkshopView::Open(WeaponWorkshopEnum::UpgradeBuilding);
}

void BuildingOnClickPanel::OnClickRecycleWeaponBtn() {
    InviPanel();
    WeaponWorkshopView::Open(WeaponWorkshopEnum::Recycle);
}

// The methods above use these references unchecked, so they are marked as needed. PBuilding is
// left out, because Set supplies it at run time.
void BuildingOnClickPanel::Describe(Class<BuildingOnClickPanel>& c) {
    FIELD(TopFollow).Needed();
    FIELD(BotFollow).Needed();
    FIELD(BuildingName).Needed();
    FIELD(BuildingLevel).Needed();
    FIELD(ItemRoot).Needed();
    FIELD(OneBtnInfoGroupGUI).Needed();
    FIELD(VehicleGroupGUI).Needed();
    FIELD(WeaponGroupGUI).Needed();
    FIELD(FarmGroupGUI).Needed();
    FIELD(ScavengeGroupUI).Needed();
    FIELD(ForeyGroupUI).Needed();
    FIELD(RadioGroupGUI).Needed();
    FIELD(NotifyUpgradeBuildingBtn).Needed();
    FIELD(NotifyUpgradeBuildingFarmBtn).Needed();
    FIELD(NotifyUpgradeBuildingVehicleBtn).Needed();
    FIELD(NotifyUpgradeBuildingWeaponBtn).Needed();
    FIELD(NotifyUpgradeBuildingRadioTowerBtn).Needed();
    FIELD(NotifyUpgradeBuildingScavengeBtn).Needed();
    FIELD(NotifyUpgradeBuildingScoutingHutBtn).Needed();
    FIELD(NotifyCraftVehicleBtn).Needed();
    FIELD(NotifyUpgradeVehicleBtn).Needed();
    FIELD(NotifyCraftWeaponBtn).Needed();
    FIELD(NotifyUpgradeWeaponBtn).Needed();
    METHOD(InviPanel);
    METHOD(OnBtnInfoClick);
    METHOD(OnClickTurningVehicleButton);
    METHOD(OnClickUpgradeVehicleButton);
    METHOD(OnClickCraftVehicleButton);
    METHOD(OnClickWeaponBtn);
    METHOD(OnClickCraftWeaponBtn);
    METHOD(OnClickUpgradeWeaponWorkshopBtn);
    METHOD(OnClickRecycleWeaponBtn);
}
COMPONENT(BuildingOnClickPanel);

}  // namespace rovane
