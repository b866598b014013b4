#pragma once

#include "ui/tools/Action.h"

namespace rovane {

/// Where the store cannot take the whole harvest the player is asked before food is lost: the field can wait.
/// False: there is room for all of it, and nobody was asked.
bool AskBeforeHarvest(const Action& harvest);

}  // namespace rovane
