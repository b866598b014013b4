#pragma once

namespace rovane {

class Account;

/// Brings an account to the present: what ends with a day, an offer or a season ends, and the next begins.
void PassTime(Account& account);

}  // namespace rovane
