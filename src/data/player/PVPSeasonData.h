#pragma once

#include "core/Class.h"

namespace rovane {

struct BattleVehicleData;

/// When the arena season begins and ends.
struct ServerConfig {
    DateTime TimeEndPVPSeason;
    DateTime TimeStartPVPSeason;

    static void Describe(Class<ServerConfig>& c);
};

/// One player's arena season; also a row of the ranking.
struct PVPSeasonData {
    PVPSeasonData() = default;
    PVPSeasonData(const std::string& gid, const std::string& group)
        : GID(gid), Group(group), MaxRankPoint(2) {}

    std::string GID;
    std::string Name;
    std::string Group;  // the service's own
    int RankPoint = 0;
    int CurrrentRank = 0;  // index into the table of ranks
    int MaxRankPoint = 0;  // the service's own
    int Win = 0;
    int Losses = 0;
    int WinStreak = 0;
    std::int64_t NhanThuongFlag = 0;  // bit n: the reward of rank n has been taken

    static void Describe(Class<PVPSeasonData>& c);
};

/// An arena opponent on offer.
struct NewPvPBattleData {
    std::string GID;
    std::string PlayerName;
    int Rank = 0;
    List<Shared<BattleVehicleData>> DoiHinh;

    static void Describe(Class<NewPvPBattleData>& c);
};

// Summaries of arena players, read by nothing.

struct PVPInfo {
    std::string GID;
    std::string Name;
    int RankPvP = 0;

    static void Describe(Class<PVPInfo>& c);
};

struct PvPPlayerInfo {
    std::string GID;
    std::string Name;
    DateTime TimeScore;
    int RankPoint = 0;
    List<Shared<BattleVehicleData>> DoiHinh;
    std::string Map;

    static void Describe(Class<PvPPlayerInfo>& c);
};

}  // namespace rovane
