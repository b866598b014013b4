/*
 * Describes the fields of the arena's data: season dates, a player's standing, opponents and
 * summaries. The vehicle header is needed here because the types' own header only declares the
 * element type of the line-ups.
 */
#include "data/player/PVPSeasonData.h"

#include "data/player/BattleVehicleData.h"

namespace rovane {

void ServerConfig::Describe(Class<ServerConfig>& c) {
    FIELD(TimeEndPVPSeason);
    FIELD(TimeStartPVPSeason);
}

void PVPSeasonData::Describe(Class<PVPSeasonData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Group).NullWhenEmpty();
    FIELD(RankPoint);
    FIELD(CurrrentRank).Range(0, 1000);
    FIELD(MaxRankPoint);
    FIELD(Win);
    FIELD(Losses);
    FIELD(WinStreak);
    // Has no range, since it is a set of bits and not an amount: with the rewards of ranks 0 and 2
    // taken it is 1 + 4 = 5.
    FIELD(NhanThuongFlag);
}

void NewPvPBattleData::Describe(Class<NewPvPBattleData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(PlayerName).NullWhenEmpty();
    FIELD(Rank);
    FIELD(DoiHinh);
}

void PVPInfo::Describe(Class<PVPInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(RankPvP);
}

void PvPPlayerInfo::Describe(Class<PvPPlayerInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(TimeScore);
    FIELD(RankPoint);
    FIELD(DoiHinh);
    FIELD(Map).NullWhenEmpty();
}

}  // namespace rovane
