/*
 * Builds a four-channel noise picture from hashed lattice values, one channel at a time. Three
 * octaves of smoothly blended cells are summed for each pixel, then the channel is stretched
 * between its own lowest and highest sum, so a whole channel waits in `values` before it is
 * written. The hash depends on its inputs alone, so the same size gives the same picture.
 */
#include "engine/render/gl/Noise.h"

#include <algorithm>
#include <cstdint>
#include <glm/common.hpp>

namespace rovane {

static float Hash(int x, int y, int seed) {
    std::uint32_t h =
        std::uint32_t(x) * 374761393u + std::uint32_t(y) * 668265263u + std::uint32_t(seed) * 974711u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return float((h ^ (h >> 16)) & 0xffffff) / float(0xffffff);
}

std::vector<float> MakeNoise(int size) {
    std::vector<float> pixels(std::size_t(size * size * 4));
    const int cells[4] = {5, 6, 4, 14};
    for (int channel = 0; channel < 4; ++channel) {
        std::vector<float> values(std::size_t(size * size));
        float low = 9, high = -9;
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                float sum = 0, weight = 1;
                // Cells double and weights shrink: channel 0 adds 5, 10 and 20 cells with weights
                // 1, 0.42 and 0.1764.
                for (int octave = 0, n = cells[channel]; octave < 3; ++octave, n *= 2, weight *= 0.42f) {
                    const float u = float(x) / float(size) * float(n), v = float(y) / float(size) * float(n);
                    const int i = int(u), j = int(v);
                    float s = u - float(i), t = v - float(j);
                    s = s * s * (3 - 2 * s);
                    t = t * t * (3 - 2 * t);
                    // The modulo makes the borders meet: with 5 cells, the right neighbour of
                    // column 4 is column 0 again.
                    const auto at = [&](int a, int b) {
                        return Hash((i + a) % n, (j + b) % n, channel * 8 + octave);
                    };
                    sum += weight *
                           glm::mix(glm::mix(at(0, 0), at(1, 0), s), glm::mix(at(0, 1), at(1, 1), s), t);
                }
                values[std::size_t(y * size + x)] = sum;
                low = std::min(low, sum);
                high = std::max(high, sum);
            }
        }
        for (std::size_t i = 0; i < values.size(); ++i)
            pixels[i * 4 + std::size_t(channel)] = (values[i] - low) / (high - low);
    }
    return pixels;
}

}  // namespace rovane
