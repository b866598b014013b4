/*
 * Shows where the player gets more food and takes him there. Create opens the popup and SetGUI
 * fills it, with the barn's row depending on the chapter that unlocks it. Both ways out switch the
 * screen first, then point at the goal if its view is found, and close the popups at the end.
 */
#include "base/farm/FoodDetailPopup.h"

#include "base/BaseMapScreen.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/inventory/InventoryPopup.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/MapView.h"
#include "ui/views/Popups.h"
#include "workshop/arms/WeaponPopup.h"
#include "worldmap/MapDetailPopup.h"
#include "worldmap/forays/VPTTDetailPopup.h"

namespace rovane {

ANSWERS(ShowFoodSources, &FoodDetailPopup::Create);

// Returns an empty reference when the popup could not be opened.
Ref<FoodDetailPopup> FoodDetailPopup::Create(const std::string& vpName) {
    const Ref<FoodDetailPopup> popup = Open();
    if (popup) popup->SetGUI(vpName);
    return popup;
}

void FoodDetailPopup::SetGUI(const std::string& vpName) {
    // The picture is that of food whatever vpName holds; only the title follows the name.
    avatar->Set(PhanThuong::Make(LoaiPhanThuong::Food, 0), false, false);
    lblName->text = GameConfig::GetDisplayName(vpName);
    ShowWay(farmWave, goFarmwaves, lblLockFarmWaves, GameConfig::GetFoodForayUnlockChapter());
}

/// This one and those from which it was opened: the player has gone elsewhere.
static void CloseAll() {
    FoodDetailPopup::DestroyPopup();
    MapDetailPopup::DestroyPopup();
    WeaponPopup::DestroyPopup();
    InventoryPopup::DestroyPopup();
}

void FoodDetailPopup::OnFarmWaveClick() {
    // The label is the state as well as the message: while it has text the barn is closed, and a
    // tap shows that text. Changing the label for looks alone would therefore lock or unlock the
    // way.
    if (!lblLockFarmWaves->text.empty()) return MessagePopup::Create(lblLockFarmWaves->text);
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    // The map is looked up after the switch to its screen. Without it the popups still close.
    if (const Ref<MapView> map = MapView::Find())
        map->InitListScene(User().GetCurrentChapter()->Idx, "FarmWave", false);
    CloseAll();
}

void FoodDetailPopup::OnFarmClick() {
    ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
    if (const Ref<BaseMapScreen> hub = ScreenManager::Find<BaseMapScreen>()) hub->SetArrowFarm();
    CloseAll();
}

// Hands on the answer of VPTTDetailPopup, so both popups agree on which run is open.
Shared<MapData> FoodDetailPopup::GetOneFarmMap() {
    return VPTTDetailPopup::GetOneFarmMap();
}

Shared<MapScavengeData> FoodDetailPopup::GetScavengeData() {
    return VPTTDetailPopup::GetScavengeData();
}

void FoodDetailPopup::Describe(Class<FoodDetailPopup>& c) {
    c.Base<PopupBase>();
    FIELD(avatar).Needed();
    FIELD(lblName).Needed();
    FIELD(farmWave).Needed();
    FIELD(lblLockFarmWaves).Needed();
    FIELD(goFarmwaves).Needed();
    METHOD(OnFarmClick);
    METHOD(OnFarmWaveClick);
}
COMPONENT(FoodDetailPopup);

void ItemFoodClick::OnClickItem() {
    FoodDetailPopup::Create("Food");
}

void ItemFoodClick::Describe(Class<ItemFoodClick>& c) {
    METHOD(OnClickItem);
}
COMPONENT(ItemFoodClick);

}  // namespace rovane
