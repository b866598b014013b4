#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Plays sounds from its object's place. Silent without a sound device, and with clips that are none; all
/// else goes on as if one heard it.
class AudioSource final : public Component {
public:
    Asset<AudioClip> clip;
    bool loop = false;
    bool playsOnEnable = false;
    float volume = 1;
    bool isMusic = false;     // or an effect, which follows AudioMixer::effectsVolume
    float spatialBlend = 0;   // 0: the same everywhere; 1: fades with the distance ...
    float maxDistance = 100;  // ... and ends here
    float settles = 1;        // of a loop: what is left of its volume when one has heard it for some seconds

    void Play();                                                // the clip, from the start
    void Stop();                                                // its one-shots, too
    void PlayOneShot(Asset<AudioClip> clip, float volume = 1);  // beside whatever plays
    bool IsPlaying() const;                                     // anything

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<AudioSource>& c);
};

}  // namespace rovane
