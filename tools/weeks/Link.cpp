/*
 * Connects one player to a service in the same process and keeps both on one artificial clock. The
 * constructor loads the tables, logs in and fetches the user; after that Refresh fetches him anew
 * and Wait moves the time on.
 */
#include "Link.h"

#include <cstdio>

#include "core/Clock.h"
#include "core/ProgramFolders.h"
#include "core/Random.h"
#include "data/GameConfig.h"
#include "profile/Session.h"
#include "profile/messages/AccountMessages.h"

using namespace rovane;

// Runs while the service is being constructed, so that clock and seed are set before it starts.
static Service::Settings Prepare(unsigned seed) {
    SetClock(DateTime::At(2025, 1, 6, 7));
    Random::Seed(seed);
    Service::Settings settings;
    settings.seed = seed;
    settings.content = FindContentFolder();
    return settings;
}

Link::Link(unsigned seed) : service(Prepare(seed), &errors) {
    service.SetNow(UtcNow());
    Single<GameConfig>().LoadAll(GameConfig::ReadTables(service.settings.content + "/tables"));
    user = Single<Session>().user;
    HTTPLoginRequest request;
    request.LoginType = LoginType::DEVICE_ID;
    request.DeviceID = "weeks";
    const auto reply = Ask<HTTPLoginResponse>("/Login", request);
    // Ask puts these two into every later request, so they must be set before Refresh.
    user->GID = reply.GID;
    user->AccessToken = reply.AccessToken;
    user->RegisterTime = reply.uInfo->RegisterTime;
    Refresh();
}

void Link::Refresh() {
    HTTPRequestGetUserInfo request;
    request.ListProps = UserInfo::AllProps();
    Ask("/GetUserInfo", request);
}

void Link::Wait(double seconds) {
    MoveClock(TimeSpan::FromSeconds(seconds));
    service.SetNow(UtcNow());
}

void Link::Errors::OnLog(Log::Level level, std::string_view message) {
    if (level == Log::Level::Error)
        std::fprintf(stderr, "error: %.*s\n", int(message.size()), message.data());
}
