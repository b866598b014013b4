#include "data/player/CropsInfo.h"

namespace rovane {

void CropsInfo::Describe(Class<CropsInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(VPName).NullWhenEmpty();
    FIELD(NextVPName).NullWhenEmpty();
    FIELD(ThoiGianThuHoach).NullWhenEmpty();
    FIELD(NumField);
}

}  // namespace rovane
