/*
 * Shows a short note that folds away after its time, counted in unscaled time. Create leaves the
 * note invisible, OnStart picks its anchor and reveals it, and OnFrame counts down and starts
 * Collapse, which closes the popup.
 */
#include "ui/popups/MessagePopup.h"

#include "core/Texts.h"
#include "core/Time.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Label.h"
#include "ui/views/Popups.h"

namespace rovane {

void MessagePopup::Create(const std::string& txt, float delayTime) {
    const Ref<MessagePopup> popup = Open({.isAlwaysOnTop = true, .keepsCloneName = true});
    if (!popup) return;
    popup->MessageLabel->text = txt;
    popup->ShowTime = delayTime;
    Widget::FrameOf(popup->MessageLabel->GetObject())->alpha = 0;  // until it has its place
}

/// Not before: whoever says something may close his own popup right after it.
void MessagePopup::OnStart() {
    SinglePopup::OnStart();
    const Ref<Widget> note = Widget::FrameOf(MessageLabel->GetObject());
    above = note->anchor;
    if (Popups::IsBelowFree()) note->anchor = below;
    note->alpha = 1;
}

void MessagePopup::OnFrame() {
    // Comes ahead of the timer, so a note without a time limit moves too. Once above, it does not
    // go back below.
    if (!Popups::IsBelowFree()) Widget::FrameOf(MessageLabel->GetObject())->anchor = above;
    // This also keeps Collapse from starting twice: with 0.5 left, a frame of 0.6 starts it at
    // -0.1, and later frames end here.
    if (ShowTime <= 0) return;
    ShowTime -= Time::UnscaledDelta();
    if (ShowTime <= 0) Run(Collapse());
}

Routine MessagePopup::Collapse() {
    constexpr float time = 0.3f;
    TweenScale::Begin(&GetObject(), time, {0, 1, 1})->ignoresTimeScale = true;
    co_await RealSeconds(time);
    Close();
}

void MessagePopup::Describe(Class<MessagePopup>& c) {
    c.Base<PopupBase>();
    FIELD(MessageLabel).Needed();
    FIELD(below);
}
COMPONENT(MessagePopup);

bool ShowRefusal(const std::string& key) {
    if (key.empty()) return false;
    MessagePopup::Create(L(key));
    return true;
}

}  // namespace rovane
