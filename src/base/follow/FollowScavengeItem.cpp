/*
 * Shows how long a scavenging trip still takes, as text, slider and gem price, and asks the server
 * to end it when the button is tapped. SetData stores the trip and refreshes at once; OnFrame then
 * repeats UpdateTime on the beat while mCheckUpdate says that time is left. The refresh that finds
 * the time over starts the pulse and ends the polling, so a new trip needs SetData again.
 */
#include "base/follow/FollowScavengeItem.h"

#include "base/BaseMapScreen.h"
#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/MapScavengeData.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/tools/Countdown.h"

namespace rovane {

void FollowScavengeItem::SetFollow(const Ref<Object>& hut) {
    Follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    Follow->SetTarget(hut);
}

void FollowScavengeItem::SetData(const Shared<ScavengerData>& data) {
    mScavengeData = data;
    mScavengeCfg =
        FindById(&CropScavengeConfig::Name, data->LocationNow, Single<GameConfig>().OtherCfg->ListCropConfig);
    UpdateTime();
}

void FollowScavengeItem::UpdateTime() {
    // Text that does not parse becomes a default DateTime, so the countdown has a value either
    // way.
    const Countdown countdown(DateTime::Parse(mScavengeData->LastTimeScavengerComplete).value_or(DateTime()));
    mCheckUpdate = !countdown.IsOver();
    TimeSlider->GetObject().SetActive(mCheckUpdate);
    GemGroupObj->SetActive(countdown.gems > 0);
    GemLabel->text = std::to_string(countdown.gems);
    countdown.ShowTime(lbTime);
    countdown.ShowShare(TimeSlider, mScavengeCfg ? mScavengeCfg->Duration : 0);
    Tween(countdown.IsOver());
}

void FollowScavengeItem::Tween(bool isTween) {
    // Without this return, a repeated SetData would jerk a running pulse back to scale 1.
    if (pulse->IsEnabled() == isTween) return;
    // A pulse stopped halfway would otherwise leave the item at an in-between size.
    GetObject().SetLocalScale(Vec3(1));
    pulse->SetEnabled(isTween);
}

void FollowScavengeItem::OnFrame() {
    if (mCheckUpdate && beat.IsDue()) UpdateTime();
}

void FollowScavengeItem::OnFinishBtnClick() {
    if (ShowRefusal(User().CheckScavengeReward({}))) return;
    ServerApiClient::Instance()->FinishScavengerLocation();
}

void FollowScavengeItem::Describe(Class<FollowScavengeItem>& c) {
    FIELD(TimeSlider).Needed();
    FIELD(Follow).Needed();
    FIELD(lbTime).Needed();
    FIELD(GemLabel).Needed();
    FIELD(GemGroupObj).Needed();
    FIELD(pulse).Needed();
    METHOD(OnFinishBtnClick);
}
COMPONENT(FollowScavengeItem);

}  // namespace rovane
