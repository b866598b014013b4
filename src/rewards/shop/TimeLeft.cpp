#include "rewards/shop/TimeLeft.h"

#include "core/Clock.h"
#include "core/Texts.h"
#include "data/GameConfig.h"

namespace rovane {

std::string GetTimeLeft(DateTime end) {
    const DateTime now = ServerNow();
    return end > now ? L("GUI_TimeLeft", GameConfig::FormatDuration(end - now, ETimeParse::Short)) : "";
}

}  // namespace rovane
