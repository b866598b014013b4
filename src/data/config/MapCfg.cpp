#include "data/config/MapCfg.h"

#include "data/PhanThuong.h"

namespace rovane {

void BattleCfg::Describe(Class<BattleCfg>& c) {
    FIELD(ZombieLevel);
    FIELD(RecommendPL);
}

void PhanThuongMainMissionClass::Describe(Class<PhanThuongMainMissionClass>& c) {
    FIELD(LevelDiff);
    FIELD(ListPhanThuong);
}

void MapCfg::PhanThuongWave::Describe(Class<PhanThuongWave>& c) {
    FIELD(ListPT);
    FIELD(MinPT);
    FIELD(MaxPT);
}

void MapCfg::Describe(Class<MapCfg>& c) {
    FIELD(Index);
    FIELD(Name);
    FIELD(BattleConfig);
    FIELD(BattleMediumConfig);
    FIELD(BattleHardConfig);
    FIELD(VictoryReward);
    FIELD(IsSide);
    FIELD(IsFarmWave);
    FIELD(IsPvPRovane);
    FIELD(MaxVehiclePlay);
    FIELD(OffenseRecommend);
    FIELD(DefenseRecommend);
    FIELD(Texture);
    FIELD(WallCount);
    FIELD(Time);
    FIELD(ReqMainMissionName);
    FIELD(ReqMapMissionName);
    FIELD(Poisition);
    FIELD(NumLootBo2);
    FIELD(NumLootBo3);
    FIELD(PhanThuongWaves);
    FIELD(ParentID);
    FIELD(ResourceMultiply);
}

}  // namespace rovane
