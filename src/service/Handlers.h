#pragma once

#include <string>

#include "profile/messages/AccountMessages.h"

namespace rovane {

class Account;
class Service;

/// What each endpoint does. All answer the key of their refusal, or an empty text.
namespace Handlers {

// --- Start, login and the account's small records
std::string StartGame(Service&, const HTTPStartGameRequest&, HTTPStartGameResponse&);
std::string Login(Service&, const HTTPLoginRequest&, HTTPLoginResponse&);
std::string GetUserInfo(Account&, const HTTPRequestGetUserInfo&, HTTPResponseBase&);
std::string UpdateTut(Account&, const HTTPUpdateTutRequest&, HTTPResponseBase&);
std::string AssignName(Account&, const HTTPAssignNameRequest&, HTTPResponseBase&);
std::string UpdateAccLog(Account&, const HTTPUpdateTutRequest&, HTTPResponseBase&);
std::string UpdateLogInDay(Account&, const HTTPUpdateTutRequest&, HTTPResponseBase&);

}  // namespace Handlers

}  // namespace rovane
