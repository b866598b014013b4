#include "engine/services/SignIn.h"

#include <random>

#include "core/Host.h"
#include "core/Saved.h"
#include "engine/services/Platform.h"

namespace rovane::SignIn {

std::string DeviceId() {
    std::string id = Single<Platform>().device.id;
    if (id.empty()) id = Saved::GetText("DeviceId");
    if (!id.empty()) return id;
    // Whoever knows it can play this account: not from the game's own source of chance.
    std::random_device chance;
    for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[chance() % 16];
    Saved::SetText("DeviceId", id);
    return id;
}

Shared<LoginAnswer> GamesLogin() {
    SignInStandIn& standIn = Single<Platform>().signIn;
    const Shared<LoginAnswer> answer = New<LoginAnswer>();
    if (standIn.isSilent) return answer;
    answer->error = standIn.error;
    standIn.isSignedIn = standIn.error.empty() && !standIn.isWithoutUser;
    answer->Deliver();
    return answer;
}

bool IsSignedIn() {
    return Single<Platform>().signIn.isSignedIn;
}

// This device has one account, which has no name of its own.
std::string GetId() {
    return IsSignedIn() ? "games-" + DeviceId() : "";
}
std::string GetEmail() {
    return IsSignedIn() ? "player@this-device" : "";
}
std::string GetName() {
    return "";
}

}  // namespace rovane::SignIn
