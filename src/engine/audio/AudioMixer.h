#pragma once

#include <memory>

#include "engine/audio/Limiter.h"
#include "engine/audio/SoundTape.h"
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
        float end = 0;                                     // real time
        bool hasBegun = false;                             // on the device
        Mix_Chunk* chunk = nullptr;                        // none: nobody hears it
        const std::vector<std::int16_t>* taped = nullptr;  // likewise
        std::size_t place = 0;                             // in them
        int channel = -1;
        float begun = 0;  // real time
        float from = 0;   // seconds into the clip
        float rise = 0;   // 0 to 1: a loop that is switched on or off within a frame would click
        float heardFor = 0;
        bool isLeaving = false;                                // stopped: it fades, and follows nobody
        SoundTape::Sides atItsEnd{0, 0};                       // as loud as it was then
        std::shared_ptr<std::vector<std::int16_t>> resumed{};  // the clip from there on
    };

    float effectsVolume = 1;   // but of one-shots on a source: whoever plays them says theirs
    bool isWorldHeard = true;  // what has its place there; otherwise it fades

    AudioMixer() = default;
    AudioMixer(const AudioMixer&) = delete;
    AudioMixer& operator=(const AudioMixer&) = delete;
    ~AudioMixer();

    void Play(Sound sound);
    void Stop(const AudioSource& source, bool alsoOneShots);
    bool IsPlaying(const AudioSource& source) const;
    void Pause(bool isPaused);

    /// From now on everything goes onto a tape in place of the device.
    void Record() { tape = std::make_unique<SoundTape>(); }
    const SoundTape* GetTape() const { return tape.get(); }
    void NoteRefusal(const std::string& clip) {
        if (tape) tape->CountRefusal(clip);
    }

    /// Once a frame, when all objects and cameras have moved.
    void Update();

private:
    bool HasDevice();
    bool HasJustBegun(const Sound& sound) const;
    void FindEars();
    void Begin(Sound& sound);
    SoundTape::Sides GetSides(const Sound& sound) const;
    void Place(const Sound& sound) const;
    void Tape(Sound& sound);
    bool Leave(Sound& sound) const;
    static void Silence(Sound& sound);
    static bool IsMusic(const Sound& sound);
    static void NotePlace(const Sound& sound);
    static void Rise(Sound& sound);

    std::vector<Sound> sounds;
    float worldVolume = 1;
    Limiter limiter;  // the device's thread uses it
    std::unique_ptr<SoundTape> tape;
    enum class Device { Unknown, Open, None } device = Device::Unknown;
    struct Ears {
        bool isThere = false;
        Vec3 place{0};
        Quat turn;
    } ears;
};

}  // namespace rovane
