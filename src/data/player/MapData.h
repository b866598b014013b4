#pragma once

#include "core/Class.h"
#include "data/Enums.h"
#include "data/config/MapCfg.h"

namespace rovane {

/// One map that the player has: main or side mission, food or parts foray, arena.
struct MapData {
    MapData() = default;
    explicit MapData(const MapCfg& cfg) : Index(cfg.Index), CodeName(cfg.Name), PositionIdx(cfg.Index) {}

    int Index = 0;  // in its chapter's table
    std::string ID;
    std::string GID;
    std::string CodeName;  // the scene's name
    int ChapIdx = 0;
    bool IsMain = false;
    bool IsFarm = false;   // food foray
    bool IsFarm2 = false;  // parts foray
    std::string Status;    // "true" while it is open, any other text means closed
    List<Shared<PhanThuong>> Reward;
    int PositionIdx = 0;  // place of its icon
    List<Shared<MapCfg::PhanThuongWave>> PhanThuongWaves;
    bool IsCon = false;  // the side mission has been looked at
    std::string Chapter;
    int Diff = 0;
    DateTime TimeRemove;

    EPlayMode GetPlayMode() const;
    /// None when the tables do not know it.
    Shared<MapCfg> GetMapCfg() const;

    static void Describe(Class<MapData>& c);
};

ENUM(ChapterSelectState, MainMap = 1, SideMap, FarmMap)

/// What the world map remembers between visits. Stays on the device.
struct MapScreenInfo {
    int chapterIdx = 0;
    std::string ChapterName;
    float HeSoZoom = 0.65f;
    ChapterSelectState eNumSelect = ChapterSelectState(0);  // 0: nothing selected

    void SetHeSoZoom(float zoom) { HeSoZoom = zoom; }

    static void Describe(Class<MapScreenInfo>& c);
};

}  // namespace rovane
