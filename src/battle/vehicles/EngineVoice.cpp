/*
 * Fades an engine from loud to soft, and silences all but one through a reference that every
 * engine shares.
 */
#include "battle/vehicles/EngineVoice.h"

#include "core/Maths.h"
#include "core/Time.h"
#include "engine/audio/AudioSource.h"

namespace rovane {

void EngineVoice::OnCreate() {
    source = GetObject().Get<AudioSource>();
    // Kept before OnEnable sets the source to 0.
    volume = source->volume;
}

void EngineVoice::OnEnable() {
    driving = 0;
    source->volume = 0;  // until it is known to be the one that is heard
}

void EngineVoice::OnDisable() {
    // Leaves the place free for the next engine whose OnFrame runs.
    if (heard == Ref<EngineVoice>(this)) heard = nullptr;
}

void EngineVoice::OnFrame() {
    if (!heard) heard = this;
    // Runs on while silent, so an engine that takes over late does not start loud.
    driving += Time::Delta();
    const bool isHeard = heard == Ref<EngineVoice>(this);
    // With 4 seconds and 0.4, it is at 0.7 of its volume after 2 seconds.
    source->volume = isHeard ? volume * Lerp(1.f, softVolume, Clamp01(driving / softAfter)) : 0;
}

void EngineVoice::Describe(Class<EngineVoice>& c) {
    FIELD(softAfter).Range(0.1, 60);
    FIELD(softVolume).Range(0, 1);
}
COMPONENT(EngineVoice);

}  // namespace rovane
