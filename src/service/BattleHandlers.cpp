/*
 * Takes a battle from the saved column to its report. Saving cleans the column that came with the
 * request; setting out checks the map and the armed crew, takes the price of a foray and stores
 * the map, a new battle code and the crew size with the account. The report must be signed with
 * that code; it then pays for kills and gives rewards by the kind of map. CurrentMission joins the
 * two ends: GoToMission sets it and EndBattle clears it, and while it leads to a map no other
 * battle starts.
 */
#include <algorithm>
#include <set>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Numbers.h"
#include "core/bytes/Secret.h"
#include "data/AtLevel.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/VehicleData.h"
#include "profile/messages/BattleMessages.h"
#include "service/Account.h"
#include "service/Campaign.h"
#include "service/Forays.h"
#include "service/Handlers.h"
#include "service/Missions.h"
#include "service/Rewards.h"

// From the column to the end of a battle.
namespace rovane::Handlers {

/// Keeps of the column what can be: each vehicle and each weapon once, nobody without a seat.
static std::string SaveColumn(UserInfo& user, const Shared<DoiHinhInfo>& column) {
    if (!column || !column->DoiHinhData.starts_with('['))
        return "Mes_InvalidRequest"_text;  // compact text could grow
    // The first save can refuse the column as a whole. What it stored is then read back, thinned
    // out and saved again.
    if (std::string refusal = user.SaveFormation(column); !refusal.empty()) return refusal;
    user.SetCachedFormation(nullptr);
    UserInfo::Column saved = user.GetDefaultFormation();
    std::set<std::string> used;
    // The first place of a vehicle wins: A, B, A becomes A, B. The set is captured by reference
    // because the algorithm may copy the predicate, and it goes on to collect the weapons below.
    std::erase_if(saved.Items(),
                  [&used](const auto& place) { return !used.insert(place->VehicleID).second; });
    for (const Shared<VehicleDoiHinhInfo>& place : saved) {
        // Needs the vehicle among those of the player and its kind in the tables, since both
        // results are used at once.
        const std::string kind = FindById(&VehicleData::ID, place->VehicleID, user.ListVehicle)->Name;
        const int seats = Single<GameConfig>().m_vehicleCfg[kind]->Count;
        std::set<int> taken;
        // With four seats, slots 0 to 3 stay; slot -1, slot 4 and the second person on slot 2 go.
        std::erase_if(place->ListSolider.Items(), [&taken, seats](const auto& seat) {
            return seat->PosSlot < 0 || seat->PosSlot >= seats || !taken.insert(seat->PosSlot).second;
        });
        // A weapon given out twice stays with the first who holds it. The other keeps the seat but
        // is unarmed, so CountCrew leaves him out.
        for (const Shared<SoldierDoiHinhInfo>& seat : place->ListSolider)
            if (!seat->WeaponID.empty() && !used.insert(seat->WeaponID).second) seat->WeaponID.clear();
    }
    // The places were changed above, so the cache is emptied again before the cleaned column is
    // stored.
    user.SetCachedFormation(nullptr);
    return user.SaveFormation(DoiHinhInfo::CreateDoiHinhInfo(saved, LoaiDoiHinh::Default));
}

std::string SaveDoiHinh(Account& account, const HTTPRequestSaveDoiHinh& request, HTTPResponseBase&) {
    return SaveColumn(*account.user, request.DHInfo);
}

// --- Into battle

/// People on the armed seats of those vehicles.
static int CountCrew(UserInfo& user, const List<std::string>& vehicles) {
    int crew = 0;
    // Goes through the saved places and not through the list asked for, so a vehicle named twice
    // there counts once and an unknown one adds nobody.
    for (const Shared<VehicleDoiHinhInfo>& place : user.GetDefaultFormation())
        if (vehicles.Contains(place->VehicleID))
            crew += int(std::count_if(place->ListSolider.begin(), place->ListSolider.end(),
                                      [](const auto& seat) { return !seat->WeaponID.empty(); }));
    return crew;
}

static bool AreAlike(const RewardList& a, const RewardList& b) {
    // Order matters, and lists of different length are not alike. Entries of the second list may
    // be null, as that one comes from the request.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const auto& one, const auto& other) {
        return other && one->Name == other->Name && one->Count == other->Count;
    });
}

/// The goods of the area that the player chose; none for goods that lie nowhere.
static RewardList FindArea(const PhanThuongScout& scout, const RewardList& chosen) {
    // Empty areas are passed over, so an empty choice cannot match one of them.
    for (const RewardList& area : {scout.PT1, scout.PT2, scout.PT3, scout.PT4})
        if (!area.IsEmpty() && AreAlike(area, chosen)) return area;
    return nullptr;
}

// Main and side maps cost nothing. For a foray the result is empty once it is paid for, and
// otherwise says why it was refused.
static std::string PayForWay(UserInfo& user, MapData& map, const RewardList& chosen) {
    if (!map.IsFarm && !map.IsFarm2) return "";
    // The choice is checked before anything is taken, so a wrong one costs no foray. The area
    // found stays in the map as the limit for what GetDugUp grants later.
    if (map.IsFarm2) {
        map.Reward = FindArea(*user.DailyActivities->PhanThuong, chosen);
        if (!map.Reward) return "Mes_InvalidRequest"_text;
    }
    std::string refusal = TakeForay(user, map.IsFarm ? Foray::Food : Foray::Parts);
    // Where TakeForay refuses a parts foray, gems can pay instead, and the result of that payment
    // replaces the refusal. A food foray has no such second way.
    if (!refusal.empty() && map.IsFarm2) refusal = user.PayCost({.gems = GameConfig::GetForayResetCost()});
    if (refusal.empty()) ++user.Gamer->TotalForay;
    return refusal;
}

std::string GoToMission(Account& account, const HTTPRequestGoToMission& request, HTTPResponseGoToMission&) {
    UserInfo& user = *account.user;
    if (!request.MapData) return "Mes_InvalidRequest"_text;
    // Just the ID is taken from the request; the map itself comes from the player's own list.
    const auto map = FindById(&MapData::ID, request.MapData->ID, user.listChapter->listMaps);
    // A battle that was never reported comes first: the base asks about it.
    if (!map || map->Status != "true" || user.GetCurrentMissionMap()) return "Mes_InvalidRequest"_text;
    // The column is optional. It has to be stored before the crew is counted, because CountCrew
    // reads the saved formation, and it stays saved even if the start is refused further down.
    if (request.DoiHinhData) {
        const auto column = DoiHinhInfo::CreateDoiHinhInfo(request.DoiHinhData, LoaiDoiHinh::Default);
        if (std::string refusal = SaveColumn(user, column); !refusal.empty()) return refusal;
    }
    const int crew = CountCrew(user, request.ListVehicleEnter);
    if (crew < 1) return "Mes_NeedAtLessOneSurvivorToStart"_text;
    // Letting people in can raise the number of survivors, so the same comparison is made once
    // more after it.
    if (crew > user.Gamer->Survivor) LetInSurvivors(user);  // they come along
    if (crew > user.Gamer->Survivor) return "Mes_NotEnoughSurvivor"_text;
    // Paying is the last step that can refuse: whoever has paid does set out.
    if (std::string refusal = PayForWay(user, *map, request.PhanThuong); !refusal.empty()) return refusal;
    user.Gamer->CurrentMission = map->ID;
    // A new code for this battle; IsGenuine computes the signature of the report from it.
    user.Gamer->BattleCode = MakeSecret();
    // Kept for the report, where no more people can die than went along.
    account.ledger.crew = crew;
    return "";
}

// --- And back

constexpr int mostKills = 1000, mostWaves = 15;  // nobody gets further

/// Food of what was beaten on the way: also after a defeat.
static void PayKills(Account& account, const MapData& map, int kills) {
    UserInfo& user = *account.user;
    const GameConfig& config = Single<GameConfig>();
    const Shared<MapCfg> cfg = map.GetMapCfg();
    // Main maps alone have the difficulty of their chapter; side maps and forays count as 0.
    const int difficulty = map.IsMain ? user.listChapter->ListChapter[map.ChapIdx]->Diff : 0;
    const int level = cfg ? cfg->GetBattleCfg(difficulty).ZombieLevel : 1;
    // The product is made in floating point and cut at the end: 10 kills at level 3 with a factor
    // of 0.25 make 7.5, which pays 7.
    PayFood(account, TruncateToLong(float(kills) * float(level) * config.OtherCfg->HeSoFoodKillZombie));
    CountMissions(user, EDailyMissionType::Combat_KillZombie, kills);
}

/// Waves pay the more, the more there were; who does not come home brings half.
static RewardList GetWaveRewards(const UserInfo& user, const MapData& map, int waves, bool isWin) {
    RewardList rewards = RewardList::Empty();
    for (const Shared<PTFarmCountCfg>& each : Single<GameConfig>().OtherCfg->PTFarmCount.Find(map.Chapter)) {
        // The roll is multiplied by the square of the waves and halved last, in whole numbers: a
        // roll of 1 after 3 waves gives 9 for a win and 4 for a defeat. No waves give 0, and such
        // goods are left out.
        const int count =
            GameRulesHelper::GetRandom(each->Min, each->Max + 1) * waves * waves / (isWin ? 1 : 2);
        const bool isFood = each->Name == "Food";
        if (count > 0)
            rewards.Add(isFood ? PhanThuong::Make(LoaiPhanThuong::Food, count)
                               : PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, each->Name));
    }
    return GameRulesHelper::ApplyScoutingBonus(user.ListBuilding, rewards);
}

/// What the player says he has dug up, as far as it lay there.
static RewardList GetDugUp(const UserInfo& user, const MapData& map, const RewardList& claimed) {
    RewardList rewards = RewardList::Empty();
    // Both sides are merged first, so that goods named in several portions are measured as one
    // sum: 3 and 4 claimed where 5 lay make 7, and 5 are granted.
    const RewardList there = GameConfig::MergeRewards(map.Reward);
    for (const Shared<PhanThuong>& each : GameConfig::MergeRewards(claimed)) {
        const auto most = FindById(&PhanThuong::Name, each->Name, there);
        // Goods that did not lie there, and counts of zero or less, are dropped without refusing
        // the rest.
        if (!most || each->Count < 1) continue;
        most->Count = std::min(most->Count, each->Count);
        rewards.Add(most);
    }
    // The bonus comes after the limit, so it is reckoned on what was granted and not on what was
    // claimed.
    return GameRulesHelper::ApplyScoutingBonus(user.ListBuilding, rewards);
}

static void WinSideMap(Account& account, const Shared<MapData>& map, const RewardList& rewards) {
    const List<Shared<PhanThuongHopData>> boxes = PutInBoxes(account, rewards, "SIDE_MISSION");
    // The bonus travels in the last box of the mission: without a box, or without an entry for the
    // chapter, there is none.
    if (!boxes.IsEmpty() && Single<GameConfig>().m_PTBonus.Has(map->Chapter)) {
        const Shared<HopData> choice =
            GameRulesHelper::RollBonusBox(map->Chapter);  // one of three blueprints
        choice->isBonus = true;
        boxes.Last()->ListPhanThuong.Add(choice);
    }
    AddMapMissions(account, map->CodeName, false);
    // This frees the place of the map for ScoutSideMap. The caller's own pointer keeps the map
    // alive while it is taken from the list.
    account.user->listChapter->listMaps.Remove(map);
}

/// Whether a new chapter has opened.
static bool WinMainMap(Account& account, MapData& map, const RewardList& rewards) {
    PutInBoxes(account, rewards, "MAIN_MISSION");
    AddMapMissions(account, map.CodeName, true);
    // OpenNextMap closes the won map in any case. FinishChapter runs just when no further main map
    // was found, so a win in the middle of a chapter returns false.
    return !OpenNextMap(*account.user, map) && FinishChapter(account, map);
}

/// A battle at the fence of the base: it has no map of its own, and is the next one of the day's schedule.
static std::string EndMiniBattle(Account& account, const HTTPRequestEndBattle& request) {
    UserInfo& user = *account.user;
    const List<Shared<MiniBattleInfo::BattleInfo>> due = user.MiniBattleData->GetDue();
    if (due.IsEmpty()) return "Mes_InvalidRequest"_text;
    const Shared<MiniBattleInfo::BattleInfo> next = due.First();
    // Kills count for the daily missions after a defeat too, but unlike PayKills this pays no
    // food.
    CountMissions(user, EDailyMissionType::Combat_KillZombie,
                  std::clamp(request.NumZombieKill, 0, mostKills));
    if (!request.IsWin) return "";
    next->IsWin = true;
    const auto cfg = Single<GameConfig>().OtherCfg->MiniBattleCfg;
    // The reward is found by the current chapter and the name of the map. Without a match the
    // battle still counts as won, but brings no box.
    for (const auto& chapter : cfg->MiniMission)
        for (const auto& mission : chapter->ListMiniMission)
            if (chapter->ChapterIndex == user.GetCurrentChapter()->Idx && mission->MapName == next->MapName) {
                // A copy goes into the boxes, because the list itself belongs to the shared
                // tables.
                PutInBoxes(account, CloneRewards(mission->ListPhanThuong), "MINI_MISSION");
                return "";
            }
    return "";
}

/// Made with the code that the service gave to this battle.
static bool IsGenuine(const Account& account, const HTTPRequestEndBattle& request) {
    // The mode is part of the signature but not known here, so each one is tried. Waves and dug-up
    // goods are not among the arguments; EndBattle limits those itself.
    for (const EPlayMode mode : ValuesOf<EPlayMode>())  // the map decides which it was
        if (GameConfig::MakeBattleSignature(account.user->Gamer->BattleCode, account.gid, request.MapID,
                                            request.IsWin, request.NumZombieKill, request.NumSurvivorDie,
                                            mode) == request.BattleCode)
            return true;
    return false;
}

std::string EndBattle(Account& account, const HTTPRequestEndBattle& request, HTTPResponseEndBattle& reply) {
    UserInfo& user = *account.user;
    GamerData& gamer = *user.Gamer;
    reply.Mode = request.Mode;
    reply.IsWin = request.IsWin;
    if (request.BattleCode.empty() || !AreSensible(request.ListPTFarm2)) return "Mes_InvalidRequest"_text;
    // A report sent again gets a good answer but no second payment. This must come before the
    // search for the current map, which the first report has already cleared.
    if (request.BattleCode == account.ledger.lastReport) return "";  // it is known
    if (!IsGenuine(account, request)) return "Mes_InvalidRequest"_text;
    reply.MapID = request.MapID;
    if (request.MapID.empty()) {
        reply.Mode = EPlayMode::MiniMission;
        return EndMiniBattle(account, request);
    }
    const Shared<MapData> map = user.GetCurrentMissionMap();
    // The report must be about the map that GoToMission stored, not just about one that the player
    // has.
    if (!map || map->ID != request.MapID) return "Mes_InvalidRequest"_text;
    reply.Mode = map->GetPlayMode();

    PayKills(account, *map, std::clamp(request.NumZombieKill, 0, mostKills));
    // The dead are limited by the crew and by the survivors at hand: with a crew of 4, 3 survivors
    // and 9 reported dead, 3 are taken off.
    gamer.Survivor -= std::clamp(request.NumSurvivorDie, 0, std::min(account.ledger.crew, gamer.Survivor));
    // Has to be read before CurrentMission is cleared below.
    const RewardList rewards = user.GetCurrentMissionRewards();
    account.ledger.lastReport = request.BattleCode;
    gamer.CurrentMission.clear();
    if (map->IsFarm) {
        const int waves = std::clamp(request.NumWave, 0, mostWaves);
        PutInBoxes(account, GetWaveRewards(user, *map, waves, request.IsWin), "FOOD_FORAY");
    } else if (map->IsFarm2) {
        // Dug-up goods are paid after a defeat as well; the result of the battle is not asked for
        // here.
        PutInBoxes(account, GetDugUp(user, *map, request.ListPTFarm2), "PART_FORAY");
        // The areas are filled anew, so the next parts foray chooses among other goods.
        ScoutParts(user);
    } else if (request.IsWin && map->IsMain) {
        reply.UnLockChapter = WinMainMap(account, *map, rewards);
    } else if (request.IsWin) {
        // A main or side map that was lost reaches neither branch: it stays as it was and can be
        // tried again.
        WinSideMap(account, map, rewards);
    }
    return "";
}

}  // namespace rovane::Handlers
