/*
 * Works out the points for an arena win and registers a rank's fields under their table keys.
 */
#include "data/config/RankPVPCfg.h"

#include <algorithm>

#include "data/PhanThuong.h"

namespace rovane {

int RankPVPCfg::GetWinPoints(int winsBefore) const {
    // The cap applies last: with 20, 5 and a cap of 30, the third win in a row gives 30, and so
    // does the fourth.
    return std::min(WinPoints + WinInRowPoints * winsBefore, MostWinPoints);
}

void RankPVPCfg::Describe(Class<RankPVPCfg>& c) {
    FIELD(RankName);
    FIELD(PointToNextRank);
    FIELD(PhanThuongRank);
    FIELD(PhanThuongMua);
    FIELD(ResetMuaMoi);
    FIELD(RankIdx);
    FIELD(WinPoints);
    FIELD(WinInRowPoints);
    FIELD(MostWinPoints);
    FIELD(DefeatPoints);
}

}  // namespace rovane
