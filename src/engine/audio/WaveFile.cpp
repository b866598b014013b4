/*
 * Puts a header of 44 bytes before the samples and writes both as they lie in memory, which suits
 * machines that store the lowest byte first, as WAV does.
 */
#include "engine/audio/WaveFile.h"

#include <cstring>
#include <fstream>
#include <stdexcept>

#include "engine/audio/Synthesizer.h"

namespace rovane {

void WriteWaveFile(const std::string& path, const std::vector<std::int16_t>& samples) {
    const std::uint32_t size = std::uint32_t(samples.size() * 2), rate = Synthesizer::Rate;
    char head[44];
    const auto put = [&](int place, std::uint32_t value, std::size_t bytes) {
        std::memcpy(head + place, &value, bytes);
    };
    std::memcpy(head, "RIFF....WAVEfmt ", 16);
    // All of the file but its first 8 bytes.
    put(4, size + 36, 4);
    put(16, 16, 4);
    put(20, 1, 2);  // plain samples
    put(22, 2, 2);  // left and right
    put(24, rate, 4);
    put(28, rate * 4, 4);
    put(32, 4, 2);
    put(34, 16, 2);
    std::memcpy(head + 36, "data", 4);
    put(40, size, 4);
    std::ofstream file(path, std::ios::binary);
    file.write(head, sizeof head).write(reinterpret_cast<const char*>(samples.data()), size);
    // A stream keeps its failure, so this also catches a file that did not open.
    if (!file) throw std::runtime_error("cannot write " + path);
}

}  // namespace rovane
