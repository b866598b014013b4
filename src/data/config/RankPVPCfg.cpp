#include "data/config/RankPVPCfg.h"

#include "data/PhanThuong.h"

namespace rovane {

void RankPVPCfg::Describe(Class<RankPVPCfg>& c) {
    FIELD(RankName);
    FIELD(PointToNextRank);
    FIELD(PhanThuongRank);
    FIELD(PhanThuongMua);
    FIELD(ResetMuaMoi);
    FIELD(RankIdx);
}

}  // namespace rovane
