/*
 * Keeps a building's upgrade panel in step with the player's data. SetGUI chooses between the
 * highest level, a running build and the idle state. OnFrame draws the panel anew when building
 * data has changed, and once a second updates a running countdown, which asks for the finish when
 * time is up. Derived panels supply the effect, the start buttons and the upgrade question, and
 * begin work through BeginUpgrade.
 */
#include "workshop/BuildingUpgradePanel.h"

#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/tools/Countdown.h"
#include "workshop/BuildingWork.h"
#include "workshop/BusyWorkshop.h"

namespace rovane {

void BuildingUpgradePanel::Show(const Ref<Button>& button, bool isShown) {
    button->GetObject().SetActive(isShown);
}

Shared<ResourcesValue> BuildingUpgradePanel::GetCost() const {
    // Needs both the record and its configuration, which SetGUI sets together.
    return mCfg->GetUpgradeCostByLevel(mInfo->Level);
}

bool BuildingUpgradePanel::HasFood() const {
    const Shared<ResourcesValue> cost = GetCost();
    // Exactly the price is enough. No cost, or no player data yet, counts as not enough.
    return cost && User().Gamer && User().Gamer->Food >= cost->Food;
}

// --- what it shows

void BuildingUpgradePanel::SetGUI(const Shared<BuildingInfo>& info) {
    const Shared<BuildingCfg> cfg = info ? Single<GameConfig>().m_buildingCfg.Find(info->Name) : nullptr;
    // Without a record or its configuration the panel keeps what it showed before.
    if (!cfg) return;
    mInfo = info;
    // Marks the present data as shown. A change made by the panel itself, such as an upgrade just
    // begun, is thereby not reported again in OnFrame.
    buildings.Note();
    mCfg = cfg;
    // Stops the old countdown. Only UpdateBuildTime starts it again, so the highest level and the
    // idle state leave it off.
    mNeedUpdateTime = false;
    ShowEffect();

    const bool isHighest = mCfg->IsHighest(info->Level);
    MaxGroup->SetActive(isHighest);
    NormalGroup->SetActive(!isHighest);
    if (isHighest) return;
    // Here isBuilt means under construction, told by an end time other than the default.
    const bool isBuilt = info->EndBuildingTime != DateTime();
    FinishGroup->SetActive(isBuilt);
    // With no build running and no cost, neither group is seen.
    UpgradeGroup->SetActive(!isBuilt && GetCost());
    YesNoUpgradeObj->SetActive(false);
    YesNoFinishObj->SetActive(false);
    if (isBuilt) {
        Show(FinishBtn, true);
        // Only draws. With true, an elapsed build would be finished from inside SetGUI, which
        // OnYesFinishBtnClick itself calls.
        UpdateBuildTime(false);
    } else if (GetCost()) {
        ShowIdle();
    }
}

void BuildingUpgradePanel::ShowIdle() {
    // SetGUI comes here only when there is a cost, so it can be dereferenced.
    const ResourcesValue& cost = *GetCost();
    TimeUpgradeLabel->text = GameConfig::FormatDuration(TimeSpan::FromSeconds(cost.Time), ETimeParse::Long);
    FoodLabel->text = std::to_string(cost.Food);
    FoodLabel->color = HasFood() ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
    // The gem price is worked out only when food falls short.
    if (!HasFood())
        GemInstantLabel->text = std::to_string(GameConfig::GetGemCost(cost.Scraps, cost.Food, cost.Time));
    // One text decides all that follows: empty hides the label and leaves the button unlocked,
    // anything else shows the reason and locks it.
    NotifyLabel->text = FindUnmetNeed();
    NotifyLabel->GetObject().SetActive(!NotifyLabel->text.empty());
    ShowLocked(&UpgradeBtn->GetObject(), !NotifyLabel->text.empty());
    ShowStart();
}

std::string BuildingUpgradePanel::FindUnmetNeed() const {
    return TellMissingHeadquarters(*mCfg, mInfo->Level);
}

// --- an upgrade begins, is waited for, and ends

void BuildingUpgradePanel::BeginUpgrade(bool instant) {
    // After a refusal BeginWork returns null, and the panel stays as it is.
    if (const Shared<BuildingInfo> upgraded = BeginWork(mInfo->ID, instant)) SetGUI(upgraded);
}

void BuildingUpgradePanel::UpdateBuildTime(bool sendRequest) {
    const Countdown countdown(mInfo->EndBuildingTime);
    const Shared<ResourcesValue> cost = GetCost();
    // Turns false before the request below, so an elapsed build is not asked for again every
    // second.
    mNeedUpdateTime = !countdown.IsOver();
    countdown.ShowPrice(GemFinishLabel, GemIconSprite);
    // The cost's time is taken as the whole length of the build, or 0 if there is no cost.
    countdown.ShowShare(TimeSlider, cost ? cost->Time : 0);
    if (!countdown.IsOver()) return countdown.ShowTime(TimeSliderLabel);
    TimeSliderLabel->text = std::string("0");  // g++ 12 warns of the plain text
    // While a reply is on its way, that is left to the timers of the base.
    if (sendRequest && !ServerApiClient::Instance()->IsWaiting()) OnYesFinishBtnClick();
}

/// A question that the player is looking at stays, if it still makes sense.
void BuildingUpgradePanel::ShowNews() {
    // Read before SetGUI, which hides both questions.
    const bool asksToUpgrade = YesNoUpgradeObj->IsActive(), asksToFinish = YesNoFinishObj->IsActive();
    SetGUI(FindById(&BuildingInfo::ID, mInfo->ID, User().ListBuilding));
    if (asksToUpgrade && UpgradeGroup->IsActive()) AskToUpgrade();
    if (asksToFinish && FinishGroup->IsActive()) AskToFinish();
}

void BuildingUpgradePanel::OnFrame() {
    // News come first, because SetGUI may stop the countdown that the next line tests.
    if (mInfo && buildings.HasNews()) ShowNews();
    // The flag is tested before the beat, so the beat adds up time only while a build is counting
    // down.
    if (mNeedUpdateTime && beat.IsDue()) UpdateBuildTime(true);
}

void BuildingUpgradePanel::AskToFinish() {
    YesNoFinishObj->SetActive(true);
    // The question takes the button's place until No is pressed or SetGUI shows a running build
    // again.
    Show(FinishBtn, false);
}

void BuildingUpgradePanel::OnYesFinishBtnClick() {
    // FinishWork acts on the record in the player's list, which need not be the object held here,
    // so it is looked up again by its id. A refusal leaves the panel as it is.
    if (FinishWork(mInfo)) SetGUI(FindById(&BuildingInfo::ID, mInfo->ID, User().ListBuilding));
}

void BuildingUpgradePanel::OnNoFinishBtnClick() {
    YesNoFinishObj->SetActive(false);
    Show(FinishBtn, true);
}

void BuildingUpgradePanel::Describe(Class<BuildingUpgradePanel>& c) {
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
    METHOD(OnYesFinishBtnClick);
    METHOD(OnNoFinishBtnClick);
}

}  // namespace rovane
