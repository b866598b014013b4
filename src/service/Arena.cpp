/*
 * Runs the arena: its seasons, the ranking, the opponents and the score. `GetOthers` uses no
 * chance, so the ranking and the search for opponents show the same names with the same ranks,
 * while vehicles and weapons are rolled anew for each search. `EndMatch` changes points, streak
 * and rank in the player's season record, which the ranking and the search read. `PassSeason`
 * replaces that record once a season has changed.
 */
#include "service/Arena.h"

#include <algorithm>
#include <cstdlib>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/config/RankPVPCfg.h"
#include "data/config/ShopConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "service/Account.h"
#include "service/Rewards.h"

namespace rovane {

Shared<ServerConfig> GetSeason() {
    const DateTime first = DateTime::At(2024, 1, 1);
    const TimeSpan length = TimeSpan::FromDays(14);
    const auto season = New<ServerConfig>();
    // The division drops the part of a season that has passed: 20 days after the first start it
    // gives 1, so the season runs from day 14 to day 28.
    season->TimeStartPVPSeason = first + TimeSpan{(ServerNow() - first).ticks / length.ticks * length.ticks};
    season->TimeEndPVPSeason = season->TimeStartPVPSeason + length;
    return season;
}

static void SendPrize(Account& account, const PVPSeasonData& record) {
    const Shared<RankPVPCfg> rank = Single<GameConfig>().GetPvPRankConfig(record.CurrrentRank);
    // Without a single match in the season there is no prize, so a new or absent player gets no
    // mail.
    if (!rank || record.Win + record.Losses == 0) return;
    SendPresent(account, "GUI_Arena"_text, "Mail_SeasonPrize_" + rank->RankName, rank->PhanThuongMua);
}

void PassSeason(Account& account) {
    const DateTime start = GetSeason()->TimeStartPVPSeason;
    // The ledger holds the start of the season that was last dealt with, so further calls in the
    // same one do nothing. Whoever stayed away for several seasons gets one prize and is halved
    // once.
    if (account.ledger.season == start) return;
    account.ledger.season = start;
    account.ledger.unseen |= int(Section::PvpSeason);  // its dates are new, also for a record that is not
    PVPSeasonData& record = *account.user->pvpSeasonData;
    // Must come before the record is replaced, as the prize depends on the old rank and its
    // matches.
    SendPrize(account, record);
    const auto next = New<PVPSeasonData>(account.gid, "");
    // Rank 5 becomes 2, and rank 1 becomes 0.
    next->CurrrentRank = record.CurrrentRank / 2;
    // The flags tell which ranks have brought their prize. They are carried over, or each season
    // would pay them again.
    next->NhanThuongFlag = record.NhanThuongFlag;
    account.user->pvpSeasonData = next;
}

/// Who is made up for the ranking, from the best to the last.
static List<Shared<PVPSeasonData>> GetOthers() {
    const GameConfig& config = Single<GameConfig>();
    const int ranks = config.m_PVPCfg.Count(), count = 19;
    List<Shared<PVPSeasonData>> others = List<Shared<PVPSeasonData>>::Empty();
    for (int i = 0; i < count && ranks > 0; ++i) {
        const auto other = New<PVPSeasonData>();
        other->GID = "made up " + std::to_string(i + 1);
        other->Name = "PopularName_" + std::to_string(i + 1);  // a key
        // Spreads the 19 evenly, best first: with 10 ranks the first gets 18 * 10 / 19 = 9, the
        // tenth 4 and the last 0. The result stays below the number of ranks, so it is a valid
        // index in the next line.
        other->CurrrentRank = (count - 1 - i) * ranks / count;
        // Between none and nine tenths of what the next rank needs, in mixed order: 0, 7, 4, 1 ...
        // tenths. It never reaches the full amount, which would mean a higher rank.
        other->RankPoint = config.m_PVPCfg[other->CurrrentRank]->PointToNextRank * ((i * 7) % 10) / 10;
        others.Add(other);
    }
    return others;
}

List<Shared<PVPSeasonData>> GetRanking(const UserInfo& user) {
    List<Shared<PVPSeasonData>> ranking = GetOthers();
    // A copy, so that the name is set for the ranking only and the player's stored record stays as
    // it is.
    const auto own = New<PVPSeasonData>(*user.pvpSeasonData);
    own->Name = user.Gamer->DisplayName;
    ranking.Add(own);
    Sort(ranking, [](const auto& a, const auto& b) {
        return a->CurrrentRank != b->CurrrentRank ? b->CurrrentRank - a->CurrrentRank
                                                  : b->RankPoint - a->RankPoint;
    });
    return ranking;
}

// --- Opponents

/// A vehicle with a full crew, all of about that level.
static Shared<VehicleDoiHinhInfo> Recruit(UserInfo& other, const std::string& code, int level,
                                          const List<std::string>& weapons) {
    // Rolled separately for the vehicle and for each weapon; never below 1, even where the usual
    // level is low.
    const auto roll = [level] { return std::max(1, level + GameRulesHelper::GetRandom(-1, 2)); };
    const auto vehicle = New<VehicleData>(code);
    vehicle->ID = std::to_string(other.ListVehicle.Count() + 1);
    vehicle->Level = roll();
    vehicle->HP = 100;
    other.ListVehicle.Add(vehicle);
    const auto place = VehicleDoiHinhInfo::CreateNewFromVehicle(*vehicle);
    for (const Shared<SoldierDoiHinhInfo>& seat : place->ListSolider) {
        const auto weapon = New<WeaponData>();
        // A seat names its weapon by ID only, so the weapon itself has to be in `other` under the
        // same ID. Counting the list makes the IDs unique within this opponent.
        weapon->WeaponID = std::to_string(other.ListWeapon.Count() + 1);
        weapon->WeaponName = GameRulesHelper::GetRandom(weapons);
        weapon->Level = roll();
        other.ListWeapon.Add(weapon);
        seat->WeaponID = weapon->WeaponID;
    }
    return place;
}

static List<std::string> GetVehicleCodes() {
    const GameConfig& config = Single<GameConfig>();
    List<std::string> codes = List<std::string>::Empty();
    for (const auto& [code, cfg] : config.m_vehicleCfg)
        if (config.m_craftCfg.Has(code)) codes.Add(code);  // others are for scenes only
    return codes;
}

/// Weapons and vehicles there: who begins has won the first chapter, who ends has won them all.
static int GetUsualLevel(int rank) {
    constexpr int First = 3, Last = 17;
    // With 11 ranks, rank 0 gives 3, rank 5 gives 3 + 14 * 5 / 10 = 10 and rank 10 gives 17. The
    // `max` avoids a division by zero when there is only one rank.
    return First + (Last - First) * rank / std::max(Single<GameConfig>().m_PVPCfg.Count() - 1, 1);
}

List<Shared<NewPvPBattleData>> FindOpponents(UserInfo& user) {
    const List<std::string> codes = GetVehicleCodes();
    const List<std::string> weapons =
        Single<GameConfig>().ShopCfg->GetListWeaponUnlockByChap(user.GetCurrentChapter()->Idx);
    const int vehicles = std::clamp(BattleVehicleData::CreateList(user, LoaiDoiHinh::Default).Count(), 1, 3);
    const int rank = user.pvpSeasonData->CurrrentRank;
    List<Shared<NewPvPBattleData>> opponents = List<Shared<NewPvPBattleData>>::Empty();
    List<Shared<PVPSeasonData>> near = GetOthers();  // with the ranks that the ranking shows
    // The smallest distance in rank comes first, above or below alike; the two opponents are then
    // drawn from the nearest four.
    Sort(near, [rank](const auto& a, const auto& b) {
        return std::abs(a->CurrrentRank - rank) - std::abs(b->CurrrentRank - rank);
    });
    for (const int index : GameRulesHelper::GetRandomDistinctIndices(std::min(near.Count(), 4), 2)) {
        // Each opponent has a profile of his own, which holds his vehicles and weapons while his
        // column is put together.
        UserInfo other;
        const auto opponent = New<NewPvPBattleData>();
        opponent->GID = near[index]->GID;
        opponent->PlayerName = near[index]->Name;
        opponent->Rank = near[index]->CurrrentRank;
        opponent->DoiHinh = List<Shared<BattleVehicleData>>::Empty();
        for (int i = 0; i < vehicles; ++i) {
            const auto place =
                Recruit(other, GameRulesHelper::GetRandom(codes), GetUsualLevel(rank), weapons);
            opponent->DoiHinh.Add(BattleVehicleData::CreateList(other, place));
        }
        opponents.Add(opponent);
    }
    return opponents;
}

MatchResult EndMatch(Account& account, bool isWin) {
    const GameConfig& config = Single<GameConfig>();
    PVPSeasonData& record = *account.user->pvpSeasonData;
    const RankPVPCfg& rank = *config.GetPvPRankConfig(record.CurrrentRank);
    if (!isWin) {
        // A defeat takes no more than he has, so it never costs a rank: with 8 points and a loss
        // of 10, he loses 8 and that is reported.
        const int lost = std::min(record.RankPoint, rank.DefeatPoints);
        record.RankPoint -= lost;
        record.WinStreak = 0;
        ++record.Losses;
        return {lost, false};
    }
    ++record.Win;
    // The streak is read before it grows: the first win after a defeat counts with a streak of 0.
    const int won = rank.GetWinPoints(record.WinStreak++), need = rank.PointToNextRank;
    record.RankPoint += won;
    // In the highest rank the points just go on adding up.
    if (record.RankPoint < need || record.CurrrentRank + 1 >= config.m_PVPCfg.Count()) return {won, false};
    // What is left over counts in the new rank: 90 points and 25 won, with 100 needed, leave 15.
    // One win lifts him by one rank at most.
    record.RankPoint -= need;
    ++record.CurrrentRank;
    if (!UserInfo::HasFlag(record.NhanThuongFlag, record.CurrrentRank)) {
        record.NhanThuongFlag = UserInfo::SetFlag(record.NhanThuongFlag, record.CurrrentRank);
        PutInBoxes(account, config.GetPvPRankConfig(record.CurrrentRank)->PhanThuongRank, "PVP_BATTLE");
    }
    return {won, true};
}

}  // namespace rovane
