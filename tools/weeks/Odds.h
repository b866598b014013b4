#pragma once

#include <string>

/// The chance to win a map with weapons so many levels above the recommended one (mostly below 0), for
/// somebody whose orders are those of tests/runs. Measured in real battles: see tools/battles.sh. Measure
/// again after a change of the map's zombies or of weapons.
double GetOdds(const std::string& map, int difficulty, double levelsAbove);

/// What share of a crew falls there.
double GetLosses(const std::string& map, int difficulty, double levelsAbove, bool isWon);
