#include "battle/screen/MissionMessageContainer.h"

#include <algorithm>

#include "app/ScreenSound.h"
#include "battle/control/GameManager.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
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
    const Ref<GameManager> battle = GameManager::Instance();
    return battle ? battle->FindVehicleAt(index) : nullptr;
}

// --- A new goal

void MissionMessageContainer::ShowMissionMessage(const Ref<MissionMessageHelper>& mission) {
    mIsShow = true;
    mMMHelper = mission;
    if (mDelayHide > 0) return;
    RefreshMissionMessage();
    Show(CompleteGroup, false);
    Show(FailGroup, false);
    Show(FX_HightLight, false);  // it shines once for each goal
    if (!ShowGoal()) return;
    SlideIn();
    Run(ShowHightLight(SlideTime));
    UpdateMission();
}

/// False: it has ended at once.
bool MissionMessageContainer::ShowGoal() {
    const MissionMessageHelper& mission = *mMMHelper;
    const Ref<GameManager> battle = GameManager::Instance();
    switch (mission.MissionMessageType) {
        case EMissionMessageType::Time:
            if (mission.Seconds <= 0) break;
            ShowTimer(mission.Seconds);
            return true;
        case EMissionMessageType::UnitHealth:
            if (!mission.UHealth) break;
            ShowBar(true);
            if (ProcessSlider) ProcessSlider->foreground->color = mission.progressColor;
            if (IconSprite) {
                IconSprite->atlas = mission.mAtlas ? mission.mAtlas : Atlas::GetDefault();
                IconSprite->spriteName = mission.mSpriteName;
            }
            return true;
        case EMissionMessageType::Message: ShowBar(false); return true;
        case EMissionMessageType::RepairVehicle:
        case EMissionMessageType::ProtectVehicle:
            mVehicleIndex = mission.VehicleIndex;
            if (mission.MissionMessageType == EMissionMessageType::RepairVehicle && battle)
                battle->SetRepairVehicle(mVehicleIndex, true);
            ShowTimer(mission.Seconds);
            ShowVehicleIcon();
            return true;
        case EMissionMessageType::BringAllVehicle:
            ShowTimer(mission.Seconds);
            ShowVehicles();
            return true;
        case EMissionMessageType::KillZombie:
            mNumZombie = 0;
            ShowKills();
            ShowTimer(mission.Seconds);
            return true;
        case EMissionMessageType::KillAllZombie:
            mNumZombie = curPercent = 0;
            mNumToKillZombie = battle ? battle->GetZombieCount() : 0;
            Show(ProcessSlider, false);
            Show(ProcessLabel, true);
            ShowPercent("{0:00}%");
            if (mNumToKillZombie >= 1) return true;
            Hide(EMissionEndType::Complete);
            return false;
    }
    Hide(EMissionEndType::End);
    return false;
}

void MissionMessageContainer::ShowTimer(float seconds) {
    mEndTime = mTimeMission = std::max(seconds, 0.0f);
    ShowBar(mTimeMission > 0);
}

void MissionMessageContainer::ShowBar(bool isShown) {
    Show(ProcessLabel, isShown);
    Show(ProcessSlider, isShown);
}

void MissionMessageContainer::ShowVehicleIcon() {
    const Ref<VehicleUnit> vehicle = FindVehicle(mVehicleIndex);
    if (vehicle && IconSprite) IconSprite->spriteName = vehicle->VehicleName;
}

void MissionMessageContainer::ShowVehicles() {
    VehicleIndexes = List<int>::Empty();
    if (const Ref<GameManager> battle = GameManager::Instance())
        for (const Ref<VehicleUnit>& vehicle : battle->GetVehicles()) {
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

void MissionMessageContainer::ShowKills() {
    if (CountLabel) CountLabel->text = L("Zombie2CLabel"_text, mNumZombie, mMMHelper->NumZombieKill);
}

void MissionMessageContainer::ShowPercent(const char* format) {
    if (ProcessLabel) ProcessLabel->text = Format(format, curPercent);
}

void MissionMessageContainer::SlideIn() {
    constexpr float Margin = 20;
    const Ref<Object> panel = &GetObject();
    panel->SetLocalPosition(Vec3(0));  // above the screen
    const float height = sizeContainerRoot ? sizeContainerRoot->GetSize().y : 0;
    TweenPosition::Begin(panel, SlideTime, {0, -Margin - height, 0});
}

Routine MissionMessageContainer::ShowHightLight(float delay) {
    co_await RealSeconds(delay);
    if (mIsShow) Show(FX_HightLight, true);
}

void MissionMessageContainer::RefreshMissionMessage() {
    if (mMMHelper && MessageLabel) MessageLabel->text = L(mMMHelper->Message) + mMMHelper->Count;
}

// --- Over time

void MissionMessageContainer::OnFrame() {
    if (mDelayHide > 0) {
        mDelayHide -= Time::Delta();
        if (mDelayHide > 0 || !mIsShow) return;
        mIsShow = bool(mMMHelper);  // its scene may have ended meanwhile
        if (mIsShow) ShowMissionMessage(mMMHelper);
    } else if (mIsShow) {
        UpdateMission();
    }
}

void MissionMessageContainer::UpdateMission() {
    if (!mMMHelper) return;
    switch (mMMHelper->MissionMessageType) {
        case EMissionMessageType::Time: return UpdateMissionTime(EMissionEndType::End);
        case EMissionMessageType::UnitHealth: return UpdateMissionUnitHealth();
        case EMissionMessageType::RepairVehicle:
        case EMissionMessageType::BringAllVehicle:
        case EMissionMessageType::ProtectVehicle:
            if (mTimeMission > 0) UpdateMissionTime(EMissionEndType::Complete);
            return;
        case EMissionMessageType::KillZombie:
            if (mTimeMission > 0) UpdateMissionTime(EMissionEndType::Fail);
            return;
        case EMissionMessageType::Message:
        case EMissionMessageType::KillAllZombie: return;
    }
}

void MissionMessageContainer::UpdateMissionTime(EMissionEndType end) {
    if (!mIsShow) return;
    const float before = mEndTime;
    mEndTime -= Time::Delta();
    const bool isOver = mEndTime <= 0;
    if (before <= LastSeconds && Floor(before) != Floor(mEndTime)) ScreenSound::Play("GUI_Tick");
    const int minutes = Floor(mEndTime / 60);
    if (ProcessLabel)
        ProcessLabel->text =
            isOver ? "0" : Format("{0:00}:{1:00}", minutes, Floor(mEndTime - float(minutes) * 60));
    if (ProcessSlider) {
        ProcessSlider->Set(isOver ? 0 : mEndTime / mTimeMission);
        if (ProcessLabel) ProcessLabel->color = ProcessSlider->background->color;
    }
    if (isOver) Hide(end);
}

void MissionMessageContainer::UpdateMissionUnitHealth() {
    const Ref<UnitHealth> health = mMMHelper->UHealth;
    if (!health) return Hide(EMissionEndType::End);
    if (ProcessSlider) ProcessSlider->Set(health->GetHpRatio());
    const int most = Truncate(health->MaxHP);
    const int left = health->HP < health->MaxHP ? RoundHalfEven(health->HP + 0.5f) : most;
    if (ProcessLabel) ProcessLabel->text = Format("{0} / {1}", left, most);
    if (health->HP <= 0) Hide(EMissionEndType::End);
}

// --- What happens in the battle

void MissionMessageContainer::OnZombieDie(int zombiesLeft, const Ref<ZombieBase>& zombie) {
    if (!mMMHelper || !mIsShow) return;
    const EMissionMessageType type = mMMHelper->MissionMessageType;
    if (type == EMissionMessageType::KillAllZombie) {
        ++mNumZombie;
        const int percent = mNumToKillZombie > 0 ? mNumZombie * 100 / mNumToKillZombie : 100;
        curPercent = std::max(curPercent, percent);  // more of them come, and it never falls
        ShowPercent("{0:00} %");
        if (zombiesLeft <= 0) Hide(EMissionEndType::Complete);
    }
    if (type != EMissionMessageType::KillZombie) return;
    if (!SpawnerBase::IsFromOneOf(mMMHelper->ListSpawners, zombie)) return;
    ++mNumZombie;
    ShowKills();
    if (mNumZombie >= mMMHelper->NumZombieKill) Hide(EMissionEndType::Complete);
}

void MissionMessageContainer::OnVehicleDie(int vehiclesLost) {
    constexpr float FadeTime = 0.2f;
    if (!mMMHelper || !mIsShow) return;
    if (mMMHelper->MissionMessageType == EMissionMessageType::ProtectVehicle) {
        const Ref<VehicleUnit> vehicle = FindVehicle(mVehicleIndex);
        if (vehicle && vehicle->IsDead()) Hide(EMissionEndType::Fail);
    }
    if (mMMHelper->MissionMessageType != EMissionMessageType::BringAllVehicle) return;
    for (int i = 0; i < std::min(VehicleIndexes.Count(), VehicleDie.Count()); ++i) {
        const Ref<VehicleUnit> vehicle = FindVehicle(VehicleIndexes[i]);
        if ((!vehicle || vehicle->IsDead()) && VehicleDie[i]->alpha <= 0)
            TweenAlpha::Begin(&VehicleDie[i]->GetObject(), FadeTime, 1);
    }
    if (vehiclesLost > mMMHelper->NumVehicleLose) Hide(EMissionEndType::Fail);
}

void MissionMessageContainer::OnSoldierDie() {
    if (!mMMHelper || !mIsShow || mMMHelper->MissionMessageType != EMissionMessageType::ProtectVehicle)
        return;
    const Ref<VehicleUnit> vehicle = FindVehicle(mVehicleIndex);
    if (!vehicle || (!vehicle->IsDead() && !vehicle->IsAllSoldierDied)) return;
    if (!vehicle->IsDead()) vehicle->Die();  // nobody is left to drive it; this may have failed the goal
    Hide(EMissionEndType::Fail);
}

// --- The end

void MissionMessageContainer::Hide(EMissionEndType end, float delayHide) {
    if (!IsActiveAndEnabled()) return;
    Show(FX_HightLight, false);
    if (!mIsShow) return;
    mIsShow = false;
    mDelayHide = delayHide;
    mEndTime = mTimeMission = 0;
    const Ref<GameManager> battle = GameManager::Instance();
    if (mMMHelper && mMMHelper->MissionMessageType == EMissionMessageType::RepairVehicle && battle)
        battle->SetRepairVehicle(mVehicleIndex, false);
    mVehicleIndex = -1;
    TweenPosition::Begin(&GetObject(), SlideTime, Vec3(0));

    Show(CompleteGroup, false);
    Show(FailGroup, false);
    if (end == EMissionEndType::Complete) ShowBadge(CompleteGroup);
    if (end == EMissionEndType::Fail) ShowBadge(FailGroup);
    if (mMMHelper) mMMHelper->GetObject().Send("OnMission" + NameOf(end));
}

void MissionMessageContainer::ShowBadge(const Ref<Object>& badge) const {
    if (!badge) return;
    badge->SetActive(true);
    badge->SetLocalScale(Vec3(2, 2, 1));
    TweenScale::Begin(badge, 0.3f, Vec3(1));
    if (const Ref<Widget> frame = Widget::FrameOf(*badge)) frame->alpha = 0;
    TweenAlpha::Begin(badge, 0.2f, 1);
}

void MissionMessageContainer::Describe(Class<MissionMessageContainer>& c) {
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
