#include "profile/Session.h"

#include "profile/UserInfo.h"

namespace rovane {

Session::Session() : user(New<UserInfo>()) {}

}  // namespace rovane
