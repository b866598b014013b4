/*
 * Picks a map's battle settings by difficulty, derives the recommended power from them and finds
 * main maps by chapter and name. The power starts from the map's own attack and defence figures
 * and grows with the distance between the chosen settings and the normal ones. Both the power and
 * the map search read the single GameConfig, so its tables must be loaded first.
 */
#include "data/config/MapCfg.h"

#include <algorithm>
#include <cmath>

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"

namespace rovane {

const BattleCfg& MapCfg::GetBattleCfg(int difficulty) const {
    if (difficulty == 0) return BattleConfig;
    // Every value other than 0 and 1 ends at the hard settings, negative ones included.
    return difficulty == 1 ? BattleMediumConfig : BattleHardConfig;
}

/// The table says it for normal difficulty. It keeps up with the zombies and with the level that weapons
/// should have, whichever grows more: too few people with just such weapons were called strong enough.
float MapCfg::GetPowerRecommend(int difficulty) const {
    const BattleCfg& battle = GetBattleCfg(difficulty);
    // At difficulty 0 both differences are 0, so the growth is 1 and the table's sum comes back
    // unchanged.
    const float higher = std::max(float(battle.ZombieLevel - BattleConfig.ZombieLevel),
                                  battle.RecommendPL - BattleConfig.RecommendPL);
    // With zombie levels 10 and 13 and weapon levels 5 and 7.5, the larger difference is 3; a rate
    // of 1.1 then gives 1.331, and a sum of 200 becomes about 266.
    const float growth = std::pow(Single<GameConfig>().OtherCfg->RateScaleByZombieLevel, higher);
    return (OffenseRecommend + DefenseRecommend) * growth;
}

Shared<MapCfg> MapCfg::GetMainMapCfgByName(const std::string& mapName, const std::string& chapName) {
    const Shared<ChapterCfg> chapter = Single<GameConfig>().m_Chapter.Find(chapName);
    if (!chapter) return nullptr;
    // Side maps are not searched, and the first map of that name wins.
    for (const Shared<MapCfg>& map : chapter->MainMap)
        if (map->Name == mapName) return map;
    return nullptr;
}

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
    // Marked as a scene's name, since the map is played in the scene of that name.
    FIELD(Name).Naming(Names::Scene);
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
