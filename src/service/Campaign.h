#pragma once

#include "core/Shared.h"

namespace rovane {

class Account;
struct ChapterData;
struct ListUserChapter;
struct MapData;
struct UserInfo;

/// Gives the player a chapter with its maps, the first of them open, and moves the forays there. False: the
/// tables have no such chapter.
bool OpenChapter(Account& account, int index);

/// A main map has been won: it closes, and the next opens. False: it was the last.
bool OpenNextMap(const UserInfo& user, MapData& won);

/// The chapter of that map has been won to its end: it goes on at the next difficulty, and the next chapter
/// opens. Returns whether that one is new.
bool FinishChapter(Account& account, const MapData& last);

/// Last places first: the game counts a side mission's place among those that the missions before it have
/// left, and in this order its mark stays where it is when others come and go.
void SortMaps(ListUserChapter& chapters);

/// A mission off the main road, at a free place of the chapter; none when there is no place or no such
/// mission.
Shared<MapData> ScoutSideMap(Account& account, const ChapterData& chapter);

/// What the areas of the next parts foray hold.
void ScoutParts(UserInfo& user);

}  // namespace rovane
