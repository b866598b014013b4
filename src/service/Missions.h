#pragma once

#include "core/List.h"
#include "data/Enums.h"

namespace rovane {

class Account;
struct PhanThuong;
struct UserInfo;

/// The board's open missions of that kind come so much nearer to their goal.
void CountMissions(UserInfo& user, EDailyMissionType type, int count);

/// The same for those that want things to be found.
void CountFound(UserInfo& user, const List<Shared<PhanThuong>>& found);

/// Whoever waits at the gate comes in. Returns the refusal.
std::string LetInSurvivors(UserInfo& user);

/// Missions that a won map brings: one of each kind on the board.
void AddMapMissions(Account& account, const std::string& map, bool isMain);

/// A new day's missions in place of the last one's. What was done is paid, by mail.
void RenewMissions(Account& account);

}  // namespace rovane
