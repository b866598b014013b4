#pragma once

#include "core/List.h"

namespace rovane {

class Account;
struct PhanThuong;
struct UserInfo;

/// Room for food and people is what the buildings give.
void UpdateCapacities(UserInfo& user);

/// Credits rewards of every kind, weapons and vehicles too.
void Pay(Account& account, const List<Shared<PhanThuong>>& rewards);

}  // namespace rovane
