#pragma once

#include <vector>

namespace rovane {

/// Four pictures of smooth hills, one in each colour, that repeat at their borders and use all of 0 to 1.
/// Bytes would not do: where the ground's colours are cut hard, their steps show.
std::vector<float> MakeNoise(int size);

}  // namespace rovane
