/*
 * Decides where to drive, settles the battle by dice and reports it to the service. For a trip to
 * a map, FillColumn chooses vehicles and weapons, and Fight is told how far these are above the
 * map's level; it announces the battle, draws victory and losses, lets the time pass and sends the
 * signed result. The fence and the arena do without Fight and send their own results. A trip
 * returns false when there is nothing to do or the service refuses, so that PlaySession can try
 * the next one.
 */
#include <algorithm>
#include <cmath>
#include <functional>

#include "Odds.h"
#include "Player.h"
#include "core/Clock.h"
#include "core/FileTools.h"
#include "core/Format.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/MapCfg.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/PVPSeasonData.h"
#include "profile/messages/BattleMessages.h"

// Where he drives, with whom, and what comes of it.
using namespace rovane;

constexpr double Growth = 1.15;  // of power, by level

/// The largest vehicles, the highest weapons, and somebody in each.
Player::Column Player::FillColumn(int most, int people) const {
    std::vector<Vehicle> vehicles;
    for (const Vehicle& each : user.ListVehicle)
        if (each->Level > 0) vehicles.push_back(each);
    std::ranges::stable_sort(vehicles, std::greater(), [](const Vehicle& each) {
        return std::pair(Single<GameConfig>().m_vehicleCfg[each->Name]->Count, each->Level);
    });
    std::vector<Weapon> weapons = GetBestWeapons();
    std::ranges::stable_sort(weapons, std::greater(), &WeaponData::Level);
    most = std::min({most, int(user.GetBuildingValue("B_Headquarters")), int(vehicles.size())});
    // Never more people than weapons, which keeps the index into weapons below in range.
    people = std::min({people, user.Gamer->Survivor, int(weapons.size())});

    Column column;
    for (int i = 0; i < most && i < people; ++i) {
        column.vehicles.Add(VehicleDoiHinhInfo::CreateNewFromVehicle(*vehicles[std::size_t(i)]));
        column.ids.Add(vehicles[std::size_t(i)]->ID);
    }
    constexpr int MostSeats = 6;
    // Seats are filled across the vehicles, not one vehicle after the other. With two vehicles and
    // three people, the two highest weapons take the first seats, and the third goes to the second
    // seat of the first vehicle.
    for (int seat = 0; seat < MostSeats; ++seat)
        for (const Shared<VehicleDoiHinhInfo>& place : column.vehicles) {
            if (column.crew == people || seat >= place->ListSolider.Count()) continue;
            const Weapon& weapon = weapons[std::size_t(column.crew++)];
            place->ListSolider[seat]->WeaponID = weapon->WeaponID;
            const RarityType rarity = Single<GameConfig>().m_weaponCfg[weapon->WeaponName]->Rarity;
            column.level += weapon->Level;
            // A negative rarity bonus is left out, so counted is never below level.
            column.counted += weapon->Level + std::max(0, GameConfig::GetRarityStatBonus(rarity));
        }
    // An empty column is divided by 1 and stays at level 0.
    column.level /= std::max(column.crew, 1);
    column.counted /= std::max(column.crew, 1);
    return column;
}

/// The easiest main map that is open.
Player::Goal Player::FindGoal() const {
    static constexpr const char* difficulties[] = {"", " hard", " insane"};
    Goal goal;
    for (const Shared<MapData>& map : user.listChapter->listMaps) {
        if (!map->IsMain || map->Status != "true") continue;
        const Shared<MapCfg> cfg = map->GetMapCfg();
        const int difficulty = user.listChapter->ListChapter[map->ChapIdx]->Diff;
        const BattleCfg& battle = cfg->GetBattleCfg(difficulty);
        // Of maps with the same recommended level the first in the list stays, and one of 99 or
        // more is never a goal.
        if (battle.RecommendPL >= float(goal.level)) continue;
        // The card's power is that of so many.
        const double each = 22 * std::pow(Growth, cfg->BattleConfig.ZombieLevel - 1);
        // For zombies of level 3, each is 22 * 1.15 * 1.15 = 29.1, so a card that shows 145 asks
        // for 5 soldiers.
        goal = {map, difficulty, int(battle.RecommendPL), int(std::lround(cfg->OffenseRecommend / each)),
                map->CodeName + difficulties[std::clamp(difficulty, 0, 2)]};
    }
    return goal;
}

bool Player::Fight(const Shared<MapData>& map, const Column& column, double above, double seconds, int kills,
                   int waves, const Rewards& goods) {
    HTTPRequestGoToMission start;
    start.MapData = map;
    start.DoiHinhData = column.vehicles;
    start.ListVehicleEnter = column.ids;
    start.PhanThuong = goods;
    // A refused start costs no time and is not counted as a battle.
    if (!link.Send("/GoToMission", start)) return false;

    // On C2L1 at normal, where -0.55 is even, a careful player at -0.55 wins half of his battles.
    // A careless one counts as -1.55 there and wins about 15 %.
    above += kind.skill;
    const int difficulty = map->IsMain ? user.listChapter->ListChapter[map->ChapIdx]->Diff : 0;
    const auto roll = [this] { return std::uniform_real_distribution<double>()(dice); };
    HTTPRequestEndBattle end;
    end.MapID = map->ID;
    end.IsWin = roll() < GetOdds(map->CodeName, difficulty, above);
    end.NumZombieKill = end.IsWin ? kills : kills / 2;
    const double losses = GetLosses(map->CodeName, difficulty, above, end.IsWin);
    // The share varies from half to one and a half times its value. In a lost battle a crew of 6
    // loses 0.9 * 6 = 5.4 on average before the cap, which means 3 to 6 people.
    end.NumSurvivorDie = std::min(column.crew, int(std::lround(losses * column.crew * (0.5 + roll()))));
    end.NumWave = waves;
    end.Mode = map->GetPlayMode();
    end.ListPTFarm2 = goods;
    constexpr double Loading = 15;
    Spend(seconds + Loading);
    // The signature below is made with the BattleCode that the user holds after this. It also
    // covers victory, kills and deaths, so these must not change once it is made.
    link.Refresh();
    end.BattleCode = GameConfig::MakeBattleSignature(user.Gamer->BattleCode, user.GID, end.MapID, end.IsWin,
                                                     end.NumZombieKill, end.NumSurvivorDie, end.Mode);
    // Taken after Refresh and compared after OpenBoxes, so that only food from the result and the
    // boxes counts as fought for.
    const std::int64_t before = user.Gamer->Food;
    if (!link.Send("/EndBattle", end)) return false;
    ++battles;
    victories += end.IsWin;
    fallen += end.NumSurvivorDie;
    OpenBoxes();
    foughtFor += user.Gamer->Food - before;
    return true;
}

/// The first one that goes there, as it would be with weapons of just the level that the map asks for.
void Player::Keep(const Column& column, const Goal& goal) const {
    const std::string path = Format("{0}/{1}_{2}.json", folder, goal.map->CodeName, goal.difficulty);
    // A file that is already there is never replaced; delete it to get a new column for that map
    // and difficulty.
    if (folder.empty() || ReadFile(path)) return;
    auto battle = List<Shared<BattleVehicleData>>::Empty();
    // Negative if the column is better than the map asks for. With goal 8, counted 6.5 and a crew
    // of 4 there are 6 levels to hand out.
    int levels = int(std::lround((goal.level - column.counted) * column.crew));  // for all of them together
    for (const auto& place : column.vehicles) {
        const Shared<BattleVehicleData> vehicle = BattleVehicleData::CreateList(user, place);
        vehicle->Level += levels / column.crew;
        battle.Add(vehicle);
    }
    // Here left counts the people still to be served and hides the seconds of the session. 6
    // levels among 4 people become 1, 1, 2 and 2: each gets his part of what remains, so rounding
    // loses nothing.
    for (int left = column.crew; const Shared<BattleVehicleData>& vehicle : battle)
        for (const Shared<BattleSoliderData>& soldier : vehicle->ListSoliders) {
            const int share = levels / left--;
            soldier->Level += share;
            levels -= share;
        }
    ReplaceFile(path, Json::Write(battle), Readers::All);
}

bool Player::DriveToMainMap() {
    const Goal goal = FindGoal();
    if (!goal.map) return false;
    const int vehicles = goal.map->GetMapCfg()->MaxVehiclePlay;
    Column column = FillColumn(vehicles);
    // Rather none too many than one with a poor weapon: the game warns of a low average. With fewer than the
    // card's power counts on, that is red.
    while (column.counted < goal.level && column.crew > goal.soldiers)
        column = FillColumn(vehicles, column.crew - 1);
    // Each defeat makes him come back with better weapons, up to a little more than the card asks for.
    const double wanted = std::min(goal.level - kind.courage + 0.5 * defeats, goal.level + 1.0);
    // For a goal of level 8 a careless player wants 6 at first, half a level more after each
    // defeat, and 9 at most. If nothing can get better he goes anyway, but never with too few
    // people.
    if (column.crew < goal.soldiers || (column.counted < wanted && !IsAtLimit())) return false;
    Keep(column, goal);
    // Fight tells whether the battle was reported, not whether it was won; that shows in
    // victories.
    const int before = victories;
    const bool isOver = Fight(goal.map, column, column.counted - goal.level, 165, 70);
    defeats = victories > before ? 0 : defeats + 1;
    return isOver;
}

bool Player::DriveToSideMap() {
    const std::string chapter = user.GetCurrentChapter()->Name;
    const auto find = [&]() -> Shared<MapData> {
        for (const Shared<MapData>& map : user.listChapter->listMaps)
            if (!map->IsMain && !map->IsFarm && !map->IsFarm2 && map->Chapter == chapter) return map;
        return nullptr;
    };
    Shared<MapData> map = find();
    // Scouts only if no side map is open. The reply is merged into the user by Ask, so a second
    // search can find the new map.
    if (!map && user.FindBuilding("B_ScoutingHut") && user.GetDailyActivity()->MissionScanCount > 0) {
        HTTPScanMissionRequest scout;
        scout.chapterName = chapter;
        if (Tap("/ScanMission", scout)) map = find();
    }
    if (!map || user.Gamer->Survivor < 3) return false;
    const Shared<MapCfg> cfg = map->GetMapCfg();
    const Column column = FillColumn(cfg->MaxVehiclePlay);
    // Measured against the level of the zombies and with the plain average, unlike main maps,
    // which use the recommended level and counted.
    return Fight(map, column, column.level - cfg->BattleConfig.ZombieLevel, 135, 30);
}

/// He leaves the barn after as many waves as his weapons stand.
bool Player::DriveForFood() {
    if (user.GetDailyActivity()->MissionScanCount < 1 || user.Gamer->Survivor < 3) return false;
    for (const Shared<MapData>& map : user.listChapter->listMaps) {
        if (!map->IsFarm || map->Chapter != user.GetCurrentChapter()->Name) continue;
        const Column column = FillColumn(2);
        const int zombies = map->GetMapCfg()->BattleConfig.ZombieLevel;
        const double above = column.level - zombies;
        // Weapons at the level of the zombies stand 7 waves, two levels below 4, and two above 10.
        // Time and kills follow from that: 4 waves take 68 seconds and bring 40 kills.
        const int waves = std::clamp(int(7 + 1.5 * above), 3, 10);
        return Fight(map, column, above, 17.0 * waves, 10 * waves, waves);
    }
    return false;
}

/// To the area of the scrapyard that has most of what he is short of.
bool Player::DriveForParts() {
    // The scarcest of the three parts decides: with a workshop of level 3 he drives as soon as one
    // is below 180.
    const int enough = 60 * GetLevel("B_WeaponWorkshop");
    const bool isShort =
        std::min({Count("VP_Blunt_Part"), Count("VP_Gun_Part"), Count("VP_Car_Part")}) < enough;
    if (!isShort || user.GetDailyActivity()->Farm2Count < 1 || user.Gamer->Survivor < 3) return false;
    for (const Shared<MapData>& map : user.listChapter->listMaps) {
        if (!map->IsFarm2) continue;
        const PhanThuongScout& areas = *user.DailyActivities->PhanThuong;
        const Rewards all[] = {areas.PT1, areas.PT2, areas.PT3, areas.PT4};
        const Rewards& best = *std::ranges::max_element(all, {}, [this](const Rewards& area) {
            double worth = 0;
            // Parts weigh more the fewer he has: 30 of a kind of which he owns 10 are worth 0.5,
            // but only 0.1 if he owns 250. The 50 also keeps the divisor above zero.
            for (const Shared<PhanThuong>& part : area)
                worth += double(part->Count) / (50 + Count(part->Name.c_str()));
            return worth;
        });
        const Shared<MapCfg> cfg = map->GetMapCfg();
        const Column column = FillColumn(2);
        return Fight(map, column, column.level - (cfg ? cfg->BattleConfig.ZombieLevel : 4), 180, 30, 0,
                     CloneRewards(best));
    }
    return false;
}

bool Player::DefendFence() {
    for (const auto& battle : user.MiniBattleData->ListBattleInfo) {
        if (battle->IsWin) continue;
        // Only the first battle not yet won is looked at. A time that cannot be read counts as the
        // latest possible, so he does not fight.
        if (DateTime::Parse(battle->BattleTime).value_or(DateTime::Latest()) > ServerNow()) return false;
        HTTPRequestEndBattle end;
        // The fence is always held, without dice, and does not enter the count of battles and
        // victories.
        end.IsWin = true;
        end.NumZombieKill = 25;
        end.Mode = EPlayMode::MiniMission;
        end.BattleCode = GameConfig::MakeBattleSignature(user.Gamer->BattleCode, user.GID, "", end.IsWin,
                                                         end.NumZombieKill, 0, end.Mode);
        Spend(65);
        const std::int64_t before = user.Gamer->Food;
        const bool isOver = link.Send("/EndBattle", end);
        OpenBoxes();
        foughtFor += user.Gamer->Food - before;
        return isOver;
    }
    return false;
}

bool Player::FightInArena() {
    if (user.GetCurrentChapter()->Idx == 0) return false;
    // What fits 900 races best that tools/arena.sh drove, with the columns of careful and careless players.
    const double even = 2.4 + 1.6 * user.pvpSeasonData->CurrrentRank;
    // At rank 2 even is 5.6, so a careful player with weapons of level 5 has odds of about 0.38.
    // The limit of 0.3 is reached about one level below even.
    const double odds = 1 / (1 + std::exp(-0.85 * (FillColumn(3).level + kind.skill - even)));
    if (odds < 0.3) return false;
    HTTPRequestEndPvPBattle end;
    // Asked for only once he has decided to fight, as the result has to name the map of the match.
    end.Map = link.Ask<HTTPFindMatchPvPResponse>("/FindMatchPvP", HTTPRequestBase()).MapName;
    end.IsWin = std::uniform_real_distribution<double>()(dice) < odds;
    Spend(80);
    const bool isOver = link.Send("/EndPvPBattle", end);
    ++battles;
    victories += end.IsWin;
    OpenBoxes();
    return isOver;
}
