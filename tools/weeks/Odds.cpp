#include "Odds.h"

#include <algorithm>
#include <cmath>

namespace {

struct Map {
    const char* name;
    double even;  // levels above its zombies at which half of all battles are won
};
// From C1L5 on each was fought 36 times with weapons a level below the recommended ones and 36 times at that
// level, in equal parts on normal, hard and insane; won of those battles: see the remarks. Steepness is what
// fits them best. The first maps are won by everybody; side maps and forays rest on a few battles only.
constexpr Map maps[] = {
    {"C1L0", -5},     {"C1L1", -5},     {"C1L2", -5},
    {"C1L3", -5},     {"C1L4", -3},     {"C1L5", -0.65},  // 9 and 32
    {"C2L1", -0.75},                                      // 8 and 36
    {"C2L2", -0.5},                                       // 0 and 32
    {"C2L3", -0.65},                                      // 7 and 34
    {"C3L1", -1.65},                                      // 9 and 32
    {"C3L2", -1.7},                                       // 8 and 36
    {"C3L3", -2.55},                                      // 0 and 34
    {"S_School", -4}, {"S_Clinic", -2},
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
