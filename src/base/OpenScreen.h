#pragma once

#include "ui/GAME_SCREEN.h"

namespace rovane {

/// For buttons whose screen may still be missing: then it says so, and answers false.
bool OpenScreen(GAME_SCREEN screen);

}  // namespace rovane
