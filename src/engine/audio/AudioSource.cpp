/*
 * Passes the wishes of a component, and of callers without one, to the one mixer of the host,
 * which holds all that sounds. Nothing is remembered here, so even `IsPlaying` asks the mixer.
 */
#include "engine/audio/AudioSource.h"

#include "core/Host.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioMixer.h"

namespace rovane {

void AudioSource::Play() {
    if (!IsActiveAndEnabled()) return;
    // Ends the former run of the clip but spares one-shots; otherwise a restart would sound twice.
    Single<AudioMixer>().Stop(*this, false);
    Single<AudioMixer>().Play({.clip = clip, .source = this, .loops = loop, .isOneShot = false});
}

void AudioSource::PlayOneShot(Asset<AudioClip> once, float onceVolume) {
    // The mixer multiplies this by the source's own volume: 0.5 on a source at 0.5 gives 0.25.
    if (IsActiveAndEnabled()) Single<AudioMixer>().Play({.clip = once, .source = this, .volume = onceVolume});
}

void AudioSource::Stop() {
    Single<AudioMixer>().Stop(*this, true);
}

bool AudioSource::IsPlaying() const {
    return Single<AudioMixer>().IsPlaying(*this);
}

void AudioSource::OnEnable() {
    if (playsOnEnable) Play();
}

void AudioSource::OnDisable() {
    // The mixer lets go of this source at once and fades the rest from the loudness it had, so the
    // component needn't outlast the fade.
    Stop();
}

void AudioSource::Describe(Class<AudioSource>& c) {
    FIELD(clip);
    FIELD(loop);
    FIELD(playsOnEnable);
    FIELD(volume).Range(0, 1);
    FIELD(spatialBlend).Range(0, 1);
    FIELD(maxDistance).Range(0, 10'000);
    FIELD(settles).Range(0, 1);
    METHOD(Play);
    METHOD(Stop);
    METHOD(IsPlaying);
}
COMPONENT(AudioSource);

void Audio::PlayAt(Asset<AudioClip> clip, Vec3 point, float volume) {
    Single<AudioMixer>().Play({.clip = clip, .point = point, .volume = volume});
}

void Audio::PlayOnScreen(Asset<AudioClip> clip, float volume) {
    // A blend of 0 skips distance, panning and the fading of the world.
    Single<AudioMixer>().Play({.clip = clip, .volume = volume, .blend = 0});
}

}  // namespace rovane
