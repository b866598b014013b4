#include "base/DropNotificationPopup.h"

#include "core/Time.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Label.h"
#include "net/views/Popups.h"

namespace rovane {

[[maybe_unused]] static const bool isKnown = Popups::ShowNotice.Is<&DropNotificationPopup::Create>();

void DropNotificationPopup::Create(const std::string& txt, float delayTime) {
    const Ref<DropNotificationPopup> popup = Open<DropNotificationPopup>({.isAlwaysOnTop = true});
    if (!popup) return;
    popup->MessageLabel->text = txt;
    popup->ShowTime = delayTime + popup->tweenTime;
    popup->containerMessage->SetLocalPosition(popup->initPos);
    TweenPosition::Begin(popup->containerMessage, popup->tweenTime, popup->dropPos)->ignoresTimeScale = true;
}

void DropNotificationPopup::OnFrame() {
    PopupBase::OnFrame();
    ShowTime -= Time::UnscaledDelta();
    if (ShowTime > 0) return;
    if (isLeaving) return Close();
    isLeaving = true;
    ShowTime = tweenTime;
    TweenPosition::Begin(containerMessage, tweenTime, initPos)->ignoresTimeScale = true;
}

void DropNotificationPopup::Describe(Class<DropNotificationPopup>& c) {
    c.Base<PopupBase>();
    FIELD(MessageLabel).Needed();
    FIELD(containerMessage).Needed();
    FIELD(initPos);
    FIELD(dropPos);
    FIELD(tweenTime);
}
COMPONENT(DropNotificationPopup);

}  // namespace rovane
