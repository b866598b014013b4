#pragma once

#include <cstdint>

/// The one source of chance: the same seed gives the same game.
namespace rovane::Random {

int Int(int from, int to);          // without `to`; `from` when both are equal
float Float(float from, float to);  // both included
void Seed(std::uint64_t seed);

}  // namespace rovane::Random
