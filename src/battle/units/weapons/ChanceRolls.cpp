/*
 * Decides whether something of a given percentage happens, either by independent rolls or by one
 * whose chance rises with each failure. MakeChanceRoll picks the kind, and the rising one keeps
 * its own count of tries between rolls.
 */
#include "battle/units/weapons/ChanceRolls.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Random.h"

namespace rovane {

/// By percent from 1: what each try adds, so that on average as many succeed as the percent says.
static constexpr float ChanceConstants[] = {
    0.000156f, 0.00062f,  0.00139f,  0.002446f, 0.0038f,   0.005441f, 0.007369f, 0.009549f,
    0.012009f, 0.01475f,  0.017745f, 0.02095f,  0.024492f, 0.02824f,  0.03221f,  0.03641f,
    0.0409f,   0.04562f,  0.05061f,  0.0557f,   0.06109f,  0.066704f, 0.0725f,   0.0785f,
    0.08475f,  0.09111f,  0.09771f,  0.1046f,   0.1118f,   0.11895f,  0.1263f,   0.13388f,
    0.14171f,  0.149671f, 0.157889f, 0.16626f,  0.17478f,  0.1835f,   0.19245f,  0.20096f};
static constexpr int MaxPercent = int(std::size(ChanceConstants));

// The base gets the clamped percent, so a difference from the argument means that it was out of
// range.
PseudoRandomGenerator::PseudoRandomGenerator(int percent) : ChanceRoll(std::clamp(percent, 1, MaxPercent)) {
    if (percent != Percent) Log::Error("Out of range PseudoRandomGenerator. Now only support 1% - 40% ");
}

bool PseudoRandomGenerator::Roll() {
    ++attemptCount;
    // For 25 percent the chances run 0.08475, 0.1695 and so on; the twelfth try reaches 1.017 and
    // cannot fail.
    const float chance = float(attemptCount) * ChanceConstants[std::clamp(Percent, 1, MaxPercent) - 1];
    if (Random::Float(0, 1) > chance) return false;
    attemptCount = 0;
    return true;
}

Shared<ChanceRoll> MakeChanceRoll(int percent, bool isPseudo) {
    // Percentages that the table does not cover fall back to plain rolls.
    if (isPseudo && percent >= 1 && percent <= MaxPercent) return New<PseudoRandomGenerator>(percent);
    return New<PlainRandomGenerator>(percent);
}

}  // namespace rovane
