/*
 * Answers questions about the player's maps by walking through two flat lists that hold the maps
 * of all chapters together. A map belongs to a chapter by the chapter's name stored in it. The
 * results are the shared records themselves, so a change made to one shows in the player's data.
 */
#include "data/player/ListUserChapter.h"

#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"

namespace rovane {

List<Shared<MapData>> ListUserChapter::GetMapsOfChapter(const std::string& chapter) const {
    // A chapter without maps gives an empty list, not null.
    List<Shared<MapData>> found = List<Shared<MapData>>::Empty();
    for (const Shared<MapData>& map : listMaps)
        if (map->Chapter == chapter) found.Add(map);
    return found;
}

List<Shared<MapScavengeData>> ListUserChapter::GetScavengeMapsOfChapter(const std::string& chapter) const {
    List<Shared<MapScavengeData>> found = List<Shared<MapScavengeData>>::Empty();
    for (const Shared<MapScavengeData>& site : listMapScavenge)
        if (site->Chapter == chapter) found.Add(site);
    return found;
}

Shared<MapData> ListUserChapter::GetOpenMainMapOfChapter(const std::string& chapter) const {
    // Status is text, and nothing but exactly "true" counts as open. If several main maps are
    // open, the first in the list is returned.
    for (const Shared<MapData>& map : listMaps)
        if (map->IsMain && map->Chapter == chapter && map->Status == "true") return map;
    return nullptr;
}

Shared<MapData> ListUserChapter::GetMainMapByIndex(const std::string& chapter, int index) const {
    // Index alone would not do, as it is compared together with the chapter and IsMain. Null when
    // no map fits.
    for (const Shared<MapData>& map : listMaps)
        if (map->IsMain && map->Chapter == chapter && map->Index == index) return map;
    return nullptr;
}

// Side maps carry no mark of their own: they are what is left when none of the three flags is set.
bool ListUserChapter::IsSideMap(const MapData& map) {
    return !map.IsMain && !map.IsFarm && !map.IsFarm2;
}

void ChapterData::Describe(Class<ChapterData>& c) {
    FIELD(Idx).Range(0, 1000);
    FIELD(Name).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(isActive);
    FIELD(Diff).Range(0, 3);  // 3: won on "insane", too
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
