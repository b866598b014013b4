#pragma once

#include <string>

/// The chance to win a map with weapons so many levels above its zombies (mostly below 0), for somebody whose
/// orders are those of tests/runs/steps. Measured in real battles: see tools/battles.sh. Measure again after
/// a change of the map's zombies.
double GetOdds(const std::string& map, double levelsAbove);

/// What share of a crew falls there.
double GetLosses(const std::string& map, double levelsAbove, bool isWon);
