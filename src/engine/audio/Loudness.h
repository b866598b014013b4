#pragma once

#include <cstdint>
#include <vector>

/// How loud samples are on a phone, which gives little of what lies below 300 Hertz. In decibels below full
/// scale; left and right in turn.
namespace rovane::Loudness {

float OfLoudestTenth(const std::vector<std::int16_t>& samples);  // of a second: what an effect is heard by
float OnAverage(const std::vector<std::int16_t>& samples);       // what music covers

/// Whether anybody could tell this sound from all that is heard with it: in some band of pitch, for a
/// twentieth of a second, it is about as strong as everything else. Both are single tracks of samples.
bool StandsOut(const std::vector<float>& own, const std::vector<float>& everything);

}  // namespace rovane::Loudness
