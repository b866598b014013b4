#pragma once

#include <string>
#include <vector>

/// Whether somebody with a small phone could read and hit what is on the screen now. The theme's section
/// "phone" says how small things may be.
namespace rovane::Legibility {

/// One line for each text that is too small or has no room, and each button that a finger would miss: where
/// it stands, and its size in millimetres.
std::vector<std::string> FindFaults();

}  // namespace rovane::Legibility
