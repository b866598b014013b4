/*
 * Rolls a percent chance by comparing it with a random fraction.
 */
#include "core/ChanceRoll.h"

#include "core/Random.h"

namespace rovane {

bool ChanceRoll::Roll() {
    return Random::Float(0, 1) <= float(Percent) / 100;
}

}  // namespace rovane
