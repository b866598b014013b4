/*
 * Remembers the frame in which an answer was delivered and calls it done only in later frames.
 */
#include "engine/services/PlatformAnswer.h"

#include "core/Time.h"

namespace rovane {

bool PlatformAnswer::IsDone() const {
    return deliveredIn >= 0 && Time::Frame() > deliveredIn;
}

void PlatformAnswer::Deliver() {
    deliveredIn = Time::Frame();
}

}  // namespace rovane
