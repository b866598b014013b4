#pragma once

#include "engine/audio/AudioClip.h"

namespace rovane::Audio {

/// Once, without a source.
void PlayAt(Asset<AudioClip> clip, Vec3 point, float volume = 1);

}  // namespace rovane::Audio
