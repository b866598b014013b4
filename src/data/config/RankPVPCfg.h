#pragma once

#include "core/Class.h"

namespace rovane {

struct PhanThuong;

/// One arena rank; its index is its position in the table, the lowest first.
struct RankPVPCfg {
    std::string RankName;  // "Word_Level"
    int PointToNextRank = 0;
    List<Shared<PhanThuong>> PhanThuongRank;
    List<Shared<PhanThuong>> PhanThuongMua;  // at the end of the season
    std::string ResetMuaMoi;                 // read by nothing
    int RankIdx = 0;                         // read by nothing
    int WinPoints = 0;
    int WinInRowPoints = 0;  // more for each win in a row before it
    int MostWinPoints = 0;
    int DefeatPoints = 0;  // lost

    int GetWinPoints(int winsBefore) const;

    static void Describe(Class<RankPVPCfg>& c);
};

}  // namespace rovane
