#include "data/player/MapData.h"

#include "data/PhanThuong.h"
#include "data/config/MapCfg.h"

namespace rovane {

void MapData::Describe(Class<MapData>& c) {
    FIELD(Index);
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(CodeName).NullWhenEmpty();
    FIELD(ChapIdx);
    FIELD(IsMain);
    FIELD(IsFarm);
    FIELD(IsFarm2);
    FIELD(Status).NullWhenEmpty();
    FIELD(Reward);
    FIELD(PositionIdx);
    FIELD(PhanThuongWaves);
    FIELD(IsCon);
    FIELD(Chapter).NullWhenEmpty();
    FIELD(Diff);
    FIELD(TimeRemove);
}

void MapBattleData::Describe(Class<MapBattleData>& c) {
    FIELD(currChapter).NullWhenEmpty();
    FIELD(mapData);
    FIELD(listPhanThuong);
}

void MapScreenInfo::Describe(Class<MapScreenInfo>& c) {
    FIELD(chapterIdx);
    FIELD(ChapterName).NullWhenEmpty();
    FIELD(HeSoZoom);
    FIELD(eNumSelect);
}

}  // namespace rovane
