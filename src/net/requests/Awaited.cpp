#include "core/Log.h"
#include "net/ServerApiClient.h"

// Battles link before these requests stand. The real ones take their place by themselves; then this file goes.
namespace rovane {

__attribute__((weak)) void ServerApiClient::EndBattle(const Shared<HTTPRequestEndBattle>&, bool) {
    Log::Error("/EndBattle cannot be sent yet");
}

__attribute__((weak)) void ServerApiClient::EndPvPBattle(const List<Shared<BattleVehicleData>>&, int,
                                                         const std::string&, bool) {
    Log::Error("/EndPvPBattle cannot be sent yet");
}

}  // namespace rovane
