/*
 * Leads the player through the chapters and keeps their maps. Opening a chapter adds its main maps
 * and moves the forays to it; winning a main map opens the next, and the last one raises the
 * difficulty and may open the next chapter through OpenChapter again. Side maps are added singly
 * at free places, and the goods of the parts foray are drawn by chapter. All maps made here go
 * through AddMap into the account's listChapter, where the battle handlers look them up by ID.
 */
#include "service/Campaign.h"

#include <algorithm>
#include <functional>

#include "core/Clock.h"
#include "core/Format.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/RadioInfo.h"
#include "service/Account.h"

namespace rovane {

// The status is kept as text, and GoToMission lets the player into a map just when it reads
// "true".
static const std::string Open = "true", Closed = "false";

// The map starts open and in the list; callers set its kind, its place or a closed status on the
// result.
static Shared<MapData> AddMap(Account& account, const MapCfg& cfg, const ChapterData& chapter) {
    const auto map = New<MapData>(cfg);
    map->ID = account.NewId();
    map->GID = account.gid;
    map->Chapter = chapter.Name;
    map->ChapIdx = chapter.Idx;
    map->Status = Open;
    account.user->listChapter->listMaps.Add(map);
    return map;
}

/// Only the newest chapter has forays. Teams that are out come back to it, too: nobody would look for them on
/// the old map.
static void MoveForays(Account& account, const ChapterData& chapter) {
    // The old forays go before the new ones are added, so there is at most one of either kind.
    std::erase_if(account.user->listChapter->listMaps.Items(),
                  [](const Shared<MapData>& map) { return map->IsFarm || map->IsFarm2; });
    // A site whose finish time is still the default has no team out and keeps its chapter.
    for (const Shared<MapScavengeData>& site : account.user->listChapter->listMapScavenge)
        if (site->FinishTimeSca != DateTime()) site->Chapter = chapter.Name;
    const GameConfig& config = Single<GameConfig>();
    const Shared<MapCfg> food = config.m_Chapter.Find(chapter.Name)->FarmMap;
    const Shared<MapCfg> parts = config.OtherCfg->MapFarm2ByChapter.Find(chapter.Name);
    // The pointer to a member says which flag to set, so one function serves both kinds of foray.
    const auto add = [&](const MapCfg& cfg, bool MapData::* kind) {
        const Shared<MapData> map = AddMap(account, cfg, chapter);
        (*map).*kind = true;
        map->TimeRemove = DateTime::Latest();  // it stays until the next chapter opens
    };
    // Idx counts from 0 and the unlock number from 1: a foray unlocked at chapter 3 appears with
    // Idx 2. A chapter without such a map in the tables gets none.
    if (food && chapter.Idx + 1 >= GameConfig::GetFoodForayUnlockChapter()) add(*food, &MapData::IsFarm);
    if (parts && chapter.Idx + 1 >= GameConfig::GetPvPUnlockChapter()) add(*parts, &MapData::IsFarm2);
    ScoutParts(*account.user);
}

/// People come more slowly than in the first chapter. Those who wait at the gate already stay there.
static void KeepWaiting(UserInfo& user, int people) {
    if (people < 1) return;
    // Sets the arrival clock back by as long as these people need at the present interval: 3
    // people at 600 seconds each put it 1800 seconds into the past.
    const double passed = double(people) * user.GetSurvivorArrivalInterval();
    user.RadioData->ArrivedSurTime = ServerNow() - TimeSpan::FromSeconds(passed);
}

bool OpenChapter(Account& account, int index) {
    UserInfo& user = *account.user;
    // Counted before the new chapter is added, because the interval of arrivals can change with
    // it. KeepWaiting turns the number back into time at the end.
    const int waiting = user.GetWaitingSurvivorCount(false);
    const std::string name = Format("Chapter{0}", index + 1);
    const Shared<ChapterCfg> cfg = Single<GameConfig>().m_Chapter.Find(name);
    // Nothing has been changed yet, so asking for a chapter past the last one leaves the player as
    // he was.
    if (!cfg) return false;
    if (!user.listChapter) {
        user.listChapter = New<ListUserChapter>(account.gid);
        user.listChapter->listMaps = List<Shared<MapData>>::Empty();
        user.listChapter->listMapScavenge = List<Shared<MapScavengeData>>::Empty();
    }
    const auto chapter = New<ChapterData>(name);
    chapter->Idx = index;
    chapter->GID = account.gid;
    user.listChapter->ListChapter.Add(chapter);
    for (const Shared<MapCfg>& each : cfg->MainMap) {
        const Shared<MapData> map = AddMap(account, *each, *chapter);
        map->IsMain = true;
        if (each->Index > 0) map->Status = Closed;
    }
    // The chapter is already in the list at this point; ScoutParts, called in there, asks the user
    // for the current one.
    MoveForays(account, *chapter);
    KeepWaiting(user, waiting);
    return true;
}

bool OpenNextMap(const UserInfo& user, MapData& won) {
    won.Status = Closed;
    // Null after the last main map, which is what tells the caller that the chapter is finished.
    const Shared<MapData> next = user.listChapter->GetMainMapByIndex(won.Chapter, won.Index + 1);
    if (next) next->Status = Open;
    return bool(next);
}

bool FinishChapter(Account& account, const MapData& last) {
    const ListUserChapter& chapters = *account.user->listChapter;
    ChapterData& chapter = *chapters.ListChapter[last.ChapIdx];
    // Counts the rounds won. A chapter with Idx 1 goes on at 1 and 2 and stops when it reaches 3,
    // so it is played three times.
    ++chapter.Diff;
    account.user->Gamer->AddAccLogEntry(Format("EndChap_{0:00}", chapter.Idx));
    // The first chapter is played once, the others up to "insane".
    const bool goesOn = chapter.Idx > 0 && chapter.Diff <= 2;
    chapter.isActive = goesOn;
    if (goesOn) {
        // The first map alone is opened again; the others were closed as they were won and open
        // one by one as before.
        chapters.GetMainMapByIndex(chapter.Name, 0)->Status = Open;
        for (const Shared<MapData>& map : chapters.GetMapsOfChapter(chapter.Name))
            if (map->IsMain) map->Diff = chapter.Diff;
    }
    // The next chapter opens just when this one is the newest. With Idx 1 and two chapters, 2
    // equals 2 and the third opens; after the next round there are three, and the result is false.
    return chapter.Idx + 1 == chapters.ListChapter.Count() && OpenChapter(account, chapter.Idx + 1);
}

void SortMaps(ListUserChapter& chapters) {
    // Stable, so maps with the same place keep their order among themselves.
    std::ranges::stable_sort(chapters.listMaps.Items(), std::greater<>(), &MapData::PositionIdx);
}

Shared<MapData> ScoutSideMap(Account& account, const ChapterData& chapter) {
    const GameConfig& config = Single<GameConfig>();
    const List<Shared<MapCfg>>& missions = config.m_Chapter[chapter.Name]->SideMap;
    // Starts with all places of the chapter and strikes out those taken by side maps: of 0 to 3
    // with 1 and 3 taken, 0 and 2 remain.
    std::vector<int> places;
    for (int i = 0; i < config.OtherCfg->ListSideMapPos.Find(chapter.Name).Count(); ++i) places.push_back(i);
    for (const Shared<MapData>& map : account.user->listChapter->GetMapsOfChapter(chapter.Name))
        if (ListUserChapter::IsSideMap(*map)) std::erase(places, map->PositionIdx);
    const Shared<MapCfg> mission = GameRulesHelper::GetRandom(missions);
    if (!mission || places.empty()) return nullptr;
    const Shared<MapData> map = AddMap(account, *mission, chapter);
    map->PositionIdx = GameRulesHelper::GetRandom(List<int>(places));
    // Sorted after the place is set, since the order depends on it.
    SortMaps(*account.user->listChapter);
    return map;
}

void ScoutParts(UserInfo& user) {
    const Shared<ChapterData> chapter = user.GetCurrentChapter();
    const auto goods = Single<GameConfig>().OtherCfg->PTFarm2Count.Find(chapter->Name);
    const auto scout = New<PhanThuongScout>();
    // Each area gets five draws that know nothing of each other, so the same goods can turn up
    // twice in one. Without goods for the chapter the areas stay empty, and FindArea then accepts
    // no choice.
    for (List<Shared<PhanThuong>>* const area : {&scout->PT1, &scout->PT2, &scout->PT3, &scout->PT4})
        for (int i = 0; i < 5 && !goods.IsEmpty(); ++i) {
            const PTFarmCountCfg& item = *GameRulesHelper::GetRandom(goods);
            const int count = GameRulesHelper::GetRandom(item.Min, item.Max + 1);
            area->Add(PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, item.Name));
        }
    // Replaces all four areas at once. A foray under way is not touched, as its map holds the
    // chosen goods itself.
    user.DailyActivities->PhanThuong = scout;
}

}  // namespace rovane
