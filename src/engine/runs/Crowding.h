#pragma once

#include <string>
#include <vector>

/// Whether texts have room: what players see as cramped or covered, though nothing is too small.
namespace rovane::Crowding {

/// One line for each text that touches another one or the border of its box, or that something drawn later
/// covers in part. What lies behind a popup is not judged.
std::vector<std::string> FindFaults();

}  // namespace rovane::Crowding
