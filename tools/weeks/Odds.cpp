#include "Odds.h"

#include <algorithm>
#include <cmath>

namespace {

struct Map {
    const char* name;
    double even;  // levels above its zombies at which half of all battles are won
};
constexpr Map maps[] = {
    {"C1L0", -5},   {"C1L1", -5},   {"C1L2", -5},     {"C1L3", -5},     {"C1L4", -3},
    {"C1L5", -1.5}, {"C2L1", -0.9}, {"C2L2", -0.7},   {"C2L3", -0.6},   {"C3L1", -1.5},
    {"C3L2", -1.5}, {"C3L3", -3.2}, {"S_School", -4}, {"S_Clinic", -2},
};
constexpr double Steepness = 4;

double GetEven(const std::string& map) {
    constexpr double OtherMaps = -2.5;
    for (const Map& each : maps)
        if (each.name == map) return each.even;
    return OtherMaps;
}

}  // namespace

double GetOdds(const std::string& map, double levelsAbove) {
    return 1 / (1 + std::exp(-Steepness * (levelsAbove - GetEven(map))));
}

double GetLosses(const std::string& map, double levelsAbove, bool isWon) {
    return isWon ? std::clamp(0.6 - 0.2 * (levelsAbove - GetEven(map)), 0.0, 1.0) : 0.9;
}
