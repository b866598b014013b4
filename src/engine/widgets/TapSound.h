#pragma once

#include "core/Host.h"
#include "engine/audio/Audio.h"

namespace rovane {

/// What a tap sounds like that somebody hears, and what is put down; none: nothing.
struct TapSound {
    Asset<AudioClip> clip;

    static void Play() { Audio::PlayOnScreen(Single<TapSound>().clip); }
};

}  // namespace rovane
