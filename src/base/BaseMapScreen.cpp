/*
 * Keeps the menu over the home base and the 3D map beneath it in step. Requests about buildings
 * are handed on to BaseMapControler, which may be null, so its uses here check for that first.
 * OnActive loads the buildings and refreshes the badges; from then on OnFrame polls the section
 * watches and a ticker, and OnLateFrame places the signs over the buildings. What waits for the
 * player is only flagged by CheckOnActiveScreen and is started in OnLateFrame, once neither a
 * building nor a popup has his attention. Effects of finished buildings are collected by id until
 * the map can play them.
 */
#include "base/BaseMapScreen.h"

#include "app/BaseManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "base/BaseMapControler.h"
#include "base/HubQueue.h"
#include "base/buildings/BuildingBadges.h"
#include "base/buildings/BuildingOnClickPanel.h"
#include "base/buildings/ButtonBuildingPanel.h"
#include "base/buildings/PlaceableBuilding.h"
#include "base/buildings/SurvivorGateBuilding.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/BuildingCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/ShopInfo.h"
#include "engine/camera/Picking.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "net/ServerApiClient.h"
#include "player/SettingPopup.h"
#include "player/tutorial/TutorialPopup.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/RewardMessages.h"
#include "rewards/inventory/InventoryPopup.h"
#include "rewards/shop/SeenOffers.h"
#include "ui/Gadget.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/show/StaysInView.h"
#include "ui/tools/OpenShop.h"
#include "ui/views/Popups.h"
#include "ui/views/WorkshopViews.h"
#include "workshop/BuildingWork.h"

namespace rovane {

Ref<BaseMapControler> BaseMapScreen::BMControler() {
    return BaseMapControler::Instance();
}

// Null as long as there is no map. PlaceSigns asks for it every frame and leaves out the badges
// when there is none.
Ref<Camera> BaseMapScreen::GetCam3D() const {
    const Ref<BaseMapControler> map = BMControler();
    return map ? map->BaseMapCamera : nullptr;
}

// --- coming and going

void BaseMapScreen::OnActive() {
    // The order matters: the buildings are loaded before the selection is reset and before
    // ShowNews, which refreshes them and may fill the panel again. The hub queue is only flagged
    // near the end, so nothing pops up from within this method.
    GameScreen::OnActive();
    const bool isFromLogin = ScreenManager::instance().LastScreen() == GAME_SCREEN::LoginScreen;
    const bool isFromBattle = ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen;
    if (!isFromLogin) ServerApiClient::Instance()->GetUserInfo({"gamer"}, false);
    // The lesson may have been somebody else's. Whoever has lost its battle, or was called away from it by
    // the alarm, is led there again.
    if (isFromLogin || isFromBattle) shownLesson = triedLesson = "";
    const Ref<BaseMapControler> map = BMControler();
    const bool wasAlarm = map && map->IsOutside();
    // Only a battle that was not fought outside the fence counts as a return from the road. The
    // alarm's battles leave the flag as it was.
    if (isFromBattle && !wasAlarm) isBackFromRoad = true;
    ScreenManager::ShowGadgets(ScreenManager::AllGadgets);
    if (map) {
        map->SetMapCameraHidden(false);
        map->SetSnapUnitSize(TileSize);
        map->LoadBuildings();
        // Shown anew, in another language, it keeps what is being placed.
        if (!IsCurrent() || !map->GetSampleBuildingData()) map->ResetSelection();
        // OnFrame would do the same a frame later; done here, the first picture already has the
        // news.
        ShowNews();
    }
    BBPanel->GetObject().SetActive(false);
    BaseManager::Instance()->PlayMainThemeMusic();
    FindMiniBattle();
    CheckNotifyNewBuilding();
    SetNotifyShop();
    CheckOnActiveScreen();
    // Buildings that were finished while another screen was shown have left their ids in
    // mFXBuldingFinish, and get their effect now.
    CheckFinishBuildingsVisual();
    GuiItemRoot->SendDown("BaseOnActive");
}

void BaseMapScreen::OnDeactive() {
    LeaveHub();
    HideBuildingPanel();
}

void BaseMapScreen::OnComeBack() {
    YesNoPopup::Create({.message = L("QuitApplicationConfirm"_text),
                        .yesAction = [] { BaseManager::Instance()->QuitApplication(); }});
}

/// He has turned to a building, to what can be built, or to a place for it.
bool BaseMapScreen::IsAtBuilding() const {
    // A sample counts from StartPlacingBuilding until the service has answered, not just until the
    // player confirms it. OnLateFrame therefore holds back the hub queue during that time too.
    const Ref<BaseMapControler> map = BMControler();
    return BOCPanel->IsActiveAndEnabled() || BBPanel->IsActiveAndEnabled() ||
           (map && map->GetSampleBuildingData());
}

bool BaseMapScreen::ClosePanel() {
    // False tells the caller that there was nothing to close here.
    if (!IsAtBuilding()) return false;
    // This does nothing while a confirmed building waits for the service. Such a building stays,
    // and only the panels and the selection go.
    RequestCancelBuilding();
    HideBuildingGUI();
    ReleaseBuildings();
    return true;
}

void BaseMapScreen::OnFrame() {
    // Polled every frame, so a change in the watched sections shows without anyone calling
    // UpdateData.
    ShowNews();
    // The mail and map badges are counted every 2 seconds rather than every frame. The ticker
    // starts with 1.5 seconds passed, so the first count comes about half a second after the
    // start.
    if (badges.IsDue()) {
        SetNotifyMap();
        SetNotifyMail();
    }
    CheckMiniBattle();
}

/// Popups that this opens are in the same picture as the base.
void BaseMapScreen::OnLateFrame() {
    // One thing at a time: what the fields and workshops have to say waits.
    GuiItemRoot->Get<Widget>()->alpha = TutorialPopup::PointsPast(GuiItemRoot) ? 0 : 1;
    PlaceSigns();
    // All three must hold in the same frame; otherwise the flag stays up and is tried again in the
    // next one.
    if (isQueueDue && !IsAtBuilding() && PopupManager::Instance()->IsFree()) {
        // Lowered before the queue runs. What the queue shows may call CheckOnActiveScreen again,
        // and clearing the flag afterwards would lose that request.
        isQueueDue = false;
        RunHubQueue();
    }
}

/// What follows the buildings goes where the view is now: its own turn in this frame may come later. Badges
/// come last, and make room.
void BaseMapScreen::PlaceSigns() {
    // Each step builds on the places left by the one before: signs go to their buildings, those of
    // the open panel are moved apart, then what must stay in view is pushed back into it.
    // KeepClear needs these final places, so it has to stay last.
    for (const Ref<GUIFollow3D>& sign : GetObject().GetAllInChildren<GUIFollow3D>()) sign->OnLateFrame();
    if (BOCPanel->IsActiveAndEnabled()) BOCPanel->KeepSignsApart();
    for (const Ref<StaysInView>& sign : GetObject().GetAllInChildren<StaysInView>()) sign->OnLateFrame();
    if (const Ref<Camera> world = GetCam3D()) BuildingBadges::KeepClear(GetObject(), *world);
}

// --- refreshing

void BaseMapScreen::UpdateData(bool deselectBuilding) {
    if (const Ref<BaseMapControler> map = BMControler()) map->RefreshBuildings(deselectBuilding);
}

void BaseMapScreen::ShowNews() {
    const Ref<BaseMapControler> map = BMControler();
    if (!map) return;
    if (buildings.HasNews()) {
        // False keeps the selection, so news from the service does not take a building out of the
        // player's hand.
        map->RefreshBuildings(false);
        CheckNotifyNewBuilding();
        // The open panel is filled again for the same building, as its level, times or costs may
        // be among the news.
        if (BOCPanel->PBuilding && BOCPanel->IsActiveAndEnabled()) BOCPanel->Set(BOCPanel->PBuilding);
    }
    // These sections concern only the two workshops, so the other buildings are left alone.
    if (goods.HasNews())
        for (const char* workshop : {"B_WeaponWorkshop"_building, "B_Vehicle"_building})
            map->RefreshBuildingsByName(workshop);
}

void BaseMapScreen::UpdateAddBuilding(const Shared<BuildingInfo>& info) {
    // A null info is passed on as well: the map takes it as a failed request and removes the
    // building that was waiting.
    if (const Ref<BaseMapControler> map = BMControler()) map->ApplyAddedBuilding(info);
    CheckNotifyNewBuilding();
}

void BaseMapScreen::RefreshAllBuildings() {
    if (const Ref<BaseMapControler> map = BMControler()) map->RefreshAllBuildingStates();
}

void BaseMapScreen::HideBuildingPanel() {
    BOCPanel->InviPanel();
}

void BaseMapScreen::SetMapCameraHidden(bool hidden) {
    if (const Ref<BaseMapControler> map = BMControler()) map->SetMapCameraHidden(hidden);
}

bool BaseMapScreen::IsBuilding(const Ref<Object>& object) const {
    return bool(object->Get<PlaceableBuilding>());
}

void BaseMapScreen::LookAtBuilding(const Ref<Object>& object) {
    if (!object->GetInParents<ButtonBuildingPanel>()) HideBuildingGUI();  // it covers half of the base
    // The object may be a sign, a building or something else. A sign leads to the building it
    // follows, a building to itself, and for anything else place is null and the camera stays
    // where it is.
    const Ref<GUIFollow3D> above = object->GetInParents<GUIFollow3D>();
    const Ref<Object> place = above ? above->FollowObj : IsBuilding(object) ? object : nullptr;
    if (const Ref<BaseMapControler> map = BMControler(); map && place) map->FocusCameraOn(place);
}

void BaseMapScreen::TapBuilding(const Ref<Object>& object) {
    if (const Ref<BaseMapControler> map = BMControler())
        map->PickingController->Select(object->Get<Collider>());  // which tells it
}

void BaseMapScreen::CheckOnActiveScreen() {
    // Only a flag, so it may be called at any time and several times a frame: OnLateFrame runs the
    // queue once for all of them.
    isQueueDue = true;
}

Ref<Object> BaseMapScreen::FindBuildingAt(Vec2 point) const {
    const Ref<BaseMapControler> map = BMControler();
    // The collider that is met need not belong to a building; anything without a PlaceableBuilding
    // is answered with null.
    const Ref<Collider> met = map ? map->PickingController->FindAt(point) : nullptr;
    return met && met->GetObject().Get<PlaceableBuilding>() ? Ref<Object>(&met->GetObject()) : nullptr;
}

void BaseMapScreen::ReleaseBuildings() {
    if (const Ref<BaseMapControler> map = BMControler()) map->DeselectAllBuildings();
}

// --- badges

bool BaseMapScreen::CanBuild(const std::string& name) {
    const UserInfo& user = User();
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(name);
    // A kind without a config is answered with true. For the others the count must not be full and
    // the headquarters must be high enough for level 0, the step that builds it. Food is not asked
    // for here; StartPlacingBuilding compares it with the cost.
    return !cfg || (!user.CountBuildings(name).IsFull() && user.GetMissingHeadquarters(*cfg, 0) == 0);
}

void BaseMapScreen::CheckNotifyNewBuilding() {
    bool canBuild = false;
    for (const std::string& name : Single<GameConfig>().OtherCfg->DicBuildingGroup.Find("All")) {
        canBuild = CanBuild(name);
        if (canBuild && Single<GameConfig>().m_buildingCfg.Has(name)) break;
    }
    NotifyBuild->SetActive(canBuild);
    SetNotifyMail();
}

void BaseMapScreen::SetNotifyMail() {
    // The label is switched off at zero, so the figure 0 is never seen.
    const int unread = User().CountUnreadMail();
    NotifyMailLabel->GetObject().SetActive(unread > 0);
    NotifyMailLabel->text = std::to_string(unread);
    // One figure gets a round badge, and two need less room beside them for one.
    const float room = unread < 10 ? 14 : 8;
    // With 7 unread the offsets are -14 and 14, with 12 they are -8 and 8. They take effect
    // through UpdateAnchors, which has to follow them.
    NotifyMailSprite->anchor.left.offset = -room;
    NotifyMailSprite->anchor.right.offset = room;
    NotifyMailSprite->UpdateAnchors();
}

void BaseMapScreen::SetNotifyShop() {
    const Shared<ShopInfo>& shop = User().ShopData;
    // Spawned on first use as a sibling of the plain badge and kept from then on. If spawning
    // gives nothing, the next call tries again, which is why it is tested once more below.
    if (!SpecialNotifyShopObj)
        SpecialNotifyShopObj = ObjectPoolManager::SpawnByPath("FX1/Prefabs/FX_GUI_HighlightButton"_template,
                                                              Vec3(0), {}, NotifyShopObj->GetParent());
    // The two marks are independent and may be lit together: the highlight stands for a new
    // progress offer or offers not yet seen, the badge for a new daily offer or new goods in the
    // store. Without shop data both are off.
    if (SpecialNotifyShopObj)
        SpecialNotifyShopObj->SetActive(shop &&
                                        (IsProgressOfferNew(*shop) || !GetUnseenOffers(*shop).IsEmpty()));
    NotifyShopObj->SetActive(shop && (IsDailyOfferNew(*shop) || shop->NewStoreOffer));
}

void BaseMapScreen::SetNotifyMap() {
    const UserInfo& user = User();
    // One of the three is enough, and the counts are asked in turn only until one is above zero.
    NotifyMapObj->SetActive(user.CountNewDailyMissions() > 0 || user.CountFinishedScavenges() > 0 ||
                            user.CountOpenSideMissions() > 0);
}

// --- seen over the buildings

void BaseMapScreen::CelebrateBuilding(const std::string& id) {
    // Only the headquarters gets a notice as well as the effect. It names the new level, unless
    // that level opens new kinds of building, which are announced instead.
    const Shared<BuildingInfo> headquarters = User().FindBuilding("B_Headquarters"_building);
    if (headquarters && headquarters->ID == id) {
        constexpr float seconds = 5;
        const bool hasNewKinds = !TellNewKinds(headquarters->Level).empty();
        Popups::ShowNotice(
            hasNewKinds ? L("GUI_OpenedKinds"_text) : L("GUI_OpenedLevel"_text, headquarters->Level),
            seconds);
    }
    // An id is held once, so a building reported twice before the player comes home plays a single
    // effect. If this screen is current the list is emptied at once, otherwise OnActive does it.
    if (!mFXBuldingFinish.Contains(id)) mFXBuldingFinish.Add(id);
    if (IsCurrent()) CheckFinishBuildingsVisual();
}

void BaseMapScreen::CheckFinishBuildingsVisual() {
    const Ref<BaseMapControler> map = BMControler();
    // Returning before the list is cleared keeps the ids for the next call, when there may be a
    // map.
    if (!map) return;
    for (const std::string& id : mFXBuldingFinish) map->PlayFinishEffect(id);
    mFXBuldingFinish.Clear();
}

static void SpawnEffect(const char* building, int count, LoaiPhanThuong kind, const std::string& item = "") {
    if (const Ref<BaseMapControler> map = BaseMapControler::Instance())
        map->SpawnResourceEffect(building, count, kind, item);
}

Routine BaseMapScreen::RefreshBarsAfterEffect(bool isSurvivors) {
    // The bars change a second after the effect was spawned, so that the figures do not run ahead
    // of it.
    co_await Seconds(1);
    Effects& effects = Single<Session>().GetEffects();
    isSurvivors ? effects.RefreshSurvivorGadget() : effects.RefreshTopBar(true);
}

void BaseMapScreen::SpawnEffectScavenge(int count, const std::string& itemName) {
    SpawnEffect("B_ScavengerHut"_building, count, LoaiPhanThuong::VatPhamTieuThu, itemName);
    Run(RefreshBarsAfterEffect(false));
}

void BaseMapScreen::SpawnEffectSurGate(int count) {
    SpawnEffect("B_SurvivorGate"_building, count, LoaiPhanThuong::Survivor);
    // The people who walk in are shown by the gate in the scene, which is looked up by path.
    // Without a gate the effect and the gadget still come.
    if (const Ref<Object> gate = Scenes::FindPath("BaseMap/B_SurvivorGate"))
        gate->Get<SurvivorGateBuilding>()->WalkIn(count);
    // On a screen that is not active the gadget is refreshed at once, without the routine and its
    // wait of a second.
    if (IsActiveAndEnabled())
        Run(RefreshBarsAfterEffect(true));
    else
        Single<Session>().GetEffects().RefreshSurvivorGadget();
}

Routine BaseMapScreen::RefreshAfterHarvest() {
    co_await Seconds(1);
    // Read after the wait, not before it: the session may have been given another user in that
    // second.
    const Shared<UserInfo> user = Single<Session>().user;
    user->MergeFromServer(user, true);
}

void BaseMapScreen::SpawnEffectCrops(int food, int fields) {
    if (const Ref<BaseMapControler> map = BMControler()) map->ShowHarvest(food, fields);
    Run(RefreshAfterHarvest());
}

// The harvest is taken by value because the routine outlives the call. A reference could be gone
// after the first wait.
Routine BaseMapScreen::UpdatePlantCrops(Shared<HTTPPhanThuongResponse> harvest) {
    co_await Seconds(1.5f);
    // Scrap, food, survivors and gems are left out of the window. A harvest of food and one item
    // shows just the item, and a harvest of food alone opens no window.
    List<Shared<PhanThuong>> items = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& reward : harvest->PhanThuongList)
        if (reward->Loai != LoaiPhanThuong::Scrap && reward->Loai != LoaiPhanThuong::Food &&
            reward->Loai != LoaiPhanThuong::Survivor && reward->Loai != LoaiPhanThuong::Gem)
            items.Add(reward);
    // He may have turned to something else meanwhile.
    while (!IsCurrent() || !PopupManager::Instance()->IsFree()) co_await NextFrame();
    if (!items.IsEmpty()) Popups::ShowRewards(items, L("GUI_FarmSchedule"_text));
    // Called even if there was nothing to show, so that the hub queue goes on after every harvest.
    CheckOnActiveScreen();
}

// --- buttons

void BaseMapScreen::MissionOnClick() {
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    SetOut();
}

void BaseMapScreen::OnShopBtnClick() {
    OpenShop();
}

void BaseMapScreen::MailClick() {
    // Leaving for another screen can change triedLesson. It is kept over the call, so that the
    // lesson is not taken as given up because of a look at the mail.
    const std::string tried = triedLesson;
    ScreenManager::setScreen(GAME_SCREEN::MailScreen);
    triedLesson = tried;  // he fetches what has come, and goes on
}

void BaseMapScreen::ArenaOnClick() {
    if (User().IsArenaOpen())
        ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
    else
        GotoPvP();
}

bool BaseMapScreen::GotoPvP() {
    MessagePopup::Create(L("Mes_LockPvPRovane"_text));
    return false;
}

void BaseMapScreen::OnInventoryBtnClick() {
    InventoryPopup::Create();
}

void BaseMapScreen::SettingClick() {
    SettingPopup::Create();
}

/// The buttons along the border are there before the buildings.
static bool IsBuilt(const std::string& building) {
    // Shows the message itself when it answers false, so a button handler has nothing more to do
    // than stop.
    if (User().FindBuilding(building)) return true;
    MessagePopup::Create(L("GUI_BuildFirst"_text, GameConfig::GetDisplayName(building)));
    return false;
}

void BaseMapScreen::WeaponUpgradeOnClick() {
    if (IsBuilt("B_WeaponWorkshop"_building)) WeaponWorkshopView::Open(WeaponWorkshopEnum::Weapon);
}

void BaseMapScreen::VehicleOnClick() {
    if (IsBuilt("B_Vehicle"_building)) VehicleWorkshopView::Open(VehicleWorkshopView::ETabVW::Vehicle);
}

void BaseMapScreen::OnBtnRovaneClick() {
    // The view is set only if the screen is loaded and found, and before it is shown. Otherwise it
    // opens with whatever it sets up itself.
    const Ref<GameScreen> loaded = ScreenManager::getScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    if (const Ref<CustomizeDoiHinhScreen> column = ScreenManager::Find<CustomizeDoiHinhScreen>();
        loaded && column)
        column->SetInfo(LoaiDoiHinh::Default, EViewMode::Vehicle);
    ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
}

void BaseMapScreen::OnBuildButtonClick() {
    BBPanel->Show("", true);
    ReleaseBuildings();
}

void BaseMapScreen::OnBuildingButtonClick(const BuildingCfg& cfg) {
    const Ref<BaseMapControler> map = BMControler();
    // The panel is hidden only once a sample stands on the map. If placing is refused, for want of
    // food or because a reply is awaited, it stays open for another choice.
    if (map && map->StartPlacingBuilding(cfg.Name)) HideBuildingGUI();
}

void BaseMapScreen::HideBuildingGUI() {
    BBPanel->Hide(0);
}

void BaseMapScreen::RequestAddBuilding() {
    if (const Ref<BaseMapControler> map = BMControler()) map->ConfirmPlacement();
}

void BaseMapScreen::RequestCancelBuilding() {
    if (const Ref<BaseMapControler> map = BMControler()) map->CancelPlacement();
}

// Found by the name of its kind; the overload below goes by ID and so picks one certain building
// among several alike. False means that there is no map or that the map did not select one.
bool BaseMapScreen::SelectBuilding(const std::string& buildingName) {
    const Ref<BaseMapControler> map = BMControler();
    return map && map->SelectBuildingByName(buildingName);
}

void BaseMapScreen::SelectBuilding(const BuildingInfo& building) {
    if (const Ref<BaseMapControler> map = BMControler()) map->SelectBuilding(building.ID);
}

void BaseMapScreen::SetArrowFarm() {
    if (const Ref<BaseMapControler> map = BMControler()) map->ShowFarmArrow();
}

// The fields marked as needed are used throughout without a null check. SpecialNotifyShopObj is
// not among them, as it is spawned at run time and tested there. A handler that is to be reached
// by name has to be registered here too.
void BaseMapScreen::Describe(Class<BaseMapScreen>& c) {
    c.Base<BaseMapView>();
    FIELD(BOCPanel).Needed();
    FIELD(BBPanel).Needed();
    FIELD(GuiItemRoot).Needed();
    FIELD(NotifyBuild).Needed();
    FIELD(NotifyShopObj).Needed();
    FIELD(NotifyMapObj).Needed();
    FIELD(NotifyMailLabel).Needed();
    FIELD(NotifyMailSprite).Needed();
    FIELD(MiniBattleObj).Needed();
    FIELD(MiniBattleName).Needed();
    METHOD(MissionOnClick);
    METHOD(OnShopBtnClick);
    METHOD(MailClick);
    METHOD(ArenaOnClick);
    METHOD(GotoPvP);
    METHOD(OnInventoryBtnClick);
    METHOD(SettingClick);
    METHOD(WeaponUpgradeOnClick);
    METHOD(VehicleOnClick);
    METHOD(OnBtnRovaneClick);
    METHOD(OnBuildButtonClick);
    METHOD(HideBuildingGUI);
    METHOD(OnStartMiniBattleBtnClick);
}
COMPONENT(BaseMapScreen);

}  // namespace rovane
