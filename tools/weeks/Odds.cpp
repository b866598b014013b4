#include "Odds.h"

#include <algorithm>
#include <cmath>

namespace {

struct Map {
    const char* name;
    double even[3];  // levels above the recommended one at which half of all battles are won, by difficulty
};
// tools/battles.sh fought chapters 2 and 3 with the columns that careful and careless players send there:
// 2500 battles, with weapons of the recommended level and a level below. Steepness is what fits them best.
// The first maps are won by everybody; side maps and forays rest on a few battles only.
constexpr Map maps[] = {
    {"C1L0", {-5}},
    {"C1L1", {-5}},
    {"C1L2", {-5}},
    {"C1L3", {-5}},
    {"C1L4", {-3}},
    {"C1L5", {-0.3}},
    {"C2L1", {-0.55, -0.65, -0.3}},
    {"C2L2", {-0.7, -0.55, -0.35}},
    {"C2L3", {-0.55, -0.7, -0.75}},
    {"C3L1", {-0.4, -0.85, -0.45}},
    {"C3L2", {-0.5, -0.8, -0.3}},
    {"C3L3", {-0.45, -0.6, -0.55}},
    {"S_School", {-2}},
    {"S_Clinic", {-2}},
};
constexpr double Steepness = 1.7;

double GetEven(const std::string& map, int difficulty) {
    constexpr double OtherMaps = -2.5;
    for (const Map& each : maps)
        if (each.name == map) return each.even[std::clamp(difficulty, 0, 2)];
    return OtherMaps;
}

}  // namespace

double GetOdds(const std::string& map, int difficulty, double levelsAbove) {
    return 1 / (1 + std::exp(-Steepness * (levelsAbove - GetEven(map, difficulty))));
}

double GetLosses(const std::string& map, int difficulty, double levelsAbove, bool isWon) {
    return isWon ? std::clamp(0.55 - 0.15 * (levelsAbove - GetEven(map, difficulty)), 0.0, 1.0) : 0.9;
}
