#pragma once

#include <string>

namespace rovane {

struct UserInfo;

/// Runs off the main road. Each kind has charges that come back with time.
enum class Foray { Food, Parts };

/// Takes one charge; refused when there is none.
std::string TakeForay(UserInfo& user, Foray kind);
void AddForay(UserInfo& user, Foray kind);
void RefillForays(UserInfo& user, Foray kind);

}  // namespace rovane
