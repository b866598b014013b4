/*
 * Words the time left until `end` by the server's clock; an `end` equal to now is already over.
 */
#include "rewards/shop/TimeLeft.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/GameConfig.h"

namespace rovane {

std::string GetTimeLeft(DateTime end) {
    const DateTime now = ServerNow();
    return end > now ? L("GUI_TimeLeft"_text, GameConfig::FormatDuration(end - now, ETimeParse::Short)) : "";
}

}  // namespace rovane
