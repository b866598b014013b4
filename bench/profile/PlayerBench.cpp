/*
 * Measures work on a very large player profile, without an engine or screens: merging a copy from
 * the server, upgrading weapons and answering the hub's questions. Collector loads the game tables
 * and fills the session's UserInfo in memory. Each benchmark builds its own Collector before its
 * loop, so the filling is not timed.
 */
#include <benchmark/benchmark.h>

#include "core/Clock.h"
#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

using namespace rovane;

namespace {

/// A collector: 2,000 weapons, 200 vehicles, 500 maps, a full column.
struct Collector {
    Collector() {
        Dict<std::string> texts;
        // The texts are keyed by the bare table name; a table whose file can't be read is left out
        // without an error.
        for (const std::string& name : GameConfig::GetTableNames())
            if (const auto text = ReadFile("content/tables/" + name + ".json")) texts.Set(name, *text);
        Single<GameConfig>().LoadAll(texts);

        user.GID = "g1";
        user.Gamer = New<GamerData>();
        user.Gamer->Level = 1;
        // Food and parts are plentiful so that the repeated upgrades can be paid for; the upgrade
        // benchmark stops at the first refusal.
        user.Gamer->Food = user.Gamer->MaxFood = 1'000'000'000'000;
        user.ListBuilding = {New<BuildingInfo>()};
        user.ListBuilding[0]->Name = "B_WeaponWorkshop";
        user.ListBuilding[0]->Level = 10;
        user.ListVPTT = {New<VPTTData>("g1", "VP_Blunt_Part", 2'000'000'000)};
        for (int i = 0; i < 2000; ++i) {
            const auto weapon = New<WeaponData>();
            weapon->WeaponID = "w" + std::to_string(i);
            weapon->WeaponName = "BLUNT_BASIC1";
            user.ListWeapon.Add(weapon);
        }
        UserInfo::Column column;
        for (int i = 0; i < 200; ++i) {
            const auto vehicle = New<VehicleData>("Sedan_B1");
            vehicle->ID = "v" + std::to_string(i);
            user.ListVehicle.Add(vehicle);
            // Only v0 to v7 drive in the column, the other 192 are just owned.
            if (i >= 8) continue;
            column.Add(VehicleDoiHinhInfo::CreateNewFromVehicle(*vehicle));
            // The weapon added last: a search from the front passes 1,999 others before it.
            for (const auto& seat : column.Last()->ListSolider) seat->WeaponID = "w1999";
        }
        user.DoiHinh = {DoiHinhInfo::CreateDoiHinhInfo(column, LoaiDoiHinh::Default)};
        user.listChapter = New<ListUserChapter>("g1");
        user.listChapter->ListChapter = {New<ChapterData>("Chapter1")};
        for (int i = 0; i < 500; ++i) {
            const auto map = New<MapData>();
            map->ID = "m" + std::to_string(i);
            map->Chapter = "Chapter1";
            user.listChapter->listMaps.Add(map);
        }
    }

    // These are initialized before the constructor's body runs, in this order, so the scope is in
    // place when the session is fetched and its user bound.
    Host host;
    HostScope scope{host};
    UserInfo& user = *Single<Session>().user;
};

// The text is written once from the same profile it is merged into. Each iteration parses it anew,
// so the time covers reading the JSON as well as merging, and the byte rate refers to the length
// of that text.
void MergeLargeProfile(benchmark::State& state) {
    Collector collector;
    const std::string copy = Json::Write(collector.user);
    for (auto _ : state) collector.user.MergeFromServer(New<UserInfo>(Json::Read<UserInfo>(copy)), false);
    state.SetBytesProcessed(state.iterations() * std::int64_t(copy.size()));
}
BENCHMARK(MergeLargeProfile)->Unit(benchmark::kMillisecond);

/// Two actions each time: start an upgrade, finish it when its time has run out.
void UpgradeAmong2000Weapons(benchmark::State& state) {
    Collector collector;
    UserInfo& user = collector.user;
    // The clock is set and moved by hand, so an upgrade's hour passes without waiting.
    SetClock(DateTime::At(2025, 1, 6));
    int actions = 0;
    for (auto _ : state) {
        // Half the actions is the number of finished rounds, so the index steps by seven: 0, 7,
        // 14, up to 1995, then 2. As 7 and 2000 share no factor, 2,000 rounds pass before an index
        // repeats.
        const Shared<WeaponData> weapon = user.ListWeapon[actions / 2 * 7 % 2000];
        // Back to level 1, so that a weapon whose turn comes again starts under the same
        // conditions.
        weapon->Level = 1;
        std::string refusal = user.UpgradeWeapon(weapon->WeaponID, false).refusal;
        MoveClock(TimeSpan::FromHours(1));
        // An empty refusal means success. Finishing is tried only after a start that was accepted,
        // so the first reason is the one reported, and the run ends rather than timing refused
        // calls.
        if (refusal.empty()) refusal = user.FinishUpgradeWeapon(weapon->WeaponID).refusal;
        if (!refusal.empty()) return state.SkipWithError(refusal.c_str());
        actions += 2;
    }
    state.SetItemsProcessed(actions);
}
BENCHMARK(UpgradeAmong2000Weapons);

/// What the hub asks whenever it is shown.
void Badges(benchmark::State& state) {
    Collector collector;
    const UserInfo& user = collector.user;
    // Nothing changes the profile between rounds, and DoNotOptimize keeps the compiler from
    // dropping answers that nobody uses.
    for (auto _ : state) {
        benchmark::DoNotOptimize(user.HasUpgradableWeapon());
        benchmark::DoNotOptimize(user.HasCraftableWeapon());
        benchmark::DoNotOptimize(user.CountOpenSideMissions());
    }
}
BENCHMARK(Badges);

}  // namespace
