#pragma once

#include <string>

namespace rovane {

class Account;

/// Fills an account that has no data yet. `profile` is JSON with what differs from the usual, in the names of
/// UserInfo; records may name only some of their fields, and ids may be left out:
///
///     {"reached": "C2L1", "Gamer": {"Gem": 500, "Food": 900, "DisplayName": "Nan Thimble"},
///      "ListVehicle": [{"Name": "Bus_B1", "Level": 3, "HP": 100}]}
///
/// "reached" opens all maps up to that one.
void BeginPlayer(Account& account, bool isGuided, const std::string& profile);

/// Begins anew what a damaged account has lost.
void Complete(Account& account);

}  // namespace rovane
