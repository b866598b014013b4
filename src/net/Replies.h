#pragma once

#include "profile/messages/AccountMessages.h"

namespace rovane {

class ServerApiClient;

/// What the service's replies set off, by endpoint. Each stands beside the request in requests/.
namespace Replies {

using Client = ServerApiClient;

// --- Start, login and account
void StartGame(Client&, const HTTPStartGameResponse&);
void ForgetOtherAccount(Client&, const HTTPResponseBase&);
void Login(Client&, const HTTPLoginResponse&);
void GetUserInfo(Client&, const HTTPResponseBase&);
void AssignName(Client&, const HTTPResponseBase&);

}  // namespace Replies

}  // namespace rovane
