/*
 * Stateless arithmetic that scales values by level and rounds them to readable steps.
 */
#include "Curves.h"

#include <cmath>

namespace rovane::tables {

float Grown(float base, int level) {
    const double value = base * std::pow(double(Growth), level - 1);
    const double unit = value < 10 ? 0.01 : value < 100 ? 0.1 : 1;
    return float(std::round(value / unit) * unit);
}

int Tidy(double value) {
    if (value < 15) return int(std::lround(value));
    double unit = 5;
    // 2340 passes the limits 200 and 2000, so the unit ends at 100, giving 2300.
    for (double limit = 200; value >= limit; limit *= 10) unit = limit / 20;
    return int(std::lround(value / unit) * std::lround(unit));
}

int WorkshopFor(int level) {
    // Integer division: levels 1 to 3 give 1, level 4 gives 2.
    return (level + 2) / 3;
}

}  // namespace rovane::tables
