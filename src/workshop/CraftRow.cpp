/*
 * Fills one row of a craft list, which is in one of two states: ShowPlan turns on the group with
 * costs and duration, ShowWait the one with the countdown, and each turns the other off. SetPlan
 * has to run before them, since it decides whether an open question survives the refill. In both
 * groups a button and its yes/no pair take turns. Clicks fire events or take a question back, and
 * the owner decides what follows, with Pay to charge the cost.
 */
#include "workshop/CraftRow.h"

#include <utility>

#include "core/Format.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/player/BuildingInfo.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/RequirementItem.h"
#include "ui/lists/Cells.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"

namespace rovane {

void CraftRow::ShowCraftBtn(bool isAsking) {
    CraftBtn->SetActive(!isAsking);
    YesNoCraft->SetActive(isAsking);
}

void CraftRow::ShowFinishBtn(bool isAsking) {
    FinishBtn->SetActive(!isAsking);
    YesNoFinish->SetActive(isAsking);
}

void CraftRow::SetPlan(const BlueprintData& plan, bool isAtWork) {
    // The text serves as a key. While name, levels and state are the same, a refill leaves the
    // questions alone; when isAtWork flips, for one, both are closed. OnDisable empties the key,
    // so a row that comes back starts without a question.
    const std::string now = Format("{0} {1} {2} {3}", plan.Name, plan.Level, plan.BaseLevel, isAtWork);
    if (std::exchange(shown, now) == now) return;
    ShowCraftBtn(false);
    ShowFinishBtn(false);
}

bool CraftRow::ShowPlan(const RequirementInfo& need, const char* workshop, const char* message) {
    CraftGroup->SetActive(true);
    FinishGroup->SetActive(false);
    TimeCraftLabel->text = GameConfig::FormatDuration(TimeSpan::FromSeconds(need.Time), ETimeParse::Long);

    List<Shared<PhanThuong>> costs = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& cost : need.ListComponent)
        if (cost->Loai != LoaiPhanThuong::BluePrints) costs.Add(cost);  // the row itself shows it
    // Counted after the blueprints are left out, so that cells[i] and costs[i] belong together.
    const List<Ref<RequirementItem>> cells = ShowCells<RequirementItem>(ItemRootRI, costs.Count());
    bool isShort = false;
    // With |= setData runs for every cell; a short-circuiting || would leave the cells after the
    // first shortage unfilled.
    for (int i = 0; i < costs.Count(); ++i) isShort |= cells[i]->setData(costs[i]);

    const Shared<BuildingInfo> building = User().FindBuilding(workshop);
    // A missing building counts as level 0. With a need of 3 and a workshop at 2 the row is
    // closed, and the label ends in 3.
    const bool isOpen = need.WorkShopLvl <= (building ? building->Level : 0);
    NotifyLabel->text = isOpen ? "" : L(message) + std::to_string(need.WorkShopLvl);
    // An open question stays only while the workshop is high enough. Otherwise this call brings
    // the button back, so the line that hides it must come after.
    ShowCraftBtn(isOpen && YesNoCraft->IsActiveSelf());
    if (!isOpen) CraftBtn->SetActive(false);
    return isShort;
}

bool CraftRow::ShowWait(DateTime end, const Shared<RequirementInfo>& need, ETimeParse style) {
    const Countdown countdown(end);
    CraftGroup->SetActive(false);
    FinishGroup->SetActive(true);
    NotifyLabel->text = "";
    countdown.ShowPrice(GemFinishLabel, GemIconSprite);
    countdown.ShowTime(TimeSliderLabel, style);
    countdown.ShowShare(TimeSlider, need ? need->Time : 0);
    return !countdown.IsOver();
}

bool CraftRow::Pay(const List<Shared<PhanThuong>>& cost, const char* section) {
    const std::string refusal = User().PayCost(cost);
    // PayCost answers with the reason for a refusal; an empty text means that the cost is paid.
    if (refusal.empty()) return true;
    ServerApiClient::Instance()->GetUserInfo({"gamer", "vatphamtieuthu", "blueprint", section}, true);
    ShowRefusal(refusal);
    return false;
}

void CraftRow::Describe(Class<CraftRow>& c) {
    FIELD(TimeCraftLabel).Needed();
    FIELD(GemFinishLabel).Needed();
    FIELD(TimeSliderLabel).Needed();
    FIELD(NotifyLabel).Needed();
    FIELD(GemIconSprite).Needed();
    FIELD(TimeSlider).Needed();
    FIELD(CraftBtn).Needed();
    FIELD(FinishBtn).Needed();
    FIELD(YesNoFinish).Needed();
    FIELD(YesNoCraft).Needed();
    FIELD(CraftGroup).Needed();
    FIELD(FinishGroup).Needed();
    FIELD(ItemRootRI).Needed();
    METHOD(OnCraftBtnClick);
    METHOD(OnYesCraftClick);
    METHOD(OnNoCraftClick);
    METHOD(OnFinishBtnClick);
    METHOD(OnYesFinishClick);
    METHOD(OnNoFinishClick);
}
COMPONENT(CraftRow);

}  // namespace rovane
