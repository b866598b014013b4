#pragma once

#include "profile/messages/Requests.h"

namespace rovane {

class ServerApiClient;

/// What the service's replies set off, where that is more than the player's new figures. Each stands beside
/// its request in requests/.
namespace Replies {
using Client = ServerApiClient;

#define REQUEST(Name, Carried, Answer, sections) void Name(Client&, const Answer&);
#define FIRST_REQUEST REQUEST
#define UNREAD_REQUEST(Name, Carried)
#include "profile/messages/Requests.inc"
}  // namespace Replies

}  // namespace rovane
