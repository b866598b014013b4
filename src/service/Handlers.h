#pragma once

#include <string>

#include "profile/messages/AccountMessages.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"

namespace rovane {

class Account;
class Conversation;

/// What each endpoint does: a function for each row of Requests.inc. All answer the key of their refusal, or
/// an empty text.
namespace Handlers {
#define REQUEST(Name, Carried, Answer, sections) std::string Name(Account&, const Carried&, Answer&);
#define FIRST_REQUEST(Name, Carried, Answer, sections) \
    std::string Name(Conversation&, const Carried&, Answer&);
#define UNREAD_REQUEST(Name, Carried) std::string Name(Account&, const Carried&, HTTPResponseBase&);
#include "profile/messages/Requests.inc"
}  // namespace Handlers

}  // namespace rovane
