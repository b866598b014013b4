/*
 * Fills one mission mark from its data and keeps it up to date. Set takes the mission, looks up
 * its configuration and hides the mark when there is none or the mission is complete; otherwise
 * the mission type decides between a countdown, a counter with slider, or just a done or not done
 * icon. OnFrame redraws countdowns alone, so other changes show after the next Set. A click opens
 * the mission's popup and clears its new state.
 */
#include "worldmap/DailyMissionItem.h"

#include <algorithm>

#include "core/Clock.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/DailyMissionCfg.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/views/Popups.h"

namespace rovane {

/// Also a weapon or vehicle, of just that kind and level. Scrap is never asked back.
static bool Owns(const UserInfo& user, const PhanThuong& asked) {
    // The name's member pointer is a parameter, so one lambda serves weapons and vehicles. Levels
    // must be equal: a level 4 weapon does not answer for a level 3 one.
    const auto owns = [&asked](const auto& list, const auto& name) {
        return std::any_of(list.begin(), list.end(), [&](const auto& each) {
            return (*each).*name == asked.Name && each->Level == asked.Level;
        });
    };
    switch (asked.Loai) {
        case LoaiPhanThuong::Food:
        case LoaiPhanThuong::Survivor:
        case LoaiPhanThuong::Gem:
        case LoaiPhanThuong::VatPhamTieuThu:
        case LoaiPhanThuong::BluePrints: return user.GetOwnedAmount(asked) >= asked.Count;
        case LoaiPhanThuong::Weapon: return owns(user.ListWeapon, &WeaponData::WeaponName);
        case LoaiPhanThuong::Vehicle: return owns(user.ListVehicle, &VehicleData::Name);
        default: return true;
    }
}

static bool CanTrade(const DailyMissionInfo& mission) {
    // all_of is true for an empty list, so without the first test a trade that asks for nothing
    // would look done.
    const List<Shared<PhanThuong>>& asked = mission.ListItemProcess;
    return !asked.IsEmpty() && std::all_of(asked.begin(), asked.end(), [](const Shared<PhanThuong>& each) {
        return Owns(User(), *each);
    });
}

/// A trade looks done, too, as soon as it can be made.
static bool LooksDone(const DailyMissionInfo& mission) {
    switch (mission.MissionType) {
        case EDailyMissionType::Trader: return mission.HasAllItems();
        case EDailyMissionType::TraderStack: return CanTrade(mission);
        default: return mission.IsDone();
    }
}

void DailyMissionItem::Set(const Shared<DailyMissionInfo>& mission) {
    mData = mission;
    // Hidden before the early return below, so that a mark used again does not keep the badge of
    // its former mission.
    if (NotiSideMap) NotiSideMap->SetActive(false);
    mCfg = mission->FindCfg();
    GetObject().SetActive(mCfg && !mission->IsComplete);
    if (!mCfg || mission->IsComplete) return;

    if (NotiSideMap) NotiSideMap->SetActive(mission->isNew);
    NameLabel->text = GameConfig::GetDisplayName(
        mCfg->ShowInfoByCodeName ? mission->MissionName : std::string(NameOf(mission->MissionType)));
    const bool isCounted = mission->MissionType != EDailyMissionType::FindResource &&
                           mission->MissionType != EDailyMissionType::Trader &&
                           mission->MissionType != EDailyMissionType::TraderStack;
    ProcessSlider->GetObject().SetActive(isCounted);
    // A wait counts as counted only to keep its slider visible; its progress comes from time, not
    // from CountProcess.
    if (mission->MissionType == EDailyMissionType::Wait) return ShowWait();
    if (isCounted) {
        // Guards the division. The slider stops at full while the label gets the real count: 7 of
        // 5 fills the slider to 1, not 1.4.
        if (mCfg->CountNeed > 0)
            ProcessSlider->Set(float(std::min(mission->CountProcess, mCfg->CountNeed)) /
                               float(mCfg->CountNeed));
        ProcessLabel->text = GameConfig::FormatShortNumber(mission->CountProcess, 3) + "/" +
                             GameConfig::FormatShortNumber(mCfg->CountNeed, 3);
    }
    ShowDone(LooksDone(*mission));
}

void DailyMissionItem::ShowDone(bool isDone) {
    IconDoneSprite->GetObject().SetActive(isDone);
    IconSprite->GetObject().SetActive(!isDone);
}

void DailyMissionItem::ShowWait() {
    // TimeProcess is the moment the wait ends. The slider runs down: with TimeNeed 600 and 150
    // seconds left it stands at 0.25, and past the end it stays at 0.
    const TimeSpan remaining = std::max(TimeSpan(), mData->TimeProcess - ServerNow());
    if (mCfg->TimeNeed > 0) ProcessSlider->Set(float(remaining.TotalSeconds()) / float(mCfg->TimeNeed));
    ProcessLabel->text = GameConfig::FormatDuration(remaining, ETimeParse::Short);
    ShowDone(mData->IsDone());
}

void DailyMissionItem::OnFrame() {
    // mCfg is null for an unknown mission, and ShowWait reads it unchecked.
    if (mData && mCfg && mData->MissionType == EDailyMissionType::Wait) ShowWait();
}

void DailyMissionItem::OnClick() {
    if (!mData || mData->IsComplete) return;
    Popups::OpenDailyMission(mData);
    if (!mData->isNew) return;
    ServerApiClient::Instance()->UpdateIsNewDailyMission(mData);
    // Matched by ID, so the user's entry is updated even if it is another object than mData.
    for (const Shared<DailyMissionInfo>& mission : User().ListDailyMission)
        if (mission->ID == mData->ID) mission->isNew = false;
    if (NotiSideMap) NotiSideMap->SetActive(false);
}

void DailyMissionItem::Describe(Class<DailyMissionItem>& c) {
    FIELD(IconSprite).Needed();
    FIELD(IconDoneSprite).Needed();
    FIELD(NameLabel).Needed();
    FIELD(ProcessLabel).Needed();
    FIELD(ProcessSlider).Needed();
    FIELD(NotiSideMap);
    METHOD(OnClick);
}
COMPONENT(DailyMissionItem);

}  // namespace rovane
