#pragma once

#include <string>

#include "core/DateTime.h"

/// What the device tells the player while the game is closed.
namespace rovane::Notifications {

/// `time` is the device's, in UTC. Replaces an earlier one of this id.
void Schedule(int id, DateTime time, const std::string& title, const std::string& text);
void Cancel(int id);  // scheduled or already shown

}  // namespace rovane::Notifications
