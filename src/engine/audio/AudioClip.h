#pragma once

#include "engine/resources/Asset.h"

namespace rovane {

struct Score;

/// A sound. Its file under content/sounds describes it, and a small synthesiser renders it when it is heard
/// for the first time; without a sound device nothing is rendered.
class AudioClip {
public:
    float length = 0;  // seconds

    /// Left and right in turn, 44100 pairs a second.
    const std::vector<std::int16_t>& GetSamples() const;

    static constexpr const char* folders[] = {"sounds"};
    static Shared<AudioClip> ReadAsset(const AssetFile& file);

private:
    Shared<Score> score;
    mutable std::vector<std::int16_t> samples;
};

}  // namespace rovane
