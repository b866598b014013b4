#pragma once

#include <cstdint>
#include <vector>

/// How loud samples are on a phone, which gives little of what lies below 300 Hertz. In decibels below full
/// scale; left and right in turn.
namespace rovane::Loudness {

float OfLoudestTenth(const std::vector<std::int16_t>& samples);  // of a second: what an effect is heard by
float OnAverage(const std::vector<std::int16_t>& samples);       // what music covers

}  // namespace rovane::Loudness
