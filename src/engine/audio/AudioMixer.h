#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Object.h"

struct Mix_Chunk;

namespace rovane {

class AudioSource;

/// Everything that sounds at the moment. Without a window or a sound device it only keeps time. One for each
/// Host.
class AudioMixer {
public:
    struct Sound {
        Asset<AudioClip> clip{};
        Ref<AudioSource> source{};  // whose place and volume it follows; none: it stays at `point`
        Vec3 point{0};
        float volume = 1;
        float blend = 1;  // without a source: how much its distance counts
        bool loops = false;
        bool isOneShot = true;  // plays beside the source's clip

        // The mixer's own.
        float end = 0;               // real time
        bool hasBegun = false;       // on the device
        Mix_Chunk* chunk = nullptr;  // none: nobody hears it
        int channel = -1;
    };

    float effectsVolume = 1;  // of clips that sources play; whoever plays a one-shot says its volume

    AudioMixer() = default;
    AudioMixer(const AudioMixer&) = delete;
    AudioMixer& operator=(const AudioMixer&) = delete;
    ~AudioMixer();

    void Play(Sound sound);
    void Stop(const AudioSource& source, bool alsoOneShots);
    bool IsPlaying(const AudioSource& source) const;
    void Pause(bool isPaused);

    /// Once a frame, when all objects and cameras have moved.
    void Update();

private:
    bool HasDevice();
    void Begin(Sound& sound);
    void Place(const Sound& sound) const;
    static void Silence(Sound& sound);

    std::vector<Sound> sounds;
    enum class Device { Unknown, Open, None } device = Device::Unknown;
    Ref<Object> listener;  // the main camera
};

}  // namespace rovane
