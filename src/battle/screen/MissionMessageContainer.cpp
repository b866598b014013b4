/*
 * Takes a goal from its start to its stamp on one panel: ShowMissionMessage begins it, ShowGoal
 * lays out the parts its kind needs, UpdateMission redraws it on late frames and battle events,
 * and Hide slides it out once it reports an end. Two fields carry the state between them: mIsShow
 * says whether a goal is running here, mDelayHide how long the former one is still leaving. A goal
 * that comes during that delay has begun already, but it is laid out when OnLateFrame has counted
 * the delay down.
 */
#include "battle/screen/MissionMessageContainer.h"

#include <algorithm>
#include <utility>

#include "app/ScreenSound.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/mission/MissionGoal.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

constexpr float SlideTime = 0.3f;
constexpr float LastSeconds = 10;  // of a goal, which are counted aloud

static void Show(const Ref<Object>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}

static void Show(const Ref<Widget>& part, bool isShown) {
    if (part) part->GetObject().SetActive(isShown);
}

static Ref<VehicleUnit> FindVehicle(int index) {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    return units ? units->FindVehicleAt(index) : nullptr;
}

// The gate for the rest of the class: once mIsShow is false, a helper that is still held counts
// for nothing, so updates after the end do nothing.
std::shared_ptr<MissionGoal> MissionMessageContainer::GetGoal() const {
    return mIsShow && mMMHelper ? mMMHelper->GetGoal() : nullptr;
}

// --- A new goal

void MissionMessageContainer::ShowMissionMessage(const Ref<MissionMessageHelper>& mission) {
    if (GetGoal()) mMMHelper->Leave();
    mIsShow = true;
    mMMHelper = mission;
    mission->Begin();  // what happens counts, though the former goal may still be leaving
    // While the former goal slides out, the panel still bears its stamp; OnLateFrame calls
    // ShowGoal when the delay is over.
    if (mDelayHide <= 0) ShowGoal();
}

void MissionMessageContainer::ShowGoal() {
    const std::shared_ptr<MissionGoal> goal = GetGoal();
    if (!goal) return;
    RefreshMissionMessage();
    Show(CompleteGroup, false);
    Show(FailGroup, false);
    Show(FX_HightLight, false);  // it shines once for each goal
    // Taken before the first update, so that the tick compares with this goal's own time and not
    // with what the last one left.
    mEndTime = goal->GetSecondsLeft();
    switch (mMMHelper->MissionMessageType) {
        case EMissionMessageType::UnitHealth:
            ShowBar(true);
            if (ProcessSlider) ProcessSlider->foreground->color = mMMHelper->progressColor;
            if (IconSprite) {
                IconSprite->atlas = mMMHelper->mAtlas ? mMMHelper->mAtlas : Atlas::GetDefault();
                IconSprite->spriteName = mMMHelper->mSpriteName;
            }
            break;
        case EMissionMessageType::RepairVehicle:
        case EMissionMessageType::ProtectVehicle:
            ShowBar(goal->HasTime());
            if (const Ref<VehicleUnit> vehicle = FindVehicle(mMMHelper->VehicleIndex); vehicle && IconSprite)
                IconSprite->spriteName = vehicle->VehicleName;
            break;
        case EMissionMessageType::BringAllVehicle:
            ShowBar(goal->HasTime());
            ShowVehicles();
            break;
        case EMissionMessageType::KillAllZombie:
            // Only the slider goes: UpdateMission writes this kind's count into ProcessLabel.
            Show(ProcessSlider, false);
            Show(ProcessLabel, true);
            break;
        default: ShowBar(goal->HasTime());
    }
    // The last goal, of another battle perhaps, may have had no bar: this one's would lie over its words.
    if (const Ref<Grid> rows = MessageLabel->GetObject().GetInParents<Grid>()) rows->isRepositionDue = true;
    // Fills the parts before they are seen. It may also find the goal ended and call Hide, whose
    // slide out must not be overridden by SlideIn.
    UpdateMission();
    if (!mIsShow) return;  // it has ended at once
    SlideIn();
    Run(ShowHightLight(SlideTime));
}

void MissionMessageContainer::ShowBar(bool isShown) {
    Show(ProcessLabel, isShown);
    Show(ProcessSlider, isShown);
}

void MissionMessageContainer::ShowVehicles() {
    // Position i means the same vehicle in VehicleIndexes, VehiclesSp and VehicleDie. Skipped
    // vehicles take no position, and the list stops when the pictures run out: two fit vehicles
    // and three pictures leave pictures 0 and 1 shown and 2 hidden.
    VehicleIndexes = List<int>::Empty();
    if (const Ref<UnitRegister> units = UnitRegister::Instance())
        for (const Ref<VehicleUnit>& vehicle : units->GetVehicles()) {
            if (!vehicle || vehicle->TeamID != 0 || vehicle->IsDead() || !vehicle->IsActiveAndEnabled())
                continue;
            if (VehicleIndexes.Count() == VehiclesSp.Count()) break;
            VehiclesSp[VehicleIndexes.Count()]->spriteName = vehicle->VehicleName;
            VehicleIndexes.Add(vehicle->VIndex);
        }
    for (int i = 0; i < VehiclesSp.Count(); ++i) Show(VehiclesSp[i], i < VehicleIndexes.Count());
    for (const Ref<Sprite>& mark : VehicleDie) mark->alpha = 0;
    if (gridVehicle) gridVehicle->Reposition();
}

void MissionMessageContainer::SlideIn() {
    constexpr float Margin = 20;
    const Ref<Object> panel = &GetObject();
    panel->SetLocalPosition(Vec3(0));  // above the screen
    const float height = sizeContainerRoot ? sizeContainerRoot->GetSize().y : 0;
    // Moves down by its own height and the margin: a height of 80 ends at y = -100. Hide returns
    // it to 0, the place it started from.
    TweenPosition::Begin(panel, SlideTime, {0, -Margin - height, 0});
}

Routine MissionMessageContainer::ShowHightLight(float delay) {
    co_await RealSeconds(delay);
    // The goal may have ended during the delay, and its end has already put the light out.
    if (mIsShow) Show(FX_HightLight, true);
}

void MissionMessageContainer::RefreshMissionMessage() {
    if (mMMHelper && MessageLabel) MessageLabel->text = L(mMMHelper->Message) + mMMHelper->Count;
}

// --- Over time

void MissionMessageContainer::OnLateFrame() {
    if (mDelayHide > 0) {
        mDelayHide -= Time::Delta();
        if (mDelayHide <= 0) ShowGoal();
    } else {
        UpdateMission();
    }
}

void MissionMessageContainer::UpdateMission() {
    const std::shared_ptr<MissionGoal> goal = GetGoal();
    if (!goal) return;
    const EMissionMessageType type = mMMHelper->MissionMessageType;
    if (type == EMissionMessageType::UnitHealth)
        UpdateMissionUnitHealth();
    else if (goal->HasTime())
        UpdateMissionTime(*goal);
    const bool isPercent = type == EMissionMessageType::KillAllZombie;
    // Comes after the time, so for KillAllZombie the count is what remains in ProcessLabel; the
    // other kinds have CountLabel for it.
    if (const Ref<Label>& label = isPercent ? ProcessLabel : CountLabel) label->text = goal->GetCount();
    // Hide clears mIsShow, so the next update finds no goal and the end is reported once.
    if (goal->GetEnd()) Hide(*goal->GetEnd());
}

void MissionMessageContainer::UpdateMissionTime(const MissionGoal& goal) {
    const float before = std::exchange(mEndTime, goal.GetSecondsLeft());
    // Ticks when the whole second changes: 9.02 to 8.98 goes from 9 to 8 and sounds, 8.98 to 8.95
    // does not. The step from 10.01 to 9.99 is silent, as the time before it was still above ten.
    if (before <= LastSeconds && Floor(before) != Floor(mEndTime)) ScreenSound::Play("GUI_Tick"_sound);
    if (ProcessLabel) ProcessLabel->text = goal.GetTimeText();
    if (!ProcessSlider) return;
    ProcessSlider->Set(goal.GetTimeShare());
    if (ProcessLabel) ProcessLabel->color = ProcessSlider->background->color;
}

void MissionMessageContainer::UpdateMissionUnitHealth() {
    const Ref<UnitHealth>& health = mMMHelper->UHealth;
    if (!health) return;
    if (ProcessSlider) ProcessSlider->Set(health->GetHpRatio());
    const int most = Truncate(health->MaxHP);
    // Adding a half keeps a last sliver visible: 0.3 becomes 0.8 and shows 1, while 0 becomes 0.5,
    // which goes to the even 0. At full health both numbers are the same truncated maximum.
    const int left = health->HP < health->MaxHP ? RoundHalfEven(health->HP + 0.5f) : most;
    if (ProcessLabel) ProcessLabel->text = Format("{0} / {1}", left, most);
}

void MissionMessageContainer::OnVehicleDie(int) {
    MarkLostVehicles();
    UpdateMission();
}

void MissionMessageContainer::MarkLostVehicles() {
    constexpr float FadeTime = 0.2f;
    for (int i = 0; i < std::min(VehicleIndexes.Count(), VehicleDie.Count()); ++i) {
        const Ref<VehicleUnit> vehicle = FindVehicle(VehicleIndexes[i]);
        // A vehicle that can't be found counts as lost. The alpha test leaves a cross alone once
        // it has begun to appear, so a later loss does not restart it; ShowVehicles sets them back
        // to 0.
        if ((!vehicle || vehicle->IsDead()) && VehicleDie[i]->alpha <= 0)
            TweenAlpha::Begin(&VehicleDie[i]->GetObject(), FadeTime, 1);
    }
}

// --- The end

void MissionMessageContainer::Hide(EMissionEndType end, float delayHide) {
    // A panel put away by Clear is inactive and has nothing to end.
    if (!IsActiveAndEnabled()) return;
    Show(FX_HightLight, false);
    if (!mIsShow) return;
    // Set before the goal is told: if End leads straight to the next goal, ShowMissionMessage
    // finds none to leave and a delay to wait for.
    mIsShow = false;
    mDelayHide = delayHide;
    TweenPosition::Begin(&GetObject(), SlideTime, Vec3(0));

    Show(CompleteGroup, false);
    Show(FailGroup, false);
    if (end == EMissionEndType::Complete) ShowBadge(CompleteGroup);
    if (end == EMissionEndType::Fail) ShowBadge(FailGroup);
    // The End type gets no stamp, but the helper hears of it like the others.
    if (mMMHelper) mMMHelper->End(end);
}

void MissionMessageContainer::Clear() {
    // Leaves the goal without an end, unlike Hide. With the delay at 0 the next goal is laid out
    // at once.
    if (GetGoal()) mMMHelper->Leave();
    mMMHelper = nullptr;
    mIsShow = false;
    mDelayHide = 0;
    GetObject().SetActive(false);
}

void MissionMessageContainer::ShowBadge(const Ref<Object>& badge) const {
    if (!badge) return;
    badge->SetActive(true);
    // Falls onto the panel: from double size and invisible to its own size and full alpha.
    badge->SetLocalScale(Vec3(2, 2, 1));
    TweenScale::Begin(badge, 0.3f, Vec3(1));
    if (const Ref<Widget> frame = Widget::FrameOf(*badge)) frame->alpha = 0;
    TweenAlpha::Begin(badge, 0.2f, 1);
}

void MissionMessageContainer::Describe(Class<MissionMessageContainer>& c) {
    // ShowGoal uses this label untested, hence needed; the optional single parts are tested before
    // use, and the lists may be empty.
    FIELD(MessageLabel).Needed();
    FIELD(ProcessLabel);
    FIELD(ProcessSlider);
    FIELD(CompleteGroup);
    FIELD(FailGroup);
    FIELD(IconSprite);
    FIELD(CountLabel);
    FIELD(VehiclesSp);
    FIELD(VehicleDie);
    FIELD(gridVehicle);
    FIELD(FX_HightLight);
    FIELD(sizeContainerRoot).Needed();
    METHOD(RefreshMissionMessage);
}
COMPONENT(MissionMessageContainer);

}  // namespace rovane
