/*
 * Moves a share of time from 0 to 1 or back, eases it and hands it to the subclass's `Apply`. A
 * `Begin` of a subclass calls `Renew`, sets the ends and then calls `Launch`; from there `OnFrame`
 * advances the share while the component is enabled. The share is kept uneased, so direction and
 * style work on time alone.
 */
#include "engine/tweens/Tween.h"

#include <cmath>

#include "core/Maths.h"
#include "core/Time.h"

namespace rovane {

float Tween::Eased(Ease ease, float share) {
    const float left = 1 - share;
    switch (ease) {
        case Ease::Linear: return share;
        case Ease::In: return share * share * share;
        case Ease::Out: return 1 - left * left * left;
        case Ease::InOut: return share < 0.5f ? 4 * share * share * share : 1 - 4 * left * left * left;
        // Overshoots and comes back: 0 at share 0, about 1.088 at share 0.5, 1 at the end.
        case Ease::OutBack: {
            constexpr float past = 1.70158f;  // passes its end by a tenth
            return 1 - left * left * ((past + 1) * left - past);
        }
    }
    return share;
}

void Tween::ShowNow() {
    Apply(Eased(ease, share));
}

// A reused component loses every setting of its last run. It stays off until `Launch`, so no frame
// shows it with old ends.
void Tween::BeginAnew(float newDuration) {
    duration = newDuration;
    delay = 0;
    style = Style::Once;
    ease = Ease::Linear;
    ignoresTimeScale = false;
    onFinished = {};
    share = waited = 0;
    isReversed = false;
    SetEnabled(false);
}

void Tween::Launch() {
    // Shows the end without a frame in between; it is not enabled, and `onFinished` does not fire.
    if (duration <= 0) {
        share = 1;
        return ShowNow();
    }
    SetEnabled(true);
}

void Tween::Play(bool backwards) {
    isReversed = backwards;
    // The delay counts again, but the share stays: reversed at 0.3, it runs from 0.3 down to 0.
    waited = 0;
    SetEnabled(true);
}

void Tween::ResetToBeginning() {
    share = isReversed ? 1 : 0;
    waited = 0;
    ShowNow();
}

void Tween::ResetBelow(Ref<Object> object) {
    if (!object) return;
    for (const Ref<Tween>& tween : object->GetAllInChildren<Tween>())
        if (tween->IsEnabled()) tween->ResetToBeginning();
}

void Tween::OnFrame() {
    float step = ignoresTimeScale ? Time::UnscaledDelta() : Time::Delta();
    if (waited < delay) {
        waited += step;
        if (waited < delay) return;
        // Only the time beyond the delay counts: with a delay of 1, 0.98 waited and a step of
        // 0.05, 0.03 is left.
        step = waited - delay;
    }
    const float part = duration > 0 ? step / duration : 1;
    share += isReversed ? -part : part;

    const bool isPast = isReversed ? share <= 0 : share >= 1;
    if (style == Style::Loop) {
        // Wraps both ways: 1.2 becomes 0.2, and -0.2 becomes 0.8.
        share -= std::floor(share);
    } else if (style == Style::PingPong && isPast) {
        // Reflects the excess: 1.2 forwards becomes 0.8 backwards. The clamp catches steps longer
        // than a whole run.
        share = Clamp01(isReversed ? -share : 2 - share);
        isReversed = !isReversed;
    } else if (isPast) {
        share = isReversed ? 0 : 1;
        // Off before the event: a listener may start the tween again.
        SetEnabled(false);
        ShowNow();
        // Fires a copy, since a listener that begins this tween anew clears `onFinished` in
        // `BeginAnew`.
        Event<> finished = onFinished;
        return finished.Fire();
    }
    ShowNow();
}

void Tween::Describe(Class<Tween>& c) {
    FIELD(duration).Range(0, 3600);
    FIELD(delay).Range(0, 3600);
    FIELD(style);
    FIELD(ease);
    FIELD(ignoresTimeScale);
    FIELD(onFinished);
    METHOD(GetShare);
    METHOD(PlayForward);
    METHOD(PlayReverse);
    METHOD(ResetToBeginning);
}

}  // namespace rovane
