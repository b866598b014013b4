#pragma once

#include <string>

namespace rovane {

struct UserInfo;

/// What waits for the player to come home: a battle that was left, boxes, his name, news and the tutorial.
/// Shows the first of them. Whatever it shows changes the player's data, and runs this again at its end.
void RunHubQueue();

/// Where the tutorial goes on from the base for who stands at `step`, by what he has done meanwhile.
std::string ChooseTutorial(std::string step, UserInfo& user);

}  // namespace rovane
