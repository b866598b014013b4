/*
 * Adds up frame time and reports when a period is full. With a period of 1 and 1.25 passed,
 * carrying keeps 0.25 for the next one; otherwise the count restarts at 0.
 */
#include "ui/tools/Ticker.h"

#include "core/Time.h"

namespace rovane {

bool Ticker::IsDue() {
    passed += isUnscaled ? Time::UnscaledDelta() : Time::Delta();
    if (passed < period) return false;
    passed = carries ? passed - period : 0;
    return true;
}

}  // namespace rovane
