#pragma once

#include <cstdint>

/// One function for each way to round. Too large or too small stays at the limit, not-a-number gives 0.
namespace rovane {

int Truncate(double value);  // towards zero
int Floor(double value);
int Ceil(double value);
int RoundHalfUp(float value);  // the floor of value + 0.5, added in single precision: -2.5 gives -2
int RoundHalfUp(double value);
int RoundHalfEven(double value);  // 2.5 gives 2, 3.5 gives 4

std::int64_t TruncateToLong(double value);

double RoundHalfEven(double value, int decimals);  // stays a number with a fraction

}  // namespace rovane
