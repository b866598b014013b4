/*
 * Runs the weapon workshop's upgrade panel. HasFood splits the idle state in two: with enough food
 * the timed upgrade is offered, without it the instant one for gems, and the confirmed question
 * follows the same test. SetGUI chooses what is shown and is called again after a start or a
 * finish; OnFrame keeps the countdown going in between. A building must have been accepted by
 * SetGUI before the buttons are used.
 */
#include "base/WeaponWorkshopUpgradeContainer.h"

#include "base/BuildingWork.h"
#include "base/UpgradeSteps.h"
#include "core/Host.h"
#include "core/Texts.h"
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
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/tools/Countdown.h"

namespace rovane {

static UserInfo& User() {
    return *Single<Session>().user;
}

static void Show(const Ref<Button>& button, bool isShown) {
    button->GetObject().SetActive(isShown);
}

Shared<ResourcesValue> WeaponWorkshopUpgradeContainer::GetCost() const {
    return mCfg->GetUpgradeCostByLevel(mInfo->Level);
}

// Also false when there is no cost or no player data yet. Food equal to the cost is enough.
bool WeaponWorkshopUpgradeContainer::HasFood() const {
    const Shared<ResourcesValue> cost = GetCost();
    return cost && User().Gamer && User().Gamer->Food >= cost->Food;
}

void WeaponWorkshopUpgradeContainer::SetGUI(const Shared<BuildingInfo>& info) {
    // Nothing changes for null, which is what a refused upgrade passes in, or for a building
    // without a configuration.
    const Shared<BuildingCfg> cfg = info ? Single<GameConfig>().m_buildingCfg.Find(info->Name) : nullptr;
    if (!cfg) return;
    mInfo = info;
    mCfg = cfg;
    mNeedUpdateTime = false;
    const std::int64_t now = mCfg->GetValueByLevel(info->Level),
                       next = mCfg->GetValueByLevel(info->Level + 1);
    // A negative value means that there is no next level, and the present one stands alone. Values
    // of 10 and 12 show 10 with a coloured +2.
    ValueLabel->text = next < 0 ? std::to_string(now) : Format("{0}  [77ff00]+{1}[-]", now, next - now);

    const bool isHighest = info->Level >= mCfg->UpgradeCostByLevel.Count();
    MaxGroup->SetActive(isHighest);
    NormalGroup->SetActive(!isHighest);
    // The rest concerns only the group just hidden. The countdown was already stopped above, so
    // none runs on at the highest level.
    if (isHighest) return;
    const bool isBuilt = info->EndBuildingTime != DateTime();
    FinishGroup->SetActive(isBuilt);
    UpgradeGroup->SetActive(!isBuilt && GetCost());
    YesNoUpgradeObj->SetActive(false);
    YesNoFinishObj->SetActive(false);
    if (isBuilt) {
        Show(FinishBtn, true);
        // Shows the time without requesting the finish, which could lead back into SetGUI.
        UpdateBuildTime(false);
    } else if (GetCost()) {
        ShowIdle();
    }
}

void WeaponWorkshopUpgradeContainer::ShowIdle() {
    const ResourcesValue& cost = *GetCost();
    FoodLabel->text = std::to_string(cost.Food);
    FoodLabel->color = HasFood() ? Color(0, 1, 0, 1) : Color(1, 0, 0, 1);
    // Only the label for the button that ShowStart will show is written: the duration for the
    // timed upgrade, or the gems for the instant one.
    if (HasFood())
        TimeUpgradeLabel->text =
            GameConfig::FormatDuration(TimeSpan::FromSeconds(cost.Time), ETimeParse::Long);
    else
        GemInstantLabel->text = std::to_string(GameConfig::GetGemCost(cost.Scraps, cost.Food, cost.Time));
    ShowStart();
    NotifyLabel->text = FindHeadquartersNeed(*mInfo, *mCfg).value_or("");
    NotifyLabel->GetObject().SetActive(!NotifyLabel->text.empty());
    // Headquarters that are too low lock both buttons, so the question cannot be opened. No need
    // at all and a need that is met both give an empty text.
    UpgradeBtn->isInteractable = InstantBtn->isInteractable = NotifyLabel->text.empty();
}

// Exactly one of the two is shown. Food is tested anew, so after a No the button fits what the
// player has by then.
void WeaponWorkshopUpgradeContainer::ShowStart() {
    Show(UpgradeBtn, HasFood());
    Show(InstantBtn, !HasFood());
}

void WeaponWorkshopUpgradeContainer::OnUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(true);
    // Either button may have been the one on show, so both give way to the question.
    Show(UpgradeBtn, false);
    Show(InstantBtn, false);
}

void WeaponWorkshopUpgradeContainer::OnNoUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(false);
    ShowStart();
}

void WeaponWorkshopUpgradeContainer::OnYesUpgradeBtnClick() {
    // Whether it is instant is decided at the Yes, not when the question was opened. For a cost of
    // 300, a player with 300 food starts the timed upgrade, and one with 299 the instant one.
    SetGUI(BeginUpgrade(mInfo->ID, !HasFood()));
}

void WeaponWorkshopUpgradeContainer::UpdateBuildTime(bool sendRequest) {
    const Countdown countdown(mInfo->EndBuildingTime);
    // Set before the request below, so that the finish is asked for once and not on each beat,
    // even if it fails.
    mNeedUpdateTime = !countdown.IsOver();
    ShowWait(countdown, GetCost(), GemFinishLabel, GemIconSprite, TimeSlider, TimeSliderLabel);
    if (countdown.IsOver() && sendRequest) OnYesFinishBtnClick();
}

void WeaponWorkshopUpgradeContainer::OnFrame() {
    // Outside a countdown the beat isn't even asked.
    if (mNeedUpdateTime && beat.IsDue()) UpdateBuildTime(true);
}

void WeaponWorkshopUpgradeContainer::OnFinishBtnClick() {
    // The question opens whatever time is left; FinishWork settles the outcome after the Yes.
    YesNoFinishObj->SetActive(true);
    Show(FinishBtn, false);
}

void WeaponWorkshopUpgradeContainer::OnYesFinishBtnClick() {
    // Redraws from the player's list, not from the building held so far, and only if the finish
    // succeeded.
    if (FinishWork(mInfo)) SetGUI(FindById(&BuildingInfo::ID, mInfo->ID, User().ListBuilding));
}

void WeaponWorkshopUpgradeContainer::OnNoFinishBtnClick() {
    YesNoFinishObj->SetActive(false);
    Show(FinishBtn, true);
}

void WeaponWorkshopUpgradeContainer::Describe(Class<WeaponWorkshopUpgradeContainer>& c) {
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
    FIELD(OldModel);
    FIELD(NewModel);
    METHOD(OnUpgradeBtnClick);
    METHOD(OnYesUpgradeBtnClick);
    METHOD(OnNoUpgradeBtnClick);
    METHOD(OnFinishBtnClick);
    METHOD(OnYesFinishBtnClick);
    METHOD(OnNoFinishBtnClick);
}
COMPONENT(WeaponWorkshopUpgradeContainer);

}  // namespace rovane
