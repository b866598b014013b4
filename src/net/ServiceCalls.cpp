#include "net/Replies.h"
#include "net/ServiceCall.h"

namespace rovane {

using namespace Replies;
using Loading = ServiceCall::Loading;
using Check = ServiceCall::Check;

static void DoNothing(ServerApiClient&, const HTTPResponseBase&) {}

/// A row whose reply is only judged.
static constexpr ServiceCall Plain(std::string_view name, ServiceCall::Ways ways = {}) {
    return Row<DoNothing>(name, ways);
}

/// A row whose reply nobody looks at, a failure among them.
static constexpr ServiceCall Unread(std::string_view name) {
    return {name, {}};
}

static constexpr ServiceCall calls[] = {
    Row<StartGame>("/StartGame"),
    Row<Login>("/Login", {.loading = Loading::Shown, .before = ForgetOtherAccount}),
    Row<GetUserInfo>("/GetUserInfo", {.loading = Loading::AsAsked, .check = Check::Own}),
    Plain("/UpdateTut"),
    Row<AssignName>("/AssignName", {.loading = Loading::Shown}),
    Unread("/UpdateAccLog"),
    Unread("/UpdateLogInDay"),
};

const ServiceCall& FindServiceCall(std::string_view name) {
    for (const ServiceCall& each : calls)
        if (each.name == name) return each;
    throw std::logic_error("no service call " + std::string(name));
}

}  // namespace rovane
