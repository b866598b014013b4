/*
 * Times one request after another against a service that keeps its data in a database file. The
 * setup builds a profile with the wanted number of weapons, logs one player in and writes the
 * request text once, so that the loop measures little but the answer. The login has to come first,
 * since both kinds of request carry its GID and AccessToken.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "core/Host.h"
#include "core/Json.h"
#include "core/bytes/Secret.h"
#include "data/player/GamerData.h"
#include "profile/UserInfo.h"
#include "profile/messages/AccountMessages.h"
#include "profile/messages/ItemMessages.h"
#include "service/Service.h"

namespace rovane {

/// Requests one after the other, each with its answer on the disk. Arguments: what is asked, and how many
/// weapons the player has.
static void Requests(benchmark::State& state) {
    const std::string file = "bench_service.db";
    // Files of a run that was broken off could bring back a player with another number of weapons.
    for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(file + end);
    Host host;
    const HostScope scope(host);
    std::string weapons;
    // For 2 this gives w0 and w1 with one comma between them, for 0 an empty list.
    for (int i = 0; i < state.range(1); ++i)
        weapons += (i ? ", " : "") +
                   (R"({"WeaponName": "BLUNT_BASIC1", "GID": "1", "WeaponID": "w)" + std::to_string(i)) +
                   "\"}";
    Service::Settings settings;
    settings.database = file;
    settings.profile = R"({"Gamer": {"Gem": 2000000000}, "ListWeapon": [)" + weapons + "]}";
    {
        // The block ends the service before its files are removed below.
        Service service(settings);
        HTTPLoginRequest login;
        login.DeviceID = "bench";
        const auto player = Json::Read<HTTPLoginResponse>(service.Answer("/Login", Json::Write(login)).text);
        HTTPRequestBuyVPTT buy;
        buy.GID = player.GID;
        buy.AccessToken = player.AccessToken;
        buy.VPName = "VP_Loa1";
        buy.Quantity = 1;
        HTTPRequestGetUserInfo look;
        look.GID = player.GID;
        look.AccessToken = player.AccessToken;
        look.ListProps = {"gamer"};
        const bool changes = state.range(0);
        const std::string request = changes ? Json::Write(buy) : Json::Write(look);
        for (auto _ : state) {
            benchmark::DoNotOptimize(
                service.Answer(changes ? "/BuyVPTT" : "/GetUserInfo", request, MakeSecret()));
        }
        state.SetItemsProcessed(state.iterations());
    }
    for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(file + end);
}
// The last two differ only in the weapons, so their gap shows what a larger profile adds to a
// purchase.
BENCHMARK(Requests)
    ->ArgNames({"changes", "weapons"})
    ->Args({0, 3})
    ->Args({1, 3})
    ->Args({1, 2000})
    ->UseRealTime();

}  // namespace rovane
