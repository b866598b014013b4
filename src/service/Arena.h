#pragma once

#include "core/List.h"

namespace rovane {

class Account;
struct NewPvPBattleData;
struct PVPSeasonData;
struct ServerConfig;
struct UserInfo;

/// The season of this moment: they follow each other without a break, two weeks each.
Shared<ServerConfig> GetSeason();

/// When a new season has begun, the last one's prize comes by mail, and he starts again at half his rank.
void PassSeason(Account& account);

/// The player among those who are made up for him, the best first.
List<Shared<PVPSeasonData>> GetRanking(const UserInfo& user);

/// Two made-up columns with as many vehicles as his, and with what is usual in his rank.
List<Shared<NewPvPBattleData>> FindOpponents(UserInfo& user);

struct MatchResult {
    int points;  // won, or lost
    bool isRankUp;
};
/// Keeps score; the first time in a rank brings its prize.
MatchResult EndMatch(Account& account, bool isWin);

}  // namespace rovane
