#pragma once

#include "core/Class.h"

namespace rovane {

struct MapData;
struct MapScavengeData;

/// A chapter that the player has opened.
struct ChapterData {
    ChapterData() = default;
    explicit ChapterData(const std::string& key) : Name(key), isActive(true) {}

    int Idx = 0;       // "Chapter1" has 0
    std::string Name;  // its key in the table
    std::string GID;
    bool isActive = false;
    int Diff = 0;  // 0 normal, 1 hard, 2 insane

    // The service's own.
    List<std::string> ListMapFarmScout = List<std::string>::Empty();
    List<std::string> ListMapScavenge = List<std::string>::Empty();
    List<int> ListSideQuest = List<int>::Empty();
    List<int> ListSideQuestChuaHien = List<int>::Empty();
    int SideQuestCount = 0;

    static void Describe(Class<ChapterData>& c);
};

/// The player's campaign: chapters in order of their index, maps and sites as the service sends them.
/// A map is open while its status is "true". Lookups share the records, in new lists.
struct ListUserChapter {
    ListUserChapter() = default;
    explicit ListUserChapter(const std::string& gid) : GID(gid) {}

    std::string GID;
    List<Shared<ChapterData>> ListChapter = List<Shared<ChapterData>>::Empty();
    List<Shared<MapData>> listMaps;
    List<Shared<MapScavengeData>> listMapScavenge;

    List<Shared<MapData>> GetMapsOfChapter(const std::string& chapter) const;
    List<Shared<MapScavengeData>> GetScavengeMapsOfChapter(const std::string& chapter) const;
    Shared<MapData> GetOpenMainMapOfChapter(const std::string& chapter) const;
    Shared<MapData> GetMainMapByIndex(const std::string& chapter, int index) const;
    /// Neither main mission nor foray.
    static bool IsSideMap(const MapData& map);

    static void Describe(Class<ListUserChapter>& c);
};

}  // namespace rovane
