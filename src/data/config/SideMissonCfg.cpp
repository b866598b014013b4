/*
 * Registers the keys of a side mission, its condition and its kill goal. The member names serve as
 * keys, so spellings such as Poisition and ChaperName can change only together with the data.
 */
#include "data/config/SideMissonCfg.h"

#include "data/PhanThuong.h"

namespace rovane {

void ConditionSideMission::Describe(Class<ConditionSideMission>& c) {
    FIELD(ChaperName);
    FIELD(Percent);
    FIELD(PreMissonFn);
}

void SideMissonCfg::CollectionClass::Describe(Class<CollectionClass>& c) {
    FIELD(EnemyName);
    FIELD(KillCount);
}

void SideMissonCfg::Describe(Class<SideMissonCfg>& c) {
    FIELD(GameScene);
    FIELD(EnemyLevel);
    FIELD(SpawnRate);
    FIELD(RemoveOnPlay);
    FIELD(Condition);
    FIELD(Type);
    FIELD(OfferItem);
    FIELD(Reward);
    FIELD(CollectionCfg);
    FIELD(Time);
    FIELD(Poisition);
}

}  // namespace rovane
