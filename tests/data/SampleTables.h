#pragma once

#include "data/GameConfig.h"

namespace rovane {

/// The tables that the game is played with.
inline Dict<std::string> SampleTables() {
    return GameConfig::ReadTables("content/tables");
}

}  // namespace rovane
