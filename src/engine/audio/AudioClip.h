#pragma once

#include <array>
#include <random>

#include "engine/resources/Asset.h"

namespace rovane {

struct Score;

/// A sound. Its file under content/sounds describes it (see Score), and a small synthesiser renders it when
/// it is heard for the first time; without a sound device nothing is rendered.
class AudioClip {
public:
    std::string name;
    float length = 0;             // seconds
    float carries = 0;            // 0 to 1: how much of it distance leaves
    mutable float resumesAt = 0;  // of music: the second at which it was stopped

    /// False while music is being rendered beside the game: ask again in the next frame.
    bool IsReady() const;
    /// Left and right in turn, 44100 pairs a second.
    const std::vector<std::int16_t>& GetSamples() const;
    /// The same for the next hearing: of a sound that varies one of several takes, but never the last one
    /// again.
    const std::vector<std::int16_t>& GetNextTake() const;

    static constexpr const char* folders[] = {"sounds"};
    static Shared<AudioClip> ReadAsset(const AssetFile& file);

private:
    struct Rendering;
    Shared<Score> score;
    mutable std::vector<std::int16_t> samples;
    mutable std::array<std::vector<std::int16_t>, 5> takes;  // stay where they are: a device reads them
    mutable std::size_t turn = 0;
    mutable std::minstd_rand chance;      // of its own: what is heard must not change a battle
    mutable Shared<Rendering> rendering;  // goes before the score that it reads
};

}  // namespace rovane
