/*
 * Turns a clip's name into a place in the animator file and lets the base class play it; `playing`
 * marks that a clip is on and is empty after a stop or switching off.
 */
#include "engine/animation/SimpleAnimation.h"

namespace rovane {

void SimpleAnimation::Play() {
    // A negative index leaves alone whatever already plays.
    const int index = !clips || clips->clips.empty() ? -1 : clip.empty() ? 0 : clips->FindClip(clip);
    if (index < 0 || !IsActiveAndEnabled()) return;
    // The base gets a pointer into this file, so it is kept apart from `clips`, which may change
    // meanwhile.
    playing = clips;
    StartClip(&playing->clips[std::size_t(index)], loops, 0, 0);
}

void SimpleAnimation::Stop() {
    if (!playing) return;
    EndClip();
    playing = nullptr;
}

bool SimpleAnimation::IsPlaying() const {
    return playing && !IsAtEnd();
}

void SimpleAnimation::OnEnable() {
    ClipPlayer::OnEnable();
    if (playsOnEnable) Play();
}

void SimpleAnimation::OnDisable() {
    ClipPlayer::OnDisable();
    playing = nullptr;
}

void SimpleAnimation::Step(float seconds) {
    if (IsPlaying() && Advance(seconds * speed)) ChangePose(seconds);
}

void SimpleAnimation::Describe(Class<SimpleAnimation>& c) {
    c.Base<ClipPlayer>();
    FIELD(clips).Needed();
    FIELD(clip);
    FIELD(loops);
    FIELD(playsOnEnable);
    METHOD(Play);
    METHOD(Stop);
    METHOD(IsPlaying);
}
COMPONENT(SimpleAnimation);

}  // namespace rovane
