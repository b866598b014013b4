/*
 * Answers the two requests around an arena match. `FindMatchPvP` notes the chosen map in the
 * ledger as the match under way and sends the opponents. `EndPvPBattle` scores a result only while
 * that note stands and names the same map, then clears it, so one search brings one scored match
 * at most.
 */
#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/PVPSeasonData.h"
#include "profile/messages/BattleMessages.h"
#include "service/Account.h"
#include "service/Arena.h"
#include "service/Handlers.h"

namespace rovane::Handlers {

/// Each serves two ranks, the first one the lowest.
static std::string ChooseMap(const List<std::string>& maps, int rank) {
    // Ranks 0 and 1 get the first map, 2 and 3 the second; with three maps, rank 7 stays on the
    // last. An empty list would give the index -1, so the caller refuses it beforehand.
    return maps[std::min(rank / 2, maps.Count() - 1)];
}

std::string FindMatchPvP(Account& account, const HTTPRequestBase&, HTTPFindMatchPvPResponse& reply) {
    UserInfo& user = *account.user;
    const List<std::string>& maps = Single<GameConfig>().OtherCfg->PvPMaps;
    if (maps.IsEmpty() || !user.IsArenaOpen()) return "Mes_InvalidRequest"_text;
    // A new search replaces the map of a match that was never ended.
    account.ledger.arena = ChooseMap(maps, user.pvpSeasonData->CurrrentRank);
    reply.MapName = account.ledger.arena;
    reply.ListOps = FindOpponents(user);
    return "";
}

static bool IsOwnArena(UserInfo& user, const std::string& map) {
    const Shared<ChapterCfg> cfg = user.GetCurrentChapterCfg();
    return cfg && cfg->PvPMap && cfg->PvPMap->Name == map;
}

std::string EndPvPBattle(Account& account, const HTTPRequestEndPvPBattle& request,
                         HTTPResponseEndBattle& reply) {
    reply.Mode = EPlayMode::NewPvP;
    reply.IsWin = request.IsWin;
    if (account.ledger.arena.empty() || request.Map != account.ledger.arena) {
        // Alone in the arena of his chapter he can practise; nobody keeps score, or hears that he was
        // overtaken.
        reply.Mode = EPlayMode::Default;
        return IsOwnArena(*account.user, request.Map) ? "" : "Mes_InvalidRequest"_text;
    }
    account.ledger.arena.clear();
    const MatchResult result = EndMatch(account, request.IsWin);
    reply.Rankup = result.isRankUp;
    reply.RankBonus = result.points;
    return "";
}

}  // namespace rovane::Handlers
