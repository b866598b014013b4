/*
 * Ties a player's map to the game's tables and describes its fields. The play mode follows from
 * the map's flags first and from its table entry only when no flag is set.
 */
#include "data/player/MapData.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/MapCfg.h"
#include "data/config/OtherConfig.h"

namespace rovane {

// The first flag that is set decides, so a main mission never reaches the table. An unknown map
// falls back to the default mode.
EPlayMode MapData::GetPlayMode() const {
    if (IsMain) return EPlayMode::Default;
    if (IsFarm) return EPlayMode::FarmWave;
    if (IsFarm2) return EPlayMode::Farm2;
    const Shared<MapCfg> cfg = GetMapCfg();
    return cfg && cfg->IsPvPRovane ? EPlayMode::NewPvP : EPlayMode::Default;
}

// The chapter must be known even for a parts foray, whose entry lies in another table. Missions
// are matched by their `Index` field, not by their position in the list.
Shared<MapCfg> MapData::GetMapCfg() const {
    const GameConfig& config = Single<GameConfig>();
    const Shared<ChapterCfg> chapter = config.m_Chapter.Find(Chapter);
    if (!chapter) return nullptr;
    if (IsFarm2) return config.OtherCfg->MapFarm2ByChapter.Find(Chapter);
    if (IsFarm) return chapter->FarmMap;
    for (const Shared<MapCfg>& map : IsMain ? chapter->MainMap : chapter->SideMap)
        if (map->Index == Index) return map;
    return nullptr;
}

void MapData::Describe(Class<MapData>& c) {
    FIELD(Index).Range(0, 1000);
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(CodeName).NullWhenEmpty();
    FIELD(ChapIdx).Range(0, 1000);
    FIELD(IsMain);
    FIELD(IsFarm);
    FIELD(IsFarm2);
    FIELD(Status).NullWhenEmpty();
    FIELD(Reward);
    FIELD(PositionIdx);
    FIELD(PhanThuongWaves);
    FIELD(IsCon);
    FIELD(Chapter).NullWhenEmpty();
    FIELD(Diff).Range(0, 2);
    FIELD(TimeRemove);
}

void MapScreenInfo::Describe(Class<MapScreenInfo>& c) {
    FIELD(chapterIdx);
    FIELD(ChapterName).NullWhenEmpty();
    FIELD(HeSoZoom);
    FIELD(eNumSelect);
}

}  // namespace rovane
