/*
 * Lists the fields of a chapter and of its scavenging settings for their class descriptions;
 * nothing is computed here.
 */
#include "data/config/ChapterCfg.h"

#include "data/config/MapCfg.h"

namespace rovane {

void ScavengeCfg::Describe(Class<ScavengeCfg>& c) {
    FIELD(DisplayName);
    // The upper bound is excluded, so 2 here with a MaxSurvivor of 5 means 2 to 4 survivors.
    FIELD(MinSurvivor);
    FIELD(MaxSurvivor);
    FIELD(Time);
    FIELD(ListVatPham);
    FIELD(RewardPerMap);
    FIELD(RewardMinCount);
    FIELD(RewardMaxCount);
}

void ChapterCfg::Describe(Class<ChapterCfg>& c) {
    FIELD(Name);
    FIELD(MainMap);
    FIELD(SideMap);
    FIELD(FarmMap);
    FIELD(PvPMap);
    FIELD(ListCropsUnlock);
    FIELD(ListScavengeUnlock);
    FIELD(ReqScoutingHutLevel);
    FIELD(ListPhanThuongFarmBonus);
    FIELD(TimeFarmBonus);
    FIELD(ScavengerCfg);
    FIELD(MaxSideQuest);
    FIELD(BackgroundUrl);
}

}  // namespace rovane
