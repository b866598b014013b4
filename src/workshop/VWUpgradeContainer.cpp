/*
 * Leads a building's upgrade from the display of its effect through the question to the start, and
 * on to the finish, by filling in the steps that BuildingUpgradePanel leaves open. GetValues feeds
 * both the plain display and the question, so the two agree. The player may open the question
 * while something is in the way, but a yes passes every check again before BeginUpgrade is
 * reached.
 */
#include "workshop/VWUpgradeContainer.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"
#include "ui/views/BaseMapView.h"
#include "workshop/BuildingWork.h"
#include "workshop/BusyWorkshop.h"

namespace rovane {

VWUpgradeContainer::Values VWUpgradeContainer::GetValues() const {
    // A negative value for the next level is raised to 0.
    const std::int64_t next = std::max<std::int64_t>(mCfg->GetValueByLevel(mInfo->Level + 1), 0);
    if (mInfo->Name != "B_FoodStorage"_building) return {mCfg->GetValueByLevel(mInfo->Level), next};
    // The store's own value is only a part of the room for food.
    const Shared<BuildingCfg> headquarters =
        Single<GameConfig>().m_buildingCfg.Find("B_Headquarters"_building);
    // Both numbers are totals, so that their difference is the real gain: if the store's next
    // level holds 600 and the headquarters add 100, next is 700, to be compared with the player's
    // present maximum.
    return {User().GetMaxFood(), next + (headquarters ? headquarters->FoodStorage : 0)};
}

void VWUpgradeContainer::ShowEffect() {
    const auto [now, next] = GetValues();
    // Remembered so that OnFrame can tell when the room has changed since it was last shown.
    roomForFood = User().GetMaxFood();
    TacDungLabel->text = L("TacDung_" + mInfo->Name);
    ValueLabel->text = L("TacDung_Value_" + mInfo->Name, now);
    NextValueLabel->text = L("TacDung_Value_" + mInfo->Name, next);
    // Hidden when there is no further step to pay for, or when that step leaves the value as it
    // is.
    NextValueLabel->GetObject().SetActive(GetCost() && next != now);
    const int level = mInfo->Level + 1;
    const std::string kinds = TellNewKinds(level);
    OpensLabel->GetObject().SetActive(mInfo->Name == "B_Headquarters"_building && GetCost());
    OpensLabel->text =
        kinds.empty() ? L("GUI_OpensLevel"_text, level) : L("GUI_OpensKinds"_text, level, kinds);
    if (NotifyUpgradeBuilding) NotifyUpgradeBuilding->SetActive(User().CanUpgradeBuilding(mInfo));
}

/// A larger store stands at once; how much room that makes comes with the service's reply.
void VWUpgradeContainer::OnFrame() {
    BuildingUpgradePanel::OnFrame();
    const bool isStore = mInfo && mInfo->Name == "B_FoodStorage"_building;
    // Not while the question is open: ShowEffect would overwrite its "now and gain" text and bring
    // the next value back beside it.
    if (isStore && roomForFood != User().GetMaxFood() && !YesNoUpgradeObj->IsActive()) ShowEffect();
    // Only the text is renewed each frame, for the time that is left; whether the label is visible
    // is decided in ShowStart.
    if (BusyLabel->IsActiveAndEnabled()) BusyLabel->text = TellBusyBuilders();
}

std::string VWUpgradeContainer::FindUnmetNeed() const {
    const int level = mInfo->Level;
    // The lists are indexed by the present level. If ListHeadQuatersReq has 5 entries,
    // headquarters at levels 0 to 4 follow the common rule, and from level 5 on the player's own
    // level counts, read from ListUserLvlReq[5] onwards. Past the end of that list nothing is
    // required.
    if (mInfo->Name != "B_Headquarters"_building || level < mCfg->ListHeadQuatersReq.Count())
        return BuildingUpgradePanel::FindUnmetNeed();
    if (level >= mCfg->ListUserLvlReq.Count()) return "";
    const int needed = mCfg->ListUserLvlReq[level];
    return User().Gamer->Level >= needed ? "" : L("UpToLevelToUnlock"_text, needed);
}

// --- beginning

void VWUpgradeContainer::ShowStart() {
    Show(UpgradeBtn, true);
    // An unmet need goes before busy builders, so NotifyLabel must have its text before this runs.
    BusyLabel->text = NotifyLabel->text.empty() ? TellBusyBuilders() : "";
    BusyLabel->GetObject().SetActive(!BusyLabel->text.empty());
    for (const Ref<Object>& button : {Ref<Object>(&UpgradeBtn->GetObject()), UpgradeYesBtn})
        ShowLocked(button, !NotifyLabel->text.empty() || !BusyLabel->text.empty());
}

// The question opens even when the upgrade is locked, so that the player sees what it would bring;
// the message then names the reason. The result of NameLock can be ignored here because a yes asks
// again.
void VWUpgradeContainer::OnUpgradeBtnClick() {
    AskToUpgrade();
    NameLock();
}

void VWUpgradeContainer::AskToUpgrade() {
    YesNoUpgradeObj->SetActive(true);
    Show(UpgradeBtn, false);
    const auto [now, next] = GetValues();
    NextValueLabel->GetObject().SetActive(false);
    TacDungLabel->text = L("TacDung_" + mInfo->Name);
    // The question gives the present value and the gain in one text: 12 now and 18 next are passed
    // as 12 and 6. When nothing changes, the former text stays.
    if (next != now) ValueLabel->text = L("TacDung_Value_Upgrade_" + mInfo->Name, now, next - now);
}

/// False: nothing but food is in the way.
bool VWUpgradeContainer::NameLock() const {
    std::string need = FindUnmetNeed();
    // The builders matter only when no other need is unmet, so a single message appears.
    if (need.empty()) need = TellBusyBuilders();
    if (!need.empty()) MessagePopup::Create(need);
    return !need.empty();
}

void VWUpgradeContainer::OnNoUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(false);
    Show(UpgradeBtn, true);
}

void VWUpgradeContainer::OnYesUpgradeBtnClick(bool instant) {
    // When something is already being built, the player is taken to the base with that building
    // selected, and nothing begins here.
    if (const List<Shared<BuildingInfo>> busy = User().GetBuildingsUnderConstruction(); !busy.IsEmpty()) {
        MessagePopup::Create(L("GUI_FinishCurrentBuilding"_text));
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
        if (const Ref<BaseMapView> base = BaseMapView::Find()) base->SelectBuilding(*busy.First());
        return;
    }
    // The checks run from what cannot be bought to what can: a missing step ends quietly, then
    // come the lock, the food and the work inside the workshop. Each shows its own popup and
    // returns, so they never pile up.
    if (!GetCost() || NameLock()) return;
    if (!HasFood()) return GoToStorePopup::CreateForFood(GetCost()->Food);
    if (OfferToFinishWork(mInfo->Name)) return;

    BeginUpgrade(instant);
}

void VWUpgradeContainer::OnFinishBtnClick() {
    // The Countdown chooses between finishing at once and asking first.
    Countdown(mInfo->EndBuildingTime).Finish([this] { OnYesFinishBtnClick(); }, [this] { AskToFinish(); });
}

void VWUpgradeContainer::Describe(Class<VWUpgradeContainer>& c) {
    c.Base<BuildingUpgradePanel>();
    FIELD(TacDungLabel).Needed();
    FIELD(NextValueLabel).Needed();
    FIELD(OpensLabel).Needed();
    FIELD(BusyLabel).Needed();
    FIELD(UpgradeYesBtn).Needed();
    // The one field here that a screen may lack, hence the test in ShowEffect.
    FIELD(NotifyUpgradeBuilding);
    METHOD(OnUpgradeBtnClick);
    METHOD(OnYesUpgradeBtnClick);
    METHOD(InstantBuilding);
    METHOD(OnNoUpgradeBtnClick);
    METHOD(OnFinishBtnClick);
}
COMPONENT(VWUpgradeContainer);

}  // namespace rovane
