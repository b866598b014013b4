#include "worldmap/DailyMissionItem.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/DailyMissionCfg.h"
#include "data/player/DailyMissionInfo.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "net/views/Popups.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

/// The player has all that a trader asks for. Scrap is never asked back.
static bool CanTrade(const DailyMissionInfo& mission) {
    const UserInfo& user = *Single<Session>().user;
    return !mission.ListItemProcess.IsEmpty() &&
           std::all_of(mission.ListItemProcess.begin(), mission.ListItemProcess.end(),
                       [&](const Shared<PhanThuong>& asked) {
                           return asked->Loai == LoaiPhanThuong::Scrap || user.CanAfford({asked});
                       });
}

void DailyMissionItem::Set(const Shared<DailyMissionInfo>& mission) {
    mData = mission;
    if (NotiSideMap) NotiSideMap->SetActive(false);
    const GameConfig& config = Single<GameConfig>();
    mCfg = config.DicDailyMissionCfg.Find(mission->MissionName);
    if (!mCfg) mCfg = config.DicMapMissionCfg.Find(mission->MissionName);
    GetObject().SetActive(mCfg && !mission->IsComplete);
    if (!mCfg || mission->IsComplete) return;

    if (NotiSideMap) NotiSideMap->SetActive(mission->isNew);
    NameLabel->text = GameConfig::GetDisplayName(
        mCfg->ShowInfoByCodeName ? mission->MissionName : std::string(NameOf(mission->MissionType)));
    const bool isCounted = mission->MissionType != EDailyMissionType::FindResource &&
                           mission->MissionType != EDailyMissionType::Trader &&
                           mission->MissionType != EDailyMissionType::TraderStack;
    ProcessSlider->GetObject().SetActive(isCounted);
    if (mission->MissionType == EDailyMissionType::Wait) return ShowWait();
    if (isCounted) {
        if (mCfg->CountNeed > 0)
            ProcessSlider->Set(float(std::min(mission->CountProcess, mCfg->CountNeed)) /
                               float(mCfg->CountNeed));
        ProcessLabel->text = GameConfig::FormatShortNumber(mission->CountProcess, 3) + "/" +
                             GameConfig::FormatShortNumber(mCfg->CountNeed, 3);
    }
    ShowDone(mission->MissionType == EDailyMissionType::TraderStack ? CanTrade(*mission)
                                                                    : mission->CanComplete());
}

void DailyMissionItem::ShowDone(bool isDone) {
    IconDoneSprite->GetObject().SetActive(isDone);
    IconSprite->GetObject().SetActive(!isDone);
}

void DailyMissionItem::ShowWait() {
    const TimeSpan remaining = std::max(TimeSpan(), mData->TimeProcess - ServerNow());
    if (mCfg->TimeNeed > 0) ProcessSlider->Set(float(remaining.TotalSeconds()) / float(mCfg->TimeNeed));
    ProcessLabel->text = GameConfig::FormatDuration(remaining, ETimeParse::Short);
    ShowDone(remaining.ticks == 0);
}

void DailyMissionItem::OnFrame() {
    if (mData && mCfg && mData->MissionType == EDailyMissionType::Wait) ShowWait();
}

void DailyMissionItem::OnClick() {
    if (!mData || mData->IsComplete) return;
    if (!Popups::OpenDailyMission) return SayNotYet();
    Popups::OpenDailyMission(mData);
    if (!mData->isNew) return;
    ServerApiClient::Instance()->UpdateIsNewDailyMission(mData);
    for (const Shared<DailyMissionInfo>& mission : Single<Session>().user->ListDailyMission)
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
