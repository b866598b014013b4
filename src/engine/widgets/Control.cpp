/*
 * Keeps the pressed state of a control and the time of its last change, from which GetSink reckons
 * the motion anew at each call, and passes taps on to `onClick`.
 */
#include "engine/widgets/Control.h"

#include "core/Host.h"
#include "core/Time.h"
#include "engine/render/Theme.h"
#include "engine/tweens/Tween.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/TapSound.h"

namespace rovane {

float Control::GetSink() const {
    if (changed < 0) return 0;
    const float time = Theme::GetNumber(isPressed ? "motion.press.time" : "motion.release.time");
    const float share = Clamp01((Time::Real() - changed) / time);
    // Half the press time gives 0.5. OutBack runs past 1 before it settles, which takes the
    // release below 0.
    return isPressed ? share : 1 - Tween::Eased(Tween::Ease::OutBack, share);
}

void Control::OnCreate() {
    HitArea::Ensure(GetObject());
}

void Control::OnDisable() {
    isPressed = false;
    changed = -1;
}

void Control::OnPress(bool pressed) {
    // A repeated report must not restart the motion. A release passes even when the control has
    // meanwhile become unusable, or it would stay down.
    if (pressed == isPressed || (pressed && !isInteractable)) return;
    isPressed = pressed;
    changed = Time::Real();
}

void Control::Click() {
    if (!isInteractable) return;
    TapSound::Play();
    onClick.Fire(&GetObject());
}

void Control::Describe(Class<Control>& c) {
    FIELD(isInteractable);
    FIELD(defaultColor);
    FIELD(onClick);
    METHOD(OnPress);
}

void Button::Describe(Class<Button>& c) {
    c.Base<Control>();
    METHOD(OnClick);
}
COMPONENT(Button);

}  // namespace rovane
