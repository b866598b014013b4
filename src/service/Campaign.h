#pragma once

namespace rovane {

class Account;
struct MapData;
struct UserInfo;

/// Gives the player a chapter with its maps, the first of them open.
void OpenChapter(Account& account, int index);

/// A main map has been won: it closes, and the next opens. False: there is none.
bool OpenNextMap(const UserInfo& user, MapData& won);

}  // namespace rovane
