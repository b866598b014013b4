#pragma once

#include <string_view>

#include "profile/messages/AccountMessages.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"

namespace rovane {

/// What can be asked of the service. The rows stand in Requests.inc.
namespace Requests {
#define REQUEST(Name, Carried, Answer, sections) constexpr RequestKind<Carried, Answer> Name{"/" #Name};
#define FIRST_REQUEST(Name, Carried, Answer, sections) \
    constexpr RequestKind<Carried, Answer> Name{.name = "/" #Name, .isFirst = true};
#define UNREAD_REQUEST(Name, Carried) \
    constexpr RequestKind<Carried, HTTPResponseBase> Name{.name = "/" #Name, .isUnread = true};
#include "profile/messages/Requests.inc"
}  // namespace Requests

}  // namespace rovane
