#pragma once

#include "core/Class.h"

namespace rovane {

struct PhanThuong;

struct BattleCfg {
    int ZombieLevel = 0;
    float RecommendPL = 0;  // weapon level that the battle is made for

    static void Describe(Class<BattleCfg>& c);
};

/// The victory rewards of one difficulty.
struct PhanThuongMainMissionClass {
    int LevelDiff = 0;  // 0 normal, 1 hard, 2 insane
    List<Shared<PhanThuong>> ListPhanThuong;

    static void Describe(Class<PhanThuongMainMissionClass>& c);
};

/// One playable map.
struct MapCfg {
    /// Carried by tables and player, read by nothing.
    struct PhanThuongWave {
        List<Shared<PhanThuong>> ListPT;
        int MinPT = 0;
        int MaxPT = 0;

        static void Describe(Class<PhanThuongWave>& c);
    };

    int Index = 0;     // in its chapter's list; the player's record refers to it
    std::string Name;  // also of its scene and its picture
    BattleCfg BattleConfig;
    BattleCfg BattleMediumConfig;  // main maps at difficulty 1
    BattleCfg BattleHardConfig;    // main maps at difficulty 2 and above
    List<Shared<PhanThuongMainMissionClass>> VictoryReward;
    bool IsSide = false;
    bool IsFarmWave = false;
    bool IsPvPRovane = false;
    int MaxVehiclePlay = 0;
    float OffenseRecommend = 0;
    float DefenseRecommend = 0;

    // Carried by the tables, read by nothing.
    std::string Texture;
    int WallCount = 0;
    int Time = 0;
    std::string ReqMainMissionName;
    std::string ReqMapMissionName;
    std::string Poisition;
    int NumLootBo2 = 4;
    int NumLootBo3 = 2;
    List<Shared<PhanThuongWave>> PhanThuongWaves;
    int ParentID = 0;
    int ResourceMultiply = 0;

    /// 0 normal, 1 hard, 2 insane; only main maps have the last two.
    const BattleCfg& GetBattleCfg(int difficulty = 0) const;
    /// What a column should have by attack and defence together.
    float GetPowerRecommend(int difficulty) const;
    /// None when the chapter or its main map does not exist.
    static Shared<MapCfg> GetMainMapCfgByName(const std::string& mapName, const std::string& chapName);

    static void Describe(Class<MapCfg>& c);
};

}  // namespace rovane
