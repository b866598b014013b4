#include "workshop/VWUpgradeContainer.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"
#include "ui/views/BaseMapView.h"
#include "workshop/BusyWorkshop.h"

namespace rovane {

void VWUpgradeContainer::ShowEffect() {
    // The store's own value is only a part of the room for food.
    roomForFood = User().GetMaxFood();
    const std::int64_t value =
        mInfo->Name == "B_FoodStorage" ? roomForFood : mCfg->GetValueByLevel(mInfo->Level);
    TacDungLabel->text = L("TacDung_" + mInfo->Name);
    ValueLabel->text = L("TacDung_Value_" + mInfo->Name, value);
    if (NotifyUpgradeBuilding) NotifyUpgradeBuilding->SetActive(User().CanUpgradeBuilding(mInfo));
}

/// A larger store stands at once; how much room that makes comes with the service's reply.
void VWUpgradeContainer::OnFrame() {
    BuildingUpgradePanel::OnFrame();
    const bool isStore = mInfo && mInfo->Name == "B_FoodStorage";
    if (isStore && roomForFood != User().GetMaxFood() && !YesNoUpgradeObj->IsActive()) ShowEffect();
}

std::string VWUpgradeContainer::FindUnmetNeed() const {
    const int level = mInfo->Level;
    if (mInfo->Name != "B_Headquarters" || level < mCfg->ListHeadQuatersReq.Count())
        return BuildingUpgradePanel::FindUnmetNeed();
    if (level >= mCfg->ListUserLvlReq.Count()) return "";
    const int needed = mCfg->ListUserLvlReq[level];
    return User().Gamer->Level >= needed ? "" : L("UpToLevelToUnlock"_text, needed);
}

// --- beginning

void VWUpgradeContainer::ShowStart() {
    Show(UpgradeBtn, true);
    ShowLocked(UpgradeYesBtn, !NotifyLabel->text.empty());
}

void VWUpgradeContainer::OnUpgradeBtnClick() {
    AskToUpgrade();
    NameLock();
}

void VWUpgradeContainer::AskToUpgrade() {
    YesNoUpgradeObj->SetActive(true);
    Show(UpgradeBtn, false);
    std::int64_t now = mCfg->GetValueByLevel(mInfo->Level), next = mCfg->GetValueByLevel(mInfo->Level + 1);
    if (mInfo->Name == "B_FoodStorage") {
        const Shared<BuildingCfg> headquarters = Single<GameConfig>().m_buildingCfg.Find("B_Headquarters");
        now = User().GetMaxFood();
        next += headquarters ? headquarters->FoodStorage : 0;
    } else {
        next = std::max<std::int64_t>(next, 0);
    }
    TacDungLabel->text = L("TacDung_" + mInfo->Name);
    if (next != now) ValueLabel->text = L("TacDung_Value_Upgrade_" + mInfo->Name, now, next - now);
}

/// False: nothing but food is in the way.
bool VWUpgradeContainer::NameLock() const {
    const std::string need = FindUnmetNeed();
    if (!need.empty()) MessagePopup::Create(need);
    return !need.empty();
}

void VWUpgradeContainer::OnNoUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(false);
    Show(UpgradeBtn, true);
}

void VWUpgradeContainer::OnYesUpgradeBtnClick(bool instant) {
    if (const List<Shared<BuildingInfo>> busy = User().GetBuildingsUnderConstruction(); !busy.IsEmpty()) {
        MessagePopup::Create(L("GUI_FinishCurrentBuilding"_text));
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
        if (const Ref<BaseMapView> base = BaseMapView::Find()) base->SelectBuilding(busy.First()->Name);
        return;
    }
    if (!GetCost() || NameLock()) return;
    if (!HasFood()) return GoToStorePopup::Create();
    if (OfferToFinishWork(mInfo->Name)) return;

    BeginUpgrade(instant);
}

void VWUpgradeContainer::OnFinishBtnClick() {
    Countdown(mInfo->EndBuildingTime).Finish([this] { OnYesFinishBtnClick(); }, [this] { AskToFinish(); });
}

void VWUpgradeContainer::Describe(Class<VWUpgradeContainer>& c) {
    c.Base<BuildingUpgradePanel>();
    FIELD(TacDungLabel).Needed();
    FIELD(UpgradeYesBtn).Needed();
    FIELD(NotifyUpgradeBuilding);
    METHOD(OnUpgradeBtnClick);
    METHOD(OnYesUpgradeBtnClick);
    METHOD(InstantBuilding);
    METHOD(OnNoUpgradeBtnClick);
    METHOD(OnFinishBtnClick);
}
COMPONENT(VWUpgradeContainer);

}  // namespace rovane
