#include "engine/audio/AudioMixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Synthesizer.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

namespace rovane {

constexpr int Channels = 48;
/// Channels are mixed at half their loudness, so that their sum has room until it is held down.
constexpr int Headroom = 2;

static void HoldDown(void* limiter, Uint8* stream, int length) {
    auto* const samples = reinterpret_cast<std::int16_t*>(stream);
    for (int i = 0; i + 1 < length / 2; i += 2) {
        float left = float(samples[i] * Headroom), right = float(samples[i + 1] * Headroom);
        static_cast<Limiter*>(limiter)->Hold(left, right);
        samples[i] = std::int16_t(left);
        samples[i + 1] = std::int16_t(right);
    }
}

AudioMixer::~AudioMixer() {
    for (Sound& sound : sounds) Silence(sound);
    if (device != Device::Open) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool AudioMixer::HasDevice() {
    if (device != Device::Unknown) return device == Device::Open;
    if (tape || !Screen::GetWindow()) return false;
    device = Device::None;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudioDevice(Synthesizer::Rate, AUDIO_S16SYS, 2, 1024, nullptr, 0) != 0) {
        Log::Warning(std::string("The game is silent: ") + Mix_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    Mix_AllocateChannels(Channels);
    Mix_Volume(-1, MIX_MAX_VOLUME / Headroom);
    Mix_SetPostMix(HoldDown, &limiter);
    device = Device::Open;
    return true;
}

/// Five goods that come at once are one sound: five would only be louder.
bool AudioMixer::HasJustBegun(const Sound& sound) const {
    constexpr float moment = 0.06f;
    const auto isOnScreen = [](const Sound& each) {
        return !each.loops && (each.source ? each.source->spatialBlend : each.blend) <= 0;
    };
    return isOnScreen(sound) && std::ranges::any_of(sounds, [&](const Sound& other) {
               return other.clip == sound.clip && isOnScreen(other) &&
                      other.end > Time::Real() + sound.clip->length - moment;
           });
}

void AudioMixer::Play(Sound sound) {
    if (!sound.clip || HasJustBegun(sound)) return;
    sound.end = Time::Real() + sound.clip->length;
    if (IsMusic(sound)) sound.from = sound.clip->resumesAt;
    if (HasDevice()) Begin(sound);
    sounds.push_back(sound);
}

bool AudioMixer::IsMusic(const Sound& sound) {
    return sound.source && sound.source->isMusic;
}

/// Music goes on where it stopped, or nobody would ever hear its second half.
void AudioMixer::NotePlace(const Sound& sound) {
    if (IsMusic(sound) && sound.hasBegun && !sound.isOneShot)
        sound.clip->resumesAt = std::fmod(sound.from + Time::Real() - sound.begun, sound.clip->length);
}

static std::size_t FindSample(const std::vector<std::int16_t>& samples, float second) {
    return std::min(std::size_t(second * Synthesizer::Rate) * 2, samples.size());
}

void AudioMixer::Begin(Sound& sound) {
    if (!sound.clip->IsReady()) return;
    sound.channel = Mix_GroupAvailable(-1);
    // Of more than anybody can tell apart some are never heard, but music and engines wait for their turn.
    sound.hasBegun = sound.channel >= 0 || !sound.loops;
    if (sound.channel < 0) return;
    sound.begun = Time::Real();
    const std::vector<std::int16_t>* take = &sound.clip->GetNextTake();
    if (sound.from > 0) {
        sound.resumed = std::make_shared<std::vector<std::int16_t>>(*take);
        const auto begin = sound.resumed->begin();
        std::rotate(begin, begin + std::ptrdiff_t(FindSample(*take, sound.from)), sound.resumed->end());
        take = sound.resumed.get();
    }
    const std::vector<std::int16_t>& samples = *take;
    // The device only reads them.
    std::uint8_t* const bytes =
        const_cast<std::uint8_t*>(reinterpret_cast<const std::uint8_t*>(samples.data()));
    sound.chunk = Mix_QuickLoad_RAW(bytes, std::uint32_t(samples.size() * sizeof(samples[0])));
    Place(sound);  // first, or it would begin too loud
    Mix_PlayChannel(sound.channel, sound.chunk, sound.loops ? -1 : 0);
}

void AudioMixer::Silence(Sound& sound) {
    if (sound.chunk) Mix_FreeChunk(sound.chunk);  // ends its channel, too
    sound.chunk = nullptr;
}

/// An engine or a tune that is cut off within a sample clicks, so what is heard fades for a moment. False: it
/// can go at once.
bool AudioMixer::Leave(Sound& sound) const {
    if (!sound.chunk && !sound.taped) return false;
    sound.atItsEnd = GetSides(sound);
    sound.source = nullptr;
    sound.isLeaving = true;
    sound.rise = 1;
    return true;
}

SoundTape::Sides AudioMixer::GetSides(const Sound& sound) const {
    if (sound.isLeaving) return {sound.atItsEnd.left * sound.rise, sound.atItsEnd.right * sound.rise};
    float volume = sound.volume, blend = sound.blend, reach = 100, pan = 0;
    Vec3 point = sound.point;
    const AudioSource* const source = sound.source.Get();
    const bool isMusic = IsMusic(sound);
    if (!source || !(sound.isOneShot || isMusic)) volume *= effectsVolume;
    if (sound.loops && !isMusic) volume *= sound.rise;
    if (source) {
        volume *= source->volume * Lerp(1, source->settles, Clamp01((sound.heardFor - 4) / 6));
        blend = source->spatialBlend;
        reach = source->maxDistance;
        point = source->GetObject().GetPosition();
    }
    if (blend > 0) volume *= worldVolume;
    if (blend > 0 && ears.isThere) {
        const Vec3 way = Inverse(ears.turn) * (point - ears.place);
        const float distance = Length(way);
        volume *= 1 - blend * (1 - sound.clip->carries) * Clamp01(distance / std::max(reach, 0.01f));
        pan = 0.7f * blend * way.x / std::max(distance, 1.f);
    }
    constexpr float whole = 0.85f;  // of everything: the sum of a crowd must stay below full scale
    volume = whole * Clamp01(volume);
    return {volume * Clamp01(1 - pan), volume * Clamp01(1 + pan)};
}

void AudioMixer::Place(const Sound& sound) const {
    const SoundTape::Sides sides = GetSides(sound);
    Mix_SetPanning(sound.channel, std::uint8_t(255 * sides.left + 0.5f),
                   std::uint8_t(255 * sides.right + 0.5f));
}

void AudioMixer::Tape(Sound& sound) {
    if (!sound.taped && !sound.hasBegun) {
        sound.hasBegun = true;
        sound.begun = Time::Real();
        sound.taped = &sound.clip->GetNextTake();
        sound.place = FindSample(*sound.taped, sound.from);
        Sound risen = sound;
        risen.rise = 1;
        tape->CountBeginning(*sound.clip, IsMusic(sound), *sound.taped, sound.place, GetSides(risen));
    }
    if (sound.taped && !tape->Add(*sound.clip, *sound.taped, sound.place, sound.loops, GetSides(sound)))
        sound.taped = nullptr;
}

void AudioMixer::Stop(const AudioSource& source, bool alsoOneShots) {
    std::erase_if(sounds, [&](Sound& sound) {
        if (sound.source.Get() != &source || (sound.isOneShot && !alsoOneShots)) return false;
        NotePlace(sound);
        return !Leave(sound);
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

/// Halfway between the camera and the ground that it looks at: what the player looks at is near, what lies
/// beyond the picture is far.
void AudioMixer::FindEars() {
    constexpr float farthest = 50;
    const Ref<Camera> camera = Camera::Main();
    ears.isThere = bool(camera);
    if (!camera) return;
    const Object& object = camera->GetObject();
    const Vec3 eye = object.GetPosition(), way = object.GetForward();
    const float toGround = way.y < -0.01f ? std::max(eye.y / -way.y, 0.f) : 0;
    ears = {true, eye + way * std::min(toGround / 2, farthest), object.GetRotation()};
}

/// Paused engines and fires are silent, and what has been stopped fades.
void AudioMixer::Rise(Sound& sound) {
    constexpr float time = 0.12f;
    const float step = Time::UnscaledDelta() / time;
    sound.rise = Clamp01(sound.rise + (sound.isLeaving || Time::GetScale() == 0 ? -step : step));
    sound.heardFor += Time::Delta();
}

void AudioMixer::Update() {
    constexpr float worldFade = 0.5f;  // seconds
    const float step = Time::UnscaledDelta() / worldFade;
    worldVolume = Clamp01(worldVolume + (isWorldHeard ? step : -step));
    if (!sounds.empty()) FindEars();
    if (tape) tape->Advance(Time::UnscaledDelta());
    std::erase_if(sounds, [&](Sound& sound) {
        // The device may have finished it, and another one begun on its channel.
        if (sound.chunk && Mix_GetChunk(sound.channel) != sound.chunk) Silence(sound);
        const bool isOver = !sound.loops && Time::Real() >= sound.end && !sound.taped &&
                            !(sound.chunk && Mix_Playing(sound.channel));
        const bool hasLeft = sound.isLeaving && sound.rise == 0;
        if (isOver || hasLeft || sound.source.IsGone()) {
            Silence(sound);
            return true;
        }
        Rise(sound);
        if (!sound.hasBegun && device == Device::Open) Begin(sound);
        if (sound.chunk) Place(sound);
        if (tape) Tape(sound);
        return false;
    });
}

}  // namespace rovane
