#include "service/Endpoint.h"
#include "service/Handlers.h"

namespace rovane {

using namespace Section;
using namespace Handlers;

constexpr bool unread = true;

static constexpr Endpoint endpoints[] = {
    Row<StartGame>("/StartGame"),
    Row<Login>("/Login"),
    Row<GetUserInfo>("/GetUserInfo"),
    Row<UpdateTut>("/UpdateTut"),
    Row<AssignName>("/AssignName", Gamer),
    Row<UpdateAccLog>("/UpdateAccLog", None, unread),
    Row<UpdateLogInDay>("/UpdateLogInDay", None, unread),
};

const Endpoint* FindEndpoint(std::string_view name) {
    for (const Endpoint& each : endpoints)
        if (each.name == name) return &each;
    return nullptr;
}

}  // namespace rovane
