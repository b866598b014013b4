#pragma once

#include "core/DateTime.h"

namespace rovane {

DateTime UtcNow();
DateTime LocalNow();   // the machine's zone; only for what the player's day decides, like reminders
DateTime ServerNow();  // every timer of the game counts against this one

/// What his own clock shows then, which may be summer time.
DateTime ToLocal(DateTime utc);

/// Server time minus device time, in ticks of 100 ns.
void SetServerOffset(std::int64_t ticks);
std::int64_t GetServerOffset();

/// From now on the clock of the current Host stands still until it is set or moved again; local time is UTC.
void SetClock(DateTime utc);
void MoveClock(TimeSpan span);  // also shifts a running clock

}  // namespace rovane
