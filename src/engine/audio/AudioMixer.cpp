#include "engine/audio/AudioMixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>

#include "core/Log.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Synthesizer.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

namespace rovane {

constexpr int Channels = 48;

AudioMixer::~AudioMixer() {
    for (Sound& sound : sounds) Silence(sound);
    if (device != Device::Open) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool AudioMixer::HasDevice() {
    if (device != Device::Unknown) return device == Device::Open;
    if (!Screen::GetWindow()) return false;
    device = Device::None;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudioDevice(Synthesizer::Rate, AUDIO_S16SYS, 2, 1024, nullptr, 0) != 0) {
        Log::Warning(std::string("The game is silent: ") + Mix_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    Mix_AllocateChannels(Channels);
    device = Device::Open;
    return true;
}

void AudioMixer::Play(Sound sound) {
    if (!sound.clip) return;
    sound.end = Time::Real() + sound.clip->length;
    if (HasDevice()) Begin(sound);
    sounds.push_back(sound);
}

void AudioMixer::Begin(Sound& sound) {
    if (!sound.clip->IsReady()) return;
    sound.hasBegun = true;
    const std::vector<std::int16_t>& samples = sound.clip->GetNextTake();
    // The device only reads them.
    std::uint8_t* const bytes =
        const_cast<std::uint8_t*>(reinterpret_cast<const std::uint8_t*>(samples.data()));
    sound.chunk = Mix_QuickLoad_RAW(bytes, std::uint32_t(samples.size() * sizeof(samples[0])));
    sound.channel = Mix_PlayChannel(-1, sound.chunk, sound.loops ? -1 : 0);
    if (sound.channel < 0)
        Silence(sound);  // more at once than anybody can tell apart
    else
        Place(sound);
}

void AudioMixer::Silence(Sound& sound) {
    if (sound.chunk) Mix_FreeChunk(sound.chunk);  // ends its channel, too
    sound.chunk = nullptr;
}

void AudioMixer::Place(const Sound& sound) const {
    float volume = sound.volume, blend = sound.blend, reach = 100, pan = 0;
    Vec3 point = sound.point;
    if (const AudioSource* const source = sound.source.Get()) {
        volume *= source->volume * (sound.isOneShot || source->isMusic ? 1 : effectsVolume);
        blend = source->spatialBlend;
        reach = source->maxDistance;
        point = source->GetObject().GetPosition();
    }
    if (blend > 0 && listener) {
        const Vec3 way = Inverse(listener->GetRotation()) * (point - listener->GetPosition());
        const float distance = Length(way);
        volume *= 1 - blend * Clamp01(distance / std::max(reach, 0.01f));
        pan = 0.7f * blend * way.x / std::max(distance, 1.f);
    }
    Mix_Volume(sound.channel, int(Clamp01(volume) * MIX_MAX_VOLUME + 0.5f));
    Mix_SetPanning(sound.channel, std::uint8_t(255 * Clamp01(1 - pan)), std::uint8_t(255 * Clamp01(1 + pan)));
}

void AudioMixer::Stop(const AudioSource& source, bool alsoOneShots) {
    std::erase_if(sounds, [&](Sound& sound) {
        if (sound.source.Get() != &source || (sound.isOneShot && !alsoOneShots)) return false;
        Silence(sound);
        return true;
    });
}

bool AudioMixer::IsPlaying(const AudioSource& source) const {
    return std::ranges::any_of(sounds, [&](const Sound& sound) {
        return sound.source.Get() == &source && (sound.loops || Time::Real() < sound.end);
    });
}

void AudioMixer::Pause(bool isPaused) {
    if (device != Device::Open) return;
    isPaused ? Mix_Pause(-1) : Mix_Resume(-1);
}

void AudioMixer::Update() {
    const Ref<Camera> camera = sounds.empty() ? nullptr : Camera::Main();
    listener = camera ? &camera->GetObject() : nullptr;
    std::erase_if(sounds, [&](Sound& sound) {
        const bool isOver =
            !sound.loops && Time::Real() >= sound.end && !(sound.chunk && Mix_Playing(sound.channel));
        if (isOver || sound.source.IsGone()) {
            Silence(sound);
            return true;
        }
        if (!sound.hasBegun && device == Device::Open) Begin(sound);
        if (sound.chunk) Place(sound);
        return false;
    });
}

}  // namespace rovane
