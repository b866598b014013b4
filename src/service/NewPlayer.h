#pragma once

#include <string>

namespace rovane {

class Account;

/// Fills an account that has no data yet. `profile`: JSON with what is to differ from the usual, in the names
/// of UserInfo; a record there may name only some of its fields.
void BeginPlayer(Account& account, bool isGuided, const std::string& profile);

}  // namespace rovane
