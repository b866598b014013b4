#pragma once

#include "engine/audio/AudioClip.h"

namespace rovane::Audio {

/// Once, without a source.
void PlayAt(Asset<AudioClip> clip, Vec3 point, float volume = 1);
/// The same everywhere, as loud as effects are: for widgets, which may be gone before it ends.
void PlayOnScreen(Asset<AudioClip> clip, float volume = 1);

}  // namespace rovane::Audio
