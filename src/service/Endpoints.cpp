/*
 * Turns the rows of Requests.inc into the table of endpoints and finds a row by its exact name,
 * slash included.
 */
#include "service/Endpoint.h"
#include "service/Handlers.h"

namespace rovane {

using namespace Section;
using namespace Handlers;

// FIRST_REQUEST needs no form of its own: the handler's first parameter decides which Carry it
// gets.
static constexpr Endpoint endpoints[] = {
#define REQUEST(Name, Carried, Answer, sections) Row<Name>("/" #Name, sections),
#define FIRST_REQUEST REQUEST
#define UNREAD_REQUEST(Name, Carried) Row<Name>("/" #Name, None, true),
#include "profile/messages/Requests.inc"
};

std::span<const Endpoint> AllEndpoints() {
    return endpoints;
}

const Endpoint* FindEndpoint(std::string_view name) {
    for (const Endpoint& each : endpoints)
        if (each.name == name) return &each;
    return nullptr;
}

}  // namespace rovane
