/*
 * Rounds as a floating-point number, then lets Hold make the integer, since a cast out of range is
 * undefined. Ties go to even through nearbyint, in the default rounding mode.
 */
#include "core/Numbers.h"

#include <cmath>
#include <limits>

namespace rovane {

template <class I>
static I Hold(double whole) {
    if (std::isnan(whole)) return 0;
    // The limits of 64 bits are no doubles; the power of two beyond them is.
    constexpr double end = -double(std::numeric_limits<I>::min());
    // For int, end is 2147483648: that value and more give 2147483647.
    if (whole >= end) return std::numeric_limits<I>::max();
    if (whole < -end) return std::numeric_limits<I>::min();
    return I(whole);
}

int Truncate(double value) {
    return Hold<int>(value);
}
int Floor(double value) {
    return Hold<int>(std::floor(value));
}
int Ceil(double value) {
    return Hold<int>(std::ceil(value));
}
int RoundHalfUp(float value) {
    return Hold<int>(std::floor(value + 0.5f));
}
int RoundHalfUp(double value) {
    return Hold<int>(std::floor(value + 0.5));
}
int RoundHalfEven(double value) {
    return Hold<int>(std::nearbyint(value));
}

std::int64_t TruncateToLong(double value) {
    return Hold<std::int64_t>(value);
}

double RoundHalfEven(double value, int decimals) {
    const double unit = std::pow(10.0, decimals);
    const double rounded = std::nearbyint(value * unit) / unit;
    // Scaling can overflow to infinity or not-a-number; the value then stays as it was.
    return std::isfinite(rounded) ? rounded : value;
}

}  // namespace rovane
