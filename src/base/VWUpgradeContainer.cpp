/*
 * Drives the upgrade panel through its states: highest level, idle, asking, and building. SetGUI
 * picks the state from the building's level and end time, and after a successful start or finish
 * it is called again to draw the new one. While something is being built, OnFrame refreshes the
 * countdown and asks for the finish when the time is over. The handlers use mInfo and mCfg
 * unchecked, so SetGUI must have accepted a building before a button is pressed.
 */
#include "base/VWUpgradeContainer.h"

#include <algorithm>

#include "base/BaseMapScreen.h"
#include "base/BuildingWork.h"
#include "base/GemInstantPopup.h"
#include "base/UpgradeSteps.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"

namespace rovane {

static UserInfo& User() {
    return *Single<Session>().user;
}

static void Show(const Ref<Button>& button, bool isShown) {
    button->GetObject().SetActive(isShown);
}

// The price of going from the present level to the next. It may be null, so callers test it before
// they use it.
Shared<ResourcesValue> VWUpgradeContainer::GetCost() const {
    return mCfg->GetUpgradeCostByLevel(mInfo->Level);
}

// --- what it shows

void VWUpgradeContainer::SetGUI(const Shared<BuildingInfo>& info) {
    // Null or an unknown building leaves the panel as it was. A refused BeginUpgrade hands null in
    // here, so its question stays open.
    const Shared<BuildingCfg> cfg = info ? Single<GameConfig>().m_buildingCfg.Find(info->Name) : nullptr;
    if (!cfg) return;
    mInfo = info;
    mCfg = cfg;
    // Stops the countdown of the building shown before; UpdateBuildTime starts it again if this
    // one still has time left.
    mNeedUpdateTime = false;
    // The store's own value is only a part of the room for food.
    const std::int64_t value =
        info->Name == "B_FoodStorage" ? User().GetMaxFood() : mCfg->GetValueByLevel(info->Level);
    TacDungLabel->text = L("TacDung_" + info->Name);
    ValueLabel->text = L("TacDung_Value_" + info->Name, value);

    // There is one cost for each step up, so with 5 entries level 5 is the highest.
    const bool isHighest = info->Level >= mCfg->UpgradeCostByLevel.Count();
    // Means being built, not finished: an empty end time stands for no work, and one that has
    // passed still waits for its finish.
    const bool isBuilt = info->EndBuildingTime != DateTime();
    MaxGroup->SetActive(isHighest);
    NormalGroup->SetActive(!isHighest);
    if (!isHighest) {
        FinishGroup->SetActive(isBuilt);
        UpgradeGroup->SetActive(!isBuilt && GetCost());
        // An open question belonged to the state before, perhaps to another building, and must not
        // outlive it.
        YesNoUpgradeObj->SetActive(false);
        YesNoFinishObj->SetActive(false);
        if (isBuilt) {
            Show(FinishBtn, true);
            // Only shows the time. Asking for the finish here could call SetGUI again from within
            // itself.
            UpdateBuildTime(false);
        } else if (GetCost()) {
            ShowIdle();
        }
    }
    if (NotifyUpgradeBuilding) NotifyUpgradeBuilding->SetActive(User().CanUpgradeBuilding(mInfo));
}

// Needs a cost: SetGUI calls it only after testing for one.
void VWUpgradeContainer::ShowIdle() {
    const ResourcesValue& cost = *GetCost();
    TimeUpgradeLabel->text = GameConfig::FormatDuration(TimeSpan::FromSeconds(cost.Time), ETimeParse::Long);
    FoodLabel->text = std::to_string(cost.Food);
    Show(UpgradeBtn, true);
    const bool isEnough = User().Gamer && User().Gamer->Food >= cost.Food;
    FoodLabel->color = isEnough ? Color(0, 1, 0, 1) : Color(1, 0, 0, 1);
    // The price in gems is written only when food is short; otherwise the label keeps its old
    // text.
    if (!isEnough)
        GemInstantLabel->text = std::to_string(GameConfig::GetGemCost(cost.Scraps, cost.Food, cost.Time));
    // An unmet need is only shown and doesn't lock the button. A refusal is left to BeginUpgrade.
    NotifyLabel->text = FindUnmetNeed();
    NotifyLabel->GetObject().SetActive(!NotifyLabel->text.empty());
}

std::string VWUpgradeContainer::FindUnmetNeed() const {
    const int level = mInfo->Level;
    // An empty answer counts as an answer: the headquarters suffice and the search ends. Only when
    // they aren't asked for at all does the player's own level come into question.
    if (const std::optional<std::string> need = FindHeadquartersNeed(*mInfo, *mCfg)) return *need;
    if (mInfo->Name == "B_Headquarters" && level < mCfg->ListUserLvlReq.Count()) {
        // Indexed by the present level, like the need for headquarters: at level 3, entry 3 holds
        // what level 4 asks.
        const int needed = mCfg->ListUserLvlReq[level];
        return User().Gamer->Level >= needed ? "" : L("UpToLevelToUnlock", needed);
    }
    return "";
}

// --- beginning

void VWUpgradeContainer::OnUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(true);
    Show(UpgradeBtn, false);
    std::int64_t now = mCfg->GetValueByLevel(mInfo->Level), next = mCfg->GetValueByLevel(mInfo->Level + 1);
    if (mInfo->Name == "B_FoodStorage") {
        const Shared<BuildingCfg> headquarters = Single<GameConfig>().m_buildingCfg.Find("B_Headquarters");
        now = User().GetMaxFood();
        // The current figure is the whole room for food, so the next one needs the headquarters'
        // share too, or a part would be compared with a total. With 1500 now, a next value of 1500
        // and a share of 500, the gain is 2000 - 1500 = 500.
        next += headquarters ? headquarters->FoodStorage : 0;
    } else {
        next = std::max<std::int64_t>(next, 0);
    }
    TacDungLabel->text = L("TacDung_" + mInfo->Name);
    ValueLabel->text = L("TacDung_Value_Upgrade_" + mInfo->Name, now, next - now);
}

void VWUpgradeContainer::OnNoUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(false);
    Show(UpgradeBtn, true);
}

/// The first thing that a workshop is busy with, and how it is finished.
template <class Work, class Finish>
static bool OfferFirst(const List<Shared<Work>>& works, const char* message, LoaiPhanThuong kind,
                       std::string Work::*name, Finish finish) {
    if (works.IsEmpty()) return false;
    const Shared<Work> work = works.First();
    const Shared<PhanThuong> shown = PhanThuong::Make(kind, 1, (*work).*name);
    // A weapon is shown at its base level. A vehicle is shown at its level, or at the next one
    // while it has none: level 0 with next level 1 shows 1.
    if constexpr (std::is_same_v<Work, WeaponData>)
        shown->Level = shown->BaseLevel = work->BaseLevel;
    else
        shown->Level = work->Level ? work->Level : work->NextLevel;
    // The callback holds the work itself, so it stays valid until the player answers, even if the
    // list changes meanwhile.
    GemInstantPopup::OfferToFinish(message, shown, work->FinishTime, [work, finish] { finish(*work); });
    return true;
}

// True means that a popup was opened and the upgrade must wait. Crafting is looked at before
// upgrading, and the second is skipped once the first has made an offer, so no two popups open
// together.
bool VWUpgradeContainer::OfferToFinishWork() const {
    const Ref<ServerApiClient> client = ServerApiClient::Instance();
    if (mInfo->Name == "B_Vehicle")
        return OfferFirst(User().GetCraftingVehicles(), "Mes_FinishCurrentCraftVehicle",
                          LoaiPhanThuong::BluePrints, &VehicleData::Name,
                          [client](const VehicleData& v) { client->FinishCraftVehicle(v.ID, true); }) ||
               OfferFirst(User().GetUpgradingVehicles(), "Mes_FinishCurrentUpgradeVehicle",
                          LoaiPhanThuong::Vehicle, &VehicleData::Name,
                          [client](const VehicleData& v) { client->FinishUpgradeVehicle(v.ID, true); });
    if (mInfo->Name == "B_WeaponWorkshop")
        return OfferFirst(User().GetCraftingWeapons(), "Mes_FinishCurrentCraftWeapon",
                          LoaiPhanThuong::BluePrints, &WeaponData::WeaponName,
                          [client](const WeaponData& w) { client->FinishCraftWeapon(w.WeaponID, true); }) ||
               OfferFirst(User().GetUpgradingWeapons(), "Mes_FinishCurrentUpgradeWeapon",
                          LoaiPhanThuong::Weapon, &WeaponData::WeaponName,
                          [client](const WeaponData& w) { client->FinishUpgradeWeapon(w.WeaponID); });
    return false;
}

void VWUpgradeContainer::OnYesUpgradeBtnClick(bool instant) {
    // The checks run in order, and the first that fails ends the attempt: another building under
    // way, too little food, work in this workshop. An instant upgrade passes through the same
    // ones.
    if (const List<Shared<BuildingInfo>> busy = User().GetBuildingsUnderConstruction(); !busy.IsEmpty()) {
        MessagePopup::Create(L("GUI_FinishCurrentBuilding"));
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
        // The building that holds things up is selected after the change of screen, so the player
        // lands where he can finish it.
        if (const Ref<BaseMapScreen> hub = BaseMapScreen::Instance()) hub->SelectBuilding(busy.First()->Name);
        return;
    }
    const Shared<ResourcesValue> cost = GetCost();
    if (!cost) return;
    // Exactly enough food passes: 300 for a cost of 300. With less he is led to the store, and
    // nothing has been started yet.
    if (User().Gamer->Food < cost->Food) return GoToStorePopup::Create();
    if (OfferToFinishWork()) return;

    SetGUI(BeginUpgrade(mInfo->ID, instant));
}

// --- waiting, and the end of it

void VWUpgradeContainer::UpdateBuildTime(bool sendRequest) {
    const Countdown countdown(mInfo->EndBuildingTime);
    // Cleared before the finish is requested, so a finish that fails isn't asked for again on
    // every beat.
    mNeedUpdateTime = !countdown.IsOver();
    ShowWait(countdown, GetCost(), GemFinishLabel, GemIconSprite, TimeSlider, TimeSliderLabel);
    if (countdown.IsOver() && sendRequest) OnYesFinishBtnClick();
}

void VWUpgradeContainer::OnFrame() {
    // The beat is asked only while a countdown runs. From here the end of the time also requests
    // the finish.
    if (mNeedUpdateTime && beat.IsDue()) UpdateBuildTime(true);
}

void VWUpgradeContainer::OnFinishBtnClick() {
    const int gems = Countdown(mInfo->EndBuildingTime).gems;
    // Less than one gem leaves nothing to pay, so the question is skipped.
    if (gems < 1) return OnYesFinishBtnClick();
    // Without enough gems it stops before the question, and the finish button stays.
    if (!User().CheckEnoughGem(gems)) return;
    YesNoFinishObj->SetActive(true);
    Show(FinishBtn, false);
}

void VWUpgradeContainer::OnYesFinishBtnClick() {
    // The building is looked up again by its ID, so the panel shows the list as it stands after
    // the finish. On failure nothing is redrawn.
    if (FinishWork(mInfo)) SetGUI(FindById(&BuildingInfo::ID, mInfo->ID, User().ListBuilding));
}

void VWUpgradeContainer::OnNoFinishBtnClick() {
    YesNoFinishObj->SetActive(false);
    Show(FinishBtn, true);
}

// The methods above use these fields unchecked, hence Needed. A field that may be absent must be
// tested where it is used.
void VWUpgradeContainer::Describe(Class<VWUpgradeContainer>& c) {
    FIELD(TacDungLabel).Needed();
    FIELD(ValueLabel).Needed();
    FIELD(NotifyLabel).Needed();
    FIELD(TimeUpgradeLabel).Needed();
    FIELD(FoodLabel).Needed();
    FIELD(GemInstantLabel).Needed();
    FIELD(GemFinishLabel).Needed();
    FIELD(GemIconSprite).Needed();
    FIELD(TimeSlider).Needed();
    FIELD(TimeSliderLabel).Needed();
    FIELD(UpgradeBtn).Needed();
    FIELD(InstantBtn).Needed();
    FIELD(FinishBtn).Needed();
    FIELD(YesNoFinishObj).Needed();
    FIELD(YesNoUpgradeObj).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(MaxGroup).Needed();
    FIELD(UpgradeGroup).Needed();
    FIELD(FinishGroup).Needed();
    // May be absent: SetGUI tests it first.
    FIELD(NotifyUpgradeBuilding);
    METHOD(OnUpgradeBtnClick);
    METHOD(OnYesUpgradeBtnClick);
    // The same path as the Yes button, with the instant flag already set.
    METHOD(InstantBuilding);
    METHOD(OnNoUpgradeBtnClick);
    METHOD(OnFinishBtnClick);
    METHOD(OnYesFinishBtnClick);
    METHOD(OnNoFinishBtnClick);
}
COMPONENT(VWUpgradeContainer);

}  // namespace rovane
