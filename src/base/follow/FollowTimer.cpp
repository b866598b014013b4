/*
 * Runs the countdown that the timers over buildings share. A derived class supplies the end time
 * and the early finish, and calls Begin to attach the widget and start. UpdateTime then refreshes
 * price, texts and sliders; OnFrame repeats it while isCounting is set, and OnTimeUp follows once
 * when a running count ends.
 */
#include "base/follow/FollowTimer.h"

#include <utility>

#include "base/BaseMapScreen.h"
#include "base/buildings/BuildingOnClickPanel.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/tools/Countdown.h"

namespace rovane {

void FollowTimer::Begin(const Ref<Object>& building, const std::string& kind, Vec3 usualOffset, int seconds) {
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    // Bound anew after every change, it stays as large as it was.
    if (!std::exchange(isBound, true)) SetLong(hub->BOCPanel->IsShownFor(building));
    if (seconds >= 0) duration = seconds;
    beat.passed = 0;
    // Only UpdateTime sets this, when time is left. An end that is already past on binding
    // therefore hides the sliders without a call to OnTimeUp.
    isCounting = false;
    // An earlier count may have hidden both sliders when it ended.
    TimeSlider->GetObject().SetActive(true);
    Time2Slider->GetObject().SetActive(true);

    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(kind);
    float own[3];
    // The array starts uninitialised and is read only if this succeeds; otherwise the caller's
    // offset is used.
    const bool hasOwn = cfg && GameUtils::ParseNumbers(cfg->BotOffset, own, 3);
    Follow->Cam3D = hub->GetCam3D();
    Follow->SetScaleHeight(OwnSizeHeight);
    Follow->SetTarget(building, hasOwn ? Vec3(own[0], own[1], own[2]) : usualOffset);
    // Asks GetEnd at once, so a derived class must have stored its data before it calls Begin.
    UpdateTime();
}

void FollowTimer::UpdateTime() {
    const Countdown countdown(GetEnd());
    countdown.ShowPrice(GemLabel, GemSprite);
    if (!countdown.IsOver()) {
        isCounting = true;
        for (const Ref<Label>& label : {TimeLabel, Time2Label}) countdown.ShowTime(label);
        for (const Ref<Slider>& slider : {TimeSlider, Time2Slider}) countdown.ShowShare(slider, duration);
        return;
    }
    TimeSlider->GetObject().SetActive(false);
    Time2Slider->GetObject().SetActive(false);
    if (!isCounting) return;
    // Cleared before the call: an OnTimeUp that began a new count would otherwise have it switched
    // off again here.
    isCounting = false;
    OnTimeUp();
}

void FollowTimer::OnFrame() {
    if (isCounting && beat.IsDue()) UpdateTime();
}

void FollowTimer::OnFastFinishClick() {
    Countdown(GetEnd()).AskToFinish({this, [this] { Finish(); }});
}

void FollowTimer::SetShort() {
    ShortGroup->SetActive(true);
    LongGroup->SetActive(false);
}

void FollowTimer::SetLong(bool onSelect) {
    constexpr float belowButtons = -186;
    ShortGroup->SetActive(false);
    LongGroup->SetActive(true);
    LongGroup->SetLocalPosition({0, onSelect ? belowButtons : 0, 0});
}

void FollowTimer::Describe(Class<FollowTimer>& c) {
    FIELD(GemSprite).Needed();
    FIELD(GemLabel).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(Time2Label).Needed();
    FIELD(TimeSlider).Needed();
    FIELD(Time2Slider).Needed();
    FIELD(Follow).Needed();
    FIELD(ShortGroup).Needed();
    FIELD(LongGroup).Needed();
    FIELD(IconLong);
    FIELD(IconShort);
    METHOD(BaseOnActive);
    METHOD(OnFastFinishClick);
}

}  // namespace rovane
