#pragma once

#include <string>

#include "core/DateTime.h"

namespace rovane {

/// "3h 20m left"; empty when it is over.
std::string GetTimeLeft(DateTime end);

}  // namespace rovane
