#include "service/Arena.h"

#include "core/Clock.h"
#include "data/player/PVPSeasonData.h"

namespace rovane {

Shared<ServerConfig> GetSeason() {
    const DateTime first = DateTime::At(2024, 1, 1);
    const TimeSpan length = TimeSpan::FromDays(14);
    const auto season = New<ServerConfig>();
    season->TimeStartPVPSeason = first + TimeSpan{(ServerNow() - first).ticks / length.ticks * length.ticks};
    season->TimeEndPVPSeason = season->TimeStartPVPSeason + length;
    return season;
}

}  // namespace rovane
