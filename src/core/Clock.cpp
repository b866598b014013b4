/*
 * Tells the time by the clock of the current Host. UtcNow answers the time set by hand or the
 * machine's time plus a shift, and local and server time are derived from it.
 */
#include "core/Clock.h"

#include <ctime>

#include "core/Host.h"
#include "core/HostParts.h"

namespace rovane {

static auto& Clock() {
    return Host::Current().Parts().clock;
}

static DateTime MachineNow() {
    static const DateTime epoch = DateTime::At(1970, 1, 1);
    timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    // A tick is 100 ns, so 1.5 seconds after the epoch add 10,000,000 + 5,000,000 ticks.
    return {epoch.ticks + now.tv_sec * 10'000'000 + now.tv_nsec / 100};
}

DateTime UtcNow() {
    return Clock().isByHand ? Clock().byHand : MachineNow() + Clock().shift;
}

DateTime ToLocal(DateTime utc) {
    if (Clock().isByHand) return utc;
    const std::time_t time = std::time_t((utc - DateTime::At(1970, 1, 1)).TotalSeconds());
    std::tm local;
    localtime_r(&time, &local);
    // The offset is in seconds east of UTC and includes summer time at that moment.
    return utc + TimeSpan::FromSeconds(double(local.tm_gmtoff));
}

DateTime LocalNow() {
    return ToLocal(UtcNow());
}

DateTime ServerNow() {
    return UtcNow() + TimeSpan{Clock().serverOffset};
}

void SetServerOffset(std::int64_t ticks) {
    Clock().serverOffset = ticks;
}

std::int64_t GetServerOffset() {
    return Clock().serverOffset;
}

void SetClock(DateTime utc) {
    Clock().isByHand = true;
    Clock().byHand = utc;
}

void MoveClock(TimeSpan span) {
    if (Clock().isByHand)
        Clock().byHand += span;
    else
        Clock().shift = Clock().shift + span;
}

}  // namespace rovane
