#include "data/player/ListUserChapter.h"

#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"

namespace rovane {

void ChapterData::Describe(Class<ChapterData>& c) {
    FIELD(Idx);
    FIELD(Name).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(isActive);
    FIELD(Diff);
    FIELD(ListMapFarmScout);
    FIELD(ListMapScavenge);
    FIELD(ListSideQuest);
    FIELD(ListSideQuestChuaHien);
    FIELD(SideQuestCount);
}

void ListUserChapter::Describe(Class<ListUserChapter>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(ListChapter);
    FIELD(listMaps);
    FIELD(listMapScavenge);
}

}  // namespace rovane
