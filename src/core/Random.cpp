#include "core/Random.h"

#include <algorithm>

#include "core/Host.h"
#include "core/HostParts.h"

namespace rovane::Random {

/// Steps a counter and mixes its bits well: small, fast, and every seed is a good one.
static std::uint64_t Next() {
    std::uint64_t& state = Host::Current().Parts().random;
    std::uint64_t bits = state += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

int Int(int from, int to) {
    const std::uint64_t bits = Next();  // also drawn when there is no choice: the sequence stays in step
    const std::int64_t count = std::int64_t(to) - from;
    const std::uint64_t size = std::uint64_t(count < 0 ? -count : count);
    const std::int64_t step = std::int64_t(((bits >> 32) * size) >> 32);
    return int(count < 0 ? from - step : from + step);
}

float Float(float from, float to) {
    const float share = float(Next() >> 40) / float((1 << 24) - 1);
    return std::clamp(from + (to - from) * share, std::min(from, to), std::max(from, to));
}

void Seed(std::uint64_t seed) {
    Host::Current().Parts().random = seed;
}

}  // namespace rovane::Random
