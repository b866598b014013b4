#pragma once

#include <algorithm>
#include <cmath>

namespace rovane {

/// Keeps the sum of many sounds within full scale. Cutting it off would crackle: a loud moment makes all
/// softer in place of that, for a fifth of a second.
class Limiter {
public:
    void Hold(float& left, float& right) {
        constexpr float full = 32000, recovery = 1 / 3000.0f;
        gain += (1 - gain) * recovery;
        const float loudest = std::max(std::abs(left), std::abs(right));
        if (loudest * gain > full) gain = full / loudest;
        left *= gain;
        right *= gain;
    }

private:
    float gain = 1;
};

}  // namespace rovane
