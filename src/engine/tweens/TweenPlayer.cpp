/*
 * Starts every tween it finds on its object and below, then checks each frame whether one of them
 * is still active. A looping tween keeps it playing until something switches that tween off.
 */
#include "engine/tweens/TweenPlayer.h"

#include "engine/tweens/Tween.h"

namespace rovane {

void TweenPlayer::PlayForward() {
    playing = GetObject().GetAllInChildren<Tween>(true);
    // All show their first moment before any starts: two may change the same thing.
    for (const Ref<Tween>& tween : playing) {
        // The direction comes first, because `ResetToBeginning` chooses its end by it.
        tween->PlayForward();
        tween->ResetToBeginning();
    }
}

bool TweenPlayer::IsPlaying() const {
    return !playing.IsEmpty();
}

void TweenPlayer::OnEnable() {
    if (playsOnEnable) PlayForward();
}

void TweenPlayer::OnFrame() {
    if (playing.IsEmpty()) return;
    for (const Ref<Tween>& tween : playing)
        if (tween && tween->IsActiveAndEnabled()) return;
    // Emptied before the event, so a listener may call `PlayForward` and keep its new list.
    playing = nullptr;
    onFinished.Fire();
}

void TweenPlayer::Describe(Class<TweenPlayer>& c) {
    FIELD(playsOnEnable);
    FIELD(onFinished);
    METHOD(PlayForward);
}
COMPONENT(TweenPlayer);

}  // namespace rovane
