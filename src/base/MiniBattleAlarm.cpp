#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/BuildingOnClickPanel.h"
#include "core/Clock.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/GamerData.h"
#include "data/player/MiniBattleInfo.h"
#include "engine/widgets/Label.h"
#include "player/tutorial/TutorialPopup.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/popups/PopupManager.h"
#include "ui/show/StaysInView.h"

// The alarm that calls the player to a small battle outside the fence. The battle itself: MiniMissions.cpp.
namespace rovane {

void BaseMapScreen::FindMiniBattle() {
    alarms.Note();
    mMiniBattle.clear();
    mReadyMiniBattle = isAlarmGiven = false;
    MiniBattleObj->SetActive(false);
    const Shared<MiniBattleInfo>& day = User().MiniBattleData;
    const auto cfg = Single<GameConfig>().OtherCfg->MiniBattleCfg;
    if (!day || !cfg) return;
    for (int i = 0; i < day->ListBattleInfo.Count() && i < cfg->MaxBattleInDay; ++i) {
        const auto& battle = day->ListBattleInfo[i];
        if (battle->IsWin) continue;
        const std::optional<DateTime> time = DateTime::Parse(battle->BattleTime);
        if (time) mMiniBattle = battle->MapName;
        if (time) mMiniBattleTime = *time;
        return;
    }
}

bool BaseMapScreen::IsUnderAlarm(const Widget& widget) const {
    return MiniBattleObj->IsActive() && Widget::FrameOf(*MiniBattleObj)->Overlaps(widget);
}

/// The buttons of a tapped building may lie there, and neither could be read.
static bool AreButtonsOver(const BuildingOnClickPanel& building, const Object& alarm) {
    if (!building.IsActiveAndEnabled()) return false;
    for (const Ref<StaysInView>& buttons : building.GetObject().GetAllInChildren<StaysInView>())
        if (Widget::FrameOf(buttons->GetObject())->Overlaps(*Widget::FrameOf(alarm))) return true;
    return false;
}

void BaseMapScreen::CheckMiniBattle() {
    if (alarms.HasNews()) FindMiniBattle();
    // It is shown when he can answer it. Between two lessons or windows it would only flash.
    constexpr float Quiet = 2;
    const Shared<GamerData>& gamer = User().Gamer;
    if (TutorialPopup::IsStrict() || !PopupManager::Instance()->IsFree() ||
        (gamer && AwaitsBuilding(gamer->CurTut, User())))
        busyAt = Time::Real();
    MiniBattleObj->SetActive(isAlarmGiven && Time::Real() > busyAt + Quiet &&
                             !AreButtonsOver(*BOCPanel, *MiniBattleObj));
    if (mReadyMiniBattle || mMiniBattle.empty() || ServerNow() < mMiniBattleTime) return;
    if (TutorialPopup::instance) return;  // a lesson comes first
    const Ref<BaseMapControler> map = BMControler();
    mReadyMiniBattle = map && map->PrepareMiniBattle(mMiniBattle);
}

void BaseMapScreen::ReadyMiniBattle() {
    mReadyMiniBattle = isAlarmGiven = true;
    MiniBattleName->key = "TenHienThi_" + mMiniBattle;
}

void BaseMapScreen::OnStartMiniBattleBtnClick() {
    if (const Ref<BaseMapControler> map = BMControler()) map->StartMiniBattle();
}

void BaseMapScreen::BackToBaseMap() {
    const Ref<BaseMapControler> map = BMControler();
    if (map && map->ReturnFromMiniMission()) return;
    CheckOnActiveScreen();  // the service was slower than he: his reward waits
}

}  // namespace rovane
