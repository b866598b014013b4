#pragma once

namespace rovane {

struct UserInfo;

/// Some steps of the tutorial begin with a column of their own. It is not sent to the service.
void ApplyTutorialColumn(UserInfo& user);

}  // namespace rovane
