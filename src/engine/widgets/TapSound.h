#pragma once

#include "engine/audio/AudioClip.h"

namespace rovane {

/// What a tap on any button or toggle sounds like, and what is put down; none: nothing.
struct TapSound {
    Asset<AudioClip> clip;
};

}  // namespace rovane
