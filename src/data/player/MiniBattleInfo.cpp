#include "data/player/MiniBattleInfo.h"

namespace rovane {

void MiniBattleInfo::BattleInfo::Describe(Class<BattleInfo>& c) {
    FIELD(MapName).NullWhenEmpty();
    FIELD(BattleTime).NullWhenEmpty();
    FIELD(IsWin);
}

void MiniBattleInfo::Describe(Class<MiniBattleInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(ListBattleInfo);
}

}  // namespace rovane
