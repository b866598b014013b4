/*
 * Starts each session with an empty player, because User() dereferences it unchecked.
 */
#include "profile/Session.h"

#include "core/Host.h"
#include "profile/UserInfo.h"

namespace rovane {

Session::Session() : user(New<UserInfo>()) {}

UserInfo& User() {
    return *Single<Session>().user;
}

}  // namespace rovane
