#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace rovane {

/// Samples as a WAV file that any program plays; left and right in turn. Throws std::runtime_error.
void WriteWaveFile(const std::string& path, const std::vector<std::int16_t>& samples);

}  // namespace rovane
