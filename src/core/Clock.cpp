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
    return {epoch.ticks + now.tv_sec * 10'000'000 + now.tv_nsec / 100};
}

DateTime UtcNow() {
    return Clock().isByHand ? Clock().byHand : MachineNow() + Clock().shift;
}

DateTime LocalNow() {
    if (Clock().isByHand) return Clock().byHand;
    const std::time_t now = std::time(nullptr);
    std::tm local;
    localtime_r(&now, &local);
    return UtcNow() + TimeSpan::FromSeconds(double(local.tm_gmtoff));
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
