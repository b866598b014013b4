/*
 * Makes the shared AudioMixer record and gives TapSound a tone to play, so that a test can ask
 * whether any sample of the recorded sum differs from zero.
 */
#pragma once

#include <algorithm>

#include "core/Host.h"
#include "engine/audio/AudioMixer.h"
#include "engine/widgets/TapSound.h"

namespace rovane {

/// Hears whether anything has sounded like a button.
class TapTape {
public:
    TapTape() {
        Single<AudioMixer>().Record();
        Single<TapSound>().clip = AudioClip::ReadAsset(
            {"sounds/tap.json", R"({"tones": [{"pitch": 700, "hold": 0.1, "volume": 0.5}]})"});
    }
    bool HasHeard() const {
        return std::ranges::any_of(Single<AudioMixer>().GetTape()->GetSum(),
                                   [](float each) { return each != 0; });
    }
};

}  // namespace rovane
