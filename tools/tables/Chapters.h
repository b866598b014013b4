#pragma once

#include <string>

#include "core/List.h"

/// What the tables say of chapters in more than one place.
namespace rovane::tables {

struct Chapter {
    const char* key;
    int zombies;  // level on its first map; also that of the blueprints found there
    int column;   // soldiers that a column brings along by then
};

inline constexpr Chapter chapters[] = {{"Chapter1", 1, 4}, {"Chapter2", 4, 10}, {"Chapter3", 8, 12}};

// Hard and insane come back with stronger zombies and prizes.
inline constexpr int Difficulties = 3, LevelsHarder = 3;
// Weapons that players have by then are rarer, and rare ones count for more levels than they have.
inline constexpr float CardLevelsHarder[Difficulties] = {0, 5, 9};

}  // namespace rovane::tables
